/*
 * Carries an actor through the air to a place chosen at the start. The actor itself moves in a
 * straight line over the ground, while its model alone rises and falls in local space. Start fixes
 * the flight time and velocity and takes body and collider out of play, Update moves the actor,
 * and Finish gives both back. Undo brings the model down, and _inAir tells the last two whether
 * the jump ever began.
 */
#include "engine/animation/figure.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/movement_affectors.h"
#include "game/battle/affector/random_places.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/nav_position.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/targeting_processor.h"

// The animation state counts as well, so an actor can be jumping without this effect.
bool JumpAffector::CheckJump(const AffectorProcessor& affectorProcessor) {
    return affectorProcessor.First<JumpAffector>() ||
           (affectorProcessor.actor &&
            affectorProcessor.actor->actionController->mecanimState->IsState(eMecanimState::Jump));
}

Vec3 JumpAffector::ChoosePlace() const {
    const Transform& place = _actor->transform();
    const TargetingProcessor& targeting = *_actor->targetingProcessor;
    Vec3 target = targeting.GetTarget() ? targeting.GetTargetPosition() : HitObject::GetFallbackTargetPosition(place);
    if (_row.iValue1 == 1) {
        const Vec2 offset = Random::global().InsideCircle() * _row.fValue4;
        target += Vec3(offset.x, 0, offset.y);
    }
    // The place ahead replaces the target. If none is found, that is logged and the jump takes
    // place all the same.
    if (_row.iValue1 == 2 && !DrawWalkablePlace([&] { return place.position() + place.forward() * _row.fValue4; },
                                                GetAgentTypeID(*_actor), target))
        Log::Error("JumpAffector RandomPosition Error. Not found valid random position.");
    return target;
}

void JumpAffector::Start(const HitParameter& /*hitParameter*/) {
    // The speed is a divisor below. Ending here leaves _inAir false, so Undo and Finish have
    // nothing to take back.
    if (_row.fValue1 <= 0) {
        Log::Error("A jump needs a speed. AffectorValueId = {}", affectorValueId);
        SetFinalized();
        return;
    }
    const Vec3 way = ChoosePlace() - _actor->transform().position();
    // Reckoned with the full speed: 6 metres at 12 a second take 0.5 seconds. Slowed to half, the
    // actor still lands after 0.5 seconds, but only 3 metres on.
    const float flightTime = Length(way) / _row.fValue1;
    EndIn(flightTime);
    // The slow fall short, the hasty do not fly past.
    _velocity = Normalize(Flat(way)) * _row.fValue1 * (IsRooted() ? 0.01f : std::min(SpeedFactor(*_actor), 1.f));
    _inAir = true;
    HitObject::EnableRigidbodyAndCollider(false, _actor->GetRigidbody(), _actor->GetCollider());
    if (_row.fValue2 > 0)
        Tween::JumpLocal(_actor->actionController->cachedAnimatorTransform().object(), Vec3(0), _row.fValue2,
                         flightTime);
}

void JumpAffector::Update() {
    Transform& place = _actor->transform();
    place.SetPosition(place.position() + _velocity * Time::delta());
}

/// Whoever ends in the air stands on the ground the next time.
void JumpAffector::Undo() {
    if (!_inAir) return;
    SceneObject& model = _actor->actionController->cachedAnimatorTransform().object();
    // The tween has to go first, or it would go on moving the model after the reset.
    Tween::KillAllOf(model);
    model.transform.SetLocalPosition(Vec3(0));
}

void JumpAffector::Finish() {
    if (!_inAir) return;
    HitObject::EnableRigidbodyAndCollider(true, _actor->GetRigidbody(), _actor->GetCollider());
    if (Figure* figure = _actor->object().GetInChildren<Figure>()) figure->Squash();
    CrossFade(_row.sValue1);
}
