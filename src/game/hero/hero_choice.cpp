/*
 * Fills the card on which a hero is offered, with portrait, name, level and a line on the way to
 * get him. UseOf supplies a text on what he is good for, unless the next road puts a penalty on
 * him.
 */
#include "game/hero/hero_choice.h"

#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/penalty_text.h"

namespace {

// The next road is judged by stage 1 of the selected chapter.
const StagePenaltyTableData* PenaltyOnNextRoad(const std::string& actorId) {
    return PenaltyAt(TableDataManager::instance().FindStageTableData(PlayerData::instance().selectedChapter, 1, false),
                     actorId);
}

}  // namespace

void HeroChoice::Describe(Fields& fields) {
    using H = HeroChoice;
    fields.Add<&H::portraitImage, &H::nameText, &H::levelText, &H::wayText, &H::advisedObject>();
}

std::string HeroChoice::UseOf(const std::string& actorId) {
    const std::string use = "HeroUse_" + actorId;
    // Empty both under a penalty and when no text exists for this id, so callers needn't tell the
    // two apart.
    return !PenaltyOnNextRoad(actorId) && UIString::instance().HasString(use) ? GetString(use) : "";
}

void HeroChoice::Show(const std::string& actorId, const std::string& way, bool isAdvised) {
    advisedObject->SetActive(isAdvised);
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
    // A hero not owned yet is shown at level 1.
    SetLocalizedText(levelText, GetString("GameUI_Power", character ? character->powerLevel : 1));
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    // For an id without a table row, portrait, name and way keep what they showed before.
    if (!row) return;
    portraitImage->sprite = LoadNow<Sprite>(row->portraitAddress);
    const std::string name = GetString(row->lowNameId);
    SetLocalizedText(nameText, name);
    SetLocalizedText(wayText, GetString("RecruitUI_Take", name) + "\n<size=25>" + way + "</size>");
}
