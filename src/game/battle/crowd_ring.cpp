/*
 * Sizes and shades a ring on a hero from three values that glide between 0 and 1: crowd, red
 * ground and a boss in front. The largest of them sets the size, so one reason is enough to open
 * it. Red ground also fades the shade out while the ring itself stays.
 */
#include "game/battle/crowd_ring.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "engine/render/effects/soft_shape.h"
#include "engine/render/scene/mesh_renderer.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/hitobject/hurting_ground.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/shows_through.h"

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

void CrowdRing::Describe(Fields& fields) {
    fields.Add<&CrowdRing::shade>();
}

void CrowdRing::OnUpdate() {
    constexpr float kSeconds = 0.25f, kOpens = 2.8f, kCloses = 2;
    const Actor* hero = object().GetInParents<PlayerActor>();
    const bool stands = hero && !hero->actorStatus->IsDie();
    // Two limits keep it from flickering: one foe near and three further away make 2.2, which
    // holds an open ring but doesn't open a closed one.
    const bool isCrowded = stands && CrowdAround(transform().position()) > (_crowd > 0 ? kCloses : kOpens);
    const ShowsThrough* sight = stands ? hero->Get<ShowsThrough>() : nullptr;
    // A full change takes a quarter of a second, whatever the frame rate.
    const float step = Time::delta() / kSeconds;
    _crowd = MoveTowards(_crowd, isCrowded ? 1 : 0, step);
    _behindBoss = MoveTowards(_behindBoss, sight && sight->IsBehindBoss() ? 1 : 0, step);
    const Vec3 place = transform().position();
    // Without a living hero all three goals are 0, so the ring shrinks away rather than vanishing
    // at once.
    const bool isOnRed = stands && (HurtingGround::IsAt(place) || WarnedGround::instance().Covers(place));
    _onRed = MoveTowards(_onRed, isOnRed ? 1 : 0, step);
    shade->SetEnabled(_onRed < 1);
    shade->color.a = 1 - _onRed;
    const float size = std::max(lost(), _behindBoss);
    Need<MeshRenderer>().SetEnabled(size > 0);
    // The easing swings a little beyond full size before it settles. The lower bound keeps the
    // scale from reaching zero.
    transform().SetLocalScale(Vec3(std::max(Ease(eEase::OutBack, size), 0.01f)));
}
