/*
 * Takes the daily errand through its screens: two are offered, the accepted one is followed to its
 * goal, and claiming its gold leads to the next pair until the day's number is reached. The base
 * shows the wallet and closes the screen when the countdown ends. QuestData is the shared state,
 * read when a screen is enabled. MakeRoom is called twice around a box, first with true and then
 * with false, and the second call opens what follows.
 */
#include "game/lobby/quest_canvases.h"

#include "data/drops.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/currency_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/account/wallet/currency_small_info_canvas.h"
#include "game/account/wallet/price_button.h"
#include "game/account/wallet/spending.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/drops/drop_processor.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/quest_info_item.h"
#include "game/lobby/treasure_chest.h"
#include "game/shop/boxes/currency_box_result_canvas.h"
#include "game/shop/random_box_screen_canvas.h"

namespace {

/// Errands only count in the fog.
std::string WithChaosNote(const char* stringId) {
    const std::string text = GetString(stringId);
    return PlayerData::instance().currentChaosMode() ? text : text + "\n" + GetString("QuestUI_NotChaos");
}

}  // namespace

// ---- What all have in common

void QuestCanvasBase::Describe(Fields& fields) {
    fields.Add<&QuestCanvasBase::subTitleTransform, &QuestCanvasBase::remainTimeText,
               &QuestCanvasBase::OnClickMoreButton>();
}

void QuestCanvasBase::OnEnabled() {
    CurrencySmallInfoCanvas::Show(true);
    _countdown.StartQuietly(QuestData::instance().todayQuestResetTime);
}

void QuestCanvasBase::OnDisabled() {
    CurrencySmallInfoCanvas::Show(false);
}

void QuestCanvasBase::OnUpdate() {
    if (!_countdown.Update(remainTimeText)) return;
    OnTimeOut();
    object().SetActive(false);
}

void QuestCanvasBase::OnTimeOut() {
    ShowToast("QuestUI_TimeOut");
}

// With nothing left to choose or to claim, this screen closes at the reset without the toast.
void QuestEndCanvas::OnTimeOut() {}

void QuestCanvasBase::OnClickMoreButton() {
    const std::string text = FormatText(
        "{0} {1} / {2}",
        {GetString("QuestUI_SubQuestMore"), QuestData::instance().todayQuestRewardedCount, QuestData::DailyMaxCount});
    TooltipCanvas::Show(true, TooltipCanvas::Bottom, text, 300, subTitleTransform, {0, -35});
}

// ---- Choosing

void QuestSelectCanvas::Describe(Fields& fields) {
    QuestCanvasBase::Describe(fields);
    fields.Add<&QuestSelectCanvas::descText, &QuestSelectCanvas::info1, &QuestSelectCanvas::info2>();
}

void QuestSelectCanvas::OnEnabled() {
    QuestCanvasBase::OnEnabled();
    SetLocalizedText(descText, WithChaosNote("QuestUI_SubQuestDesc"));
    QuestData& quests = QuestData::instance();
    quests.SeeChoice();
    // The day's errands lie in pairs, and a rewarded one uses up its pair: with 2 rewarded, the
    // choice is between index 4 and 5.
    const int first = quests.todayQuestRewardedCount * 2;
    const QuestData::QuestInfo* one = quests.FindQuestInfoByIndex(first);
    const QuestData::QuestInfo* other = quests.FindQuestInfoByIndex(first + 1);
    // A choice needs both; with one missing, neither card is filled.
    if (!one || !other) return;
    info1->RefreshInfo(*one);
    info2->RefreshInfo(*other);
    // Pairs compare their first member first: an errand that suits whoever walks beats one that
    // doesn't, however much more gold the other brings, and gold decides only between equals.
    const auto worth = [](const QuestData::QuestInfo& quest) {
        return std::pair(QuestData::SuitsWhoWalks(quest), quest.rwd);
    };
    // On a tie the first counts as the best, so exactly one of the two faces is flat.
    const bool isFirstBest = worth(*one) >= worth(*other);
    info1->chooseFace->flat = !isFirstBest;
    info2->chooseFace->flat = isFirstBest;
}

// ---- On the way, and the reward

void QuestInfoCanvas::Describe(Fields& fields) {
    using Q = QuestInfoCanvas;
    QuestCanvasBase::Describe(fields);
    fields.Add<&Q::descText, &Q::info, &Q::gaugeImage, &Q::gaugeText, &Q::completeText, &Q::priceButton,
               &Q::claimButtonImage, &Q::OnClickClaimButton, &Q::OnClickDoubleClaimButton>();
}

void QuestInfoCanvas::OnEnabled() {
    constexpr Color kGold{1, 0.82f, 0.37f, 1}, kWhite{1, 1, 1, 1};
    QuestCanvasBase::OnEnabled();
    const QuestData& quests = QuestData::instance();
    const QuestData::QuestInfo* quest = quests.FindQuestInfoByIndex(quests.currentQuestIndex);
    if (!quest) return;
    info->RefreshInfo(*quest);
    const int count = quests.currentQuestProceedingCount;
    _reward = quest->rwd;
    _complete = count >= quest->cnt;
    SetLocalizedText(descText, _complete ? GetString("QuestUI_OneDone") : WithChaosNote("QuestUI_NowQuest"));
    // A goal of 0 is counted as 1 to avoid dividing by zero; 3 of 4 fills the gauge to 0.75.
    gaugeImage->SetFillAmount(float(count) / float(std::max(quest->cnt, 1)));
    gaugeImage->color = _complete ? kGold : kWhite;
    gaugeText->text = FormatText("{0} / {1}", {count, quest->cnt});
    completeText->object().SetActive(_complete);
    SetLocalizedText(completeText, GetString("QuestUI_QuestCompleteNoti"));

    // The same number is shown on the button, checked against the purse and sent with the request.
    _price = BattleInstanceManager::instance().GetCachedGlobalConstantInt("SubQuestGoldDoubleDiamond");
    priceButton->Show(CurrencyData::Diamond, _price);
    priceButton->object().SetActive(_complete);  // until then there is nothing to double
    claimButtonImage->flat = !_complete;
}

// Both buttons end here. Before the goal is reached a touch only brings a toast; the double claim
// also has to pass the check for diamonds before the menu is closed or anything is sent.
void QuestInfoCanvas::Claim(bool doubleClaim) {
    if (!_complete) return ShowToast("QuestUI_CompleteFirst");
    if (doubleClaim && !CheckCurrency(CurrencyData::Diamond, _price)) return;
    if (DotMainMenuCanvas::IsShown()) DotMainMenuCanvas::instance().OnClickBackButton();
    // With a reward of 300 and a price of 20, the double claim sends 20 and 600, the plain one 0
    // and 300.
    const int addGold = doubleClaim ? _reward * 2 : _reward;
    PlayFabApiManager::instance().RequestCompleteQuest(doubleClaim, doubleClaim ? _price : 0, addGold,
                                                       [addGold] { Reveal(addGold); });
}

/// The coins only show the sum.
void QuestInfoCanvas::Reveal(int addGold) {
    RandomBoxScreenCanvas::Reveal(RandomBoxScreenCanvas::Origin, DropProcessor::DropReward(DropIds::kQuestGold),
                                  [addGold] {
                                      DropProcessor::ForgetReward();
                                      CurrencyBoxResultCanvas::Show(addGold, 0, 0, false, true);
                                  });
}

void QuestInfoCanvas::MakeRoom(bool box) {
    if (box) {
        // Remembers whether it was open, because the second call must not open the next screen
        // after a box that came from elsewhere.
        _madeRoom = object().activeSelf();
        return object().SetActive(false);
    }
    // Reads and clears the mark in one go, so a further call with false does nothing.
    if (!std::exchange(_madeRoom, false)) return;
    if (QuestData::instance().todayQuestRewardedCount < QuestData::DailyMaxCount)
        UIInstanceManager::instance().ShowCanvasAsync("QuestSelectCanvas");
    else if (TreasureChest::Exists())
        TreasureChest::instance().HideIndicator();
}
