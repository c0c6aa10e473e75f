/*
 * Runs the screen on which gold and a stock of unassigned points raise the pp of one character
 * towards that of the best. RefreshInfo finds the best one first, because the hint and the limit
 * of the slider are measured against him. A new target resets the slider, and each change of the
 * slider passes through OnValueChangedRepeatCount to RefreshSliderCount, which shows the price and
 * the outcome. The two characters and _sliderCount are also what the handover works with, and
 * inputLockObject tells whether its animation owns the card.
 */
#include "game/lobby/balance/balance_canvas.h"

#include <algorithm>

#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/currency_data.h"
#include "game/account/event_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/account/wallet/price_button.h"
#include "game/account/wallet/spending.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/event_info_canvas.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/hero/character_info_growth_canvas.h"
#include "game/hero/swap_canvas_list_item.h"
#include "game/lobby/balance/balance_select_canvas.h"
#include "game/lobby/dot_main_menu_canvas.h"

namespace {

constexpr Color kWhite{1, 1, 1, 1};
constexpr Color kGrown{0, 0.7725f, 0.0117f, 1};

int GetConstant(const char* name) {
    return BattleInstanceManager::instance().GetCachedGlobalConstantInt(name);
}

std::string Number(int value) {
    return FormatText("{0:N0}", {value});
}

}  // namespace

void BalanceCanvas::Describe(Fields& fields) {
    using B = BalanceCanvas;
    // The base adds its own fields first; the list below holds just those of this class.
    StageScreen::Describe(fields);
    fields
        .Add<&B::currencySmallInfo, &B::canvasGroup, &B::inputLockObject, &B::highestCharacterListItem,
             &B::highestCharacterPpValueText, &B::emptySlotObject, &B::targetCharacterListItem, &B::targetCardTransform,
             &B::targetCharacterPpValueText, &B::targetCharacterLevelGroupObject, &B::targetCharacterLevelValueText,
             &B::myBalancePpValueText, &B::hintText, &B::alarmRootTransform, &B::fadeTweenAnimation, &B::remainTimeText,
             &B::useCountGroupObject, &B::useCountSlider, &B::useCountValueText, &B::priceButton, &B::resultGroupObject,
             &B::currentPpText, &B::addPpText, &B::ppValueTweenAnimation, &B::messageTextObject, &B::exitObject,
             &B::OnClickHighestPpTextButton, &B::OnClickMyBalancePpTextButton, &B::OnClickSelectButton,
             &B::OnClickMinusButton, &B::OnClickPlusButton, &B::OnValueChangedRepeatCount,
             &B::OnClickBalancePpPurchaseButton, &B::OnClickPriceButton, &B::OnClickExitResultButton>();
}

void BalanceCanvas::OnStart() {
    // Read before OnLateUpdate starts to hold the card over the slot. BalanceProcess later moves
    // the card back to this place to present it.
    _presented = targetCardTransform->anchoredPosition();
    EventManager& events = EventManager::instance();
    // The event is completed only if ShowReserved returns true; otherwise it stays open.
    if (EventInfoCanvas::ShowReserved(events.reservedOpenBalanceEvent, "GameUI_Balance"))
        events.CompleteServerEvent(EventManager::balance);
}

void BalanceCanvas::OnOpened() {
    StageScreen::OnOpened();
    // The id is taken and cleared in one step, so a character handed over by the growth screen is
    // chosen for one opening only. The next opening finds an empty id and starts with the empty
    // slot.
    RefreshInfo(std::exchange(CharacterInfoGrowthCanvas::actorIdForBalance, ""));
}

void BalanceCanvas::OnClosed() {
    // Closing the screen counts as having seen the new points, even if nothing was tapped.
    DisableNewBalancePp();
    StageScreen::OnClosed();
}

// ---- Who

/// With as many points, the higher power level counts, then who is rarer or comes later in lists.
CharacterDataPtr BalanceCanvas::FindHighestPpCharacter() {
    const TableDataManager& tables = TableDataManager::instance();
    CharacterDataPtr highest;
    for (const CharacterDataPtr& one : PlayerData::instance().listCharacterData) {
        const ActorTableData* row = tables.FindActorTableData(one->actorId);
        // In the first round there is nobody to compare with, so the row is null, rarer stays
        // false and !highest lets the first character in. An empty list returns null.
        const ActorTableData* highestRow = highest ? tables.FindActorTableData(highest->actorId) : nullptr;
        const bool rarer =
            row && highestRow && (row->grade > highestRow->grade || row->orderIndex > highestRow->orderIndex);
        if (!highest || one->pp > highest->pp ||
            (one->pp == highest->pp && (one->powerLevel > highest->powerLevel || rarer)))
            highest = one;
    }
    return highest;
}

void BalanceCanvas::RefreshInfo(const std::string& targetActorId) {
    _highestPpCharacter = FindHighestPpCharacter();
    // Without any character there is nothing to compare with, and ShowBalancePp below would read a
    // null pointer.
    if (!_highestPpCharacter) return;
    highestCharacterListItem->Initialize(*_highestPpCharacter);
    SetLocalizedText(highestCharacterPpValueText, GetString("BalanceUI_Practice", _highestPpCharacter->pp));
    RefreshTargetActor(targetActorId);
    // Hidden first, so that a mark from an earlier refresh goes away when the alarm state is off
    // by now.
    AlarmObject::Hide(alarmRootTransform);
    if (PlayerData::instance().balancePpAlarmState) AlarmObject::Show(alarmRootTransform, true, true);
    ShowBalancePp();
    RefreshRemainTime();
}

void BalanceCanvas::RefreshTargetActor(const std::string& targetActorId) {
    _targetPpCharacter = PlayerData::instance().GetCharacterData(targetActorId);
    // The empty slot and the hint are seen exactly when the card isn't. An id that finds nobody
    // therefore brings the screen back to its state before a choice.
    emptySlotObject->SetActive(!_targetPpCharacter);
    targetCardTransform->object().SetActive(bool(_targetPpCharacter));
    hintText->object().SetActive(!_targetPpCharacter);
    if (_targetPpCharacter) targetCharacterListItem->Initialize(*_targetPpCharacter);
    // The count starts at 0 again, since the old one was chosen against the gap of another
    // character. Without a target this also hides the slider.
    RefreshSliderPrice(true);
}

/// Null when somebody can.
const char* BalanceCanvas::WhyNobodyGetsAny() const {
    const PlayerData& player = PlayerData::instance();
    // The best one is never below himself, so an account with a single character ends in the first
    // reason. The reason that all are level comes before the empty stock, because more points
    // wouldn't help then.
    const bool needSome = std::ranges::any_of(
        player.listCharacterData, [this](const CharacterDataPtr& one) { return one->pp < _highestPpCharacter->pp; });
    if (!needSome) return "BalanceUI_AllHaveAsMuch";
    return player.balancePp == 0 ? "BalanceUI_NotEnoughBalancePP" : nullptr;
}

void BalanceCanvas::OnClickSelectButton() {
    if (const char* reason = WhyNobodyGetsAny()) return ShowToast(reason);
    // The id is copied into the callback, which may run later, when the choice here could be
    // another one.
    UIInstanceManager::instance().ShowCanvasAsync("BalanceSelectCanvas",
                                                  [actorId = _targetPpCharacter ? _targetPpCharacter->actorId : ""] {
                                                      BalanceSelectCanvas::instance().RefreshGrid(actorId);
                                                  });
}

// ---- How much

void BalanceCanvas::RefreshSliderPrice(bool resetUseCount) {
    int most = 0;
    if (_targetPpCharacter) {
        const int priceOnce = GetConstant("BalanceGoldOnce");
        // The tightest of three limits counts: what the gold pays for, the gap to the best, and
        // the stock. With 5000 gold at 1000 each, a gap of 12 and a stock of 8, most is min(5, 12,
        // 8) = 5. A price of 0 gives 0, which avoids a division by zero and hides the slider.
        most = std::min({priceOnce > 0 ? CurrencyData::instance().gold / priceOnce : 0,
                         _highestPpCharacter->pp - _targetPpCharacter->pp, PlayerData::instance().balancePp});
    }
    // The new maximum has to be set before the count is settled below, because
    // OnValueChangedRepeatCount clamps to it. It is kept from going negative, as std::clamp needs
    // an upper bound that isn't below the lower one.
    useCountSlider->max = float(std::max(most, 0));
    useCountGroupObject->SetActive(most > 0);
    // Keeping the count still clamps it: 7 becomes 5 if the maximum has dropped to 5. The slider
    // is then set to the settled count, so that handle and text agree.
    OnValueChangedRepeatCount(resetUseCount ? 0 : float(_sliderCount));
    useCountSlider->SetValue(float(_sliderCount));
}

void BalanceCanvas::OnValueChangedRepeatCount(float value) {
    // The slider works in floats; rounding to the nearest whole number keeps 2.9999 from becoming
    // 2.
    _sliderCount = std::clamp(int(std::lrint(value)), 0, int(useCountSlider->max));
    RefreshSliderCount();
}

void BalanceCanvas::OnClickMinusButton() {
    // Only the slider is moved. The count follows when the slider reports its value to
    // OnValueChangedRepeatCount, where -1 would end as 0.
    useCountSlider->SetValue(float(_sliderCount - 1));
}

void BalanceCanvas::OnClickPlusButton() {
    useCountSlider->SetValue(float(_sliderCount + 1));
}

void BalanceCanvas::RefreshSliderCount() {
    useCountValueText->text = FormatText("{0} / {1}", {_sliderCount, int(useCountSlider->max)});
    const int priceOnce = GetConstant("BalanceGoldOnce");
    // Comparing with the price of one is enough here, because the maximum of the slider already
    // keeps the count within the gold.
    const bool usable = _targetPpCharacter && _sliderCount > 0 && CurrencyData::instance().gold >= priceOnce;
    priceButton->Show(CurrencyData::Gold, priceOnce * _sliderCount, !usable);
    // The count and the price are shown without a target too; what follows needs his points.
    if (!_targetPpCharacter) return;

    const int pp = _targetPpCharacter->pp;
    SetLocalizedText(targetCharacterPpValueText, GetString("BalanceUI_Practice", pp + _sliderCount));
    targetCharacterPpValueText->color = _sliderCount > 0 ? kGrown : kWhite;
    // Both levels follow from points alone, before and after the gift. The text turns green only
    // if the gift itself makes a further level reachable.
    const int now = GetReachablePowerLevel(pp), reached = GetReachablePowerLevel(pp + _sliderCount);
    SetLocalizedText(targetCharacterLevelValueText, GetString("BalanceUI_Enough", reached));
    targetCharacterLevelValueText->color = reached > now ? kGrown : kWhite;
    // This compares with the level he really has. If he stands at 3 but his points already suffice
    // for 4, the group is shown at a count of 0 as well, in white.
    targetCharacterLevelGroupObject->SetActive(reached != _targetPpCharacter->powerLevel);
}

// ---- More of it, once a day

void BalanceCanvas::ShowBalancePp() {
    myBalancePpValueText->text = Number(PlayerData::instance().balancePp);
    // The same reason that OnClickSelectButton would show as a toast stands in the hint
    // beforehand, and any reason makes the slot's button flat.
    const char* reason = WhyNobodyGetsAny();
    emptySlotObject->Need<ButtonFace>().flat = reason;
    const std::string best = CharacterData::GetLowNameByActorId(_highestPpCharacter->actorId);
    SetLocalizedText(hintText, reason ? GetString(reason) : GetString("BalanceUI_Hint", best, _highestPpCharacter->pp));
}

void BalanceCanvas::RefreshRemainTime() {
    const PlayerData& player = PlayerData::instance();
    // The time is of interest only after a purchase. OnUpdate calls this again when the purchase
    // flag has been cleared while the text still shows, which hides it.
    remainTimeText->object().SetActive(player.balancePpPurchased);
    _countdown.Start(player.balancePpPurchased ? player.balancePpResetTime : 0);
}

void BalanceCanvas::OnClickBalancePpPurchaseButton() {
    if (PlayerData::instance().balancePpPurchased) {
        // Instead of a second purchase, the remaining time is brought into view again.
        fadeTweenAnimation->Restart();
        return ShowToast("BalanceUI_PurchaseTodayDone");
    }
    const int amount = GetConstant("BalancePowerPointsDay"), price = GetConstant("BalancePowerPointsDiamond");
    if (!CheckCurrency(CurrencyData::Diamond, price)) return;
    // Amount and price are copied into the callbacks, which run after this function has returned.
    // So the request carries the same numbers that the question showed.
    AskToSpendFor("GameUI_BalanceName", GetString("BalanceUI_Purchase", amount), "ShopUI_Buy", CurrencyData::Diamond,
                  price, Bind([=, this] {
                      PlayFabApiManager::instance().RequestPurchaseBalancePp(amount, price, Bind([this] {
                                                                                 CloseSpendQuestion();
                                                                                 currencySmallInfo->RefreshInfo();
                                                                                 ShowBalancePp();
                                                                                 ShowToast("BalanceUI_PurchaseDone");
                                                                                 RefreshRemainTime();
                                                                                 // The count stays, since the player may have set it
                                                                                 // already, while the larger stock can raise the
                                                                                 // maximum: 3 / 3 may become 3 / 12.
                                                                                 RefreshSliderPrice(false);
                                                                             }));
                  }));
}

void BalanceCanvas::DisableNewBalancePp() {
    PlayerData::instance().balancePpAlarmState = false;
    AlarmObject::Hide(alarmRootTransform);
    // The main menu has a mark of its own for the same state, so it is told after the state has
    // been cleared.
    DotMainMenuCanvas::RefreshBalanceAlarmObject(true);
}

void BalanceCanvas::OnClickHighestPpTextButton() {
    ShowExplanation(GetString("BalanceUI_BestPPCharMore"), highestCharacterPpValueText->object());
}

void BalanceCanvas::OnClickMyBalancePpTextButton() {
    ShowExplanation(GetString("BalanceUI_PPYouGotMore"), myBalancePpValueText->object());
    // Looking at the explanation is enough to count the new points as seen.
    DisableNewBalancePp();
}

void BalanceCanvas::OnUpdate() {
    if (_countdown.IsRunning()) _countdown.Update(remainTimeText);
    // A new day.
    if (remainTimeText->object().activeSelf() && !PlayerData::instance().balancePpPurchased) RefreshRemainTime();
    // The points of the character already include the gift, so what is left is subtracted: with
    // 130 points and 10 left to count, the texts read 120 and +10. At 0 the second text is
    // emptied. The target is set then, because only BalanceProcess starts the count.
    if (!_gain.Update()) return;
    currentPpText->text = Number(_targetPpCharacter->pp - _gain.left());
    addPpText->text = _gain.left() > 0 ? FormatText("+{0:N0}", {_gain.left()}) : "";
}

/// It isn't a part of the sheet, which fades while he is presented.
void BalanceCanvas::OnLateUpdate() {
    // While the lock is on, MoveCard places the card; following the slot at the same time would
    // overwrite each step of that movement.
    if (!inputLockObject->activeSelf())
        targetCardTransform->transform().SetPosition(emptySlotObject->transform.position());
}
