#include "game/basics/text/short_number.h"

#include <algorithm>
#include <cmath>
#include <sstream>

#include "data/text_format.h"
#include "game/basics/text/ui_string.h"

std::string ShortNumber(double value) {
    constexpr double kWhole = 1e5;
    constexpr int kDigits = 4;
    if (!(std::round(value) >= kWhole)) return FormatText("{0:N0}", {value});
    // Only so many digits say something; what is rounded up to the next step is told in that one.
    const double last = std::pow(10, std::floor(std::log10(value)) - (kDigits - 1));
    value = std::round(value / last) * last;
    std::istringstream units(GetString("GameUI_NumberUnits"));
    double step = 0, unit = 1;
    units >> step;
    std::string name, next;
    while (value / unit >= step * (1 - 1e-9) && units >> next) unit *= step, name = next;
    const double shown = value / unit;
    const char* forms[] = {"{0:0.000}", "{0:0.00}", "{0:0.0}", "{0:N0}"};
    const int whole = int(std::log10(shown * (1 + 1e-9)));
    return FormatText(forms[std::clamp(whole, 0, 3)], {shown}) + name;
}
