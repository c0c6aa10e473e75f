/*
 * Draws numbers between two limits with uneven odds. The slope, exponential and linear variants
 * first shape a share from 0 to 1, which Between then maps onto the range, while the normal
 * variant works on the range itself and repeats draws that fall outside.
 */
#include "game/account/random_from_distribution.h"

#include <cmath>
#include <utility>

#include "engine/core/random.h"

namespace {

// What a normal curve reaches on both sides with 60 %, 80 %, 90 %, 95 %, 98 %, 99 %, 99.8 % and 99.9 % of all draws.
constexpr float confidence_to_z_score[] = {0.8416212f, 1.2815516f, 1.6448536f, 1.959964f,
                                           2.3263478f, 2.5758293f, 3.0902324f, 3.2905266f};

float Between(float min, float max, float share, RandomFromDistribution::Direction_e direction) {
    // Left mirrors the share: 0.25 between 10 and 20 gives 12.5 to the right and 17.5 to the left.
    return min + (max - min) * (direction == RandomFromDistribution::Left ? 1 - share : share);
}

float StandardNormal() {
    Random& random = Random::global();
    float u = 0, v = 0, s = 0;
    do {
        u = random.Range(-1, 1);
        v = random.Range(-1, 1);
        // Marsaglia's polar method needs a point inside the unit circle. At 0 the logarithm has no
        // finite value, and above 1 the root would be of a negative number.
        s = u * u + v * v;
    } while (s == 0 || s >= 1);
    return (random.Below(0, 2) == 0 ? u : v) * std::sqrt(-2 * std::log(s) / s);
}

}  // namespace

float RandomFromDistribution::RandomRangeSlope(float min, float max, float skew, Direction_e direction) {
    if (skew <= 1) return Random::global().Range(min, max);  // no slope
    // The density grows with 1 / cos² from 1 to `skew` across this angle. Skew 4 gives 60 degrees,
    // where the cosine is 0.5. A skew of 1 would give angle 0 and a division by it.
    const float angle = std::acos(1 / std::sqrt(skew));
    return Between(min, max, std::atan(Random::global().Range(0, std::tan(angle))) / angle, direction);
}

float RandomFromDistribution::RandomRangeExponential(float min, float max, float exponent, Direction_e direction) {
    // The density follows share to the power of `exponent`, which must be above -1. With exponent
    // 1, a draw of 0.125 becomes the root of 0.25, a share of 0.5.
    const float power = exponent + 1;
    const float drawn = Random::global().Range(0, 1 / power);
    return Between(min, max, std::pow(power * drawn, 1 / power), direction);
}

float RandomFromDistribution::RandomRangeLinear(float min, float max, float slope) {
    Random& random = Random::global();
    const float steepness = std::abs(slope);
    float x = random.Value();
    if (steepness > 0) {
        // A share is kept with a chance of base + steepness * x, otherwise drawn again. Steepness
        // 0.5 makes that 0.25 at the start and 0.75 at the end. The sign of the slope only chooses
        // the side.
        const float base = steepness < 1 ? (1 - steepness) / 2 : 0;
        while (random.Value() - base > steepness * x) x = random.Value();
    }
    return Between(min, max, x, slope < 0 ? Left : Right);
}

float RandomFromDistribution::RandomRangeNormalDistribution(float min, float max,
                                                            ConfidenceLevel_e confidence_level_cutoff) {
    if (min > max) std::swap(min, max);
    if (min == max) return min;
    const float mean = (min + max) / 2;
    // Limits 0 and 10 with _80 give 5 / 1.28, about 3.9. The table must keep the order of
    // ConfidenceLevel_e.
    const float deviation = (max - min) / 2 / confidence_to_z_score[confidence_level_cutoff];
    float drawn = 0;
    do drawn = mean + deviation * StandardNormal();
    while (drawn < min || drawn > max);
    return drawn;
}
