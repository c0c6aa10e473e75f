/*
 * Moves its hit object towards one foe at a time and picks the nearest one not yet reached as soon
 * as it arrives. The hero is looked up by instance id each frame, and the hit object is finalized
 * when he is missing, inactive or dead.
 */
#include "game/battle/hitobject/foe_to_foe.h"

#include <algorithm>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/dummy_finder.h"
#include "game/battle/hitobject/heat_ray.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/targeting_processor.h"

void FoeToFoe::Describe(Fields& fields) {
    fields.Add<&FoeToFoe::speed, &FoeToFoe::reach, &FoeToFoe::ray>();
}

void FoeToFoe::OnEnabled() {
    _foe = nullptr;
    _reached.clear();
}

Actor* FoeToFoe::Next(const Actor& hero) const {
    return hero.targetingProcessor->FindNearestFoe(transform().position(), reach, [this](const MonsterActor& foe) {
        return std::find(_reached.begin(), _reached.end(), &foe) == _reached.end();
    });
}

void FoeToFoe::OnUpdate() {
    HitObject& spot = *Get<HitObject>();
    Actor* hero =
        BattleInstanceManager::instance().FindActorByInstanceId(spot.statusStructForHitObject().actorInstanceId);
    if (!hero || !hero->object().activeInHierarchy() || hero->actorStatus->IsDie()) return spot.FinalizeHitObject(true);
    ray->Shine(hero->actionController->dummyFinder().FindTransform("tip").object(), 1, 1);

    if (!_foe || _foe->actorStatus->IsDie()) _foe = Next(*hero);
    if (!_foe) {
        // Nobody new is within reach, so the list is emptied and the next frame may choose among
        // all foes again.
        _reached.clear();
        return;
    }
    const Vec3 way = Flat(_foe->transform().position() - transform().position());
    const float step = speed * Time::delta();
    // The last step is cut to what is left of the way, so it lands on the foe and does not swing
    // around him.
    transform().SetPosition(transform().position() + (Length(way) > step ? Normalize(way) * step : way));
    if (Length(way) > step) return;
    _reached.push_back(_foe);
    // With foes A and B, reaching B leaves nobody new: only B is kept as reached, and the next
    // frame finds A. A single foe is simply followed.
    if (Actor* next = Next(*hero))
        _foe = next;
    else
        _reached = {_foe};
}
