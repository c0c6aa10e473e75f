/*
 * Runs a window from its question through an effect to a result. OnEnabled resets everything to
 * the question, Present plays the steps in order, and the screen's routine calls EndProcess when
 * the result may be closed. `_processed` decides what Close does, and `_stacked` remembers whether
 * the window has been pushed as a screen of its own. Touches stay locked from BeginProcess until
 * EndProcess.
 */
#include "game/showcase/confirm_frame.h"

#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/canvas/graphic.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/showcase/stage_camera.h"

namespace {

constexpr float kFadeSeconds = 0.3f;
constexpr float kResultFadeSeconds = 0.1f;

void Fade(const Ref<CanvasGroup>& group, float alpha, float seconds, Action done = {}) {
    Tween::To<float>(Ref<Object>(group), group->alpha, alpha, seconds, [group](float value) { group->alpha = value; })
        .SetEase(eEase::Linear)
        .OnDone(std::move(done));
}

}  // namespace

void PlayStageEffect(const Ref<SceneObject>& effectPrefab) {
    BattleInstanceManager::instance().GetCachedObject(effectPrefab, StageCamera::place(), kNoRotation);
}

void ConfirmFrame::Describe(Fields& fields) {
    using C = ConfirmFrame;
    fields.Add<&C::canvasGroup, &C::backKeyButton, &C::backgroundImage, &C::titleTextTransform, &C::explanation,
               &C::priceButton, &C::noButton, &C::toastBackImageRectTransform, &C::processCanvasGroup>();
    fields.AddOptional<&C::processTargetRectTransform>();
    fields.Add<&C::exitObject, &C::processGraphicElement, &C::OnClickDetailButton>();
}

void ConfirmFrame::OnCreated() {
    // Kept once, because BeginProcess fades the alpha of the graphic itself to 0 and OnEnabled
    // needs the original to put back.
    _defaultBackgroundColor = backgroundImage->color;
}

void ConfirmFrame::OnEnabled() {
    // With a target the result is already visible in the question, so it starts opaque and active;
    // without one it waits at alpha 0, switched off.
    const bool resultIsSeen = bool(processTargetRectTransform);
    canvasGroup->alpha = 1;
    canvasGroup->object().SetActive(true);
    processCanvasGroup->alpha = resultIsSeen ? 1 : 0;
    processCanvasGroup->object().SetActive(resultIsSeen);
    if (resultIsSeen) processCanvasGroup->Need<Rect>().SetAnchoredPosition(Vec2(0));
    LockTouches(false);
    backgroundImage->color = _defaultBackgroundColor;
    priceButton->SetActive(true);
    noButton->SetActive(true);
    toastBackImageRectTransform->SetActive(false);
    exitObject->SetActive(false);
    _processed = false;
}

Routine ConfirmFrame::Present(Ref<SceneObject> effectPrefab, float effectSeconds) {
    BeginProcess();
    // Shorter than the fade of 0.3 seconds: after 0.2 the question is down to about a third of its
    // alpha when HideQuestion switches it off.
    co_await Seconds(kQuestionSeconds);
    HideQuestion();
    PlayStageEffect(effectPrefab);
    co_await Seconds(effectSeconds);
    toastBackImageRectTransform->SetActive(true);
    // The banner is active for a frame before ShowResult reads the target's position.
    co_await NextFrame();
    ShowResult();
    co_await Seconds(kResultSeconds);
}

void ConfirmFrame::LockTouches(bool isLocked) {
    backKeyButton->interactable = !isLocked;
    processGraphicElement->object().SetActive(isLocked);
}

void ConfirmFrame::BeginProcess() {
    noButton->SetActive(false);  // like the price: nothing is left to be decided
    LockTouches(true);
    const Ref<Graphic> background = backgroundImage;
    Tween::To<float>(Ref<Object>(background), background->color.a, 0, kFadeSeconds, [background](float alpha) {
        background->color.a = alpha;
    }).SetEase(eEase::Linear);
    Fade(canvasGroup, 0, kFadeSeconds);
    // A result that was seen in the question fades along with it, and comes back in ShowResult.
    Fade(processCanvasGroup, 0, kFadeSeconds);
    _stacked = true;
    StackCanvas::Push(object());
}

void ConfirmFrame::HideQuestion() {
    canvasGroup->object().SetActive(false);
}

void ConfirmFrame::ShowResult() {
    processCanvasGroup->object().SetActive(true);
    // Moves the result to its target in world position. Without a target it stays where it lies.
    if (processTargetRectTransform)
        processCanvasGroup->transform().SetPosition(processTargetRectTransform->transform().position());
    Fade(processCanvasGroup, 1, kResultFadeSeconds);
}

// Must follow Present. Until then the touches stay locked, and Close would take the window for one
// without a result.
void ConfirmFrame::EndProcess() {
    exitObject->SetActive(true);
    LockTouches(false);
    _processed = true;
}

void ConfirmFrame::Close(Action closed) {
    // Here `closed` does not run: nothing was presented, so switching off is all there is to do.
    if (!_processed) return object().SetActive(false);
    toastBackImageRectTransform->SetActive(false);
    exitObject->SetActive(false);
    // Once the fade has begun to lower the alpha, another press starts no second one, so `closed`
    // is not run again. This branch leaves the window active; switching it off is up to `closed`.
    // ShowResult needs 0.1 seconds and Present waits 0.3, so the alpha is full by the time the
    // routine goes on.
    if (processCanvasGroup->alpha >= 1) Fade(processCanvasGroup, 0, kResultFadeSeconds, std::move(closed));
}

void ConfirmFrame::OnDisabled() {
    // Pops only what BeginProcess has pushed. A window closed at the question never was on the
    // stack, and the exchange keeps a second disabling from popping twice.
    if (std::exchange(_stacked, false)) StackCanvas::Pop(object());
}

void ConfirmFrame::OnClickDetailButton() {
    ShowExplanation(GetString(explanation), titleTextTransform, true);
}
