#pragma once
#include <functional>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"
#include "game/battle/team.h"

class Actor;
class AffectorProcessor;
class Collider;
class MonsterActor;
struct ActorTableData;
struct MeHitObject;

/// Whom an actor aims at: a list of colliders, the main target first, or custom positions.
class TargetingProcessor final : public Component {
public:
    Ref<Actor> actor;
    float sphereCastRadiusForCheckWall = 0;  // 0: walls do not matter
    bool checkNavMeshReachable = false;
    bool checkBurrow = false;
    bool checkGhost = false;

    void ClearTarget() { _targetList.clear(); }
    int GetTargetCount() const { return int(_targetList.size()); }
    const std::vector<Ref<Collider>>& GetTargetList() const { return _targetList; }
    /// Null when there is no such target any more.
    Collider* GetTarget(int index = 0) const;
    Vec3 GetTargetPosition(int index = 0) const;
    Transform* GetTargetTransform(int index = 0) const;
    void ForceSetTarget(Collider& collider);

    bool FindNearestTarget(Team::eTeamCheckFilter teamFilter, float range, bool onlyPlayerActor = false);
    bool FindNearestMonster(float findRange, float attackRange, float changeThreshold = 0);
    void FindPresetMultiTargetMonsterList(const MeHitObject& meHit);
    /// For attacks that aim by themselves: who is nearest to that place and fits. Null when nobody does.
    MonsterActor* FindNearestFoe(const Vec3& place, float range,
                                 const std::function<bool(const MonsterActor&)>& fits) const;

    /// What its actor's row says; null without a row.
    const ActorTableData* cachedActorTableData();

    static bool CheckWall(const Vec3& position, const Vec3& targetPosition, float radius);
    static bool IsOutOfRange(const AffectorProcessor& affectorProcessor);

    void SetCustomTargetPosition(const Vec3& position);
    void SetCustomTargetPosition(const std::vector<Ref<Collider>>& colliders);
    bool IsRegisteredCustomTargetPosition() const { return !_listCustomTargetPosition.empty(); }
    Vec3 GetCustomTargetPosition(int index) const;
    void ClearCustomTargetPosition() { _listCustomTargetPosition.clear(); }

    void OnCreated() override;
    void OnEnabled() override { ClearTarget(); }

private:
    /// The distance on the ground, more for what is hard to hit.
    float ScoreOf(Collider& collider, float findRange, float attackRange) const;
    /// Below the ground or a ghost, for those who cannot strike there.
    bool IsHidden(const AffectorProcessor& affectorProcessor) const;

    std::vector<Ref<Collider>> _targetList;
    int _lastRefreshMultiTargetFrameCount = 0;
    std::vector<Ref<MonsterActor>> _listMultiTargetMonsterTemporary;
    const ActorTableData* _cachedActorTableData = nullptr;
    std::vector<Vec3> _listCustomTargetPosition;
};
