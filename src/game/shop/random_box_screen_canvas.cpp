/*
 * Opens the reveal screen, hands it a reward and starts the routine that plays it. Reveal waits
 * until the canvas is there and passes on to SetInfo, which replaces the whole state of the last
 * run before RevealProcess starts. Taps reach the running routine through _waitTouch and
 * HurryButton, and the enable and disable hooks tell SceneNews whether a box is on screen.
 */
#include "game/shop/random_box_screen_canvas.h"

#include "engine/ui/widgets/text.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/widgets/hurry_button.h"
#include "game/drops/drop_processor.h"

void RandomBoxScreenCanvas::Describe(Fields& fields) {
    fields
        .Add<&RandomBoxScreenCanvas::boxPrefabList, &RandomBoxScreenCanvas::boxStagePrefab,
             &RandomBoxScreenCanvas::boxOpenEffectPrefab, &RandomBoxScreenCanvas::repeatButtonGroupObject,
             &RandomBoxScreenCanvas::practiceNote, &RandomBoxScreenCanvas::goldText, &RandomBoxScreenCanvas::pearlsText,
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
    // Otherwise the sums of an earlier series would be counted into this one.
    _sum = {};
    Scheduler::Run(RevealProcess(this));
}

void RandomBoxScreenCanvas::OnClickBackground() {
    // Reads and clears the flag in one step: a tap that was waited for is used up by that, and the
    // next one hurries.
    if (!std::exchange(_waitTouch, false)) HurryButton::Hurry(true);
}

void RandomBoxScreenCanvas::OnClickCancelRepeatButton() {
    _repeatRemainCount = 0;
    repeatButtonGroupObject->SetActive(false);
}

void RandomBoxScreenCanvas::OnEnabled() {
    _shown = true;
    // Where Push returns true, the lines below are skipped, and no boxShown(true) is sent from
    // here.
    if (StackCanvas::IsStacked() && StackCanvas::Push(object(), false, {}, [] { SceneNews::boxShown(false); })) return;
    repeatButtonGroupObject->SetActive(false);
    practiceNote->SetActive(false);
    for (const Ref<Text>& sum : {goldText, pearlsText}) sum->object().parent()->SetActive(false);
    SceneNews::boxShown(true);
}

void RandomBoxScreenCanvas::OnDisabled() {
    _shown = false;
    // The hurry must not outlast the screen.
    HurryButton::Hurry(false);
    if (!StackCanvas::Pop(object())) SceneNews::boxShown(false);
}
