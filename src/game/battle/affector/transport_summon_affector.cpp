/*
 * Throws an object to a chosen place and, when the effect ends, sets up the summoned object there.
 * Start chooses the place once and keeps it in _transportPosition, so the throw and the arrival
 * agree. It also sweeps earlier summons and notes the stage, by which Finish knows whether the
 * fight has moved on meanwhile.
 */
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "game/battle/actor.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/affector/fire_description.h"
#include "game/battle/affector/random_places.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/ground.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/targeting_processor.h"

namespace {

int PlayedStage() {
    // Without a StageManager both Start and Finish read 0, so the summon still arrives.
    return StageManager::Exists() ? StageManager::instance().playStage : 0;
}

}  // namespace

Vec3 TransportSummonAffector::ChoosePosition() const {
    const Vec3 position = _actor->transform().position();
    const Ref<Ground>& ground = BattleInstanceManager::instance().currentGround;
    if (BattleManager::IsNodeWar()) {
        // A node war takes a point within 5.5 m of the actor and asks neither for a target nor for
        // the ground.
        const Vec2 offset = Random::global().InsideCircle() * 5.5f;
        return position + Vec3(offset.x, 0, offset.y);
    }
    if (!_actor->targetingProcessor->GetTarget()) {
        const Vec2 offset = Random::global().OnCircle() * 2.f;
        const Vec3 beside = position + Vec3(offset.x, 0, offset.y);
        // The point 2 m away may lie past the edge when the actor stands close to it, so the
        // ground, where there is one, has its say.
        return ground ? ground->SamplePositionInQuadBound(beside) : beside;
    }
    Vec3 place(0);
    if (!DrawPlaceOnGround(BattleInstanceManager::bulletFlyingAgentTypeID, 0, place))
        Log::Error("TransportAttackAffector Random Position Error.");
    return place;
}

void TransportSummonAffector::Start(const HitParameter& /*hitParameter*/) {
    _transportPosition = ChoosePosition();
    if (const Asset<MeHitObject> thrown = DescriptionOf(FindPreloadObject(_row.sValue1), *_actor)) {
        // The description belongs to the preloaded template; the offset goes into a copy, or later
        // throws would inherit this place.
        const auto there = std::make_shared<MeHitObject>(*thrown);
        there->offset = _transportPosition;
        FireDescription(*there, *_actor, *_actor, _row.level);
    }
    BattleInstanceManager::instance().FinalizeAllSummonObject();
    _spawnStage = PlayedStage();
}

void TransportSummonAffector::Finish() {
    // After a change of stage the place belongs to another map, so nothing is set up.
    if (PlayedStage() != _spawnStage) return;
    const Ref<SceneObject> summoned = ShowEffect(_row.sValue2, _transportPosition, kNoRotation);
    // Registered so that FinalizeAllSummonObject finds it, at the next summon for one.
    if (summoned) BattleInstanceManager::instance().OnInitializeSummonObject(*summoned);
}
