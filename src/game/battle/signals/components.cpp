/*
 * Registers the behaviours that animation states can carry in battle with StateBehaviourType, each
 * as a C++ class paired with a text name. Nothing is created or run here: the function only hands
 * over the pairs, one call after another, and keeps no state of its own. A new behaviour for
 * battles needs its header included above and a line in the function.
 */
#include "game/battle/signals/components.h"

#include "engine/animation/state_behaviour.h"
#include "game/battle/control_states.h"
#include "game/battle/signals/animator_signals.h"
#include "game/battle/signals/effect_signals.h"
#include "game/battle/signals/hit_signals.h"
#include "game/battle/signals/me_look_at.h"
#include "game/battle/signals/me_summon.h"
#include "game/battle/signals/movement_signals.h"

void AddBattleSignals() {
    StateBehaviourType::Add<MeAnimatorParameter>("MeAnimatorParameter");
    StateBehaviourType::Add<MeAnimatorSpeed>("MeAnimatorSpeed");
    StateBehaviourType::Add<MeApplyAffector>("MeApplyAffector");
    // The text is a name of its own and need not match the class. Here, as with MeHitObjectSignal
    // and MeRangeHitObjectSignal below, the class ends in Signal and the registered name does not,
    // so renaming a class must leave the text as it is.
    StateBehaviourType::Add<MeAttackIndicatorSignal>("MeAttackIndicator");
    StateBehaviourType::Add<MeBattleToast>("MeBattleToast");
    StateBehaviourType::Add<MeChangeMecanimState>("MeChangeMecanimState");
    StateBehaviourType::Add<MeContinuousAttack>("MeContinuousAttack");
    StateBehaviourType::Add<MeDestroy>("MeDestroy");
    StateBehaviourType::Add<MeDisableActorCollider>("MeDisableActorCollider");
    StateBehaviourType::Add<MeDontMove>("MeDontMove");
    StateBehaviourType::Add<MeEffect>("MeEffect");
    StateBehaviourType::Add<MeFlash>("MeFlash");
    StateBehaviourType::Add<MeGlobalLight>("MeGlobalLight");
    StateBehaviourType::Add<MeHitObjectSignal>("MeHitObject");
    StateBehaviourType::Add<MeIdleAnimator>("MeIdleAnimator");
    StateBehaviourType::Add<MeLookAt>("MeLookAt");
    StateBehaviourType::Add<MeMovePositionCurve>("MeMovePositionCurve");
    StateBehaviourType::Add<MeMoveToTarget>("MeMoveToTarget");
    StateBehaviourType::Add<MeRangeHitObjectSignal>("MeRangeHitObject");
    StateBehaviourType::Add<MeSendInfoToAffector>("MeSendInfoToAffector");
    StateBehaviourType::Add<MeSound>("MeSound");
    StateBehaviourType::Add<MeState>("MeState");
    StateBehaviourType::Add<MeSubAnimator>("MeSubAnimator");
    StateBehaviourType::Add<MeSummon>("MeSummon");
    StateBehaviourType::Add<PlayRandomState>("PlayRandomState");
    StateBehaviourType::Add<PlayRandomStateWithCondition>("PlayRandomStateWithCondition");
    StateBehaviourType::Add<PlayState>("PlayState");
}
