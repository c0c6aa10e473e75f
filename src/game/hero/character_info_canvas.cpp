/*
 * Switches between the pages about the hero who is selected in CharacterListCanvas, and keeps each
 * page once it has been made. Enabling the canvas chooses a page, refreshes the badges and enters
 * the StackCanvas; disabling hides the pages and leaves it again. The Offer methods open a page
 * and then act on it for the player. A reserved _okAction marks that he was led here from
 * elsewhere: Back runs it once, and a refused or finished level uses it to decide whether to
 * leave.
 */
#include "game/hero/character_info_canvas.h"

#include <algorithm>

#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/events/pointer_event.h"
#include "engine/ui/widgets/toggle.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/player_data.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/hero/character_info_growth_canvas.h"
#include "game/hero/character_info_stats_canvas.h"
#include "game/hero/character_info_transcend_canvas.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/growth_step.h"
#include "game/hero/power_level_cost.h"

void CharacterInfoCanvas::Describe(Fields& fields) {
    using C = CharacterInfoCanvas;
    fields.Add<&C::currencySmallInfo, &C::innerMenuPrefabList, &C::menuButtonList, &C::menuRootObject,
               &C::growthAlarmRootTransform, &C::transcendAlarmRootTransform, &C::potentialAlarmRootTransform,
               &C::inputLockObject, &C::OnClickMenuButton1, &C::OnClickMenuButton2, &C::OnClickMenuButton3,
               &C::OnClickMenuButton4, &C::OnClickMenuButton5, &C::OnClickBackButton, &C::OnClickHomeButton,
               &C::OnClickDetailButton, &C::OnDragRect>();
}

// The best mastery among all heroes decides which buttons are there, not that of the selected one.
void CharacterInfoCanvas::OnCreated() {
    int highest = 0;
    for (const CharacterDataPtr& character : PlayerData::instance().listCharacterData)
        highest = std::max(highest, character->transcendLevel);
    RefreshOpenMenuSlot(highest);
}

void CharacterInfoCanvas::OnEnabled() {
    const bool owned = PlayerData::instance().ContainsActor(CharacterListCanvas::instance().selectedActorId());
    // A hero who is not owned is shown on the first page only. For the others the last page
    // returns; before the first opening _lastIndex is -1, which max turns into 0.
    ShowPage(owned ? std::max(_lastIndex, 0) : 0);
    const CharacterDataPtr character =
        PlayerData::instance().GetCharacterData(CharacterListCanvas::instance().selectedActorId());
    // The exchange comes first in the condition, so the reservation is used up even if this hero
    // has no points to place, and cannot act on a later opening.
    if (std::exchange(_offersPoints, false) && character && character->IsPotentialAlarmState()) OfferPoints();
    RefreshAlarmObjectList();
    if (StackCanvas::Push(object())) RiseAgain();
}

/// The hero was seen from close by: the camera takes a moment to step back, and the sheet comes with it.
void CharacterInfoCanvas::RiseAgain() {
    std::vector<TweenAnimation*> tweens;
    object().GetAllInChildren(tweens);
    // Needs a page that is open: _lastIndex is -1 until ShowPage has run, and that is no valid
    // index.
    _listMenuTransform[std::size_t(_lastIndex)]->GetAllInChildren(tweens);
    for (TweenAnimation* tween : tweens)
        if (tween->id == "rise") tween->Restart();
}

void CharacterInfoCanvas::OnDisabled() {
    // The canvas may be closed while a page still presents something; the lock would otherwise be
    // there at the next opening.
    inputLockObject->SetActive(false);
    for (const Ref<SceneObject>& page : _listMenuTransform)
        if (page) page->SetActive(false);
    StackCanvas::Pop(object());
}

// ---- Pages

void CharacterInfoCanvas::RefreshOpenMenuSlot(int newTranscendLevel) {
    // The mark only rises here, so a hero with a lower mastery never closes buttons that another
    // has opened.
    if (_highestTranscendLevel >= newTranscendLevel) return;
    _highestTranscendLevel = newTranscendLevel;
    const int last = GetLastMenuIndex();
    for (std::size_t i = 0; i < menuButtonList.size(); ++i) menuButtonList[i]->object().SetActive(int(i) <= last);
}

void CharacterInfoCanvas::RefreshOpenMenuSlotByTranscendPoint() {
    if (_highestTranscendLevel > 0) return;
    // At 0 the comparison in RefreshOpenMenuSlot would return at once; -1 lets it through, and the
    // buttons are counted again.
    _highestTranscendLevel = -1;
    RefreshOpenMenuSlot(0);
}

int CharacterInfoCanvas::GetLastMenuIndex() const {
    // Mastery 2 gives index 3, so the first four buttons show. Without any mastery the result is 1
    // for two buttons, or -1, which hides them all.
    if (_highestTranscendLevel > 0) return _highestTranscendLevel + 1;
    return HasMorePages() ? 1 : -1;  // a single page needs no button
}

bool CharacterInfoCanvas::HasMorePages() {
    return std::ranges::any_of(PlayerData::instance().listCharacterData, [](const CharacterDataPtr& character) {
        return character->transcendPoint > 0 || character->transcendLevel > 0;
    });
}

void CharacterInfoCanvas::OnValueChangedToggle(int index) {
    // ShowPage stores the index before it switches the toggle on, so a report from that toggle
    // would end here instead of opening the page again.
    if (index != _lastIndex) ShowPage(index);
}

/// Pages are made when they are first seen, and read everything anew each time they are shown.
void CharacterInfoCanvas::ShowPage(int index) {
    _lastIndex = index;
    menuRootObject->SetActive(index > 0);
    // Adds empty slots and leaves the pages already made in place. The index must be valid for
    // both the prefabs and the buttons.
    _listMenuTransform.resize(innerMenuPrefabList.size());
    Ref<SceneObject>& page = _listMenuTransform[std::size_t(index)];
    if (!page) page = Instantiate(innerMenuPrefabList[std::size_t(index)]);
    menuButtonList[std::size_t(index)]->SetOn(true);
    for (std::size_t i = 0; i < _listMenuTransform.size(); ++i)
        if (_listMenuTransform[i]) _listMenuTransform[i]->SetActive(int(i) == index);
}

// ---- Levels

void CharacterInfoCanvas::OfferLevel() {
    const PowerLevelCost cost = PowerLevelCost::Of(CharacterListCanvas::instance().selectedActorId());
    if (!cost.IsLevelForSale() && !cost.CanBreak()) return;
    // Has to come before instance(), as it makes the page if this is its first time.
    ShowPage(0);
    CharacterInfoGrowthCanvas::instance().OnClickLevelUpButton();
}

void CharacterInfoCanvas::OfferMastery() {
    constexpr int kMasteryPage = 1;
    ShowPage(kMasteryPage);
    const CharacterDataPtr character =
        PlayerData::instance().GetCharacterData(CharacterListCanvas::instance().selectedActorId());
    // The page opens in any case, but its button is pressed only for a hero who can pay.
    if (character && character->CanPayTranscend()) CharacterInfoTranscendCanvas::instance().OnClickTranscendButton();
}

void CharacterInfoCanvas::OfferPoints() {
    constexpr int kPointsPage = 2;
    ShowPage(kPointsPage);
    CharacterInfoStatsCanvas::instance().PlaceAll();
}

void CharacterInfoCanvas::RefuseLevel() {
    // Whoever came here by himself has no action reserved and stays on the page after his "No".
    if (_okAction) OnClickBackButton();
}

/// Whoever was led here for a level needs no way back to buy another one.
void CharacterInfoCanvas::GoOnAfterLevel() {
    constexpr float kUntilThere = 0.05f;  // the level's window is just closing over this page
    Scheduler::After(kUntilThere, Bind([this] {
                         // Checked after the delay and not before it, because the canvas may have
                         // been closed in the meantime.
                         if (!IsShown() || !_okAction) return;
                         const std::string& actorId = CharacterListCanvas::instance().selectedActorId();
                         if (PowerLevelCost::Of(actorId).IsLevelForSale()) return OfferLevel();
                         const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
                         // He stays if something else about the hero still raises an alarm.
                         if (character && !character->IsAlarmState()) OnClickBackButton();
                     }));
}

// ---- Badges

void CharacterInfoCanvas::RefreshAlarmObjectList() {
    const CharacterDataPtr character =
        PlayerData::instance().GetCharacterData(CharacterListCanvas::instance().selectedActorId());
    // Without a hero every alarm passed in is false, so this returns before character is used. The
    // price only decides whether the badge is shown as waiting; 0 is passed where no price is to
    // be weighed.
    const auto show = [&](const Ref<SceneObject>& root, bool alarm, int price, bool usePlusSprite) {
        AlarmObject::Hide(root);
        if (!alarm) return;
        AlarmObject::Show(root, !usePlusSprite, false, usePlusSprite);
        AlarmObject::SetWaiting(root, !GrowthStep::IsSpare(character->actorId, price));
    };
    const PowerLevelCost cost = character ? PowerLevelCost::Of(character->actorId) : PowerLevelCost();
    show(growthAlarmRootTransform, character && (cost.IsLevelForSale() || cost.CanBreak()),
         cost.step == PowerLevelCost::Level ? cost.price : 0, true);
    show(transcendAlarmRootTransform, character && character->CanPayTranscend(),
         character ? character->transcendPrice() : 0, false);
    show(potentialAlarmRootTransform, character && character->remainStatPoint() > 0, 0, false);
    // Somebody else has opened these pages: for this one they stay quiet until he gets there.
    constexpr int kFirstMastered = 2;
    // With mastery 1 the button at index 2 is fully visible and those after it stand at 0.45. They
    // are only dimmed and not switched off.
    for (int i = kFirstMastered; character && i < int(menuButtonList.size()); ++i)
        menuButtonList[std::size_t(i)]->Get<CanvasGroup>()->alpha =
            character->transcendLevel > i - kFirstMastered ? 1 : 0.45f;
}

// ---- Buttons

void CharacterInfoCanvas::OnClickBackButton() {
    object().SetActive(false);
    // Taken out of the member before it runs: it works for one return only, and may itself reserve
    // the next one.
    if (const Action action = std::exchange(_okAction, {})) action();
}

void CharacterInfoCanvas::OnClickHomeButton() {
    // Dropped first, or a later Back would still lead to the place from which this visit began.
    _okAction = {};
    SceneNews::home();
}

void CharacterInfoCanvas::OnClickDetailButton() {
    UIInstanceManager::instance().ShowCanvasAsync("CharacterInfoDetailCanvas");
}

void CharacterInfoCanvas::OnDragRect(const PointerEvent& event) {
    CharacterListCanvas::instance().OnDragRect(event);
}
