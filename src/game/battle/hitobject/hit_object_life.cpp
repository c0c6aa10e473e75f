// How long a hit object lives, and how it ends.
#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/renderer.h"
#include "game/battle/affector/shot_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/hitobject/hit_effect.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hit_object_animator.h"
#include "game/battle/hitobject/hit_object_line_renderer.h"
#include "game/battle/hitobject/hit_object_movement.h"
#include "game/battle/hitobject/hit_object_sphere_cast_ray_path.h"
#include "game/battle/hitobject/hit_strike.h"
#include "game/battle/hitobject/me_hit_object.h"

void HitObject::OnCreated() {
    _animator = Get<Animator>();
}

// Releases what was passed, then either counts down a begun end or grows the shot, checks time and
// distance, and strikes with areas and rays.
void HitObject::OnUpdate() {
    if (!_signal) return;
    UpdateIgnoreList();
    // While the animator plays its end nothing else may run, or the shot would strike or end
    // again.
    if (_waitHitObjectAnimatorUpdateCount > 0) {
        if (--_waitHitObjectAnimatorUpdateCount == 0) object().SetActive(false);
        return;
    }
    if (_growth > 0) Grow();
    if (IsOverTime()) OnFinalizeByLifeTime();
    // The end by time may have switched the object off just before, so each later step asks
    // whether it is still active.
    if (object().activeSelf() && IsTooFar()) OnFinalizeByDistance();
    if (object().activeSelf() && _signal->lifeTime > 0 && !_signal->RangeSignal) UpdateAreaOrSphereCast();
}

void HitObject::Grow() {
    constexpr float kSeen = 2.5f;                // a small spark has to grow a lot until somebody notices
    constexpr float kMost = 2.5f, kLargest = 3;  // else it would hide the fight
    const Vec3 position = transform().position();
    // Adds up the way really flown, bends included, rather than the distance from the start.
    _flown += Length(Flat(position - std::exchange(_grownAt, position)));
    const float harder = std::min(1 + _growth * _flown, kMost);
    // With a growth of 0.1 and 10 flown, harder is 2 and the size 3.5 times the first: 0.5 becomes
    // 1.75, while 1 is held at 3. A shot that began larger than 3 keeps its size.
    Resize(std::min(_firstSize * (1 + kSeen * (harder - 1)), std::max(_firstSize, kLargest)));
    // Multiplies by the step since last time, not by the whole: going from 1 to 1.5 and then to 2
    // applies 1.5 and 1.33, together 2.
    _statusStructForHitObject.strength *= harder / std::exchange(_harder, harder);
}

/// The larger, the higher it flies: else the ground would end it.
void HitObject::Resize(float size) {
    constexpr float kAboveGround = 0.05f;
    // Scales by the ratio of the new size to the last, which keeps the proportions of the object.
    // It has to come first, since the radius below is taken from the new scale.
    transform().SetLocalScale(transform().localScale() * (size / std::exchange(_size, size)));
    const float radius = ColliderUtil::GetRadius(_collider.Get()) * transform().scale().y + kAboveGround;
    const Vec3 position = transform().position();
    if (_signal->movable && position.y < radius) transform().SetPosition({position.x, radius, position.z});
}

// Endless shots and those run by a range signal never end by time.
bool HitObject::IsOverTime() const {
    return _signal->lifeTime < kEndless && !_signal->RangeSignal &&
           Time::now() > _createTime + _additionalLifeTime + _signal->lifeTime;
}

bool HitObject::IsTooFar() const {
    // A there-and-back shot turns at its own reach and ends on arrival, so distance must not cut
    // it off.
    if (!_signal->movable || _signal->movementType == eMovementType::ThereAndBack) return false;
    float limit = _signal->maxDistance;
    if (_signal->useDynamicMaxDistanceByTargetDistance && _dynamicMaxDistanceByTargetDistance > 0)
        limit = _dynamicMaxDistanceByTargetDistance;
    // Who jumps from one to the next is counted by jumps, except on the plains without end.
    if (limit == 0 || (_hitObjectMovement && _hitObjectMovement->IsAppliedRicochet()))
        limit = BattleManager::IsNodeWar() ? BattleMode::SpawnDistance : 0;
    // A limit of 0 means none. Height is left out, so a high arc does not end a shot early.
    return limit > 0 && SquaredLength(Flat(transform().position() - _createPosition)) > limit * limit;
}

void HitObject::UpdateAreaOrSphereCast() {
    // A ray strikes anew each time, and its drawn path is cut to the end point the cast returned.
    if (_signal->targetDetectType == eTargetDetectType::SphereCast) {
        HitStrike strike(*_signal, _statusBase, _statusStructForHitObject, &_gates);
        const Vec3 end = strike.CheckSphereCast(transform().position(), transform().forward());
        if (_hitObjectSphereCastRayPath) _hitObjectSphereCastRayPath->SetEndPosition(end);
        return;
    }
    if (_signal->targetDetectType != eTargetDetectType::Area) return;
    float ratio = 0;
    if (!_signal->RangeSignal) {
        const float age = float(Time::now() - _createTime);
        ratio = age / _signal->lifeTime;
        if (_signal->applyRootTransformRotation && _signal->useAreaRotationYChange) {
            // Only the change since the start is applied, and to the first direction, not the
            // current one; otherwise the turns would pile up from frame to frame.
            const float swept = HitStrike::GetAreaRotationY(*_signal, ratio) - _signal->areaRotationY;
            transform().SetForward(AngleAxis(swept, kUp) * _createForward);
        }
        // An end of the range at 0 does not bind. With 0.5 to 1, an age of 0.3 or 1.2 strikes
        // nobody and 0.7 does. The turning above goes on meanwhile, so the area is in its right
        // place when its time comes.
        const Vec2& range = _signal->ignoreAreaHitLifeTimeRange;
        if (age < _signal->areaHitLifeTimeEarlyOffset || (range.x > 0 && age < range.x) ||
            (range.y > 0 && age > range.y))
            return;
    }
    // Holds on to the signal, because a hit may end this object and let go of its own pointer
    // while the strike still reads from it.
    const std::shared_ptr<const MeHitObject> signal = _signal;
    const unsigned firing = _firing;
    HitStrike(*signal, _statusBase, _statusStructForHitObject, &_gates)
        .CheckHitArea(transform().position(), transform().forward(), GetGatePillarCompareTime(), ratio);
    // If the strike led to a new firing, place and team now belong to another shot, and nothing
    // may be removed in their name.
    if (!signal->removeColliderArea || firing != _firing) return;
    bool removed = false;
    RemoveColliderHitObjectAffector::Remove(transform().position(), signal->areaDistanceMax * _firstSize,
                                            signal->areaAngle, transform().forward(), _statusStructForHitObject.teamId,
                                            removed);
}

double HitObject::GetGatePillarCompareTime() const {
    // What was fired by another hit object is compared by the time of that parent, not by its own
    // later one.
    if (_parentHitObjectCreateTime > 0) return _parentHitObjectCreateTime;
    return _createTime > 0 ? _createTime : Time::now();
}

bool HitObject::IsIgnoreRemoveColliderAffector() const {
    return _signal && _signal->ignoreRemoveColliderAffector;
}

void HitObject::EnableRigidbodyAndCollider(bool enable, Body* rigidbody, Collider* collider,
                                           Collider* additionalCollider, bool resetVelocityOnDisable) {
    if (rigidbody) {
        rigidbody->SetDetectCollisions(enable);
        if (!enable && resetVelocityOnDisable) {
            rigidbody->SetVelocity(Vec3(0));
            rigidbody->SetAngularVelocity(Vec3(0));
        }
    }
    if (collider) collider->SetEnabled(enable);
    if (additionalCollider) additionalCollider->SetEnabled(enable);
}

// Stops the body but hides nothing, so that what is visible stays for the end the animator may
// play. An end already being counted down is not begun again.
void HitObject::OnFinalizeByLifeTime() {
    if (_waitHitObjectAnimatorUpdateCount > 0) return;
    EnableRigidbodyAndCollider(false, _rigidbody.Get(), _collider.Get(), _triggerForHitStay.Get());
    if (_hitObjectAnimator) _hitObjectAnimatorStarted |= _hitObjectAnimator->OnFinalizeByLifeTime();
    FinalizeHitObject(false);
}

void HitObject::OnFinalizeByDistance() {
    if (_waitHitObjectAnimatorUpdateCount > 0) return;
    Hide();
    if (_hitObjectAnimator) _hitObjectAnimatorStarted |= _hitObjectAnimator->OnFinalizeByDistance();
    // Without the flag the stopped object stays on, and its life time is left to end it.
    if (_disableSelfObjectAfterCollision) FinalizeHitObject(false);
}

void HitObject::OnFinalizeByCollision(bool plane, bool actor) {
    Hide();
    if (_hitObjectAnimator) {
        HitObjectAnimator& animator = *_hitObjectAnimator;
        // Once an end has started it stays noted. The one for anything but actors is tried only if
        // the general one did not start and no actor was hit.
        _hitObjectAnimatorStarted |=
            plane ? animator.OnFinalizeByCollisionPlane()
                  : animator.OnFinalizeByCollision() || (!actor && animator.OnFinalizeByCollisionExceptActor());
    }
    if (_disableSelfObjectAfterCollision) FinalizeHitObject(false);
}

// A ray just has its path switched off here; others end as if their time were up.
void HitObject::OnFinalizeByRangeSignal() {
    _hitObjectSphereCastRayPath ? _hitObjectSphereCastRayPath->DisableRayPath() : OnFinalizeByLifeTime();
}

void HitObject::OnFinalizeByRemove(float hitEffectShowRate) {
    // At 1 or more the effect is certain, at 0 it is left out, and only between the two is a
    // random number drawn: 0.3 shows it about three times in ten.
    if (hitEffectShowRate >= 1 || (hitEffectShowRate > 0 && hitEffectShowRate >= Random::looks().Value()))
        HitEffect::ShowHitEffect(*_signal, _statusStructForHitObject.teamId, transform().position(),
                                 transform().forward());
    FinalizeHitObject(true);
}

/// It flies no further. What has to vanish at once does so; the rest stays until it is released.
void HitObject::Hide() {
    EnableRigidbodyAndCollider(false, _rigidbody.Get(), _collider.Get(), _triggerForHitStay.Get());
    for (const Ref<SceneObject>& part : _listDisableObjectAfterCollision)
        if (part) part->SetActive(false);
    for (const Ref<Renderer>& renderer : _listDisableRendererAfterCollision)
        if (renderer) renderer->visible = false;
    if (_hitObjectLineRenderer) _hitObjectLineRenderer->DisableLineRenderer(false);
}

void HitObject::FinalizeHitObject(bool ignoreAnimator) {
    // With no end started there is nothing to wait for. Passing true cuts short even one that has.
    if (!_hitObjectAnimatorStarted || ignoreAnimator) return object().SetActive(false);
    // The end that its animator plays has to begin, so that the signals on it fire.
    _hitObjectAnimatorStarted = false;
    _waitHitObjectAnimatorUpdateCount = HitObjectAnimatorUpdateWaitCount;
}

/// Back to its pool, however it came to be switched off: one that hung on somebody who is gone must not come back with
/// him.
void HitObject::OnDisabled() {
    object().SetActive(false);
    // Has to be done before the object is handed back, or its next flight would spare targets and
    // pass through colliders of this one.
    _gates.Clear();
    ClearIgnoreList();
    // The manager may already be gone when everything is being torn down.
    if (BattleInstanceManager::Exists()) BattleInstanceManager::instance().OnFinalizeHitObject(*this, _collider.Get());
}
