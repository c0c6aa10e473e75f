#pragma once
#include <vector>

#include "game/attacks/patterns/timed_generator.h"

// Several shots at once, one line after the other. Each shot uses one of the count.

/// Lines of some shots side by side in angle.
class LineGenerator : public TimedGenerator {
public:
    static void Describe(Fields& fields);
    int wayNum = 1;
    float betweenAngle = 5;

protected:
    LineGenerator() { interval = 0.1f; }
    virtual void FireWay(int wayIndex) = 0;

private:
    int Fire() final;
};

/// Each line turned on from the last.
class SpiralNwayGenerator final : public LineGenerator {
public:
    static void Describe(Fields& fields);
    bool useWorldSpaceDirection = false;
    float startAngleY = 0;
    float shiftAngleY = 0;

private:
    void FireWay(int wayIndex) override;
};

/// Lines that swing to and fro.
class WavingNwayGenerator final : public LineGenerator {
public:
    static void Describe(Fields& fields);
    bool useWorldSpaceDirection = false;
    float waveCenterAngleY = 0;
    float waveRangeSize = 40;
    float waveSpeed = 5;

private:
    void Start() override;
    void FireWay(int wayIndex) override;

    double _waveTime = 0;
};

/// All lines as the first one was aimed.
class FollowingFirstShotNwayGenerator final : public LineGenerator {
    void FireWay(int wayIndex) override;

    float _centerAngleY = 0;
};

/// Rings with a gap to slip through. A ring uses one more of the count than it has places.
class HoleCircularGenerator final : public TimedGenerator {
public:
    HoleCircularGenerator() { interval = 0.1f; }
    static void Describe(Fields& fields);

    int circularSectorCount = 1;
    float betweenAngle = 0;
    bool useWorldSpaceDirection = false;
    float worldSpaceCenterAngleY = 0;
    bool useHole = false;
    /// Counted from the middle of the ring as the shots are, -180 to 180.
    float holeCenterAngle = 0;
    float holeSize = 0;
    /// The gap is at each of these in turn, in another order for each firing.
    bool useRandomSequenceHole = false;
    std::vector<float> holeCenterAngleList;

private:
    void Start() override;
    int Fire() override;

    std::vector<float> _sequence;
};
