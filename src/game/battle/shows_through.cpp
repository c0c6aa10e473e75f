#include "game/battle/shows_through.h"

#include <algorithm>

#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/mesh_renderer.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/crowd_ring.h"
#include "game/battle/hitobject/hit_surface.h"
#include "game/battle/monster_actor.h"

namespace {

/// Who has fallen can't be touched any more, but stands there for a while.
bool IsFalling(const Ref<Actor>& actor) {
    return actor && actor->object().activeInHierarchy() && actor->actorStatus->IsDie();
}

/// Through what opens he is seen in his own colours.
bool Hides(const Ref<Actor>& cover) {
    const MeshRenderer* part = cover ? cover->object().GetInChildren<MeshRenderer>() : nullptr;
    return part && !part->opens;
}

/// Arms, horns and wings reach far beyond what can be touched of him.
bool IsBossNear(const Vec3& place) {
    constexpr float kNear = 6;
    return std::ranges::any_of(BattleInstanceManager::instance().GetLiveMonsterList(), [&](const auto& foe) {
        return foe && foe->bossMonster && Length(Flat(foe->transform().position() - place)) < kNear;
    });
}

}  // namespace

/// Of his figure, which leaps, jumps and falls without him.
Vec3 ShowsThrough::FindMiddle() {
    constexpr float kMiddle = 0.6f;
    return _torso ? _torso->transform.position() : transform().position() + kUp * kMiddle;
}

/// Models are wider than their bodies, so that it looks for them around him.
bool ShowsThrough::IsHidden() {
    constexpr float kAround = 0.8f, kTallest = 7, kAbove = 0.3f;
    const Camera* camera = Camera::main();
    if (!camera) return false;
    std::array<RayHit, 100> found;  // most of it are coins, areas and shots
    const int count = Physics::SphereCast(FindMiddle() + kUp * kAbove, kAround, -camera->transform().forward(),
                                          kTallest, Layers::kAll, found);
    bool hidden = IsBossNear(transform().position());
    Ref<Actor> cover;
    for (const RayHit& hit : std::span(found).first(std::size_t(count))) {
        const eHitSurface surface = HitSurfaceOf(*hit.collider);
        const SceneObject& other = hit.collider->object();
        if (surface == eHitSurface::Actor && &other != &object()) cover = other.Get<Actor>();
        hidden |= surface == eHitSurface::Wall || Hides(cover);
    }
    if (cover || !IsFalling(_cover)) _cover = cover;
    return hidden;
}

void ShowsThrough::Open(const SceneObject& cover, bool opens) {
    std::vector<MeshRenderer*> parts;
    cover.GetAllInChildren(parts);
    for (MeshRenderer* part : parts) part->opens = opens;
}

bool ShowsThrough::IsBehindBoss() const {
    return _cover && MonsterActor::IsBoss(*_cover);
}

void ShowsThrough::OnStart() {
    std::vector<MeshRenderer*> parts;
    object().GetAllInChildren(parts);
    // The ring at his feet lies on the ground: what stands there covers it.
    std::ranges::copy_if(parts, std::back_inserter(_parts),
                         [](const MeshRenderer* part) { return !part->Get<CrowdRing>(); });
    _torso = object().FindInTree("torso");
    for (MeshRenderer* part : parts) part->overEffects = true;
}

void ShowsThrough::OnDisabled() {
    Environment::openingRadius = 0;
}

void ShowsThrough::OnUpdate() {
    constexpr float kRadius = 1.35f;  // his whole figure, and hardly more: a boss still has a pose
    Environment::openingPlace = FindMiddle();
    Environment::openingRadius = kRadius;
    const bool hidden = IsHidden();
    if (_cover && IsFalling(Get<Actor>())) Open(_cover->object(), true);  // his last moment belongs to him
    if (_hidden == hidden) return;
    _hidden = hidden;
    for (const Ref<MeshRenderer>& part : _parts)
        if (part) part->showsThrough = _hidden;
}
