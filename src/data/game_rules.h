#pragma once
#include <algorithm>
#include <climits>
#include <iterator>

// Rules that stand in no table and that device and back end both go by.

/// What an account has by how far it has come: each value is the chapter from which the content is open.
struct OpenContents {
    enum eOpenContentsByChapter {
        Chapter = 2,
        Research = 3,
        Chaos = 4,
        NodeWar = 5,
        EquipOption = 6,
        Balance = 7,
        SecondDailyBox = 8,
        Reconstruct = 9,
    };
};

/// How far equipment can be enhanced until a chapter is left behind.
struct EnhanceStep {
    int lastChapter;
    int limit;
};
inline constexpr EnhanceStep kEnhanceSteps[] = {{7, 5}, {14, 10}, {21, 20}, {INT_MAX, 30}};

constexpr const EnhanceStep& EnhanceStepAt(int highestChapter) {
    return *std::find_if(std::begin(kEnhanceSteps), std::end(kEnhanceSteps),
                         [&](const EnhanceStep& step) { return highestChapter <= step.lastChapter; });
}

/// Points that fill the crate in which old equipment becomes new, and the least that it takes.
inline constexpr int kFullCrate = 10000;
inline constexpr int kLeastCrate = 1500;

/// What a legend item costs that a run brings home.
inline constexpr int kLegendKeysOfItem = 10;

/// For which a lapsed letter can still be taken, since it may stand on the screen.
inline constexpr int kLetterGraceMinutes = 10;

/// Needed in all for a transcend level; points are never spent.
inline constexpr int kTranscendLevelMax = 3;
constexpr int TranscendPoints(int level) {
    return level < 1 || level > kTranscendLevelMax ? 0 : level * (level + 1) / 2;
}
/// For the four stats, given by each transcend level.
inline constexpr int kStatPointsOfLevel = 5;
