/*
 * Watches the running animation and fades it into "Idle" near its end, unless it loops or is
 * already in a transition.
 */
#include "game/battle/idle_animator.h"

#include "engine/animation/animator.h"
#include "engine/core/scene_object.h"

void IdleAnimator::OnCreated() {
    _animator = Get<Animator>();
}

void IdleAnimator::OnUpdate() {
    static constexpr int s_idleHash = AnimatorHash("Idle");
    if (!_animator || _animator->IsInTransition()) return;
    const AnimatorStateInfo state = _animator->GetCurrentStateInfo();
    const float time = state.normalizedTime;
    // With a length of 1 the fade begins after 1 - 0.15 / 0.6 = 0.75 and takes what is left.
    if (state.fullPathHash == 0 || state.loop || time <= 1 - _defaultFadeDuration / (state.length * 0.6f)) return;
    _animator->CrossFade(s_idleHash, 1 - time);
}
