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

void HeroChoice::Describe(Fields& fields) {
    fields.Add<&HeroChoice::portraitImage, &HeroChoice::nameText, &HeroChoice::levelText, &HeroChoice::chosenObject,
               &HeroChoice::weakerObject>();
}

std::string HeroChoice::WeaknessAhead(const std::string& actorId) {
    const StageTableData* nextRoad =
        TableDataManager::instance().FindStageTableData(PlayerData::instance().selectedChapter, 1, false);
    const StagePenaltyTableData* penalty = PenaltyAt(nextRoad, actorId);
    return penalty ? TellWeakness(*penalty, actorId) : "";
}

void HeroChoice::TellUse(Text& text, const std::string& actorId) {
    constexpr Color kWarning = Color::Hex(0xFF9C8A);
    const std::string weakness = WeaknessAhead(actorId), use = "HeroUse_" + actorId;
    if (!weakness.empty()) text.color = kWarning;
    SetLocalizedText(&text, !weakness.empty() ? weakness : UIString::instance().HasString(use) ? GetString(use) : "");
}

void HeroChoice::Show(const std::string& actorId, bool isChosen) {
    chosenObject->SetActive(isChosen);
    weakerObject->SetActive(!WeaknessAhead(actorId).empty());
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
    SetLocalizedText(levelText, GetString("GameUI_Power", character ? character->powerLevel : 1));
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    if (!row) return;
    portraitImage->sprite = LoadNow<Sprite>(row->portraitAddress);
    SetLocalizedText(nameText, GetString(row->lowNameId));
}
