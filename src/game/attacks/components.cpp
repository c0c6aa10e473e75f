/*
 * Makes the behaviours of battle states known to the animation engine: each call hands one class
 * to StateBehaviourType, and a state in a controller then asks for it by the name in its "type".
 */
#include "game/attacks/components.h"

#include "engine/animation/state_behaviour.h"
#include "game/attacks/animator_signals.h"
#include "game/attacks/effect_signals.h"
#include "game/attacks/hit_signals.h"
#include "game/attacks/leap_signals.h"
#include "game/attacks/me_look_at.h"
#include "game/attacks/me_summon.h"
#include "game/attacks/movement_signals.h"
#include "game/battle/control_states.h"

// A new signal has to be added here, or its name means nothing in a controller. Where no name is
// given, that of the class is used, as with "MeEffect".
void AddBattleSignals() {
    StateBehaviourType::Add<MeAnimatorParameter>();
    StateBehaviourType::Add<MeAnimatorSpeed>();
    StateBehaviourType::Add<MeApplyAffector>();
    // Named by hand, like the two hit objects below: controllers leave out the "Signal", and
    // MeAttackIndicator is already the type of the asset it shows.
    StateBehaviourType::Add<MeAttackIndicatorSignal>("MeAttackIndicator");
    StateBehaviourType::Add<MeBattleToast>();
    StateBehaviourType::Add<MeChangeMecanimState>();
    StateBehaviourType::Add<MeClearCooltime>();
    StateBehaviourType::Add<MeContinuousAttack>();
    StateBehaviourType::Add<MeDestroy>();
    StateBehaviourType::Add<MeDisableActorCollider>();
    StateBehaviourType::Add<MeDontMove>();
    StateBehaviourType::Add<MeEffect>();
    StateBehaviourType::Add<MeFlash>();
    StateBehaviourType::Add<MeGlobalLight>();
    StateBehaviourType::Add<MeHitObjectSignal>("MeHitObject");
    StateBehaviourType::Add<MeIdleAnimator>();
    StateBehaviourType::Add<MeLeap>();
    StateBehaviourType::Add<MeLeapOn>();
    StateBehaviourType::Add<MeLookAt>();
    StateBehaviourType::Add<MeMovePositionCurve>();
    StateBehaviourType::Add<MeMoveToTarget>();
    StateBehaviourType::Add<MeRangeHitObjectSignal>("MeRangeHitObject");
    StateBehaviourType::Add<MeSendInfoToAffector>();
    StateBehaviourType::Add<MeSound>();
    StateBehaviourType::Add<MeState>();
    StateBehaviourType::Add<MeSubAnimator>();
    StateBehaviourType::Add<MeSummon>();
    StateBehaviourType::Add<MeTakeBackBlows>();
    StateBehaviourType::Add<PlayRandomState>();
    StateBehaviourType::Add<PlayRandomStateWithCondition>();
    StateBehaviourType::Add<PlayState>();
}
