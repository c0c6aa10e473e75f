/*
 * Answers which contents are open by comparing the progress in PlayerData with fixed steps or
 * table values. It is computed anew with each call, so a change of progress shows at once.
 */
#include "game/account/contents_manager.h"

#include "game/account/event_manager.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"

bool ContentsManager::IsTutorialChapter() {
    return PlayerData::instance().highestPlayChapter == 0;
}

bool ContentsManager::IsOpen(eOpenContentsByChapter content) {
    return PlayerData::instance().highestPlayChapter >= content;
}

bool ContentsManager::IsKnown(eOpenContentsByChapter content) {
    return IsOpen(content) && !EventManager::instance().IsWaiting(content);
}

bool ContentsManager::IsOpen(eOpenContentsByChapterStage content) {
    // With chapter 2 and stage 10 as the step, (2, 9) is closed, while (2, 10) and (3, 0) are
    // open: in a later chapter the stage no longer counts.
    const PlayerData& player = PlayerData::instance();
    return content == TimeSpace &&
           (player.highestPlayChapter > TimeSpaceChpater ||
            (player.highestPlayChapter == TimeSpaceChpater && player.highestClearStage >= TimeSpaceStage));
}

bool ContentsManager::IsPlayable(eOpenContentsByChapterStage content, int chapter, int prevStage, int stage) {
    // True just for the step that crosses the stage: from 9 to 10, but not from 10 to 11.
    return content == TimeSpace && chapter == TimeSpaceChpater && prevStage < TimeSpaceStage && stage >= TimeSpaceStage;
}

bool ContentsManager::IsDropChapterStage(int chapter, int stage) {
    return chapter == TimeSpaceChpater && stage == TimeSpaceStage;
}

bool ContentsManager::HaveElementsCounted() {
    // Only stage 1 of each chapter is looked at. In chapter 0 the loop does not run and the answer
    // is false.
    for (int chapter = PlayerData::instance().highestPlayChapter; chapter > 0; --chapter) {
        const StageTableData* stage = TableDataManager::instance().FindStageTableData(chapter, 1, false);
        if (stage && !stage->stagePenaltyId.empty()) return true;
    }
    return false;
}

bool ContentsManager::HasClearRoad(int chapter) {
    return chapter < TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
}
