/*
 * Reads rolled option values from text and checks them against their range with some tolerance.
 */
#include "backend/value_range.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "data/number_text.h"

float ReadFloat(const std::string& text) {
    // Comparisons with NaN are false, so Within refuses it without a test of its own.
    float value = std::numeric_limits<float>::quiet_NaN();
    ParseNumber(text, value);
    return value;
}

bool Within(float value, float least, float most) {
    // For 0 to 100 the slack is 0.00011 + 0.0001 = 0.00021.
    const float slack = 0.00011f + 1e-6f * std::max(std::abs(least), std::abs(most));
    return value >= least - slack && value <= most + slack;
}

RolledOption RolledOption::Read(const std::string& text) {
    const std::size_t colon = text.find(':');
    if (colon == std::string::npos) return {text, ReadFloat("")};
    return {text.substr(0, colon), ReadFloat(text.substr(colon + 1))};
}
