#pragma once

/// Random numbers between two limits that are not all equally likely.
class RandomFromDistribution {
public:
    enum Direction_e { Right, Left };
    enum ConfidenceLevel_e { _60, _80, _90, _95, _98, _99, _998, _999 };

    /// `skew` times as likely at the maximum as at the minimum.
    static float RandomRangeSlope(float min, float max, float skew, Direction_e direction);
    static float RandomRangeExponential(float min, float max, float exponent, Direction_e direction);
    static float RandomRangeLinear(float min, float max, float slope);
    /// A normal curve of which so much lies between the limits; the rest is drawn again.
    static float RandomRangeNormalDistribution(float min, float max, ConfidenceLevel_e confidence_level_cutoff);
};
