/*
 * Decides what the chest offers and carries out a tap on its callout. FindType derives the offer
 * from the account; RefreshButtonText keeps it in _buttonType and picks icon, caption and mark by
 * it, and OnUpdate repeats that when the pearls change. A tap acts on the kept type: it opens the
 * shop, a quest screen, or the daily box, whose reward is shown by Reveal once the request has
 * succeeded.
 */
#include "game/lobby/treasure_chest_indicator_canvas.h"

#include <utility>

#include "data/drops.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/event_manager.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/player_actor.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/drops/sure_hero.h"
#include "game/lobby/daily_box_gauge_canvas.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/events/event_board.h"
#include "game/lobby/level_sign.h"
#include "game/lobby/start/title_canvas.h"
#include "game/lobby/treasure_chest.h"
#include "game/lobby/visit_calls.h"
#include "game/nodewar/node_war_portal.h"
#include "game/shop/boxes/character_box_confirm_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/random_box_screen_canvas.h"

namespace {

int Constant(const char* id) {
    return BattleInstanceManager::instance().GetCachedGlobalConstantInt(id);
}

}  // namespace

void TreasureChestIndicatorCanvas::Describe(Fields& fields) {
    using T = TreasureChestIndicatorCanvas;
    CalloutCanvas::Describe(fields);
    fields.Add<&T::asideOffset, &T::buttonTextList, &T::icon, &T::iconList, &T::alarmRootTransform, &T::face,
               &T::OnClickButton>();
}

// The daily box needs sharedDailyBoxOpened to be false and errands need it to be true, so the two
// exclude each other. The shop is what remains, for instance when the box has been opened but the
// fog is not known yet.
TreasureChestIndicatorCanvas::eButtonType TreasureChestIndicatorCanvas::FindType() {
    return IsDailyBoxType() ? DailyBox : IsSubQuestBoxType() ? SubQuest : Shop;
}

bool TreasureChestIndicatorCanvas::IsDailyBoxType() {
    const PlayerData& player = PlayerData::instance();
    return !player.sharedDailyBoxOpened && player.sealCount >= Constant("SealMaxCount");
}

bool TreasureChestIndicatorCanvas::IsErrandCalling() {
    return QuestData::instance().IsCalling() && !VisitCalls::instance().LetsWait(VisitCalls::kErrand);
}

/// Errands are run in the fog alone.
bool TreasureChestIndicatorCanvas::IsSubQuestBoxType() {
    const PlayerData& player = PlayerData::instance();
    return player.sharedDailyBoxOpened && EventManager::instance().KnowsFog() &&
           (player.currentChaosMode() || QuestData::instance().IsCompleteQuest());
}

void TreasureChestIndicatorCanvas::OnEnabled() {
    CalloutCanvas::OnEnabled();
    RefreshButtonText();
}

/// Nobody is called to what only chance decides.
bool TreasureChestIndicatorCanvas::IsForHero() {
    return CashShopCanvas::IsBoxForBeginner() && SureHero::IsInBox();
}

/// Whoever has opened the chest stands before it.
void TreasureChestIndicatorCanvas::OnUpdate() {
    CalloutCanvas::OnUpdate();
    // The caption of the shop can depend on the pearls. RefreshButtonText stores the new amount,
    // so one change leads to one refresh and not to one in each frame.
    if (_pearls != CurrencyData::instance().dia) RefreshButtonText();
    // An errand can begin or cease to call while the callout is open, with the pearls unchanged.
    if (_isMarked != IsCalling()) RefreshMark();
    const bool isAtGifts = EventBoard::IsShown() && EventBoard::instance().IsIndicatorShown();
    // The daily box stays golden unless the indicator at the gifts is shown and has a gift; shop
    // and errands need a reason of their own as well.
    face->flat = (_buttonType == Shop && !IsForHero()) || (_buttonType == SubQuest && !IsErrandCalling()) ||
                 (isAtGifts && EventBoard::instance().hasGift());  // he has walked up to those
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    if (!player || !targetTransform) return;
    // Whoever only passes is not followed by it.
    if (face->flat && player->actionController->mecanimState->IsState(eMecanimState::Move)) HideForNow();
    const Vec3 fromChest = player->transform().position() - targetTransform->transform.position();
    // Seen from the chest, a player at x 0.2 and z -2 gets asideOffset, one at x 0.8 and z -2 the
    // usual place moved by 0.8 against kRight, and one at x 2 leaves it where it was. The limits
    // themselves do not count as hiding him.
    const bool wouldHideHim = fromChest.x < 1.3f && fromChest.z < 0 && fromChest.z > -3.8f;
    const bool isOnItsRight = fromChest.x > 0.4f;  // where it would stand aside
    const Vec3 offset = !wouldHideHim ? _usualOffset : isOnItsRight ? _usualOffset - kRight * 0.8f : asideOffset;
    // The exchange has already stored the new offset when the old one is compared, so
    // StandThereAtOnce works with the new place and is called on a change alone.
    if (std::exchange(contentOffset, offset) != offset) StandThereAtOnce();
}

void TreasureChestIndicatorCanvas::RefreshButtonText() {
    _buttonType = FindType();
    // The type is the index here and in kCaptions, so both must keep the order of eButtonType:
    // shop 0, daily box 1, errand 2. A list that is too short makes at() throw.
    icon->sprite = iconList.at(_buttonType);
    _pearls = CurrencyData::instance().dia;
    static constexpr const char* kCaptions[] = {"GameUI_Shop", "GameUI_OneCharBox", "GameUI_SubQuestBig"};
    const std::string caption =
        GetString(_buttonType == Shop && IsForHero() ? "GameUI_HeroWaits" : kCaptions[_buttonType]);
    for (const Ref<Text>& text : buttonTextList) SetLocalizedText(text, caption);
    // Has to follow the choice of _buttonType, which IsCalling reads.
    RefreshMark();
}

void TreasureChestIndicatorCanvas::RefreshMark() {
    AlarmObject::Hide(alarmRootTransform);
    _isMarked = IsCalling();
    if (_isMarked) AlarmObject::Show(alarmRootTransform);
}

bool TreasureChestIndicatorCanvas::IsCalling() const {
    return _buttonType == DailyBox || (_buttonType == SubQuest && IsErrandCalling());
}

bool TreasureChestIndicatorCanvas::IsMeantByTap() const {
    return _buttonType != Shop || CashShopCanvas::IsCharacterBoxDue();
}

void TreasureChestIndicatorCanvas::OnClickButton() {
    if (HoldsPlayer::IsAny()) return;
    if (ContentsManager::IsTutorialChapter()) return ShowToast("GameUI_PossibleAfterTraining");
    if (PlayerData::instance().lobbyDownloadState) return ShowToast("GameUI_PossibleAfterDownload");
    if (_buttonType == Shop) {
        LevelSign::hasSeenBox = true;
        return CashShopCanvas::ShowForBox();
    }
    // The shop has returned above, so an entered portal holds back the daily box and the errands
    // but not the shop.
    if (NodeWarPortal::Exists() && NodeWarPortal::instance().enteredPortal) return;
    TitleCanvas::FadeIfShown();
    _buttonType == DailyBox ? OpenDailyBox() : OnClickSubQuest();
}

void TreasureChestIndicatorCanvas::OpenDailyBox() {
    if (DotMainMenuCanvas::IsShown()) DotMainMenuCanvas::instance().OnClickBackButton();
    // Asked once and kept, so the drop and the origin shown in Reveal agree even if the answer of
    // PlayerData changes while the request is under way.
    const bool useSecond = PlayerData::instance().IsChestBig();
    const Ref<DropProcessor> dropProcessor =
        DropProcessor::DropReward(useSecond ? DropIds::kBigDailyBox : DropIds::kDailyBox);
    // The callback holds copies, as it may run after this method has returned. On a failure
    // nothing is revealed and the callout is left as it is.
    PlayFabApiManager::instance().RequestOpenDailyBox(DropManager::instance().lobbyDraws.info, [=](bool failure) {
        if (!failure) Reveal(useSecond, dropProcessor);
    });
}

void TreasureChestIndicatorCanvas::Reveal(bool useSecond, const Ref<DropProcessor>& dropProcessor) {
    TreasureChest::instance().HideIndicator();  // he came for this, not for the shop
    if (DailyBoxGaugeCanvas::Exists()) DailyBoxGaugeCanvas::instance().RefreshGauge(false);
    if (EventBoard::IsShown()) EventBoard::instance().RefreshBoardOnOff();
    RandomBoxScreenCanvas::Reveal(
        useSecond ? RandomBoxScreenCanvas::Origin_Big : RandomBoxScreenCanvas::Origin, dropProcessor, [] {
            const DropManager& drops = DropManager::instance();
            // Empty character info means that the box held no hero, and the confirm screen then
            // ends with OnResult instead of EndWithHero.
            const bool hasBroughtHero = !drops.GetGrantCharacterInfo().empty();
            CharacterBoxConfirmCanvas::OnCompleteRandomBoxScreen(
                drops.GetGrantCharacterInfo(), drops.GetTranscendPointInfo(),
                hasBroughtHero ? &CharacterBoxConfirmCanvas::EndWithHero : &CharacterBoxConfirmCanvas::OnResult);
        });
}

void TreasureChestIndicatorCanvas::OnClickSubQuest() {
    QuestData& quests = QuestData::instance();
    if (!quests.CheckValidQuestList()) return ShowToast("ShopUI_CannotBuyCalculating");  // not there yet
    // The order matters: once the rewarded count has reached DailyMaxCount the end screen comes,
    // even if the current step is Proceeding. Below it, Proceeding leads to the info screen and
    // any other step to the selection.
    const char* screen = quests.todayQuestRewardedCount >= QuestData::DailyMaxCount ? "QuestEndCanvas"
                         : quests.currentQuestStep == QuestData::Proceeding         ? "QuestInfoCanvas"
                                                                                    : "QuestSelectCanvas";
    UIInstanceManager::instance().ShowCanvasAsync(screen);
}
