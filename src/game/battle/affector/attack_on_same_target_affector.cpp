/*
 * Builds up heat on one target through repeated hits and turns it into bonus attack, an optional
 * effect at full heat, and a visible ray. OnHit filters the hits and passes them to Heat, which
 * raises the count and remembers target and time. GetValue reads the same heat through HeatFor.
 * Update lets it cool, drops targets that are gone, and moves the ray.
 */
#include <cmath>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_bonus_affectors.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/dummy_finder.h"
#include "game/battle/hitobject/heat_ray.h"
#include "game/battle/targeting_processor.h"

namespace {

constexpr float kShinesOn = 0.9f;  // seconds after a hit: from one to the next
// At 0.02 seconds a frame, the ray's strength closes 14% of its gap.
constexpr float kFade = 7;         // times a second

}  // namespace

float AddAttackOnSameTargetAffector::GetValue(const AffectorProcessor& affectorProcessor,
                                              const AffectorProcessor& struck, eTargetDetectType targetDetectType) {
    float value = 0;
    if (targetDetectType == eTargetDetectType::Collider)
        affectorProcessor.ForEach<AddAttackOnSameTargetAffector>(
            [&](const AddAttackOnSameTargetAffector& own) { value += own._row.fValue2 * float(own.HeatFor(struck)); });
    return value;
}

void AddAttackOnSameTargetAffector::OnHit(AffectorProcessor& affectorProcessor, AffectorProcessor& struck,
                                          const StatusStructForHitObject& hit) {
    affectorProcessor.ForEach<AddAttackOnSameTargetAffector>([&](AddAttackOnSameTargetAffector& own) {
        // A counting effect takes normal attacks of whatever detect type; the other kind takes
        // collider hits, whether normal or not.
        const bool counts = own.isCounting() ? hit.normalAttack : hit.targetDetectType == eTargetDetectType::Collider;
        if (counts && own.IsAimedAt(struck)) own.Heat(struck);
    });
}

bool AddAttackOnSameTargetAffector::IsAimedAt(const AffectorProcessor& struck) const {
    const Collider* aim = _actor->targetingProcessor->GetTarget();
    // The target already heated still counts after the aim has moved elsewhere.
    return _target == &struck || BattleInstanceManager::instance().GetAffectorProcessorFromCollider(aim) == &struck;
}

int AddAttackOnSameTargetAffector::HeatFor(const AffectorProcessor& struck) const {
    if (_target == &struck) return _heat;
    if (!IsAimedAt(struck)) return 0;
    const float more = DefaultContainerAffector::GetFloatValue2(*_affectorProcessor, kKept);
    // Heat 8 with fValue4 0.25 and a mark worth 0.25 hands 4 on to the newly aimed target. Reading
    // this changes nothing; Heat makes the move.
    return int(std::lround(float(_heat) * (_row.fValue4 + more)));
}

void AddAttackOnSameTargetAffector::Heat(AffectorProcessor& struck) {
    // This must come before _target changes, or HeatFor would take the new target for the old one
    // and hand over the full heat.
    _heat = std::min(HeatFor(struck) + 1, _row.iValue1);
    _target = struck;
    _lastHitTime = Time::now();
    if (_ray) _ray->Get<HeatRay>()->Ring(float(_heat) / float(_row.iValue1));
    if (_heat < _row.iValue1) return;
    // Without counting, heat stays at its maximum, so further hits there apply sValue2 again as
    // long as the mark is present.
    if (isCounting() || DefaultContainerAffector::ContainsValue(*_affectorProcessor, kSpreads))
        struck.ApplyAffectorValue(_row.sValue2, AffectorProcessor::MakeHitParameter(*_actor, _row.level));
    if (isCounting()) _heat = 0;
}

bool AddAttackOnSameTargetAffector::IsShining() const {
    return IsOwnerAlive() && !IsOwnerMoving() && Time::now() - _lastHitTime < kShinesOn;
}

/// On the side of the target that the owner sees.
Vec3 AddAttackOnSameTargetAffector::PlaceOfSpot() const {
    const Collider* body = _target->actor->GetCollider();
    const Vec3 place = _target->actor->transform().position();
    const Vec3 towards = Normalize(Flat(_actor->transform().position() - place));
    // Half the body's height, held between 0.3 and 1.1: a height of 1.6 puts the spot at 0.8, a
    // height of 3 at 1.1. A negative radius counts as 0.
    return place + towards * std::max(ColliderUtil::GetRadius(body), 0.f) +
           kUp * std::clamp(ColliderUtil::GetHeight(body) * 0.5f, 0.3f, 1.1f);
}

void AddAttackOnSameTargetAffector::Update() {
    if (_heat == 0) return;
    if (Time::now() - _lastHitTime > _row.fValue3) {
        _heat = 0;
        return Undo();
    }
    // Only the target is forgotten. The heat stays until it cools, so the next one aimed at can
    // still take over its share. PlaceOfSpot below also relies on this check, as it uses _target
    // unasked.
    if (!_target || !_target->object().activeInHierarchy() || _target->actor->actorStatus->IsDie()) {
        _target = nullptr;  // he comes back as somebody else
        return Undo();
    }
    if (!_ray) _ray = ShowEffect(_row.sValue1, PlaceOfSpot(), kNoRotation);
    if (!_ray) return;
    _strength = Lerp(_strength, IsShining() ? 1.f : 0.f, kFade * Time::delta());
    _ray->transform.SetPosition(PlaceOfSpot());
    _ray->Get<HeatRay>()->Shine(_actor->actionController->dummyFinder().FindTransform("tip").object(),
                                float(_heat) / float(_row.iValue1), _strength);
}

// Removes the ray but leaves _heat alone, because Update also calls this when merely the target is
// lost.
void AddAttackOnSameTargetAffector::Undo() {
    if (_ray) _ray->SetActive(false);
    _ray = nullptr;
    _strength = 0;
}
