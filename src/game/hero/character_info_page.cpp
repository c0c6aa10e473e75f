/*
 * Carries what the mastery pages share. A page asks for the character selected in the list and
 * names the mastery it needs; the answer tells it whether to fill its content, and the shared
 * objects switch between content and requirement.
 */
#include "game/hero/character_info_page.h"

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "game/account/account_news.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/transcend_marks.h"

void CharacterInfoPage::Describe(Fields& fields) {
    fields.AddOptional<&CharacterInfoPage::needGroupObject, &CharacterInfoPage::needMarks,
                       &CharacterInfoPage::contentGroupObject>();
}

bool CharacterInfoPage::FindCharacter(int neededTranscendLevel) {
    const std::string& actorId = CharacterListCanvas::instance().selectedActorId();
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
    // Leaves the fields and objects as they were. A mastery that is too low also returns false,
    // but only after the fields hold the new character, so callers can't tell the two apart by the
    // result.
    if (!row || !character) return false;
    _actorTableData = row;
    _characterData = character;
    const bool isOpen = character->transcendLevel >= neededTranscendLevel;
    if (needGroupObject) needGroupObject->SetActive(!isOpen);
    if (needMarks) needMarks->Show(character->transcendLevel, TranscendMarks::kNone);
    if (contentGroupObject) contentGroupObject->SetActive(isOpen);
    return isOpen;
}

void RefreshAfterGrowth() {
    CharacterInfoCanvas::instance().RefreshAlarmObjectList();
    CharacterListCanvas::instance().RefreshAlarmList();
    AccountNews::heroesChanged();
}
