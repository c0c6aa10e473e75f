/*
 * Takes a reward box through its states by switching its parts on and off: waiting for a tap, then
 * opening with its timed removal, then closed again when it is disabled.
 */
#include "game/drops/random_box_animator.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/basics/widgets/timed_object.h"

void RandomBoxAnimator::Describe(Fields& fields) {
    fields.Add<&RandomBoxAnimator::touchCanvasObject, &RandomBoxAnimator::disableObjectComponent,
               &RandomBoxAnimator::punchScaleTweenAnimation, &RandomBoxAnimator::openAnimator>();
}

void RandomBoxAnimator::WaitForTouch() {
    touchCanvasObject->SetActive(true);
}

void RandomBoxAnimator::Open() {
    touchCanvasObject->SetActive(false);
    punchScaleTweenAnimation->Rewind();
    disableObjectComponent->SetEnabled(true);
    for (const Ref<TweenAnimation>& movement : openAnimator) movement->Restart();
}

// Undoes both other states, so that a pooled box comes back with its timer off and its lid
// movements at their start.
void RandomBoxAnimator::OnDisabled() {
    touchCanvasObject->SetActive(false);
    disableObjectComponent->SetEnabled(false);
    for (const Ref<TweenAnimation>& movement : openAnimator) movement->Rewind();
}
