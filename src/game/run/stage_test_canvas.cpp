/*
 * Shows the current map and the player's values as text, and on creation gives StageManager the
 * row of chapter 1, stage 1 to start with.
 */
#include "game/run/stage_test_canvas.h"

#include "data/text_format.h"
#include "engine/ui/widgets/text.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/field/stage_manager.h"

void StageTestCanvas::Describe(Fields& fields) {
    fields.Add<&StageTestCanvas::currentMapText, &StageTestCanvas::currentStatText>();
}

/// Whoever is put into a scene before there is a stage is as strong as on the first one.
void StageTestCanvas::OnCreated() {
    const StageTableData* first =
        TableDataManager::instance().FindStageTableData(1, 1, PlayerData::instance().currentChaosMode());
    // Without such a row or without a stage manager nothing is set, and no manager is created for
    // it.
    if (first && StageManager::Exists()) StageManager::instance().currentStageTableData = first;
}

void StageTestCanvas::RefreshCurrentMapText(int chapter, int stage, const std::string& map) {
    currentMapText->text = FormatText("chapter = {0} / stage = {1} / map = {2}", {chapter, stage, map});
}

void StageTestCanvas::RefreshCurrentStatText(float hp, float sp) {
    // The pattern keeps at most two decimals and drops trailing zeros: 12.50 is shown as 12.5.
    currentStatText->text = FormatText("hp = {0:0.##} / sp = {1:0.##}", {hp, sp});
}
