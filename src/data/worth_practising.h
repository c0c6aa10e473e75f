#pragma once

/// The level up to which practice is of use to a hero soon: his next two, unless the best can teach him both.
constexpr int WorthPractisingTo(int level, int highestLevel) {
    constexpr int kNext = 2;
    return level + kNext > highestLevel ? level + kNext : level;
}
