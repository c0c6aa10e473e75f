/*
 * Runs the course that the growth windows share: the question goes, a request may be sent, and the
 * outcome appears step by step. Present and PresentWhileSending both start Process and differ in
 * whether it still has to send. What there is to show comes from GetOutcome of the derived window.
 * The routines are static and hold a Ref to the window, which they check after a wait before they
 * touch it, since it may be gone by then.
 */
#include "game/equip/equip_confirm_canvas_base.h"

#include "data/equip_rows.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/time_space_data.h"
#include "game/account/waiting_network_canvas.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/account/wallet/price_button.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/equip/equip_canvas_list_item.h"
#include "game/equip/equip_info_ground.h"
#include "game/equip/equip_info_growth_canvas.h"
#include "game/equip/equip_list_canvas.h"
#include "game/equip/loft/time_space_altar.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/equip/status_gauge.h"
#include "game/showcase/confirm_frame.h"
#include "game/showcase/growing_number.h"

namespace {

// The standby effect gets this long before the waiting screen may appear.
constexpr float kStandbySeconds = 1.75f;
constexpr float kBannerSeconds = 0.2f;

void RefreshWallet() {
    EquipInfoGrowthCanvas::instance().currencySmallInfo->RefreshInfo();
}

}  // namespace

void EquipConfirmCanvasBase::Describe(Fields& fields) {
    DetailShowCanvasBase::Describe(fields);
    using E = EquipConfirmCanvasBase;
    fields.Add<&E::frame, &E::equipListItem, &E::resultEquipListItem, &E::resultStatus>();
    // Optional here, so AddGainSteps has to check for it before it moves.
    fields.AddOptional<&E::resultGauge>();
    fields.Add<&E::priceButton, &E::returnedText, &E::OnClickBackButton>();
}

// Both cells hold the same tool, but the later steps refresh only the result cell. The other one
// goes on showing what the tool was like before.
void EquipConfirmCanvasBase::ShowQuestion(const EquipDataPtr& equipData, int price) {
    _equipData = equipData;
    equipListItem->Initialize(equipData);
    resultEquipListItem->Initialize(equipData);
    priceButton->Show(CurrencyData::Gold, price);
    // EndProcess writes this text only when tools were left over, so that of an earlier run has to
    // go.
    returnedText->text = "";
}

void EquipConfirmCanvasBase::OnClickBackButton() {
    frame->Close(Bind([this] { Hide(0); }));
}

// ---- Parts of outcomes

void EquipConfirmCanvasBase::ShowResultStatus(float value) {
    // From a value to itself, so no gain appears yet.
    resultStatus->Show(value, value);
}

// Adds three steps: both values appear, the number grows while the gauge moves, and the result is
// highlighted. From 100 to 120, the 120 is reached during the second step, which therefore lasts
// as long as the number takes to grow. The values are captured by copy, since the steps run long
// after this call.
void EquipConfirmCanvasBase::AddGainSteps(std::vector<Step>& steps, float before, float after, float ratio) {
    steps.push_back({[=, this] { resultStatus->Show(before, after); }});
    steps.push_back({[=, this] {
                         resultStatus->Grow();
                         if (resultGauge) resultGauge->MoveTo(ratio);
                     },
                     CountDownNumber::kSeconds});
    steps.push_back({[this] {
        resultStatus->Highlight();
        resultEquipListItem->RefreshStatus();
    }});
}

void EquipConfirmCanvasBase::AddLevelStep(std::vector<Step>& steps, const Ref<TweenAnimation>& tweenAnimation) {
    steps.push_back({[=, this] {
        resultEquipListItem->RefreshStatus();
        tweenAnimation->Restart();
    }});
}

void EquipConfirmCanvasBase::RefreshAltar(bool isAnotherTool) const {
    // Nothing to refresh unless the Loft is there and the tool is worn.
    if (!TimeSpaceGround::Exists() || !TimeSpaceData::instance().IsEquipped(*_equipData)) return;
    // The type of the tool is its place in the list, so the altars have to stand in the order of
    // the types.
    const auto slot = std::size_t(_equipData->cachedEquipTableData()->equipType);
    TimeSpaceAltar& altar = *TimeSpaceGround::instance().timeSpaceAltarList.at(slot);
    isAnotherTool ? altar.RefreshEquipObject() : altar.RefreshEnhanceInfo();
}

// ---- The presentation

void EquipConfirmCanvasBase::PresentWhileSending(const Ref<SceneObject>& standbyEffectPrefab,
                                                 std::function<void(Action received)> send) {
    frame->priceButton->SetActive(false);
    Scheduler::Run(Process(Ref<EquipConfirmCanvasBase>(this), standbyEffectPrefab, std::move(send)));
}

void EquipConfirmCanvasBase::Present() {
    // The back end has already accepted here, so the wallet can be refreshed at once; the other
    // way does it when the reply comes.
    RefreshWallet();
    Scheduler::Run(Process(Ref<EquipConfirmCanvasBase>(this), {}, {}));
}

// The arguments are taken by value because the routine outlives the call that started it, and
// references would dangle after its first wait.
Routine EquipConfirmCanvasBase::Process(Ref<EquipConfirmCanvasBase> self, Ref<SceneObject> standbyEffectPrefab,
                                        std::function<void(Action received)> send) {
    Routine question = HideQuestion(self);
    co_await question;
    if (!self) co_return;
    if (send) {
        // Set before sending, since a reply may come while send is still running. Set afterwards,
        // it would undo that reply and the wait would not end.
        self->_waitRecv = true;
        PlayStageEffect(standbyEffectPrefab);
        send([self] {
            if (!self) return;
            self->_waitRecv = false;
            RefreshWallet();
        });
        Routine reply = WaitForReply(self);
        co_await reply;
        if (!self) co_return;
    }
    // Asked for only after the reply, so the outcome can be built from what the tool has become.
    Routine outcome = ShowOutcome(self, self->GetOutcome());
    co_await outcome;
}

Routine EquipConfirmCanvasBase::HideQuestion(Ref<EquipConfirmCanvasBase> self) {
    // BeginProcess and the smaller particle are undone in EndProcess.
    self->frame->BeginProcess();
    self->CenterOn();
    EquipInfoGround::instance().ScaleDownGradeParticle(true);
    co_await Seconds(ConfirmFrame::kQuestionSeconds);
    if (self) self->frame->HideQuestion();
}

/// A reply that takes longer than the effect is waited for as usual. One that does not come starts the game over.
Routine EquipConfirmCanvasBase::WaitForReply(Ref<EquipConfirmCanvasBase> self) {
    // The effect gets its full time even when the reply is quicker.
    co_await Seconds(kStandbySeconds);
    if (!self || !self->_waitRecv) co_return;
    WaitingNetworkCanvas::Show(true);
    // Also ends when the window is gone, so that the waiting screen doesn't stay up.
    co_await Until([self] { return !self || !self->_waitRecv; });
    WaitingNetworkCanvas::Show(false);
}

Routine EquipConfirmCanvasBase::ShowOutcome(Ref<EquipConfirmCanvasBase> self, Outcome outcome) {
    PlayStageEffect(outcome.effectPrefab);
    co_await Seconds(outcome.effectSeconds);
    if (!self) co_return;
    self->frame->toastBackImageRectTransform->SetActive(true);
    co_await Seconds(kBannerSeconds);
    if (!self) co_return;
    self->frame->ShowResult();
    co_await Seconds(ConfirmFrame::kResultSeconds);
    for (std::size_t i = 0; i < outcome.steps.size(); ++i) {
        // The steps reach into the window through a plain this, so it has to be checked before
        // each of them.
        if (!self) co_return;
        outcome.steps[i].action();
        co_await Seconds(outcome.steps[i].seconds);
    }
    if (self) self->EndProcess(outcome.returnedId);
}

void EquipConfirmCanvasBase::EndProcess(const std::string& returnedId) {
    if (!returnedId.empty()) SetLocalizedText(returnedText, GetString(returnedId));
    frame->EndProcess();
    EquipInfoGround::instance().ScaleDownGradeParticle(false);
    EquipListCanvas::instance().RefreshGrid(true, false);
}
