/*
 * Answers what a character's effects add to his shots, and lets a few of them act on their owner.
 * The static readers ask the AffectorProcessor anew on each call and take the first effect of a
 * kind, or a sum where effects add up. Damage rates come from one shared table lookup by id, add
 * count and index of the hit. Where an effect changes its owner in Start, Undo or Renew takes that
 * back.
 */
#include "game/battle/affector/shot_affectors.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/targeting_processor.h"

namespace {

/// A number of the first effect of its kind.
template <class T, class Value>
Value Of(const AffectorProcessor& affectorProcessor, Value AffectorValueLevelTableData::*slot) {
    const T* first = affectorProcessor.First<T>();
    // Without such an effect the answer is 0, which can be added as it is.
    return first ? first->row().*slot : Value(0);
}

}  // namespace

float MonsterThroughHitObjectAffector::GetDamageRate(const std::string& id, int addCount, int index,
                                                     int actorInstanceId) {
    const Actor* attacker = BattleInstanceManager::instance().FindActorByInstanceId(actorInstanceId);
    const auto* row =
        TableDataManager::instance().FindDamageTableData(id, addCount, attacker ? attacker->actorId : std::string());
    // No row, or one without rates, leaves the damage as it is. The check for empty also keeps
    // size() - 1 below from wrapping around.
    if (!row || row->rate.empty()) return 1;
    // Hits past the end of the list keep the last rate: with 0.8 and 0.6, index 0 gives 0.8, while
    // index 5 becomes 1 and gives 0.6.
    return row->rate[std::min(std::size_t(index), row->rate.size() - 1)];
}

int MonsterThroughHitObjectAffector::GetAddCount(const AffectorProcessor& affectorProcessor) {
    return Of<MonsterThroughHitObjectAffector>(affectorProcessor, &Row::iValue1);
}

float MonsterThroughHitObjectAffector::GetDamageRate(int piercingAddCount, int index, int actorInstanceId) {
    return GetDamageRate("MonsterThrough", piercingAddCount, index, actorInstanceId);
}

int RicochetHitObjectAffector::GetAddCount(const AffectorProcessor& affectorProcessor) {
    return Of<RicochetHitObjectAffector>(affectorProcessor, &Row::iValue1);
}

float RicochetHitObjectAffector::GetDamageRate(int ricochetAddCount, int index, int actorInstanceId) {
    return MonsterThroughHitObjectAffector::GetDamageRate("Ricochet", ricochetAddCount, index, actorInstanceId);
}

float RicochetDistanceHitObjectAffector::GetRicochetDistance(const AffectorProcessor& affectorProcessor) {
    return Of<RicochetDistanceHitObjectAffector>(affectorProcessor, &Row::fValue2);
}

int BounceWallQuadHitObjectAffector::GetAddCount(const AffectorProcessor& affectorProcessor) {
    return Of<BounceWallQuadHitObjectAffector>(affectorProcessor, &Row::iValue1);
}

float BounceWallQuadHitObjectAffector::GetDamageRate(int bounceWallQuadAddCount, int index, int actorInstanceId) {
    return MonsterThroughHitObjectAffector::GetDamageRate("BounceWallQuad", bounceWallQuadAddCount, index,
                                                          actorInstanceId);
}

int ParallelHitObjectAffector::GetAddCount(const AffectorProcessor& affectorProcessor) {
    return Of<ParallelHitObjectAffector>(affectorProcessor, &Row::iValue1);
}

float ParallelHitObjectAffector::GetDistance(const AffectorProcessor& affectorProcessor) {
    return Of<ParallelHitObjectAffector>(affectorProcessor, &Row::fValue2);
}

// Shots side by side have no order among them, so the index is fixed at 0 and the first rate of
// the row goes for each.
float ParallelHitObjectAffector::GetDamageRate(int parallelAddCount, int actorInstanceId) {
    return MonsterThroughHitObjectAffector::GetDamageRate("Parallel", parallelAddCount, 0, actorInstanceId);
}

int RepeatHitObjectAffector::GetAddCount(const AffectorProcessor& affectorProcessor) {
    return Of<RepeatHitObjectAffector>(affectorProcessor, &Row::iValue1);
}

float RepeatHitObjectAffector::GetInterval(const AffectorProcessor& affectorProcessor) {
    return Of<RepeatHitObjectAffector>(affectorProcessor, &Row::fValue2);
}

float RepeatHitObjectAffector::GetDamageRate(int repeatAddCount, int index, int actorInstanceId) {
    return MonsterThroughHitObjectAffector::GetDamageRate("Repeat", repeatAddCount, index, actorInstanceId);
}

int DiagonalNwayGeneratorAffector::GetAddCount(const AffectorProcessor& affectorProcessor) {
    return Of<DiagonalNwayGeneratorAffector>(affectorProcessor, &Row::iValue1);
}

int LeftRightNwayGeneratorAffector::GetAddCount(const AffectorProcessor& affectorProcessor) {
    return Of<LeftRightNwayGeneratorAffector>(affectorProcessor, &Row::iValue1);
}

int BackNwayGeneratorAffector::GetAddCount(const AffectorProcessor& affectorProcessor) {
    return Of<BackNwayGeneratorAffector>(affectorProcessor, &Row::iValue1);
}

int AddGeneratorCreateCountAffector::GetAddCount(const AffectorProcessor& affectorProcessor) {
    int count = 0;
    affectorProcessor.ForEach<AddGeneratorCreateCountAffector>(
        [&](const AddGeneratorCreateCountAffector& own) { count += own._row.iValue1; });
    return count;
}

// False means that count and delay were not touched and keep what the caller had put there.
bool ArcFormHitObjectAffector::GetInfo(const AffectorProcessor& affectorProcessor, int& count, float& delay) {
    const auto* own = affectorProcessor.First<ArcFormHitObjectAffector>();
    if (!own) return false;
    count = own->_row.iValue1;
    delay = own->_row.fValue1;
    return true;
}

float SlowHitObjectSpeedAffector::OnShot(AffectorProcessor& affectorProcessor, const Vec3& from) {
    constexpr float kPause = 0.5f;  // one for a volley
    auto* own = affectorProcessor.First<SlowHitObjectSpeedAffector>();
    // The pause is kept in the first effect alone. A shot at 2.0 s shows it and sets 2.5 s as the
    // next time, so one at 2.1 s shows nothing.
    if (own && Time::now() >= own->_nextEffect) {
        own->_nextEffect = Time::now() + kPause;
        const Vec3 place = own->_actor->transform().position();
        own->ShowEffect(own->sValue4(), place, LookRotation(Flat(from - place)));
    }
    // Outside the check above, so the slowing also holds for shots during the pause: effects of
    // 0.2 and 0.3 give 0.5.
    return affectorProcessor.Sum<SlowHitObjectSpeedAffector>(&Row::fValue2);
}

// ---- Through walls

void WallThroughHitObjectAffector::CheckThrough(const AffectorProcessor& affectorProcessor, bool& wallThrough,
                                                bool& quadThrough) {
    const auto* own = affectorProcessor.First<WallThroughHitObjectAffector>();
    if (!own) return;
    // Both flags are overwritten, not merged: a true from the caller becomes false when the row
    // has something else than 1 here.
    wallThrough = own->_row.iValue1 == 1;
    quadThrough = own->_row.iValue2 == 1;
}

void WallThroughHitObjectAffector::Start(const HitParameter& /*hitParameter*/) {
    TargetingProcessor& targeting = *_actor->targetingProcessor;
    if (_row.fValue1 > 0) targeting.sphereCastRadiusForCheckWall = _row.fValue2;
    if (_row.fValue3 > 0) targeting.checkNavMeshReachable = _row.fValue4 > 0;
}

// Goes back to the values of the actor's table, as Start does not remember those it replaced. The
// switches are the same as there, so a setting that this effect left alone is not touched.
void WallThroughHitObjectAffector::Undo() {
    const auto* table = TableDataManager::instance().FindActorTableData(_actor->actorId);
    if (!table) return;
    TargetingProcessor& targeting = *_actor->targetingProcessor;
    if (_row.fValue1 > 0) targeting.sphereCastRadiusForCheckWall = table->targetingSphereRadius;
    if (_row.fValue3 > 0) targeting.checkNavMeshReachable = table->checkNavMeshReachable;
}

// ---- Longer life, another body

float LifeTimeHitObjectAffector::GetAddLifeTime(const AffectorProcessor& affectorProcessor) {
    return Of<LifeTimeHitObjectAffector>(affectorProcessor, &Row::fValue2);
}

void LifeTimeHitObjectAffector::Start(const HitParameter& /*hitParameter*/) {
    _startEffect = ShowFollowingEffect(sValue4());
}

// Switches off the effect of the last Start first, else Start would put a second one beside it and
// lose hold of the first.
void LifeTimeHitObjectAffector::Renew(const Row& /*row*/, const HitParameter& hitParameter) {
    if (_startEffect) _startEffect->SetActive(false);
    Start(hitParameter);
}

void ChangeHitColliderSizeAffector::Start(const HitParameter& /*hitParameter*/) {
    // The cast gives null for another shape and for no collider at all. Such an effect ends here,
    // and _capsule stays null for Undo.
    auto* capsule = dynamic_cast<CapsuleCollider*>(_actor->GetCollider());
    if (!capsule) {
        SetFinalized();
        return;
    }
    _capsule = capsule;
    // Multiplies what is there now, so several effects stack and may end in any order: 0.5 with
    // factors 2 and 3 is 3, and without the 2 it is 1.5. fValue2 must not be 0, as Undo divides by
    // it.
    capsule->SetRadius(capsule->radius() * _row.fValue2);
}

void ChangeHitColliderSizeAffector::Undo() {
    if (_capsule) _capsule->SetRadius(_capsule->radius() / _row.fValue2);  // others may still hold
    // A second Undo would otherwise divide again.
    _capsule = nullptr;
}
