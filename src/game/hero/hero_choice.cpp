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

const StagePenaltyTableData* PenaltyOnNextRoad(const std::string& actorId) {
    return PenaltyAt(TableDataManager::instance().FindStageTableData(PlayerData::instance().selectedChapter, 1, false),
                     actorId);
}

}  // namespace

void HeroChoice::Describe(Fields& fields) {
    using H = HeroChoice;
    fields.Add<&H::portraitImage, &H::nameText, &H::levelText, &H::weaknessText, &H::wayText, &H::advisedObject>();
}

std::string HeroChoice::WeaknessAhead(const std::string& actorId) {
    const StagePenaltyTableData* penalty = PenaltyOnNextRoad(actorId);
    return penalty ? TellWeakness(*penalty, actorId) : "";
}

void HeroChoice::TellUse(Text& text, const std::string& actorId) {
    constexpr Color kWarning = Color::Hex(0xFF9C8A);
    const std::string weakness = WeaknessAhead(actorId), use = "HeroUse_" + actorId;
    if (!weakness.empty()) text.color = kWarning;
    SetLocalizedText(&text, !weakness.empty() ? weakness : UIString::instance().HasString(use) ? GetString(use) : "");
}

void HeroChoice::Show(const std::string& actorId, const std::string& way, bool isAdvised) {
    advisedObject->SetActive(isAdvised);
    const StagePenaltyTableData* penalty = PenaltyOnNextRoad(actorId);
    SetLocalizedText(weaknessText, penalty ? TellWeaknessInShort(*penalty) : "");
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
    SetLocalizedText(levelText, GetString("GameUI_Power", character ? character->powerLevel : 1));
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    if (!row) return;
    portraitImage->sprite = LoadNow<Sprite>(row->portraitAddress);
    const std::string name = GetString(row->lowNameId);
    SetLocalizedText(nameText, name);
    SetLocalizedText(wayText, GetString("RecruitUI_Take", name) + "\n<size=25>" + way + "</size>");
}
