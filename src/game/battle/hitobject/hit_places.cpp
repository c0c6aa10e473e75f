// Where a hit appears, and where it goes.
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/teleport_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/battle/targeting_processor.h"

namespace {

// In the attacker's own axes: 4 m straight ahead of him.
constexpr Vec3 kFallbackTarget{0, 0, 4};

/// Which of the attacker's targets a hit of that kind is meant for; -1: none of them.
int TargetIndex(const MeHitObject& meHit, int hitSignalIndexInAction) {
    // With several targets, the number of the signal chooses: the first signal goes to target 0,
    // the third to target 2.
    switch (meHit.startDirectionType) {
        case eStartDirectionType::ToFirstTarget:
            return 0;
        case eStartDirectionType::ToMultiTarget:
            return hitSignalIndexInAction;
        default:
            return -1;
    }
}

Collider* TargetOf(const Actor& actor, int index) {
    // Null stands for a hit that aims at nobody, for an attacker without targeting, and for an
    // empty place in his list. Whoever gets a collider from here may therefore use the targeting
    // processor without asking again.
    return index >= 0 && actor.targetingProcessor ? actor.targetingProcessor->GetTarget(index) : nullptr;
}

// GetParallelSpawnPosition and GetSpawnDirection both ask this, so that a row of shots and their
// direction turn with the same transform.
bool TurnsWithBone(const MeHitObject& meHit) {
    return meHit.createPositionType == eCreatePositionType::Bone && meHit.useBoneRotation;
}

/// Spreads a direction to the sides and up and down.
Vec3 Spread(const MeHitObject& meHit, const Vec3& direction) {
    // Without angles the direction comes back exactly as it was, and no random number is used up.
    if (meHit.leftRightRandomAngle == 0 && meHit.leftRandomAngle == 0 && meHit.rightRandomAngle == 0 &&
        meHit.upDownRandomAngle == 0)
        return direction;
    Random& dice = Random::global();
    // For a direction straight up, the cross product with up would be zero and give no side to
    // tilt about.
    const Vec3 upright = direction == kUp ? -kForward : kUp;
    const Vec3 side = Normalize(glm::cross(-upright, direction));
    float yaw = 0;
    // Left and right have their own limits here: 10 and 30 give a yaw from -10 to 30 degrees. With
    // bothRandomAngle one angle serves both sides.
    if (!meHit.bothRandomAngle)
        yaw = dice.Range(-meHit.leftRandomAngle, meHit.rightRandomAngle);
    else if (meHit.leftRightRandomAngle != 0)
        yaw = dice.Range(-meHit.leftRightRandomAngle, meHit.leftRightRandomAngle);
    const float pitch =
        meHit.upDownRandomAngle != 0 ? dice.Range(-meHit.upDownRandomAngle, meHit.upDownRandomAngle) : 0;
    // Turns to the side first and tilts the result afterwards. Both axes are taken from the
    // direction itself, so the spread is the same wherever it points.
    return AngleAxis(pitch, side) * (AngleAxis(yaw, Normalize(glm::cross(side, direction))) * direction);
}

}  // namespace

Vec3 HitObject::GetFallbackTargetPosition(const Transform& transform) {
    return transform.TransformPoint(kFallbackTarget);
}

Vec3 HitObject::GetSpawnPosition(const Transform& spawnTransform, const MeHitObject& meHit,
                                 const Transform& parentActorTransform, const Actor& parentActor,
                                 int hitSignalIndexInAction) {
    Vec3 offset = meHit.offset;
    // Who is below the ground strikes above it, and is struck there.
    if (BurrowAffector::CheckBurrow(*parentActor.affectorProcessor)) offset.y -= BurrowAffector::s_BurrowPositionY;

    const Transform* anchor = nullptr;
    // Without an anchor this is already the result: a world position is the offset itself, and a
    // missing target adds a place to it.
    Vec3 position = offset;
    switch (meHit.createPositionType) {
        case eCreatePositionType::Offset:
            anchor = &parentActorTransform;
            break;
        case eCreatePositionType::Bone:
            anchor = &spawnTransform;
            break;
        case eCreatePositionType::TargetPosition:
            if (Collider* target = TargetOf(parentActor, TargetIndex(meHit, hitSignalIndexInAction))) {
                // Stays the anchor if the target's collider belongs to no affector processor.
                anchor = &spawnTransform;
                if (auto* processor = BattleInstanceManager::instance().GetAffectorProcessorFromCollider(target)) {
                    anchor = &processor->transform();
                    // Changes the offset and not the position, because with an anchor the position
                    // is worked out from the offset below.
                    if (BurrowAffector::CheckBurrow(*processor) || BurrowOnStartAffector::CheckBurrow(*processor))
                        offset.y -= BurrowAffector::s_BurrowPositionY;
                }
            } else {
                const TargetingProcessor* targeting = parentActor.targetingProcessor.Get();
                // The offset is added along the world's axes here, as there is no target whose
                // axes it could follow.
                position += targeting && targeting->IsRegisteredCustomTargetPosition()
                                ? targeting->GetCustomTargetPosition(0)
                                : GetFallbackTargetPosition(parentActor.transform());
            }
            break;
        case eCreatePositionType::WorldPosition:
            break;
    }
    if (anchor) {
        // A bone without its rotation gives only the place; the offset then follows the attacker's
        // axes, so that a swinging hand does not swing the offset too. Otherwise the anchor turns
        // the offset, without its scale.
        if (offset == Vec3(0))
            position = anchor->position();
        else if (meHit.createPositionType == eCreatePositionType::Bone && !meHit.useBoneRotation)
            position = anchor->position() + parentActorTransform.TransformVector(offset);
        else
            position = anchor->TransformPointUnscaled(offset);
    }
    // Here the offset's y is a height in the world. It still holds what was added above for those
    // below the ground.
    if (meHit.fixedWorldPositionY) position.y = offset.y;
    return position;
}

Vec3 HitObject::GetParallelSpawnPosition(const Transform& spawnTransform, const MeHitObject& meHit,
                                         const Transform& parentActorTransform, int parallelCount, int parallelIndex,
                                         float parallelDistance, const Actor& parentActor, int hitSignalIndexInAction) {
    const Transform& row = TurnsWithBone(meHit) ? spawnTransform : parentActorTransform;
    // Centres the row on the single spawn position: three shots 1 m apart stand at -1, 0 and 1,
    // two at -0.5 and 0.5.
    const float aside = (float(parallelIndex) - 0.5f * float(parallelCount - 1)) * parallelDistance;
    return GetSpawnPosition(spawnTransform, meHit, parentActorTransform, parentActor, hitSignalIndexInAction) +
           row.TransformVector({aside, 0, 0});
}

Vec3 HitObject::GetTargetPosition(const MeHitObject& meHit, const Actor& parentActor, int hitSignalIndexInAction) {
    const int index = TargetIndex(meHit, hitSignalIndexInAction);
    // Hits that fly forward or in a set direction have no target, and GetSpawnDirection does not
    // look at this value for them.
    if (index < 0) return Vec3(0);
    const TargetingProcessor* targeting = parentActor.targetingProcessor.Get();
    // Who has shown where he will strike strikes there.
    if (parentActor.IsMonsterActor() && targeting && targeting->IsRegisteredCustomTargetPosition())
        return targeting->GetCustomTargetPosition(0);
    // Whom the player has not woken is not shot at.
    const auto sleeps = [&] {
        // Holds only when the player himself is the attacker; other attackers are not asked about
        // sleeping targets.
        const PlayerActor* player = BattleInstanceManager::instance().playerActor.Get();
        return player == &parentActor && player->playerAI && player->playerAI->IsSleepingTarget();
    };
    // A sleeping target is passed over like a missing one, and the hit goes to a registered place
    // or straight ahead instead.
    if (TargetOf(parentActor, index) && !sleeps()) return targeting->GetTargetPosition(index);
    if (targeting && targeting->IsRegisteredCustomTargetPosition()) {
        // A zero vector is read as no place, and the first one takes over. With two places, the
        // third signal goes to place 0 again.
        const Vec3 position = targeting->GetCustomTargetPosition(index);
        return position == Vec3(0) ? targeting->GetCustomTargetPosition(0) : position;  // fewer places than signals
    }
    return GetFallbackTargetPosition(parentActor.transform());
}

Vec3 HitObject::GetSpawnDirection(const Vec3& spawnPosition, const Transform& spawnTransform, const MeHitObject& meHit,
                                  const Transform& parentActorTransform, const Vec3& targetPosition,
                                  const TargetingProcessor* targetingProcessor) {
    Vec3 direction = kForward;
    if (meHit.startDirectionType == eStartDirectionType::Direction) {
        direction = Normalize(meHit.startDirection);
    } else if (meHit.startDirectionType != eStartDirectionType::Forward) {
        // A fixed world direction leaves here at once, neither spread nor turned.
        if (meHit.useWorldSpaceDirection) return Normalize(meHit.startDirection);
        // Aims level, whatever the difference in height, and goes over to the attacker's axes, in
        // which "behind" is simply a negative z and the last line can turn it back.
        direction = parentActorTransform.InverseTransformDirection(Normalize(Flat(targetPosition - spawnPosition)));
        // A tap behind the player still fires forwards.
        const auto& player = BattleInstanceManager::instance().playerActor;
        // Only for the player's own targeting while he is steered by hand. The whole direction is
        // reversed, not just z: (0.6, 0, -0.8) becomes (-0.6, 0, 0.8).
        if (direction.z < 0 && targetingProcessor && targetingProcessor->IsRegisteredCustomTargetPosition() && player &&
            player->targetingProcessor == targetingProcessor && BattleManager::Exists() &&
            !BattleManager::instance().IsAutoPlay())
            direction = -direction;
    }
    direction = Spread(meHit, direction);
    if (direction == Vec3(0)) direction = kForward;
    // Already in world axes, so turning it with the attacker would be wrong. Unlike the early
    // return above, this one keeps the spread.
    if (meHit.startDirectionType == eStartDirectionType::Direction && meHit.useWorldSpaceDirection) return direction;
    // Brings an aimed direction back from the attacker's axes to the world's, or lets the bone
    // turn it.
    return (TurnsWithBone(meHit) ? spawnTransform : parentActorTransform).TransformDirection(direction);
}
