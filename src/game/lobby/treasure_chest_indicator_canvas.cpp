#include "game/lobby/treasure_chest_indicator_canvas.h"

#include "engine/ui/widgets/text.h"
#include "game/battle/battle_instance_manager.h"
#include "game/lobby/daily_box_gauge_canvas.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/event_board.h"
#include "game/lobby/time_space_portal.h"
#include "game/rewards/boxes/character_box_confirm_canvas.h"
#include "game/rewards/drop_ids.h"
#include "game/rewards/drop_manager.h"
#include "game/rewards/drop_processor.h"
#include "game/rewards/random_box_screen_canvas.h"
#include "game/screens/shared/messages.h"
#include "game/shell/contents_manager.h"
#include "game/shell/dialogs/alarm_object.h"
#include "game/shell/screens/ui_instance_manager.h"
#include "game/shell/start/title_canvas.h"
#include "game/shell/text/text_extension.h"
#include "game/shell/text/ui_string.h"
#include "game/stage/gate_pillar.h"
#include "game/stage/nodewar/node_war_portal.h"
#include "game/state/play_fab_api_manager.h"
#include "game/state/player_data.h"
#include "game/state/quest_data.h"

namespace {

/// The player is on his way to somewhere else.
bool IsLeaving() {
    return (GatePillar::Exists() && GatePillar::instance().processing()) ||
           (TimeSpacePortal::Exists() && TimeSpacePortal::instance().processing);
}

bool IsInFarFlats() {
    return NodeWarPortal::Exists() && (NodeWarPortal::instance().processing || NodeWarPortal::instance().enteredPortal);
}

int Constant(const char* id) {
    return BattleInstanceManager::instance().GetCachedGlobalConstantInt(id);
}

}  // namespace

void TreasureChestIndicatorCanvas::Describe(Fields& fields) {
    using T = TreasureChestIndicatorCanvas;
    CalloutCanvas::Describe(fields);
    fields.Add<&T::buttonTextList, &T::alarmRootTransform, &T::OnClickButton>();
}

bool TreasureChestIndicatorCanvas::IsDailyBoxType() {
    const PlayerData& player = PlayerData::instance();
    return !player.sharedDailyBoxOpened && player.sealCount >= Constant("SealMaxCount");
}

bool TreasureChestIndicatorCanvas::IsSubQuestBoxType() {
    return PlayerData::instance().sharedDailyBoxOpened && PlayerData::instance().chaosModeOpened;
}

void TreasureChestIndicatorCanvas::OnEnabled() {
    CalloutCanvas::OnEnabled();
    RefreshButtonText();
}

void TreasureChestIndicatorCanvas::RefreshButtonText() {
    _buttonType = IsDailyBoxType() ? DailyBox : IsSubQuestBoxType() ? SubQuest : Shop;
    static constexpr const char* kCaptions[] = {"GameUI_Shop", "GameUI_OneCharBox", "GameUI_SubQuestBig"};
    for (const Ref<Text>& text : buttonTextList) SetLocalizedText(text, GetString(kCaptions[_buttonType]));
    AlarmObject::Hide(alarmRootTransform);
    if (_buttonType == DailyBox || (_buttonType == SubQuest && QuestData::instance().IsCompleteQuest()))
        AlarmObject::Show(alarmRootTransform);
}

void TreasureChestIndicatorCanvas::OnClickButton() {
    if (IsLeaving()) return;
    if (ContentsManager::IsTutorialChapter()) return ShowToast("GameUI_PossibleAfterTraining");
    if (PlayerData::instance().lobbyDownloadState) return ShowToast("GameUI_PossibleAfterDownload");
    if (_buttonType == Shop) return UIInstanceManager::instance().ShowCanvasAsync("CashShopCanvas");
    if (IsInFarFlats()) return;
    TitleCanvas::FadeIfShown();
    _buttonType == DailyBox ? OnClickOpenDailyBox() : OnClickSubQuest();
}

void TreasureChestIndicatorCanvas::OnClickOpenDailyBox() {
    if (DotMainMenuCanvas::IsShown()) DotMainMenuCanvas::instance().OnClickBackButton();
    const bool useSecond = PlayerData::instance().secondDailyBoxFillCount + 1 == Constant("SealBigCount");
    const Ref<DropProcessor> dropProcessor =
        DropProcessor::DropReward(useSecond ? DropIds::kBigDailyBox : DropIds::kDailyBox);
    PlayFabApiManager::instance().RequestOpenDailyBox(DropManager::instance().lobbyDraws.info, [=](bool failure) {
        if (!failure) Reveal(useSecond, dropProcessor);
    });
}

void TreasureChestIndicatorCanvas::Reveal(bool useSecond, const Ref<DropProcessor>& dropProcessor) {
    if (DailyBoxGaugeCanvas::Exists()) DailyBoxGaugeCanvas::instance().RefreshGauge(false);
    if (EventBoard::IsShown()) EventBoard::instance().RefreshBoardOnOff();
    RandomBoxScreenCanvas::Reveal(
        useSecond ? RandomBoxScreenCanvas::Origin_Big : RandomBoxScreenCanvas::Origin, dropProcessor, [] {
            const DropManager& drops = DropManager::instance();
            CharacterBoxConfirmCanvas::OnCompleteRandomBoxScreen(
                drops.GetGrantCharacterInfo(), drops.GetTranscendPointInfo(), &CharacterBoxConfirmCanvas::OnResult);
        });
}

void TreasureChestIndicatorCanvas::OnClickSubQuest() {
    const QuestData& quests = QuestData::instance();
    const char* screen = quests.todayQuestRewardedCount >= QuestData::DailyMaxCount ? "QuestEndCanvas"
                         : quests.currentQuestStep == QuestData::Proceeding         ? "QuestInfoCanvas"
                                                                                    : "QuestSelectCanvas";
    UIInstanceManager::instance().ShowCanvasAsync(screen);
}
