#include "game/battle/hitobject/hit_object_animator.h"

#include "engine/animation/animator.h"
#include "game/battle/actor.h"

void HitObjectAnimator::InitializeSignal(Actor& actor, Animator& animator, std::shared_ptr<const StatusBase> status,
                                         double createTime, const StatusStructForHitObject& itself) {
    parentActor = actor;
    statusBase = std::move(status);
    parentHitObjectCreateTime = createTime;
    shot = itself;
    _animator = animator;
    _animator->Play(Animator::Hash("Standby"));
    _played = false;
}

HitOrigin HitObjectAnimator::Origin() const {
    HitOrigin origin;
    origin.statusBase = statusBase;
    origin.parentHitObjectCreateTime = parentHitObjectCreateTime;
    origin.repeatIndex = shot.repeatIndex;
    origin.repeatAddCountByLevelPack = shot.repeatAddCountByLevelPack;
    origin.parallelAddCountByLevelPack = shot.parallelAddCountByLevelPack;
    return origin;
}

bool HitObjectAnimator::Play(eEnd end) {
    static constexpr int s_states[] = {Animator::Hash("ByLifeTime"), Animator::Hash("ByDistance"),
                                       Animator::Hash("OnCollision"), Animator::Hash("OnCollisionPlane"),
                                       Animator::Hash("OnCollisionExceptActor")};
    const int state = s_states[end];
    if (_played || !_animator || !_animator->HasState(state)) return false;
    _animator->Play(state);
    _played = true;
    return true;
}
