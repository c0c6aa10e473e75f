#include "game/shop/random_box_screen_canvas.h"

#include "game/account/quest_data.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/drops/drop_processor.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/events/event_board.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/quest_canvases.h"
#include "game/lobby/treasure_chest.h"
#include "game/run/gate_pillar.h"

void RandomBoxScreenCanvas::Describe(Fields& fields) {
    fields.Add<&RandomBoxScreenCanvas::boxPrefabList, &RandomBoxScreenCanvas::boxStagePrefab,
               &RandomBoxScreenCanvas::boxOpenEffectPrefab, &RandomBoxScreenCanvas::repeatButtonGroupObject,
               &RandomBoxScreenCanvas::OnClickBackground, &RandomBoxScreenCanvas::OnClickCancelRepeatButton>();
}

void RandomBoxScreenCanvas::Reveal(eBoxType boxType, const Ref<DropProcessor>& dropProcessor, Action completeAction,
                                   Action shown) {
    UIInstanceManager::instance().ShowCanvasAsync("RandomBoxScreenCanvas", [=] {
        if (shown) shown();
        instance().SetInfo(boxType, dropProcessor, 0, 0, completeAction);
    });
}

void RandomBoxScreenCanvas::Hide() {
    if (Exists()) instance().object().SetActive(false);
}

void RandomBoxScreenCanvas::SetInfo(eBoxType boxType, const Ref<DropProcessor>& dropProcessor, int repeatRemainCount,
                                    int repeatPrice, Action completeAction) {
    _boxType = boxType;
    _dropProcessor = dropProcessor;
    _repeatRemainCount = repeatRemainCount;
    _repeatPrice = repeatPrice;
    _completeAction = std::move(completeAction);
    _sum = {};
    Scheduler::Run(RevealProcess(this));
}

void RandomBoxScreenCanvas::OnClickCancelRepeatButton() {
    _repeatRemainCount = 0;
    repeatButtonGroupObject->SetActive(false);
}

// Everything that could stand before the box goes, and comes back afterwards.
void RandomBoxScreenCanvas::OnEnabled() {
    if (StackCanvas::IsStacked() && StackCanvas::Push(object())) return;
    repeatButtonGroupObject->SetActive(false);
    if (LobbyCanvas::Exists()) LobbyCanvas::instance().OnEnterMainMenu(true);
    if (DotMainMenuCanvas::IsShown()) DotMainMenuCanvas::instance().HideCanvas(true);
    if (EventBoard::Exists()) EventBoard::instance().HideIndicator();
    _isShowGatePillarIndicator = GatePillar::Exists() && GatePillar::instance().IsShowIndicatorCanvas();
    if (_isShowGatePillarIndicator) GatePillar::instance().HideIndicatorCanvas(true);
    _isShowTreasureChestIndicator = TreasureChest::Exists() && TreasureChest::instance().IsShowIndicatorCanvas();
    if (_isShowTreasureChestIndicator) TreasureChest::instance().HideIndicatorCanvas(true, false);
    _isShowQuestInfoCanvas = QuestInfoCanvas::IsShown();
    if (_isShowQuestInfoCanvas) QuestInfoCanvas::instance().object().SetActive(false);
}

void RandomBoxScreenCanvas::OnDisabled() {
    if (StackCanvas::Pop(object())) return;
    if (LobbyCanvas::Exists()) LobbyCanvas::instance().OnEnterMainMenu(false);
    if (DotMainMenuCanvas::IsShown()) DotMainMenuCanvas::instance().HideCanvas(false);
    if (std::exchange(_isShowQuestInfoCanvas, false)) {
        if (QuestData::instance().todayQuestRewardedCount >= QuestData::DailyMaxCount && TreasureChest::Exists()) {
            TreasureChest::instance().HideIndicatorCanvas(true, true);
            _isShowTreasureChestIndicator = false;
        }
        QuestInfoCanvas::OnCompleteRandomBox();
    }
    if (std::exchange(_isShowGatePillarIndicator, false) && GatePillar::Exists())
        GatePillar::instance().HideIndicatorCanvas(false);
    if (std::exchange(_isShowTreasureChestIndicator, false) && TreasureChest::Exists())
        TreasureChest::instance().HideIndicatorCanvas(false, false);
}
