#pragma once

/// Which parts of the game are open to the player, by how far the account has come. Nothing is stored here.
class ContentsManager {
public:
    /// Each value is the chapter from which the content is open.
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
    enum eOpenContentsByChapterStage { TimeSpace };
    static constexpr int TimeSpaceChpater = 2;
    static constexpr int TimeSpaceStage = 10;

    static bool IsTutorialChapter();
    static bool IsOpen(eOpenContentsByChapter content);
    static bool IsOpen(eOpenContentsByChapterStage content);
    /// The step of a run that opens the content.
    static bool IsPlayable(eOpenContentsByChapterStage content, int chapter, int prevStage, int stage);
    /// The stage whose drops are made for the content that opens there.
    static bool IsDropChapterStage(int chapter, int stage);
};
