/*
 * Takes enemy shots out of the air while the effect lasts. Each Update passes a place and a
 * heading to Remove, which finds the colliders in a sphere, keeps the enemy hit objects that reach
 * into the sector, and finalizes them. When something was caught and the row names an action,
 * OnRemoved may set that action's flag in the animator. The place is the owner's own if the effect
 * follows it, otherwise the one noted at the start.
 */
#include "engine/animation/animator.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "game/battle/action_controller.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/shot_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hit_strike.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"

namespace {

constexpr float kShotHeight = 1;

/// Whether a ball of that radius reaches into the sector; 0 degrees stand for all around.
bool IsInSector(const Vec3& toCollider, float radius, const Vec3& forward, float areaAngle) {
    if (areaAngle <= 0) return true;
    // A radius of -1 passes only the full circle above.
    if (radius == -1) return false;
    const float distance = Length(toCollider);
    // In the very centre there is no direction to measure.
    if (distance == 0) return true;
    // In a sector of 90 degrees, a ball 60 degrees off the middle whose half width is seen as 20
    // degrees counts, since 60 - 20 = 40 is within 45.
    return AngleBetween(forward, toCollider) - HitStrike::HalfWidthAngle(distance, radius) <= areaAngle / 2;
}

}  // namespace

void RemoveColliderHitObjectAffector::Remove(const Vec3& centerPosition, float areaDistance, float areaAngle,
                                             const Vec3& areaForward, int teamId, bool& removed) {
    // The height is fixed, whatever the owner's own, so shots are sought around one level.
    const Vec3 center(centerPosition.x, kShotHeight, centerPosition.z);
    // At most 100 colliders are looked at in one call.
    std::array<Collider*, 100> found;
    const int count = Physics::Overlap(center, areaDistance, Layers::kAll, found);
    float hitEffectShowRate = 1;
    for (int i = 0; i < count; ++i) {
        HitObject* hit = BattleInstanceManager::instance().GetHitObjectFromCollider(found[i]);
        if (!hit || hit->IsIgnoreRemoveColliderAffector() ||
            !Team::CheckTeamFilter(teamId, hit->statusStructForHitObject().teamId, Team::eTeamCheckFilter::Enemy))
            continue;
        if (!IsInSector(Flat(found[i]->transform().position() - center), ColliderUtil::GetRadius(found[i]),
                        Flat(areaForward), areaAngle))
            continue;
        hit->OnFinalizeByRemove(hitEffectShowRate);
        // The rates run 1, 0.5, 0.25 and so on through the shots removed by one call.
        hitEffectShowRate *= 0.5f;
        // Is set but never cleared here: the caller must begin with false.
        removed = true;
    }
}

bool RemoveColliderHitObjectAffector::IsIgnoreColliderHitObject(const AffectorProcessor& affectorProcessor) {
    // One of several such effects is enough.
    bool ignore = false;
    affectorProcessor.ForEach<RemoveColliderHitObjectAffector>(
        [&](const RemoveColliderHitObjectAffector& own) { ignore = ignore || own._row.iValue2 == 1; });
    return ignore;
}

void RemoveColliderHitObjectAffector::Start(const HitParameter& /*hitParameter*/) {
    const Transform& place = _actor->transform();
    _startPosition = place.position();
    _startForward = place.forward();
    _startEffect = ShowEffect(sValue4(), place.position(), place.rotation());
}

void RemoveColliderHitObjectAffector::Renew(const Row& /*row*/, const HitParameter& /*hitParameter*/) {
    if (_startEffect) _startEffect->SetActive(false);
    _startEffect = ShowEffect(sValue4(), _actor->transform().position(), _actor->transform().rotation());
}

void RemoveColliderHitObjectAffector::Update() {
    const Transform& place = _actor->transform();
    if (isFollowing()) {
        _startPosition = place.position();
        _startForward = place.forward();
        if (_startEffect) _startEffect->transform.SetPosition(_startPosition);
    }
    bool removed = false;
    Remove(_startPosition, _row.fValue2, _row.fValue3, _startForward, _actor->team->teamId(), removed);
    if (removed && !_row.sValue1.empty()) OnRemoved();
}

/// A swing that has caught something may become another one, unless its target stands behind a wall.
void RemoveColliderHitObjectAffector::OnRemoved() {
    const Collider* target = _actor->targetingProcessor->GetTarget();
    if (!target) return;
    if (_actor->IsPlayerActor()) {
        Vec3 diff(0);
        const AffectorProcessor* processor = BattleInstanceManager::instance().GetAffectorProcessorFromCollider(target);
        PlayerAI& playerAI = *static_cast<PlayerActor&>(*_actor).playerAI;
        // Only a player's target in attack range is tested for walls; for monsters and for targets
        // out of range the action follows at once.
        if (processor && playerAI.IsTargetColliderInAttackRange(diff, true) &&
            TargetingProcessor::CheckWall(_actor->transform().position(), processor->transform().position(), 0.1f))
            return;
    }
    _actor->actionController->animator->SetBool(BattleInstanceManager::instance().GetActionNameHash(_row.sValue1),
                                                true);
}
