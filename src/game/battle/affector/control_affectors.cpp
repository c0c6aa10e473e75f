/*
 * Stuns, protection from stuns, and roots. A stun stops the animator and shakes the model around
 * the place it remembered at the start; a root shows a snare that follows the owner and makes
 * monsters heavier. The protection does nothing to stuns itself: they ask for it when they start
 * and in each update, and give way. Stun and root report the move speed when they begin and again
 * in Ended, when they count no more.
 */
#include "game/battle/affector/control_affectors.h"

#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/field/position_flag.h"
#include "game/battle/monster_actor.h"

// ---- Stuns

void CannotActionAffector::Start(const HitParameter& /*hitParameter*/) {
    // Leaves before _applied is set, so Undo will not restore a speed and a place that were not
    // saved.
    if (_affectorProcessor->IsContinuousAffectorType(eAffectorType::RemoveCannotAction) ||
        PositionFlag::IsInRange(*_affectorProcessor, "ignoreCannotAction")) {
        SetFinalized();
        return;
    }
    ActionController& actions = *_actor->actionController;
    // Saved before it is set to 0, or there would be nothing to go back to.
    _affectorProcessor->SavePrevSpeed(actions.animator->speed);
    actions.animator->speed = 0;
    _defaultAnimatorLocalPosition = actions.cachedAnimatorTransform().localPosition();
    _shakeStartTime = Time::now();
    _applied = true;
    _actor->actorStatus->OnChangedStatus(eActorStatus::MoveSpeed);
}

void CannotActionAffector::Update() {
    if (_affectorProcessor->IsContinuousAffectorType(eAffectorType::RemoveCannotAction)) {
        SetFinalized();
        return;
    }
    // Swings between -0.075 and 0.075: it starts at -0.075, reaches 0.075 after 0.05 seconds and
    // is back after 0.1.
    const float shake = PingPong(float(Time::now() - _shakeStartTime) * 3, 0.15f) - 0.075f;
    Transform& model = _actor->actionController->cachedAnimatorTransform();
    // Kept from before the move, because the next line puts the model at the owner's own height,
    // and a model that is still falling must go on falling.
    const float height = model.localPosition().y;
    // Placed in the world and read back as a local position, so the shake runs along the world's x
    // axis whichever way the owner faces.
    model.SetPosition(_actor->transform().position() + Vec3(shake, 0, 0));
    const Vec3 place = model.localPosition() + _defaultAnimatorLocalPosition;
    model.SetLocalPosition({place.x, height, place.z});
}

void CannotActionAffector::Undo() {
    if (!std::exchange(_applied, false)) return;
    ActionController& actions = *_actor->actionController;
    // Who was stunned in the air may have landed since, or died.
    Transform& model = actions.cachedAnimatorTransform();
    const Vec3& rest = _defaultAnimatorLocalPosition;
    model.SetLocalPosition({rest.x, model.localPosition().y, rest.z});
    _affectorProcessor->RestorePrevSpeed(*actions.animator, !IsOwnerAlive());
}

void CannotActionAffector::Ended() {
    if (_actor) _actor->actorStatus->OnChangedStatus(eActorStatus::MoveSpeed);
}

void RemoveCannotActionAffector::Start(const HitParameter& /*hitParameter*/) {
    StartLoopEffect(_row.sValue3);
    _startEffect = ShowEffect(sValue4(), _actor->transform().position(), kNoRotation);
    _secondStartEffect = ShowEffect(_row.sValue2, _actor->transform().position(), kNoRotation);
}

void RemoveCannotActionAffector::Renew(const Row& /*row*/, const HitParameter& /*hitParameter*/) {
    // The old ones are switched off so that two do not overlap. The loop effect simply runs on,
    // and the names come from the first row, not from the new one.
    if (_startEffect) _startEffect->SetActive(false);
    if (_secondStartEffect) _secondStartEffect->SetActive(false);
    const Transform& place = _actor->transform();
    _startEffect = ShowEffect(sValue4(), place.position(), kNoRotation);
    _secondStartEffect = ShowEffect(_row.sValue2, place.position(), place.rotation(), &_actor->object());
}

// ---- Roots

void CannotMoveAffector::Start(const HitParameter& /*hitParameter*/) {
    _snare = ShowEffect(_row.sValue3, _actor->transform().position(), _actor->transform().rotation());
    if (_snare) {
        _snare->transform.SetLocalScale(Vec3(0));
        Tween::Scale(_snare, Vec3(1), 0.4f).SetEase(eEase::OutQuad);
    }
    if (_actor->IsMonsterActor()) static_cast<MonsterActor&>(*_actor).AdjustMass(10);
    _actor->actorStatus->OnChangedStatus(eActorStatus::MoveSpeed);
}

void CannotMoveAffector::Update() {
    if (_snare) _snare->transform.SetPosition(_actor->transform().position());
}

void CannotMoveAffector::Undo() {
    if (_snare) {
        // A root that ends within its first 0.4 seconds is still growing, and that tween would
        // fight the shrinking one over the scale.
        Tween::KillAllOf(_snare);
        // The callback holds its own reference, as _snare is cleared before the tween is done.
        Tween::Scale(_snare, Vec3(1, 0, 1), 0.2f).SetEase(eEase::InQuad).OnDone([snare = _snare] {
            if (snare) snare->SetActive(false);
        });
    }
    _snare = nullptr;
    if (_actor->IsMonsterActor()) static_cast<MonsterActor&>(*_actor).ResetAdjustMass();
}

void CannotMoveAffector::Ended() {
    if (_actor) _actor->actorStatus->OnChangedStatus(eActorStatus::MoveSpeed);
}
