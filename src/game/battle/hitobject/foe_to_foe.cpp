#include "game/battle/hitobject/foe_to_foe.h"

#include <algorithm>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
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

Actor* FoeToFoe::Next() {
    Actor* nearest = nullptr;
    float distance = reach;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        if (!monster || monster->actorStatus->IsDie() || monster->team->teamId() != Team::DefaultMonster ||
            TargetingProcessor::IsOutOfRange(*monster->affectorProcessor) ||
            std::find(_reached.begin(), _reached.end(), monster.Get()) != _reached.end())
            continue;
        const float away = Length(Flat(monster->transform().position() - transform().position()));
        if (away >= distance) continue;
        distance = away;
        nearest = monster.Get();
    }
    return nearest;
}

void FoeToFoe::OnUpdate() {
    HitObject& spot = *Get<HitObject>();
    Actor* hero =
        BattleInstanceManager::instance().FindActorByInstanceId(spot.statusStructForHitObject().actorInstanceId);
    if (!hero || hero->actorStatus->IsDie()) return spot.FinalizeHitObject(true);
    ray->Shine(hero->actionController->dummyFinder().FindTransform("tip").object(), 1, 1);

    if (!_foe || _foe->actorStatus->IsDie()) _foe = Next();
    if (!_foe) {
        _reached.clear();
        return;
    }
    const Vec3 way = Flat(_foe->transform().position() - transform().position());
    const float step = speed * Time::delta();
    transform().SetPosition(transform().position() + (Length(way) > step ? Normalize(way) * step : way));
    if (Length(way) > step) return;
    _reached.push_back(_foe);
    if (Actor* next = Next())
        _foe = next;
    else
        _reached = {_foe};
}
