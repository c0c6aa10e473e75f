// What a flying hit object touches, and how it goes on after that.
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/shot_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/hitobject/hit_effect.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hit_object_movement.h"
#include "game/battle/hitobject/hit_strike.h"
#include "game/battle/hitobject/hit_surface.h"
#include "game/battle/hitobject/me_hit_object.h"

namespace {

// Squared, so the shot has to be more than 0.1 away from where it met a still collider. It holds
// when the signal's own value is not above 0.
constexpr float kResetIgnoreSqrMagnitude = 0.01f;
// Slack around the shot's own bounds, so that something it barely clears still counts as
// overlapped and is not touched again at once.
constexpr float kNearBounds = 0.05f;

}  // namespace

// Takes the first contact alone, however many began in this step, and lets the kind of surface
// decide whether the shot strikes, ends, bounces or passes.
void HitObject::OnContactBegin(std::span<const Contact> contacts) {
    const Contact& contact = contacts.front();
    // One of the two may have ended in the same step.
    if (!_signal || !contact.other->activeAndEnabled()) return;
    // A shot whose own collider is already off has ended for contacts, unless its signal wants all
    // of them.
    if (!contact.own->activeAndEnabled() && !_signal->contactAll) return;
    switch (HitSurfaceOf(*contact.other)) {
        case eHitSurface::None:
            return;
        case eHitSurface::Actor:
            return TouchActor(*contact.other, contact.point, contact.normal, false);
        case eHitSurface::Plane:
            ShowContact(contact.point, contact.normal);
            return OnFinalizeByCollision(true, false);
        case eHitSurface::Barrier:
            // The normal tells the side. Flying along (0, 0, 1) against a normal of (0, 0, -1)
            // gives -1, so the barrier acts as a wall; a normal of (0, 0, 1) gives 1, and the shot
            // passes.
            if (glm::dot(transform().forward(), contact.normal) <= 0) return TouchWall(contact, false);
            return AddIgnoreList(*contact.other, true);  // from inside it is open
        case eHitSurface::Wall:
            return TouchWall(contact, false);
        case eHitSurface::GroundQuad:
            return TouchWall(contact, true);
    }
}

// Stands in for a physics contact when a timed ricochet falls due. The point is the collider's
// place at the shot's own height, and the normal looks back along the flight.
void HitObject::OnCollisionByCollider(Collider& collider) {
    Vec3 point = collider.transform().position();
    point.y = transform().position().y;
    TouchActor(collider, point, -transform().forward(), true);
}

// Strikes the owner of the collider if it may, then decides whether the shot passes, then leaves
// the mark and lets OnPostCollided settle the rest. A collider without a processor is left alone
// entirely.
void HitObject::TouchActor(Collider& collider, const Vec3& point, const Vec3& normal, bool byTime) {
    AffectorProcessor* processor = BattleInstanceManager::instance().GetAffectorProcessorFromCollider(&collider);
    if (!processor) return;
    // With useHitStay the hits come from OnTriggerStay, so a first touch must not add one.
    const bool strikes = !_signal->useHitStay && !(_signal->oneHitPerTarget && _gates.IsStruck(*processor)) &&
                         !RemoveColliderHitObjectAffector::IsIgnoreColliderHitObject(*processor);
    if (strikes) {
        if (_signal->oneHitPerTarget) _gates.Remember(*processor);
        // The strike may end this object, and a pooled object may even be in flight again when the
        // call returns. Comparing the firing number catches that second case, which activeSelf
        // alone would miss.
        const unsigned firing = _firing;
        OnCollisionEnterAffectorProcessor(*processor, point, normal);
        if (firing != _firing || !object().activeSelf()) return;  // whoever was struck has ended it
        if (_hitObjectMovement) GoOnFrom(collider, *processor);
    }
    // Nobody is pushed aside by a shot: what does not stop it lets it through.
    if (!strikes || _remainMonsterThroughCount != 0) AddIgnoreList(collider, true);
    // A touch that neither struck nor may be passed by count leaves no trace: the shot flies on,
    // unmarked and unended. A timed touch goes on regardless, since the ricochet that waited for
    // it has to continue.
    if (!strikes && !byTime && _remainMonsterThroughCount == 0) return;
    ShowContact(point, normal);
    OnPostCollided();
}

/// Whoever it has touched, it jumps on, passes through or ends.
void HitObject::OnPostCollided() {
    // Jumping comes first, so a ricochet costs none of the passes. With 2 passes left, two touches
    // bring the count to 1 and 0, and the third ends the shot. A negative count is never lowered
    // and so passes without limit.
    if (Ricochet()) return;
    if (_remainMonsterThroughCount == 0) return OnFinalizeByCollision(false, true);
    if (_remainMonsterThroughCount > 0) --_remainMonsterThroughCount;
    ++_statusStructForHitObject.monsterThroughIndex;
}

/// Where a shot that has struck somebody may fly next.
void HitObject::GoOnFrom(Collider& collider, const AffectorProcessor& processor) {
    _hitObjectMovement->EndCurve();
    const int full = _signal->ricochetCount + _statusStructForHitObject.ricochetAddCountByLevelPack;
    // The flag is true only while no jump has been spent: with 2 from the signal and 1 from the
    // level pack it is true at 3 left and false at 2.
    if (_remainRicochetCount > 0) _hitObjectMovement->AddRicochet(collider, _remainRicochetCount == full);
    // Having struck the very actor it followed, the shot turns to the one whose instance id it
    // carries.
    if (_signal->movementType == eMovementType::FollowTarget && _signal->followMeOnHitTarget &&
        _hitObjectMovement->IsTargetActor(processor.actor))
        _hitObjectMovement->ChangeFollowTargetActor(
            BattleInstanceManager::instance().FindActorByInstanceId(_statusStructForHitObject.actorInstanceId));
}

// A jump is spent only after the movement has really applied it. False means that nothing was
// counted and the caller must choose another way to go on.
bool HitObject::Ricochet() {
    if (_remainRicochetCount <= 0 || !_hitObjectMovement) return false;
    bool colliderEnabled = false;
    if (!_hitObjectMovement->IsEnableRicochet(_statusStructForHitObject.teamId, _signal->teamCheckType) ||
        !_hitObjectMovement->ApplyRicochet(colliderEnabled))
        return false;
    --_remainRicochetCount;
    ++_statusStructForHitObject.ricochetIndex;
    // Entered as movable, so it can be touched again as soon as the bounds part, without the
    // distance that a still collider asks for.
    if (colliderEnabled) AddIgnoreList(*_hitObjectMovement->GetLastRicochetCollider(), true);
    return true;
}

// Continues as if this collider had just been struck, but deals no hit: it becomes the first link
// of the ricochet, and the usual choice to jump, pass or end follows.
void HitObject::RicochetFrom(Collider& collider) {
    if (!_hitObjectMovement) return;
    _hitObjectMovement->AddRicochet(collider, true);
    OnPostCollided();
}

void HitObject::TouchWall(const Contact& contact, bool isQuad) {
    // Walls are built of pieces: a shot that strikes a joint has struck once.
    if (_hitObjectMovement && _hitObjectMovement->IsBouncedOff(contact.normal)) return;
    // PassesWall is more than a question, for it may turn a there-and-back shot round. It is asked
    // only if the through flag for this kind of surface is not set.
    const bool through = (isQuad ? _quadThrough : _wallThrough) ||
                         (_hitObjectMovement && _hitObjectMovement->PassesWall(contact.normal));
    // Must be entered as still, so that it stays ignored until the shot has also moved away from
    // the place where it met the wall.
    if (through) AddIgnoreList(*contact.other, false);
    if (!through || IsThroughShown(isQuad)) ShowContact(contact.point, contact.normal);
    // Bounces are used up before the wall can end the shot: with 1 left the first wall turns it
    // and the second ends it. The count falls even when there is no movement to turn.
    if (_remainBounceWallQuadCount > 0) {
        --_remainBounceWallQuadCount;
        ++_statusStructForHitObject.bounceWallQuadIndex;
        if (_hitObjectMovement) _hitObjectMovement->Bounce(contact.normal);
        return;
    }
    if (!through) OnFinalizeByCollision(false, false);
}

/// Whether a shot that flies through a wall or an edge leaves a mark there.
bool HitObject::IsThroughShown(bool isQuad) {
    const bool isDirect = _signal->movementType == eMovementType::Direct;
    if (isDirect && _statusStructForHitObject.monsterActor) return false;
    if (isQuad) return true;
    if (_signal->movementType == eMovementType::Howitzer) return false;
    if (!isDirect) return true;
    if (_remainRicochetCount > 0) return false;
    // Asking also remembers. With _quadThrough set, the first wall finds the flag false, sets it
    // and gets its mark; later walls get none while the flag stands.
    return !_quadThrough || !std::exchange(_ignoreWallCollidedEffect, true);
}

void HitObject::OnCollisionEnterAffectorProcessor(AffectorProcessor& processor, const Vec3& point, const Vec3& normal) {
    HitStrike(*_signal, _statusBase, _statusStructForHitObject, &_gates)
        .Apply(processor, transform().forward(), point, normal);
}

void HitObject::ShowContact(const Vec3& point, const Vec3& normal) {
    HitEffect::ShowHitEffect(*_signal, _statusStructForHitObject.teamId, point, normal);
    HitEffect::ShowHitEffectLineRenderer(*_signal, _statusStructForHitObject.teamId,
                                         GetHitEffectLineRendererStartPosition(point), point);
}

/// Lines of one flight hang together: from where it began to the first hit, and on to the next.
Vec3 HitObject::GetHitEffectLineRendererStartPosition(const Vec3& nextPosition) {
    // Moves the state on with each call, so it may be called just once for a contact. Created at z
    // 0 with hits at 4 and 9, the lines run from 0 to 4 and from 4 to 9.
    const bool first = !std::exchange(_settedHitEffectLineRendererStartPosition, true);
    const Vec3 last = std::exchange(_reservedHitEffectLineRendererStartPosition, nextPosition);
    return first ? _createPosition : last;
}

// The repeated hits of a useHitStay signal, paced for each target by the gates. Unlike TouchActor
// it neither ends the shot nor uses up passes or jumps.
void HitObject::OnTriggerStay(Collider& other) {
    if (!_signal || !_signal->useHitStay || other.isTrigger()) return;
    AffectorProcessor* processor = BattleInstanceManager::instance().GetAffectorProcessorFromCollider(&other);
    if (!processor || RemoveColliderHitObjectAffector::IsIgnoreColliderHitObject(*processor) ||
        !_gates.CheckHitStayInterval(*processor, *_signal, _statusStructForHitObject))
        return;
    const Vec3 point = transform().position(), normal = -transform().forward();
    const unsigned firing = _firing;
    OnCollisionEnterAffectorProcessor(*processor, point, normal);
    if (firing != _firing || !object().activeSelf()) return;
    // Slows or hastens the shot only if both the speed and its duration are above 0.
    if (_hitObjectMovement && _signal->overrideSpeedOnCollision > 0 && _signal->overrideSpeedTimeOnCollision > 0)
        _hitObjectMovement->ChangeOverrideSpeed(_signal->overrideSpeedOnCollision,
                                                _signal->overrideSpeedTimeOnCollision);
    ShowContact(point, normal);
}

void HitObject::AddIgnoreList(Collider& collider, bool movableObject) {
    // A collider already ignored gets no second entry, so the place noted at the first touch stays
    // the one that distance is measured from.
    if (!_collider || _collider->Ignores(collider)) return;
    _collider->SetIgnored(collider, true);
    _listIgnoreCollider.push_back({collider, !movableObject, true, transform().position()});
}

// Forgets whom it has struck and what it has passed, so that a shot on its way back can hit the
// same targets again.
void HitObject::StrikeAnew() {
    _gates.Clear();
    ClearIgnoreList();
}

void HitObject::ClearIgnoreList() {
    // The collider keeps its ignored pairs by itself, so they have to be undone before the list
    // that knows them is emptied.
    for (const IgnoredCollider& ignored : _listIgnoreCollider)
        if (_collider && ignored.collider) _collider->SetIgnored(*ignored.collider, false);
    _listIgnoreCollider.clear();
}

/// What it has passed can be touched again once it has left it behind.
void HitObject::UpdateIgnoreList() {
    if (_listIgnoreCollider.empty() || !_collider) return;
    const float away = _signal->overrideResetIgnoreSqrMagnitude > 0 ? _signal->overrideResetIgnoreSqrMagnitude
                                                                    : kResetIgnoreSqrMagnitude;
    const Bounds bounds = _collider->bounds().Grown(kNearBounds);
    // The test also does the work: an entry is released on the collider just before it is dropped.
    // One whose collider is gone has nothing to release.
    std::erase_if(_listIgnoreCollider, [&](IgnoredCollider& ignored) {
        // An entry survives the first update after it was made, when the shot may hardly have
        // moved.
        if (std::exchange(ignored.addedNow, false)) return false;
        // A still collider needs distance as well as parted bounds. By default 0.05 away gives
        // 0.0025, below 0.01, and it stays; 0.2 away gives 0.04, and the bounds decide.
        if (ignored.isStatic && SquaredLength(transform().position() - ignored.position) < away) return false;
        if (ignored.collider && ignored.collider->bounds().Intersects(bounds)) return false;
        if (ignored.collider) _collider->SetIgnored(*ignored.collider, false);
        return true;
    });
}
