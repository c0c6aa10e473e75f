/*
 * Releases a fixed number of spawns one after another and keeps account of them until the last
 * monster has fallen. OnUpdate() decides when the next is due, SpawnMonster() chooses its place,
 * and a routine creates it after a delay and hands it to OnCreatedInstance(). A spawn is first
 * remaining, then on its way, then created; those on their way are totalCount less the other two,
 * and they count as alive. Deaths come in through OnDieMonster(), and CheckEnd() switches the
 * object off when everything is created and nobody is left.
 */
#include "game/battle/sequential_monster.h"

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/core/settings.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/group_monster.h"
#include "game/battle/monster_actor.h"
#include "game/battle/road_danger.h"

namespace {

constexpr float kSecondsFromEffectToMonster = 1;
constexpr float kSecondsIntoEmptyRoom = 0.2f;  // nobody waits there
/// A monster appears on top of others and must not end up above them.
constexpr int kFramesOnGround = 100;

/// Once in a life: from then on he looks about him.
void TellOfReserve() {
    constexpr float kRead = 2.5f;
    // Asked in this order, a toast that has just been shown doesn't use up the one time that this
    // is told.
    if (!BattleToastCanvas::HasJustSpoken() && Settings::CountUpTo(1, "_ToldReserve"))
        BattleToastCanvas::instance().ShowToast(GetString("GameUI_MoreCome"), kRead);
}

std::vector<MonsterActor*> MonstersOf(const SceneObject& instance) {
    std::vector<MonsterActor*> monsters;
    instance.GetAllInChildren(monsters);
    return monsters;
}

}  // namespace

void SequentialMonster::Describe(Fields& fields) {
    fields.Add<&SequentialMonster::spawnPrefab>();
    fields.AddOptional<&SequentialMonster::spawnEffectPrefab, &SequentialMonster::follows, &SequentialMonster::endsWith,
                       &SequentialMonster::leadsTo, &SequentialMonster::brings, &SequentialMonster::isReserve>();
    fields.Add<&SequentialMonster::totalCount, &SequentialMonster::startDelay, &SequentialMonster::defaultSpawnInterval,
               &SequentialMonster::defaultSpawnLoopInterval, &SequentialMonster::maxAliveMonsterCount,
               &SequentialMonster::useRandomSpawnIndex, &SequentialMonster::applyBossMonsterGauge,
               &SequentialMonster::listSpawnPositionInfo, &SequentialMonster::mostLeft>();
}

void SequentialMonster::OnEnabled() {
    if (isReserve && !RoadDanger::IsHere()) return;  // it never had anybody
    // Everything starts over, so an object that is switched on again releases its full number.
    _remainSpawnCount = totalCount;
    _remainDelay = startDelay;
    _listAliveMonsterActor.clear();
    _fellOnArrival.clear();
    _spawnPositionIndex = 0;
    _createdInstanceCount = _paidCount = 0;
    _spawnLooped = false;
    _firstSpawn = true;
    _hasSeenOthers = _isDue = false;
    BattleInstanceManager::instance().OnInitializeSequentialMonster(*this);
}

void SequentialMonster::OnUpdate() {
    if (endsWith && !endsWith->activeInHierarchy()) return FellNext();
    // IsItsTurn() comes last because it may announce the reserve. As the delay runs only after it,
    // startDelay counts from the moment its turn has come.
    if (_remainSpawnCount == 0 || listSpawnPositionInfo.empty() || !IsItsTurn()) return;
    if (_remainDelay > 0) {
        _remainDelay -= Time::delta();
        return;
    }
    // The first spawn ignores the limit. Later ones ask again after each loop interval.
    if (!_firstSpawn && GetAliveMonsterCount() >= maxAliveMonsterCount) {
        _remainDelay += defaultSpawnLoopInterval;
        return;
    }
    SpawnMonster();
    --_remainSpawnCount;
    // Adding keeps the overshoot: a delay that ended at -0.01 and an interval of 2 leave 1.99.
    // SpawnMonster() sets _spawnLooped after the last place, which selects the other interval
    // once.
    _remainDelay += _spawnLooped ? defaultSpawnLoopInterval : defaultSpawnInterval;
    _spawnLooped = false;
}

bool SequentialMonster::IsItsTurn() {
    if (isReserve) {
        // Once due it stays due, even if more foes appear afterwards.
        if (!_isDue && SeemsWon()) {
            _isDue = true;
            TellOfReserve();
        }
        return _isDue;
    }
    // Whoever has ended is inactive and holds nobody up. Otherwise all its spawns must be released
    // and the first must have arrived: until then it isn't known how many monsters a spawn on its
    // way stands for.
    return !follows || !follows->activeAndEnabled() ||
           (follows->_remainSpawnCount == 0 && !follows->_firstSpawn && follows->GetAliveMonsterCount() <= mostLeft);
}

bool SequentialMonster::SeemsWon() {
    const auto left = std::ranges::count_if(BattleInstanceManager::instance().GetLiveMonsterList(),
                                            [](const Ref<MonsterActor>& foe) { return foe && foe->countsAsEnemy(); });
    // Before the first foe appears the list is just as empty as after a victory; this tells the
    // two apart.
    _hasSeenOthers |= left > 0;
    return _hasSeenOthers && left <= mostLeft;
}

void SequentialMonster::FellNext() {
    constexpr float kSecondsBetween = 0.06f;
    // Only the first call finds spawns remaining, and so begins at once, whatever delay was left.
    if (_remainSpawnCount > 0) _remainDelay = 0;
    // What will not come any more is booked as created, or CheckEnd() could not reach totalCount.
    // Spawns already on their way still arrive and fall in their turn.
    _createdInstanceCount += std::exchange(_remainSpawnCount, 0);
    _remainDelay -= Time::delta();
    if (_remainDelay > 0) return;
    _remainDelay = kSecondsBetween;
    if (!_listAliveMonsterActor.empty()) {
        ActorStatus& status = *_listAliveMonsterActor.front()->actorStatus;
        // One monster falls every 0.06 seconds, by losing as much as his full health.
        status.AddHP(-status.GetValue(eActorStatus::MaxHp));
    } else if (CheckEnd() && BattleManager::Exists()) {
        BattleManager::instance().CheckDieMonsterList();
    }
}

void SequentialMonster::SpawnMonster() {
    const int count = int(listSpawnPositionInfo.size());
    int index = _spawnPositionIndex;
    if (useRandomSpawnIndex) {
        index = Random::global().Below(0, count);
    } else if (++_spawnPositionIndex >= count) {
        _spawnPositionIndex = 0;
        _spawnLooped = true;
    }
    const Transform& place = listSpawnPositionInfo[std::size_t(index)]->transform;
    // Two in exactly the same place could not push each other apart.
    const Vec3 jitter(Random::global().Range(-0.005f, 0.005f), 0, Random::global().Range(-0.005f, 0.005f));
    constexpr double kTogether = 0.1;
    // The gap is measured from the release before, not from the first of the row: five that are
    // 0.05 seconds apart share one time to arrive, though the row spans 0.2.
    if (Time::now() - std::exchange(_releasedAt, Time::now()) > kTogether) {  // a row stays in line
        const bool isEmptyRoom = BattleInstanceManager::instance().GetLiveMonsterList().empty();
        const bool opensFight = _firstSpawn && !follows;
        _secondsToArrive = isEmptyRoom || opensFight ? kSecondsIntoEmptyRoom : kSecondsFromEffectToMonster;
    }
    Scheduler::Run(DelayedSpawnMonster(this, place.position() + jitter, place.rotation(), _secondsToArrive));
}

Routine SequentialMonster::DelayedSpawnMonster(Ref<SequentialMonster> self, Vec3 position, Quat rotation,
                                               float seconds) {
    if (self->spawnEffectPrefab)
        BattleInstanceManager::instance().GetCachedObject(self->spawnEffectPrefab, position, rotation);
    co_await Seconds(seconds);
    // The spawner may have gone or been switched off during any wait, so it is checked again after
    // each.
    if (!self || !self->object().activeInHierarchy()) co_return;
    const Ref<SceneObject> instance =
        BattleInstanceManager::instance().GetCachedObject(self->spawnPrefab, position, rotation);
    for (MonsterActor* monster : MonstersOf(*instance)) {
        // Set at once, because a monster may fall in the frame before OnCreatedInstance() and must
        // already know where he belongs.
        monster->sequentialMonster = self;
        monster->checkOverlapPositionFrameCount = kFramesOnGround;
    }
    co_await NextFrame();
    if (self && instance && self->object().activeInHierarchy()) self->OnCreatedInstance(*instance);
}

void SequentialMonster::OnCreatedInstance(SceneObject& instance) {
    ++_createdInstanceCount;
    const std::vector<MonsterActor*> monsters = MonstersOf(instance);
    // Whoever is noted as fallen is struck off that note and doesn't get onto the list of the
    // living.
    for (MonsterActor* monster : monsters)
        if (std::erase(_fellOnArrival, monster) == 0) _listAliveMonsterActor.push_back(monster);
    if (_firstSpawn) {
        _firstSpawn = false;
        if (brings) brings->SetActive(true);
        // The first instance stands for all later ones, here and in the sum of the bosses' health.
        _monsterCountPerSpawnSequence = int(monsters.size());
        if (applyBossMonsterGauge) {
            _sumBossHpPerSpawnSequence = 0;
            for (const Ref<MonsterActor>& monster : _listAliveMonsterActor)
                if (monster->bossMonster)
                    _sumBossHpPerSpawnSequence += monster->actorStatus->GetValue(eActorStatus::MaxHp);
            BossMonsterGaugeCanvas::InitializeSequentialGauge(*this);
        }
    }
    // They may have died before they were on the list.
    if (CheckEnd() && BattleManager::Exists()) BattleManager::instance().CheckDieMonsterList();
}

// More than a question: it ends this spawner and starts what it leads to. True tells the caller
// that it has just ended.
bool SequentialMonster::CheckEnd() {
    if (GetAliveMonsterCount() != 0) return false;
    if (_createdInstanceCount == totalCount) {
        object().SetActive(false);
        if (leadsTo) leadsTo->SetActive(true);
        return true;
    }
    constexpr float kLongestEmptyTime = 0.1f;
    // Nobody is left to fight, so the next spawn comes within 0.1 seconds, however long its
    // interval was.
    if (_remainSpawnCount > 0) _remainDelay = std::min(_remainDelay, kLongestEmptyTime);
    return false;
}

void SequentialMonster::OnDisabled() {
    if (BattleInstanceManager::Exists()) BattleInstanceManager::instance().OnFinalizeSequentialMonster(*this);
}

void SequentialMonster::OnDieMonster(MonsterActor& monsterActor) {
    if (std::erase(_listAliveMonsterActor, &monsterActor))
        CheckEnd();
    else if (totalCount > _createdInstanceCount + _remainSpawnCount)
        _fellOnArrival.push_back(&monsterActor);
    else
        Log::Error("Invalid call. monsterActor not contains.");
}

bool SequentialMonster::PaysForNext() {
    // With endsWith each call counts, so ask once per monster: at a maxAliveMonsterCount of 3 the
    // fourth call is the first to get false.
    return !isReserve && (!endsWith || ++_paidCount <= maxAliveMonsterCount);
}

int SequentialMonster::GetAliveMonsterCount() const {
    // Of 5 spawns with 2 monsters each, 2 created and 1 remaining, 2 are on their way and add 4 to
    // those on the list.
    return int(_listAliveMonsterActor.size()) +
           _monsterCountPerSpawnSequence * (totalCount - _createdInstanceCount - _remainSpawnCount);
}

bool SequentialMonster::IsLastAliveMonster(const MonsterActor& monsterActor) const {
    // He may still be on the list himself, as may others who are dead; neither keeps him from
    // being the last.
    return _createdInstanceCount >= totalCount &&
           std::all_of(_listAliveMonsterActor.begin(), _listAliveMonsterActor.end(),
                       [&](const Ref<MonsterActor>& other) {
                           return !other || other == &monsterActor || other->actorStatus->IsDie();
                       });
}

float SequentialMonster::GetSumBossCurrentHp() const {
    if (_firstSpawn) {
        Log::Error("Invalid call. This can be called after the first spawn.");
        return 0;
    }
    // Spawns to come count with full health: 3 in all, 1 created and 1000 each give 2000, plus
    // what the living bosses have left.
    float sum = _sumBossHpPerSpawnSequence * float(totalCount - _createdInstanceCount);
    for (const Ref<MonsterActor>& monster : _listAliveMonsterActor)
        if (monster && monster->bossMonster) sum += monster->actorStatus->GetHP();
    return sum;
}
