/*
 * Turns the Almanac's pages and buys the next one. Opening, arrows, drags and the reset button all
 * set _selectedLevel, redraw through RefreshLevelInfo and then slide the page in. RefreshCondition
 * must come first in that redraw, because it sets _notEnough, which the gains, the price button
 * and the later click all read. A purchase goes from OnClickButton through the server request to
 * ResearchLevelUpProcess, which locks touches, plays the effect and moves on to the following
 * page.
 */
#include "game/lobby/research/research_info_growth_canvas.h"

#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/research_condition.h"
#include "game/account/status_base.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/account/wallet/price_button.h"
#include "game/account/wallet/spending.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/hero/page_gain.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/research/research_canvas.h"
#include "game/lobby/research/research_objects.h"
#include "game/showcase/growing_number.h"

namespace {

constexpr float kSlideFrom = 150;

void ShowGain(const Ref<GrowingNumber>& number, float points) {
    // A gain too small to be felt is hidden rather than shown as a tiny number.
    number->object().SetActive(points >= PageGain::kFelt);
    number->Show(0, points);
}

int GetMaxLevel() {
    return BattleInstanceManager::instance().GetCachedGlobalConstantInt("MaxResearchLevel");
}

}  // namespace

void ResearchInfoGrowthCanvas::Describe(Fields& fields) {
    using R = ResearchInfoGrowthCanvas;
    fields.Add<&R::researchTextTransform, &R::leftButton, &R::rightButton, &R::levelResetButton, &R::levelText,
               &R::positionRectTransform, &R::diaObject, &R::attack, &R::hp, &R::whoGainsText, &R::diaText,
               &R::conditionTransform, &R::questionObject, &R::conditionNameText, &R::conditionGaugeText,
               &R::gaugeImage, &R::priceButton, &R::disableButtonText, &R::alarmRootTransform, &R::effectPrefab,
               &R::OnClickLeftButton, &R::OnClickRightButton, &R::OnClickLevelResetButton, &R::OnEndDrag,
               &R::OnClickButton, &R::OnClickDisableButton, &R::OnClickDetailButton, &R::OnClickConditionButton>();
}

void ResearchInfoGrowthCanvas::OnEnabled() {
    _selectedLevel = GetDefaultLevel();
    RefreshLevelInfo();
    MoveTween(true);
}

// ---- Which level

int ResearchInfoGrowthCanvas::GetDefaultLevel() {
    // This is the first page not gained yet, held at the last one: with a maximum of 10, level 6
    // opens page 7 and level 10 stays on page 10.
    return std::min(PlayerData::instance().researchLevel + 1, GetMaxLevel());
}

// The level isn't clamped here. Callers keep it in range through the arrows, which are hidden
// where there is no page to turn to. Lower pages slide in from the left, others from the right.
void ResearchInfoGrowthCanvas::Select(int level) {
    const bool left = level < _selectedLevel;
    _selectedLevel = level;
    RefreshLevelInfo();
    MoveTween(left);
}

void ResearchInfoGrowthCanvas::OnEndDrag(const PointerEvent& event) {
    const bool left = event.position.x > event.pressPosition.x;
    // Dragging to the right turns back a page. The arrow's visibility doubles as the range check,
    // so a drag can't go where the arrow wouldn't.
    if ((left ? leftButton : rightButton)->activeSelf()) Select(_selectedLevel + (left ? -1 : 1));
}

void ResearchInfoGrowthCanvas::MoveTween(bool left) {
    // A slide still running would go on writing the same position, so it ends before the new one
    // starts.
    _tweenReferenceForMove.Kill();
    const Vec2 from{left ? -kSlideFrom : kSlideFrom, 0};
    positionRectTransform->SetAnchoredPosition(from);
    _tweenReferenceForMove = Tween::To<Vec2>(positionRectTransform, from, Vec2(0), 0.3f, [this](const Vec2& place) {
                                 positionRectTransform->SetAnchoredPosition(place);
                             }).SetEase(eEase::OutQuad);
    AlarmObject::Hide(alarmRootTransform);
    // This reads whether the price button is showing, so RefreshLevelInfo has to run before
    // MoveTween.
    if (priceButton->object().activeSelf() && PageGain::Calls()) AlarmObject::Show(alarmRootTransform);
}

// ---- What is shown

void ResearchInfoGrowthCanvas::RefreshLevelInfo() {
    SetLocalizedText(levelText, GetString("ResearchUI_Page", _selectedLevel));
    const ResearchTableData* row = TableDataManager::instance().FindResearchTableData(_selectedLevel);
    // Without a row only the page title has changed. The rest, _notEnough included, stays as the
    // former page left it.
    if (!row) return;
    // This has to precede RefreshGain and RefreshButton, which both read the _notEnough it sets.
    RefreshCondition(*row);
    RefreshGain(*row);
    // Diamonds are shown only for pages still to be gained. ResearchLevelUpProcess later reads
    // this object's state to choose its message.
    diaObject->SetActive(row->rewardDiamond > 0 && _selectedLevel > PlayerData::instance().researchLevel);
    diaText->text = FormatText("+{0:N0}", {row->rewardDiamond});
    const int next = PlayerData::instance().researchLevel + 1;
    const bool isLast = _selectedLevel == GetMaxLevel();
    // There is no way back to offer on the next page itself, and none is offered on the last page
    // either.
    levelResetButton->SetActive(_selectedLevel != next && !isLast);
    leftButton->SetActive(_selectedLevel != 1);
    // One can look two pages past the next one. At level 5 the next page is 6, the arrow still
    // shows on 7, and page 8 is the end, where only the question mark is seen.
    rightButton->SetActive(_selectedLevel <= next + 1 && !isLast);
    RefreshButton(*row);
}

void ResearchInfoGrowthCanvas::ShowGains(const HeroScore& gain) {
    ShowGain(attack, gain.attack);
    ShowGain(hp, gain.hp);
}

/// What it does for the leader, as his own page will say it. A page that he must grow for tells what it adds by then.
void ResearchInfoGrowthCanvas::RefreshGain(const ResearchTableData& row) {
    const PageGain gain = PageGain::Of(_selectedLevel);
    // The table's own values serve while the condition is unmet. Once it is met, the leader's
    // measured gain replaces them.
    const HeroScore all{float(row.displayAtk), float(row.displayHp)}, leader = gain.ForLeader();
    ShowGains(_notEnough ? all : leader);
    const std::string name = CharacterData::GetLowNameByActorId(gain.actorId);
    const bool isAhead = !_notEnough && _selectedLevel > PlayerData::instance().researchLevel;
    // The cases are tried in order, and the first that fits wins. Pages already gained or not yet
    // allowed speak of everybody. For the others only HP decides about the leader: with 10 in the
    // table, a gain of 10 is full, 4 is little, and 0 means that the page serves another hero.
    SetLocalizedText(whoGainsText, !isAhead              ? GetString("ResearchUI_AllGain")
                                   : !gain.IsFelt()      ? GetString("ResearchUI_AllOutgrewIt")
                                   : leader.hp >= all.hp ? GetString("ResearchUI_LeaderGains", name)
                                   : leader.hp > 0       ? GetString("ResearchUI_LeaderGainsLittle", name)
                                                         : GetString("ResearchUI_OthersGain", name));
}

void ResearchInfoGrowthCanvas::RefreshCondition(const ResearchTableData& row) {
    const ResearchCondition condition = ResearchCondition::Of(row);
    _notEnough = !condition.IsMet();
    // Zero is the page that can be bought next, and below zero are those already gained. At level
    // 5, page 6 gives 0, page 5 gives -1 and page 8 gives 2, the first to hide its condition.
    const int ahead = _selectedLevel - PlayerData::instance().researchLevel - 1;
    questionObject->SetActive(ahead >= 2);
    conditionTransform->SetActive(ahead < 2);
    SetLocalizedText(conditionNameText, row.requiredType == 0
                                            ? GetString("GameUI_PowerOnly")
                                            : GetString("GameUI_PowerSizeDiff", row.requiredCharacterLevel));
    // What is there is capped at what is needed, so 130 of 100 reads as 100 of 100.
    conditionGaugeText->text =
        GetString("GameUI_SpacedFraction", std::min(condition.have, condition.need), condition.need);

    // Otherwise the former page's gauge would keep filling over the amount set below.
    _tweenReferenceForGauge.Kill();
    // Gained pages have a full gauge at once and later ones an empty gauge. Only the next page
    // goes on to animate.
    gaugeImage->SetFillAmount(ahead < 0 ? 1 : 0);
    if (ahead != 0) return;
    // A requirement of 0 is divided as 1, which avoids a division by zero. 30 of 40 fills the
    // gauge to 0.75, and any surplus stops at 1.
    const float reached = Clamp01(float(condition.have) / float(std::max(condition.need, 1)));
    // The delay equals the length of the slide, so the gauge begins to fill when the page has come
    // to rest.
    _tweenReferenceForGauge = Tween::To<float>(gaugeImage, 0, reached, 0.5f,
                                               [this](const float& amount) { gaugeImage->SetFillAmount(amount); })
                                  .SetEase(eEase::OutQuad)
                                  .Delay(0.3f);
}

void ResearchInfoGrowthCanvas::RefreshButton(const ResearchTableData& row) {
    const int next = PlayerData::instance().researchLevel + 1;
    // Only the next page has a price. Pages before and after it get the other button, whose words
    // tell whether the page is done or an earlier one must come first.
    if (_selectedLevel == next) return priceButton->Show(CurrencyData::Gold, row.requiredGold, _notEnough);
    priceButton->ShowMax();
    SetLocalizedText(disableButtonText,
                     GetString(_selectedLevel < next ? "ResearchUI_DoneButton" : "ResearchUI_FormerFirstButton"));
}

// ---- Explanations

void ResearchInfoGrowthCanvas::OnClickDetailButton() {
    ShowExplanation(GetString("ResearchUI_ResearchMore"), researchTextTransform);
}

void ResearchInfoGrowthCanvas::OnClickConditionButton() {
    const ResearchTableData* row = TableDataManager::instance().FindResearchTableData(_selectedLevel);
    if (!row) return;
    ShowExplanation(
        row->requiredType == 0
            ? GetString("GameUI_ResearchConditionMoreZero", row->requiredAccumulatedPowerLevel)
            : GetString("GameUI_ResearchConditionMoreOne", row->requiredCharacterLevel, row->requiredCharacterCount),
        conditionTransform);
}

void ResearchInfoGrowthCanvas::OnClickDisableButton() {
    ShowToast(_selectedLevel <= PlayerData::instance().researchLevel ? "ResearchUI_Done" : "ResearchUI_FormerFirst");
}

// ---- Buying

void ResearchInfoGrowthCanvas::OnClickButton() {
    const ResearchTableData* row = TableDataManager::instance().FindResearchTableData(_selectedLevel);
    if (!row) return;
    // The condition is checked before the gold, so a player who lacks both is told about the
    // heroes. The flag is the one from the last redraw.
    if (_notEnough)
        return ShowToast(row->requiredType == 0 ? "ResearchUI_NotEnoughLevel" : "ResearchUI_NotEnoughCharacter");
    if (!CheckCurrency(CurrencyData::Gold, row->requiredGold)) return;
    priceButton->object().SetActive(false);  // one request is enough
    // The presentation starts in the callback, not at the click, so nothing is celebrated before
    // the request has called back.
    PlayFabApiManager::instance().RequestResearchLevelUp(
        _selectedLevel, row->requiredGold, row->rewardDiamond, Bind([this] {
            // The gold goes at once, what it brings comes with the presentation.
            const CurrencySmallInfo& wallet = *ResearchCanvas::instance().currencySmallInfo;
            wallet.goldText->text = FormatText("{0:N0}", {CurrencyData::instance().gold});
            DotMainMenuCanvas::RefreshResearchAlarmObject(true);
            Run(ResearchLevelUpProcess());
        }));
}

// Touches stay locked from the first step until the following page has settled, so _selectedLevel
// can't be changed by hand meanwhile. The lock and the book's pause are both released at the very
// end, on either branch, and an early return would leave them on.
Routine ResearchInfoGrowthCanvas::ResearchLevelUpProcess() {
    const Ref<SceneObject> lock = ResearchCanvas::instance().inputLockObject;
    lock->SetActive(true);
    AlarmObject::Hide(alarmRootTransform);
    ResearchObjects::instance().Pause(true);
    co_await Seconds(0.3f);
    BattleInstanceManager::instance().GetCachedObject(effectPrefab,
                                                      ResearchObjects::instance().effectRootTransform.Get());
    co_await Seconds(1);
    attack->Highlight();
    hp->Highlight();
    co_await Seconds(1);
    // The callback updated only the gold, so the rest of the purse catches up here, together with
    // the message about the reward.
    ResearchCanvas::instance().currencySmallInfo->RefreshInfo();
    // The page hasn't been redrawn yet, so the diamond object still tells whether this purchase
    // brought diamonds.
    ShowToast(diaObject->activeSelf() ? "ResearchUI_RewardedCurrency" : "ResearchUI_RewardedStat");
    co_await Seconds(1);
    // The arrow is hidden on the last page, where the same page is redrawn as gained instead.
    if (rightButton->activeSelf()) {
        Select(_selectedLevel + 1);
        // This outlasts the slide of 0.3 seconds, so the lock isn't lifted while the page is
        // moving.
        co_await Seconds(0.4f);
    } else {
        RefreshLevelInfo();
    }
    ResearchObjects::instance().Pause(false);
    lock->SetActive(false);
}
