#pragma once
#include "data/game_rules.h"

/// Which parts of the game are open to the player, by how far the account has come. Nothing is stored here.
class ContentsManager : public OpenContents {
public:
    enum eOpenContentsByChapterStage { TimeSpace };
    static constexpr int TimeSpaceChpater = 2;
    static constexpr int TimeSpaceStage = 10;

    static bool IsTutorialChapter();
    static bool IsOpen(eOpenContentsByChapter content);
    static bool IsOpen(eOpenContentsByChapterStage content);
    /// Its turn to be told of has come. Before, nothing shows it, though the rules allow it.
    static bool IsKnown(eOpenContentsByChapter content);
    /// The step of a run that opens the content.
    static bool IsPlayable(eOpenContentsByChapterStage content, int chapter, int prevStage, int stage);
    /// The stage whose drops are made for the content that opens there.
    static bool IsDropChapterStage(int chapter, int stage);
    /// Some road so far has weakened heroes of one element. Before, nobody has to know of them.
    static bool HaveElementsCounted();
    /// The last chapters have no maps yet: there is only fog.
    static bool HasClearRoad(int chapter);
};
