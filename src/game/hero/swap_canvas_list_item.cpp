/*
 * Fills the card of one hero in a list. The longer Initialize sets the state of the card and fills
 * it from the actor's table row; the shorter one calls it for a hero whose data is at hand, then
 * takes power source and suggestion off again. ShowWayToBest and ShowAlarm come after Initialize,
 * because they write over its level text or need its actorId. A click hands that id to the action
 * given.
 */
#include "game/hero/swap_canvas_list_item.h"

#include <array>

#include "data/text_format.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/contents_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/field/power_source.h"
#include "game/battle/penalty_text.h"
#include "game/hero/growth_step.h"
#include "game/hero/power_level_cost.h"

namespace {

struct GradeLook {
    Color blur, color1, color2, line;
};

constexpr Color kWhite{1, 1, 1, 1}, kBlack{0, 0, 0, 1}, kLight{0.8f, 0.8f, 0.8f, 1};
// Indexed by grade, from 0 up. ShowGrade checks the range, so a new grade needs a row here to get
// colors of its own.
constexpr std::array<GradeLook, 3> kGradeLooks{{
    {{0.5f, 0.5f, 0.5f, 0}, kWhite, kBlack, {0.5f, 0.5f, 0.5f, 1}},
    {{0.28f, 0.78f, 1, 0}, {0, 0.7f, 1, 1}, kLight, {0, 0.51f, 1, 1}},
    {{1, 0.78f, 0.31f, 0}, {1, 0.5f, 0, 1}, kLight, {1, 0.5f, 0, 1}},
}};

constexpr Color kShape = Color::Hex(0x343A66);
constexpr Color kSuggested{0.074f, 1, 0, 1};
constexpr Color kSuggestedInVain{0.831f, 0.831f, 0.831f, 1};

}  // namespace

void SwapCanvasListItem::Describe(Fields& fields) {
    using S = SwapCanvasListItem;
    SelectableListItem::Describe(fields);
    fields.Add<&S::characterImage, &S::lineColorImage, &S::nameText, &S::powerLevelObject, &S::powerLevelText,
               &S::transcendGroupList, &S::powerSourceText, &S::recommandedText, &S::blackObject, &S::placeText,
               &S::alarmRootTransform, &S::behindObject, &S::behindText, &S::OnClickButton>();
}

void SwapCanvasListItem::Initialize(const CharacterData& characterData, ClickAction clickCallback) {
    Initialize(characterData.actorId, characterData.powerLevel, characterData.transcendLevel, {}, {},
               std::move(clickCallback));
    powerSourceText->object().SetActive(false);  // it matters before a road that weakens somebody
    // Empty lists aren't enough to keep the suggestion away: in the lobby the longer Initialize
    // finds it without them and puts it in the place of the name.
    HideWord();
}

void SwapCanvasListItem::Initialize(const std::string& newActorId, int powerLevel, int transcendLevel,
                                    const std::vector<std::string>& suggestedActorIdList,
                                    const std::vector<int>& listPenaltyPowerSource, ClickAction clickCallback) {
    // Set before the rest, as the portrait's callback and the suggestion compare against it.
    actorId = newActorId;
    _clickAction = std::move(clickCallback);
    powerLevelObject->SetActive(powerLevel > 0);
    SetLocalizedText(powerLevelText, GetString("GameUI_PortraitLevel", powerLevel));
    // The group at i stands for Mastery i + 1: at 2 only the second is active, at 0 none.
    for (std::size_t i = 0; i < transcendGroupList.size(); ++i)
        transcendGroupList[i]->SetActive(transcendLevel == int(i) + 1);
    // A card that is filled again may still show the word and the way of the hero before.
    HideWord();
    behindObject->SetActive(false);
    // Level 0 makes a hero absent only in the lobby, where he is a dark shape without power
    // source. Elsewhere it just hides his level.
    const bool isAbsent = CurrentScene::IsInLobby() && powerLevel == 0;
    blackObject->SetActive(isAbsent);
    powerSourceText->object().SetActive(!isAbsent && ContentsManager::HaveElementsCounted());
    characterImage->color = isAbsent ? kShape : kWhite;
    ShowSelectObject(false);

    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    // Without a row the card keeps the name, portrait and colors that it had, and no suggestion is
    // made.
    if (!row) return;
    // The card may show somebody else by then.
    AddressableAssetLoadManager::GetAddressableSprite(row->portraitAddress,
                                                      Bind([this, id = actorId](const Asset<Sprite>& sprite) {
                                                          if (id == actorId) characterImage->sprite = sprite;
                                                      }));
    SetLocalizedText(nameText, GetString(row->lowNameId));
    // A hero who joins at a chapter is told with the one that WaitsInChapter gives; at 0 or below
    // he is said to be in boxes.
    SetLocalizedText(placeText, row->joinsAtChapter > 0
                                    ? GetString("GameUI_MenuChapter", GetChapterNumber(row->WaitsInChapter()))
                                    : GetString("HeroUI_InBoxes"));
    SetLocalizedText(powerSourceText, GetString(PowerSource::Index2SmallName(row->powerSource)));
    ShowGrade(row->grade);
    ShowSuggestion(row->powerSource, suggestedActorIdList, listPenaltyPowerSource);
}

void SwapCanvasListItem::ShowGrade(int grade) {
    // With three looks, grades -1 and 3 both leave the colors as they are.
    if (grade < 0 || grade >= int(kGradeLooks.size())) return;
    const GradeLook& look = kGradeLooks[std::size_t(grade)];
    SetColors(look.blur, look.color1, look.color2);
    lineColorImage->color = look.line;
}

void SwapCanvasListItem::ShowSuggestion(int powerSource, const std::vector<std::string>& suggestedActorIdList,
                                        const std::vector<int>& listPenaltyPowerSource) {
    const auto contains = [](const auto& list, const auto& value) {
        return std::find(list.begin(), list.end(), value) != list.end();
    };
    // The lobby finds its own suggestion, so the two lists matter only outside it.
    if (CurrentScene::IsInLobby()) return ShowWhoFitsAhead();
    if (!contains(suggestedActorIdList, actorId)) return;
    // He is still suggested when his power source is among those with a penalty, but in grey
    // instead of green.
    const bool inVain = contains(listPenaltyPowerSource, powerSource);
    ShowWord("GameUI_Suggested", inVain ? kSuggestedInVain : kSuggested);
}

/// Beside his name, where it hides no face.
void SwapCanvasListItem::ShowWord(const char* id, const Color& color) {
    // His name goes into the words as an argument, because the text that shows it is hidden below.
    SetLocalizedText(recommandedText, GetString(id, CharacterData::GetLowNameByActorId(actorId)));
    recommandedText->color = color;
    recommandedText->object().SetActive(true);
    nameText->object().SetActive(false);
}

void SwapCanvasListItem::HideWord() {
    recommandedText->object().SetActive(false);
    nameText->object().SetActive(true);
}

/// Read before the walk rather than on it.
void SwapCanvasListItem::ShowWhoFitsAhead() {
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    // Without a leader, a penalty ahead or somebody who is spared from it, no card gets the word.
    // Each card works this out for itself, and only the one whose hero is found shows it.
    const StagePenaltyTableData* penalty = leader ? PenaltyAhead(leader->actorId) : nullptr;
    const CharacterData* fitting = penalty ? FindSpared(*penalty, *leader) : nullptr;
    if (fitting && fitting->actorId == actorId) ShowWord("GameUI_Suggested", kSuggested);
}

void SwapCanvasListItem::ShowWayToBest(const CharacterData& hero) {
    const LevelsInReach next = LevelsInReach::NextTowardsTheBest(hero);
    // When nothing lies in reach, the row is hidden and the level text stays as Initialize wrote
    // it. A hero of level 5 with 8 in reach gets both numbers, and the price with its thousands
    // set apart.
    behindObject->SetActive(next.last > hero.powerLevel);
    if (next.last <= hero.powerLevel) return;
    SetLocalizedText(powerLevelText, GetString("HeroUI_LevelTo", hero.powerLevel, next.last));
    behindText->text = FormatText("{0:N0}", {next.price});
}

void SwapCanvasListItem::ShowAlarm(bool show, bool usePlusAlarm) {
    // Hidden first, so that each early return leaves the card without an alarm from an earlier
    // call.
    AlarmObject::Hide(alarmRootTransform);
    // The plus needs a level that can be paid for right now; the plain alarm follows the caller's
    // word alone.
    if (!show || (usePlusAlarm && !PowerLevelCost::Of(actorId).IsLevelForSale())) return;
    AlarmObject::Show(alarmRootTransform, !usePlusAlarm, true, usePlusAlarm);
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(actorId);
    // A level that he can pay may still not be what GrowthStep calls him to, and then the alarm
    // waits. A hero who isn't found doesn't wait.
    AlarmObject::SetWaiting(alarmRootTransform, hero && !GrowthStep::Calls(*hero));
}

void SwapCanvasListItem::OnClickButton() {
    SoundManager::instance().PlaySFX("GridOn");
    // The action is copied before it runs, so it may fill this card anew and replace the stored
    // one. A card without an action only makes the sound.
    if (const ClickAction action = _clickAction) action(actorId);
}
