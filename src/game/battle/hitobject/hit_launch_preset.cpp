// Attacks that strike the attacker's targets at once.
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/battle/action_controller.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/movement_affectors.h"
#include "game/battle/affector/teleport_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/hitobject/hit_effect.h"
#include "game/battle/hitobject/hit_launch.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hit_strike.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/battle/targeting_processor.h"

namespace {

// Slack on top of the attack range: with a range of 2 and a target of radius 0.5, a flat distance
// of up to 3 still counts as reached.
constexpr float kReachTolerance = 0.5f;
// Share of the target's radius by which the struck point moves from its centre towards the
// attacker; a radius of 0.5 gives 0.35.
constexpr float kTowardsAttacker = 0.7f;

/// 0 for everybody who has no limit.
float AttackRangeOf(const Actor& actor) {
    // The cast below is valid only behind this test. A player without an AI also answers 0, which
    // ApplyPreset takes as no limit.
    if (!actor.IsPlayerActor()) return 0;
    const Ref<PlayerAI>& playerAI = static_cast<const PlayerActor&>(actor).playerAI;
    return playerAI ? playerAI->currentAttackRange() : 0;
}

}  // namespace

// Multi strikes several targets from the front of the list, the other types a single one. When the
// chosen slot is empty only the effects are shown.
void HitLaunch::FirePreset() const {
    TargetingProcessor* targeting = parentActor.targetingProcessor.Get();
    if (!targeting) return;
    // This refills the target list, so the count must be read after it.
    if (meHit.presetType != ePresetType::Single) targeting->FindPresetMultiTargetMonsterList(meHit);
    const int count = targeting->GetTargetCount();
    if (meHit.presetType == ePresetType::Multi && count > 0) {
        // Ends at multiPresetCount or at the first empty slot, whichever comes first.
        for (int i = 0; i < meHit.multiPresetCount && targeting->GetTarget(i); ++i) ApplyPreset(i);
        return;
    }
    // Successive signals of one action go round the targets: with 3 targets, signal 4 strikes
    // index 1. The test for a count above 0 also keeps the remainder from dividing by zero.
    const int index =
        meHit.presetType == ePresetType::DuplicatedMulti && count > 0 ? origin.hitSignalIndexInAction % count : 0;
    // A Multi that has found nobody arrives here too, with index 0.
    targeting->GetTarget(index) ? ApplyPreset(index) : ShowPresetWithoutTarget();
}

// Strikes nobody. It dereferences the targeting processor untested, relying on FirePreset having
// returned early without one.
void HitLaunch::ShowPresetWithoutTarget() const {
    const TargetingProcessor& targeting = *parentActor.targetingProcessor;
    if (!meHit.ignorePresetHitEffectOnCustomTargetPosition) {
        Vec3 aim = targeting.IsRegisteredCustomTargetPosition()
                       ? targeting.GetCustomTargetPosition(0)
                       : HitObject::GetFallbackTargetPosition(parentActor.transform());
        // Set before the normal is computed, so that the effect and its line end at the same
        // height.
        aim.y = 1;
        HitEffect::ShowHitEffect(meHit, parentActor.team->teamId(), aim, Normalize(parentTransform.position() - aim));
        HitEffect::ShowHitEffectLineRenderer(meHit, parentActor.team->teamId(), SpawnPosition(), aim);
    }
    // The wall effect comes on top of the one at the aimed position; neither excludes the other.
    if (!meHit.checkRaycastWallInArea) return;
    Vec3 point, normal;
    const float range = parentActor.IsPlayerActor() ? AttackRangeOf(parentActor) : 1;
    if (!HitObject::CheckRaycastWall(spawnTransform.position(), spawnTransform.forward(), range,
                                     meHit.raycastWallHeight, point, normal))
        return;
    HitEffect::ShowHitEffect(meHit, parentActor.team->teamId(), point, normal);
    HitEffect::ShowHitEffectLineRenderer(meHit, parentActor.team->teamId(), SpawnPosition(), point);
}

// The slot at this index must hold a target, as FirePreset has checked; it is dereferenced at
// once.
void HitLaunch::ApplyPreset(int targetIndex) const {
    Collider& collider = *parentActor.targetingProcessor->GetTarget(targetIndex);
    AffectorProcessor* processor = BattleInstanceManager::instance().GetAffectorProcessorFromCollider(&collider);
    const float radius = ColliderUtil::GetRadius(&collider);
    const StatusStructForHitObject attacker = Attacker();
    // These cases end without a strike and without an effect.
    if (!processor || radius < 0 || !Team::CheckTeamFilter(attacker.teamId, collider, meHit.teamCheckType)) return;

    const Vec3 target = collider.transform().position(), from = parentTransform.position();
    if (meHit.checkRaycastWallInArea) {
        Vec3 point, normal;
        // The ray runs along the spawn's forward but only as far as the target is away over the
        // ground, so a wall beyond that distance does not stop the strike.
        const float length = Length(Flat(target - spawnTransform.position()));
        if (HitObject::CheckRaycastWall(spawnTransform.position(), spawnTransform.forward(), length,
                                        meHit.raycastWallHeight, point, normal)) {
            HitEffect::ShowHitEffect(meHit, parentActor.team->teamId(), point, normal);
            HitEffect::ShowHitEffectLineRenderer(meHit, parentActor.team->teamId(), SpawnPosition(), point);
            // The wall takes the strike: its effects are shown and the target stays untouched.
            return;
        }
    }

    // What is out of reach is only seen to be struck at, on the ground.
    Vec3 base = target;
    bool reached = true;
    const float range = AttackRangeOf(parentActor);
    // Measured over the ground and to the target's edge, not its centre.
    if (range > 0 && Length(Flat(target - from)) - radius > range + kReachTolerance) {
        base = from + parentTransform.forward() * range;
        reached = false;
    }
    if (BurrowAffector::IsDugIn(*processor) || TargetingProcessor::IsOutOfRange(*processor)) {
        base.y = 0;
        reached = false;
    }
    if (meHit.hitEffectLineRendererType != eLineRendererType::None) base.y = 0;
    // Comes after the ground heights above, so that a jumping target's animator height wins over
    // them. Without presetAnimatorRoot or an actor, a jumper is missed.
    if (JumpAffector::CheckJump(*processor)) {
        if (meHit.presetAnimatorRoot && processor->actor)
            base.y = processor->actor->actionController->cachedAnimatorTransform().position().y;
        else
            reached = false;
    }

    const Vec3 normal = Normalize(from - target);
    const float height = collider.bounds().size().y;
    // A collider 2 high with a radius of 0.5 is struck 1 above the base and 0.35 towards the
    // attacker. One without height uses 1 above the base.
    const Vec3 point = base + normal * (radius * kTowardsAttacker) + kUp * (height > 0 ? height * 0.5f : 1);
    HitEffect::ShowHitEffectLineRenderer(meHit, parentActor.team->teamId(), SpawnPosition(), point);
    // A miss still shows its effect at the adjusted point, unless the description suppresses
    // effects without a target.
    if (reached || !meHit.ignorePresetHitEffectOnCustomTargetPosition)
        HitEffect::ShowHitEffect(meHit, parentActor.team->teamId(), point, normal);
    if (reached)
        HitStrike(meHit, origin.statusBase, attacker, nullptr)
            .Apply(*processor, parentTransform.forward(), point, normal);
}
