#include "game/battle/crowd_ring.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "engine/render/scene/mesh_renderer.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

namespace {

/// Foes, those further away counting less: their shots are here.
float CrowdAround(const Vec3& place) {
    constexpr float kNear = 4, kFurtherAway = 0.4f;
    float crowd = 0;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        if (monster)
            crowd += SquaredLength(Flat(monster->transform().position() - place)) < kNear * kNear ? 1 : kFurtherAway;
    return crowd;
}

}  // namespace

void CrowdRing::OnUpdate() {
    constexpr float kSeconds = 0.25f, kOpens = 2.8f, kCloses = 2;
    const Actor* hero = object().GetInParents<PlayerActor>();
    const bool shows =
        hero && !hero->actorStatus->IsDie() && CrowdAround(transform().position()) > (_size > 0 ? kCloses : kOpens);
    const float step = Time::delta() / kSeconds;
    _size = Clamp01(_size + (shows ? step : -step));
    Need<MeshRenderer>().SetEnabled(_size > 0);
    transform().SetLocalScale(Vec3(std::max(Ease(eEase::OutBack, _size), 0.01f)));
}
