/*
 * Puts hits at places taken from targets, nearby foes, an axis or marked objects. Three of the
 * patterns do all their work in a single Fire, asking the attacker's targeting for foes where they
 * need them. The one with marked places instead keeps the hits it made and looks after them at
 * each update, until they are gone or it has to end them itself.
 */
#include "game/attacks/patterns/placing_generators.h"

#include <algorithm>

#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/defence_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/targeting_processor.h"
#include "game/looks/follow_transform.h"

// The target takes the first of the count and the others share the rest, none of them twice.
// Without a target there is one hit, at the generator's own place, whatever the count.
void MultiTargetAreaGenerator::Fire() {
    const Quat rotation = transform().rotation();
    const Collider* target = _parentActor->targetingProcessor->GetTarget(0);
    if (!target) {
        Generate(transform().position(), rotation, true);
        return;
    }
    Generate(_parentActor->targetingProcessor->GetTargetPosition(0), rotation, true);
    std::vector<Vec3> others;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        if (monster && monster->GetCollider() != target && ColliderUtil::GetRadius(monster->GetCollider()) >= 0 &&
            !TargetingProcessor::IsOutOfRange(*monster->affectorProcessor))
            others.push_back(monster->transform().position());
    Random::global().Shuffle(std::span(others));
    // With a count of 4 and two others, both are hit and the fourth is dropped.
    const int count = std::min(createCount - 1, int(others.size()));
    for (int i = 0; i < count; ++i) Generate(others[std::size_t(i)], rotation, true);
}

void OtherFoesGenerator::Describe(Fields& fields) {
    ContinuousHitObjectGeneratorBase::Describe(fields);
    fields.Add<&OtherFoesGenerator::reach>();
}

// Finds the foe it starts from, gathers others from near to far, then deals out the shots among
// them.
void OtherFoesGenerator::Fire() {
    constexpr float kSame = 0.3f, kGap = 0.4f;  // metres
    const Vec3 place = transform().position();
    const auto isHere = [&](const MonsterActor& monster) {
        return Length(Flat(monster.transform().position() - place)) < kSame;
    };
    // Else they would strike whom they leave.
    const MonsterActor* left = _parentActor->targetingProcessor->FindNearestFoe(place, kSame, isHere);
    // The start lies beyond the body of the foe that is left, by its radius and a gap; where
    // nobody stands, only the gap remains.
    const float beside = kGap + (left ? ColliderUtil::GetRadius(left->GetCollider()) : 0);
    std::vector<const MonsterActor*> others;
    const auto isAnother = [&](const MonsterActor& monster) {
        return &monster != left && std::ranges::count(others, &monster) == 0;
    };
    // Each round finds the nearest not yet in the list, so the list is sorted by distance and ends
    // early when nobody is left within reach.
    while (int(others.size()) < createCount) {
        const MonsterActor* next = _parentActor->targetingProcessor->FindNearestFoe(place, reach, isAnother);
        if (!next) break;
        others.push_back(next);
    }
    // Goes round the list: three shots at two foes go to the first, the second and the first
    // again.
    for (int i = 0; i < createCount && !others.empty(); ++i) {
        const Vec3 way = Normalize(Flat(others[std::size_t(i) % others.size()]->transform().position() - place));
        Generate(place + way * beside, LookRotation(way), true);
    }
}

void WorldAxisParallelGenerator::Describe(Fields& fields) {
    ContinuousHitObjectGeneratorBase::Describe(fields);
    fields.Add<&WorldAxisParallelGenerator::xOrZ, &WorldAxisParallelGenerator::betweenDistance,
               &WorldAxisParallelGenerator::randomAdditionalCount>();
}

void WorldAxisParallelGenerator::Fire() {
    // A count of zero means no row, even if the random extra would add some.
    if (_initializedCreateCount == 0) return;
    const int count = _initializedCreateCount + Random::global().Between(0, randomAdditionalCount);
    for (int i = 0; i < count; ++i) {
        // Centred on the generator: three at 0.5 apart lie at -0.5, 0 and 0.5, four at -0.75 to
        // 0.75. The offset is in its own space, so the row turns with it.
        const float along = betweenDistance * (float(i) - float(count - 1) * 0.5f);
        Generate(transform().TransformPoint(xOrZ ? kRight * along : kForward * along), transform().rotation(), true);
    }
}

void ChildTransformGenerator::Describe(Fields& fields) {
    ContinuousHitObjectGeneratorBase::Describe(fields);
    fields.Add<&ChildTransformGenerator::childTransformList, &ChildTransformGenerator::followParentTransform>();
}

void ChildTransformGenerator::Start() {
    _generated = false;
    _listHitObject.clear();
    if (childTransformList.empty()) return Finish();
    if (followParentTransform) FollowTransform::Follow(object(), _parentActor->object());
}

// While it moves forward only the movement decides, not its attacker's death. Otherwise a dead
// attacker ends it, unless he is about to rise again.
bool ChildTransformGenerator::IsOver() {
    if (CheckChangeState()) return true;
    if (moveType == eMoveType::Forward) return UpdateMove();
    return IsParentDead() && !ResurrectAffector::IsProcessingResurrect(*_parentActor->affectorProcessor);
}

void ChildTransformGenerator::OnUpdate() {
    if (IsOver()) return FinalizeHitObject();
    // Hits are made at the first update and only watched from then on. If none could be made, the
    // list is empty and the next update finishes.
    if (_generated) {
        std::erase_if(_listHitObject, [](const Ref<HitObject>& hit) { return !hit || !hit->object().activeSelf(); });
        if (_listHitObject.empty()) Finish();
        return;
    }
    _generated = true;
    for (const Ref<SceneObject>& place : childTransformList) {
        HitObject* hit = Generate(place->transform.position(), place->transform.rotation(), true);
        if (!hit) continue;
        // As a child of its place the hit moves with it from here on.
        hit->object().SetParent(place.Get());
        _listHitObject.emplace_back(hit);
    }
}

void ChildTransformGenerator::FinalizeHitObject() {
    // Hits that have already ended are passed over, so that none is ended twice.
    for (const Ref<HitObject>& hit : _listHitObject)
        if (hit && hit->object().activeSelf()) hit->FinalizeHitObject(true);
    _listHitObject.clear();
    Finish();
}
