#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"

class MonsterActor;

/// Releases monsters, or groups of them, one after the other, never more than a number at a time. A stage is not
/// cleared before it is done.
class SequentialMonster final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> spawnPrefab;  // one monster or one GroupMonster
    Ref<SceneObject> spawnEffectPrefab;
    int totalCount = 0;
    float startDelay = 0;
    float defaultSpawnInterval = 0;
    float defaultSpawnLoopInterval = 0;
    int maxAliveMonsterCount = 50;
    bool useRandomSpawnIndex = false;
    /// The boss gauge shows everything that it will still release as one boss.
    bool applyBossMonsterGauge = false;
    std::vector<Ref<SceneObject>> listSpawnPositionInfo;
    /// Its delay begins when that one has nobody more to release, and no more than so many of them are left.
    Ref<SequentialMonster> follows;
    int mostLeft = 0;
    /// Comes when the fight seems won: no more than `mostLeft` are left of everybody there. Only where `RoadDanger` is.
    /// They leave nothing: a road pays the same as before them.
    bool isReserve = false;
    /// When that is gone nobody more comes, and those who are left fall one after the other.
    Ref<SceneObject> endsWith;
    /// Appears when everybody has come and gone.
    Ref<SceneObject> leadsTo;
    /// Appears with the first who comes: what is said of somebody is said when he is there.
    Ref<SceneObject> brings;

    /// One of its monsters has died.
    void OnDieMonster(MonsterActor& monsterActor);
    /// Whether the next one who falls leaves something behind. Of those who come until something else has fallen only
    /// as many do as stand there at once: nobody is paid for letting them come.
    bool PaysForNext();
    /// Those on their way count too.
    int GetAliveMonsterCount() const;
    bool HasBegun() const { return !_firstSpawn; }
    bool HasMoreToCome() const { return _createdInstanceCount < totalCount; }
    bool IsLastAliveMonster(const MonsterActor& monsterActor) const;
    /// Only after the first spawn.
    float GetSumBossCurrentHp() const;

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    bool IsItsTurn();
    bool SeemsWon();
    void FellNext();
    void SpawnMonster();
    static Routine DelayedSpawnMonster(Ref<SequentialMonster> self, Vec3 position, Quat rotation, float seconds);
    void OnCreatedInstance(SceneObject& instance);
    /// True when everything has come and gone; then it has switched itself off.
    bool CheckEnd();

    int _remainSpawnCount = 0;
    float _remainDelay = 0;
    int _createdInstanceCount = 0;
    int _paidCount = 0;
    std::vector<Ref<MonsterActor>> _listAliveMonsterActor;
    /// For good, before they were on that list. Others get up again, or break in two first.
    std::vector<const MonsterActor*> _fellOnArrival;
    int _spawnPositionIndex = 0;
    double _releasedAt = -1;
    float _secondsToArrive = 0;  // of whom it releases
    bool _spawnLooped = false;
    bool _firstSpawn = true;
    bool _hasSeenOthers = false, _isDue = false;  // of a reserve
    int _monsterCountPerSpawnSequence = 0;
    float _sumBossHpPerSpawnSequence = 0;
};
