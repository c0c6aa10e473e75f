/*
 * Raises one hero a level at a time up to 60, with the furthest chapter kept in step, and checks
 * that each step makes the rival found for it easier to fell and that rivals don't change too
 * often.
 */
#include "game/battle/rival.h"

#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/test_scene_testing.h"

TEST(Rival, StaysForManyLevelsAndEachIsSeen) {
    TestScene scene("beginner");
    PlayerData& account = PlayerData::instance();
    CharacterData hero = *account.GetCharacterData(account.mainCharacterId);
    int rivals = 0;
    constexpr int kOfLastRoad = 60;
    for (int level = 2; level <= kOfLastRoad; ++level) {
        SCOPED_TRACE(level);
        for (const ChapterTableData& chapter : TableDataManager::instance().chapterTable.dataArray)
            if (chapter.chapter > 0 && chapter.suggestedPowerLevel <= level)
                account.highestPlayChapter = chapter.chapter;
        hero.powerLevel = level - 1;
        const FoeAhead::Hero before = FoeAhead::Hero::Of(hero);
        hero.powerLevel = level;
        const Rival rival = Rival::Find(before, FoeAhead::Hero::Of(hero));
        EXPECT_LT(rival.toFell.after, rival.toFell.before);
        if (rivals == 0) {
            EXPECT_EQ(rival.bossId, "OldBollard");
        }
        // The first rival counts at level 2, a later one when he follows somebody outgrown. 60 / 7
        // allows 8 of them.
        rivals += level == 2 || !rival.outgrownId.empty();
    }
    EXPECT_LE(rivals, kOfLastRoad / 7);
}
