/*
 * Chooses whom an actor aims at and keeps the choice as a list with the main target first.
 * FindNearestMonster gives each living monster a score, the lowest being best, and can hold on to
 * the current target so that the aim does not flicker. FindPresetMultiTargetMonsterList then adds
 * further monsters within a cone behind that main target, so it needs one to be set before.
 * FindNearestFoe only answers a question and leaves the list alone. Custom positions are kept
 * apart from the colliders and do not change with them.
 */
#include "game/battle/targeting_processor.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/affector/movement_affectors.h"
#include "game/battle/affector/teleport_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/hitobject/hit_surface.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"

namespace {

constexpr float kNoRadius = -1;
/// Keeps penalised targets in the order of their distance.
constexpr float kOrder = 0.001f;
/// Before everybody else, however near.
constexpr float kWanted = -100;

/// Null for those that cannot be aimed at. Who is about to rise again is still on the list of the living.
Collider* AimableColliderOf(const MonsterActor* monster) {
    // A null collider is handed on to GetRadius as well, so the comparison below covers both a
    // missing collider and one without a usable radius.
    Collider* collider = monster && !monster->actorStatus->IsDie() ? monster->GetCollider() : nullptr;
    return ColliderUtil::GetRadius(collider) == kNoRadius ? nullptr : collider;
}

float GroundDistance(const Vec3& from, const Collider& to) {
    return Length(Flat(to.transform().position() - from)) - ColliderUtil::GetRadius(&to);
}

/// What all penalties are counted from.
float PenaltyBase(float findRange, float attackRange) {
    return attackRange > 0 ? attackRange : findRange;
}

bool IsWanted(const AffectorProcessor& affectorProcessor) {
    const Actor* actor = affectorProcessor.actor.Get();
    return actor && actor->IsMonsterActor() && static_cast<const MonsterActor*>(actor)->wanted;
}

}  // namespace

void TargetingProcessor::OnCreated() {
    actor = Get<Actor>();
}

Collider* TargetingProcessor::GetTarget(int index) const {
    return index >= 0 && index < GetTargetCount() ? _targetList[std::size_t(index)].Get() : nullptr;
}

Transform* TargetingProcessor::GetTargetTransform(int index) const {
    const Collider* target = GetTarget(index);
    return target ? &target->transform() : nullptr;
}

// Without a target this gives the origin, which is also a valid place. Ask GetTarget when the
// difference matters.
Vec3 TargetingProcessor::GetTargetPosition(int index) const {
    const Transform* target = GetTargetTransform(index);
    return target ? target->position() : Vec3(0);
}

void TargetingProcessor::ForceSetTarget(Collider& collider) {
    // Replaces the whole list, so further targets from a cone are dropped too.
    _targetList.assign(1, collider);
}

bool TargetingProcessor::FindNearestTarget(Team::eTeamCheckFilter teamFilter, float range, bool onlyPlayerActor) {
    // Shared by all processors and overwritten by each search; it takes at most 100 colliders.
    static std::array<Collider*, 100> s_colliders;
    const Vec3 position = transform().position();
    const Team* team = Get<Team>();
    Collider* nearest = nullptr;
    float nearestDistance = 0;
    const int count = Physics::Overlap(position, range, Layers::kAll, s_colliders);
    for (int i = 0; i < count; ++i) {
        Collider& collider = *s_colliders[std::size_t(i)];
        const AffectorProcessor* processor =
            BattleInstanceManager::instance().GetAffectorProcessorFromCollider(&collider);
        // The overlap covers all layers, so whatever has no living actor is sorted out here. An
        // object without a Team component accepts every team.
        if (!processor || !processor->actor || processor->actor->actorStatus->IsDie() ||
            (onlyPlayerActor && !processor->actor->IsPlayerActor()) ||
            (team && !Team::CheckTeamFilter(team->teamId(), collider, teamFilter, false)))
            continue;
        if (ColliderUtil::GetRadius(&collider) == kNoRadius) continue;
        const float distance = GroundDistance(position, collider);
        if (nearest && distance >= nearestDistance) continue;
        nearest = &collider;
        nearestDistance = distance;
    }
    // The old target goes even when nobody was found.
    ClearTarget();
    if (nearest) ForceSetTarget(*nearest);
    return nearest;
}

// Lower is better. With a find range of 50 and an attack range of 3, somebody at distance 2 scores
// 2 in the open, 3.002 asleep or hidden, 6.002 behind a wall and -98 if wanted. A free monster at
// 4 is thus preferred to one behind a wall at 2. The wall is tested first, so a wanted monster
// behind it gets no preference.
float TargetingProcessor::ScoreOf(Collider& collider, float findRange, float attackRange) const {
    const Vec3 position = transform().position();
    const float distance = GroundDistance(position, collider), penalty = PenaltyBase(findRange, attackRange);
    const auto* processor = BattleInstanceManager::instance().GetAffectorProcessorFromCollider(&collider);
    if (!processor) return distance;
    float score = distance;
    if (sphereCastRadiusForCheckWall > 0 &&
        CheckWall(position, collider.transform().position(), sphereCastRadiusForCheckWall))
        score = 2 * penalty + kOrder * distance;
    else if (IsHidden(*processor) || processor->IsContinuousAffectorType(eAffectorType::MonsterSleeping))
        score = penalty + kOrder * distance;
    else if (distance <= attackRange && IsWanted(*processor))
        score = kWanted + distance;
    // Added on top of any other score: a wanted monster at distance 2 that is teleported away gets
    // -98 + 150 = 52.
    return IsOutOfRange(*processor) ? score + 3 * findRange : score;
}

bool TargetingProcessor::IsHidden(const AffectorProcessor& affectorProcessor) const {
    return (checkBurrow && BurrowAffector::IsDugIn(affectorProcessor)) ||
           (checkGhost && OnOffColliderAffector::IsActive(affectorProcessor));
}

bool TargetingProcessor::FindNearestMonster(float findRange, float attackRange, float changeThreshold) {
    const Team* team = Get<Team>();
    Collider* best = nullptr;
    float bestScore = 0;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        Collider* collider = AimableColliderOf(monster.Get());
        if (!collider || (team && !Team::CheckTeamFilter(team->teamId(), *collider, Team::eTeamCheckFilter::Enemy)))
            continue;
        // Walls are costly to look for. No penalty takes the score below the lower of these two.
        const float distance = GroundDistance(transform().position(), *collider);
        // Example: with an attack range of 3, a monster at distance 5 cannot score below 3.005, so
        // a best of 2.5 makes the wall test needless. Wanted monsters are exempt because their
        // score can lie far below both values.
        if (best && !monster->wanted &&
            std::min(distance, PenaltyBase(findRange, attackRange) + kOrder * distance) >= bestScore)
            continue;
        const float score = ScoreOf(*collider, findRange, attackRange);
        if (best && score >= bestScore) continue;
        best = collider;
        bestScore = score;
    }
    Collider* current = GetTarget();
    // A threshold of 0 switches off holding on to the target, and the best is taken each time.
    const bool keeps = changeThreshold != 0 && current && best;
    const float currentScore = keeps ? ScoreOf(*current, findRange, attackRange) : 0;
    // Example with an attack range of 3 and a threshold of 2: a current score of 2.7 holds against
    // 1.0, since 1.0 is above 0.7, but gives way to 0.6. A current score above 3 holds against
    // nobody. When the current target is itself the best within reach, the list stays untouched,
    // further targets included.
    if (keeps && !(attackRange > 0 && currentScore > attackRange) && bestScore > currentScore - changeThreshold)
        return true;
    ClearTarget();
    if (best) ForceSetTarget(*best);
    return best;
}

MonsterActor* TargetingProcessor::FindNearestFoe(const Vec3& place, float range,
                                                 const std::function<bool(const MonsterActor&)>& fits) const {
    const Team* team = Get<Team>();
    MonsterActor* nearest = nullptr;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        Collider* collider = AimableColliderOf(monster.Get());
        if (!collider || IsOutOfRange(*monster->affectorProcessor) ||
            (team && !Team::CheckTeamFilter(team->teamId(), *collider, Team::eTeamCheckFilter::Enemy)))
            continue;
        const float distance = GroundDistance(place, *collider);
        // The range shrinks to each match, so only somebody as near or nearer can follow, and of
        // two equally near the later one wins. The caller's condition comes last and is not asked
        // about those too far away.
        if (distance > range || !fits(*monster)) continue;
        range = distance;
        nearest = monster.Get();
    }
    return nearest;
}

bool TargetingProcessor::CheckWall(const Vec3& position, const Vec3& targetPosition, float radius) {
    static std::array<RayHit, 100> s_raycastHitList;
    const Vec3 way = targetPosition - position;
    // The sphere starts at height 1, whatever the height of the position. Its way is shorter by
    // its radius, so that its front ends at the target: for a distance of 2 and a radius of 0.2 it
    // travels 1.8.
    const int count = Physics::SphereCast({position.x, 1, position.z}, radius, Normalize(way), Length(way) - radius,
                                          Layers::kDefault, s_raycastHitList);
    // Other surfaces that are hit do not count, so all hits have to be looked through, not just
    // the first.
    return std::any_of(s_raycastHitList.begin(), s_raycastHitList.begin() + count,
                       [](const RayHit& hit) { return HitSurfaceOf(*hit.collider) == eHitSurface::Wall; });
}

bool TargetingProcessor::IsOutOfRange(const AffectorProcessor& affectorProcessor) {
    return affectorProcessor.IsContinuousAffectorType(eAffectorType::Teleported);
}

const ActorTableData* TargetingProcessor::cachedActorTableData() {
    // A row that was not found is looked up again on the next call, since null also means not
    // looked up yet.
    if (!_cachedActorTableData) _cachedActorTableData = TableDataManager::instance().FindActorTableData(actor->actorId);
    return _cachedActorTableData;
}

void TargetingProcessor::FindPresetMultiTargetMonsterList(const MeHitObject& meHit) {
    // At most one full refresh per frame. The frame is noted only at the end, so a call that
    // returns early does not block a later one in the same frame.
    if (_lastRefreshMultiTargetFrameCount == Time::frame() || !actor->IsPlayerActor()) return;
    const PlayerAI* playerAI = static_cast<PlayerActor&>(*actor).playerAI.Get();
    const ActorTableData* row = cachedActorTableData();
    if (!playerAI || !row || row->multiTargetAngle == 0 || _targetList.empty()) return;
    // Keeps the main target and drops the further ones of the last refresh, which would otherwise
    // pile up.
    _targetList.resize(1);

    const Team* team = Get<Team>();
    const Vec3 position = transform().position(), forward = transform().forward();
    const float range = playerAI->currentAttackRange();
    _listMultiTargetMonsterTemporary.clear();
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        Collider* collider = AimableColliderOf(monster.Get());
        if (!collider || _targetList[0] == collider ||
            (team && !Team::CheckTeamFilter(team->teamId(), *collider, Team::eTeamCheckFilter::Enemy)))
            continue;
        const AffectorProcessor& processor = *monster->affectorProcessor;
        if (IsOutOfRange(processor) || IsHidden(processor) ||
            (!meHit.presetAnimatorRoot && JumpAffector::CheckJump(processor)))
            continue;
        const float radius = ColliderUtil::GetRadius(collider);
        const Vec3 way = Flat(collider->transform().position() - position);
        const float distance = Length(way);
        // A range of 0 or less sets no limit.
        if (range > 0 && distance - radius > range) continue;
        // Half the angle that the monster itself takes up, so that touching the cone is enough.
        // With a cone of 60 degrees, a radius of 0.5 and a distance of 2, about 14 degrees are
        // added to the 30 on each side, and a centre at 44 still counts.
        const float halfWidth = std::atan2(radius, distance) / kDegrees;
        if (AngleBetween(forward, way) - halfWidth <= row->multiTargetAngle * 0.5f)
            _listMultiTargetMonsterTemporary.push_back(monster);
    }
    // The weakest first.
    std::sort(_listMultiTargetMonsterTemporary.begin(), _listMultiTargetMonsterTemporary.end(),
              [](const Ref<MonsterActor>& a, const Ref<MonsterActor>& b) {
                  // Compares the share of health left, not the points: a big monster at 20 percent
                  // comes before a small one at 50.
                  return a->actorStatus->GetHPRatio() < b->actorStatus->GetHPRatio();
              });
    for (const Ref<MonsterActor>& monster : _listMultiTargetMonsterTemporary)
        _targetList.push_back(monster->GetCollider());
    _lastRefreshMultiTargetFrameCount = Time::frame();
}

void TargetingProcessor::SetCustomTargetPosition(const Vec3& position) {
    _listCustomTargetPosition.assign(1, position);
}

void TargetingProcessor::SetCustomTargetPosition(const std::vector<Ref<Collider>>& colliders) {
    _listCustomTargetPosition.clear();
    // Positions are copied now and do not follow the colliders. A collider that is gone leaves the
    // origin in its place, so that the indices still match the list passed in.
    for (const Ref<Collider>& collider : colliders)
        _listCustomTargetPosition.push_back(collider ? collider->transform().position() : Vec3(0));
}

Vec3 TargetingProcessor::GetCustomTargetPosition(int index) const {
    const bool exists = index >= 0 && index < int(_listCustomTargetPosition.size());
    return exists ? _listCustomTargetPosition[std::size_t(index)] : Vec3(0);
}
