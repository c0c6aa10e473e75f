#pragma once
#include <memory>

#include "engine/core/component.h"
#include "game/battle/hitobject/hit_parameter.h"

class Actor;
class Animator;

/// For hit objects that have an animator: plays how they end, and tells the signals on it who has fired them.
class HitObjectAnimator final : public Component {
public:
    Ref<Actor> parentActor;
    HitOrigin origin;  // of what it fires: one of as many as the shot was

    void InitializeSignal(Actor& actor, Animator& animator, HitOrigin originOfEnd);

    // True when the animator has such a state and this is the first end of the firing.
    bool OnFinalizeByLifeTime() { return Play(ByLifeTime); }
    bool OnFinalizeByDistance() { return Play(ByDistance); }
    bool OnFinalizeByCollision() { return Play(OnCollision); }
    bool OnFinalizeByCollisionPlane() { return Play(OnCollisionPlane); }
    bool OnFinalizeByCollisionExceptActor() { return Play(OnCollisionExceptActor); }

private:
    enum eEnd { ByLifeTime, ByDistance, OnCollision, OnCollisionPlane, OnCollisionExceptActor };
    bool Play(eEnd end);

    Ref<Animator> _animator;
    bool _played = false;
};
