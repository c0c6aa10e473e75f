// Attacks without an animation: at once, later, or along the way.

#include <algorithm>
#include <cmath>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/movement/base_character_controller.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/affector/fire_description.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/targeting_processor.h"
#include "game/looks/follow_transform.h"

void CreateHitObjectAffector::ExecuteAffector(const Row& row, const HitParameter& hitParameter) {
    if (!_actor || (!IsOwnerAlive() && row.iValue1 != 1)) return;
    // The owner stays the shooter when the one who struck him is not found.
    Actor* shooter = _actor.Get();
    if (row.iValue2 == 1)
        if (Actor* attacker = BattleInstanceManager::instance().FindActorByInstanceId(
                hitParameter.statusStructForHitObject.actorInstanceId))
            shooter = attacker;
    // Looked up only now because the description depends on who shoots.
    const Asset<MeHitObject> meHit = DescriptionOf(FindPreloadObject(row.sValue1), *shooter);
    if (!meHit) return;
    HitObject* hit = FireDescription(*meHit, *_actor, *shooter, row.level);
    if (!hit) return;
    if (row.iValue2 == 1 && meHit->ricochetCount > 0 && _actor->GetCollider())
        hit->RicochetFrom(*_actor->GetCollider());
    if (row.iValue3 == 1) FollowTransform::Follow(hit->object(), _actor->object());
}

// Without this the first frame would measure the way from the world's origin.
void CreateHitObjectMovingAffector::Start(const HitParameter& /*hitParameter*/) {
    _lastPosition = _actor->transform().position();
}

void CreateHitObjectMovingAffector::Update() {
    const Vec3 position = _actor->transform().position();
    // Stores the new position while reading the old one, in every frame. A way made while not
    // walking is thus dropped and not added to the next step.
    const float way = Length(position - std::exchange(_lastPosition, position));
    const bool isMoving = IsOwnerMoving();
    if (isMoving) {
        // No more than it can have walked in the physics steps of this frame: being carried elsewhere does not count.
        const auto& controller = _actor->baseCharacterController;
        // The 0.01 keeps a frame of just over one step from counting as two: a ratio of 1.005
        // gives 1, while 1.5 gives 2.
        const float steps = std::ceil(Time::delta() / Time::kStep - 0.01f);
        _movedDistance += controller ? std::min(way, controller->speed() * Time::kStep * steps) : way;
    }
    // At a well it would only fly over what is to be looked at: the steps there count towards the next fight.
    if (BattleInstanceManager::instance().GetLiveMonsterList().empty())
        _movedDistance = std::min(_movedDistance, _row.fValue2);
    // With no monsters the distance is capped at exactly fValue2, and IsDue asks for strictly
    // more, so nothing fires.
    if (!IsDue(isMoving)) return;
    // While walking the surplus is kept: 3.2 walked with fValue2 at 3 leaves 0.2. A shot on
    // stopping uses up the whole distance, however long. It is spent even if no description is
    // found below.
    _movedDistance = isMoving ? _movedDistance - _row.fValue2 : 0;
    const Asset<MeHitObject> meHit = DescriptionOf(FindPreloadObject(_row.sValue1), *_actor);
    HitObject* hit = meHit ? FireDescription(*meHit, *_actor, *_actor, _row.level) : nullptr;
    if (hit) BattleInstanceManager::instance().AddHitObjectMoving(*hit);
}

// Either mode fires in only one of the two states: with iValue1 at 1 while standing, otherwise
// while moving. A target is asked for only when standing.
bool CreateHitObjectMovingAffector::IsDue(bool isMoving) const {
    const bool whenHeStops = _row.iValue1 == 1;
    return _movedDistance > _row.fValue2 && isMoving != whenHeStops &&
           (!whenHeStops || _actor->targetingProcessor->GetTarget());
}

// Hands the shot to CreateHitObjectAffector in a fresh row. Only the level, the template and
// iValue3 go along, so the delay in fValue1 stays behind.
void DelayedCreateHitObjectAffector::Finish() {
    Row hit;
    hit.level = _row.level;
    hit.sValue1 = _row.sValue1;
    hit.iValue3 = _row.iValue3;
    _affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::CreateHitObject, hit, _actor.Get());
}

void AutoSideAttackAffector::Start(const HitParameter& /*hitParameter*/) {
    _remainTime = _row.fValue2;
}

// The full wait begins anew, whatever was left of it.
void AutoSideAttackAffector::OnEventStartStage(AffectorProcessor& affectorProcessor) {
    if (auto* own = affectorProcessor.First<AutoSideAttackAffector>()) own->_remainTime = own->_row.fValue2;
}

void AutoSideAttackAffector::Update() {
    const TargetingProcessor& targeting = *_actor->targetingProcessor;
    // Without a target the countdown stands still and keeps what is left.
    if (!targeting.GetTarget()) return;
    _remainTime -= Time::delta();
    if (_remainTime >= 0) return;
    const auto anybody = [](const MonsterActor&) { return true; };
    if (_row.fValue3 > 0 && !targeting.FindNearestFoe(_actor->transform().position(), _row.fValue3, anybody)) {
        // Held at zero while nobody is close enough, so that it fires in the first frame that
        // finds somebody. If it ran on below zero, the debt would be paid in a burst of shots.
        _remainTime = 0;
        return;
    }
    // Carries the overshoot over: at -0.02 with fValue2 at 3 the next wait is 2.98 s.
    _remainTime += _row.fValue2;
    Row hit;
    hit.level = _row.level;
    hit.sValue1 = _row.sValue1;
    _affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::CreateHitObject, hit, _actor.Get());
}
