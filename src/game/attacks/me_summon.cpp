/*
 * Brings a prefab into the battle when a span ends, at once or after spawnDelay. The start of the
 * span usually settles the place, makes room if activeMaxCount limits the number, and shows the
 * casting effect; the end leads to Summon, directly or through the DelayedSummon routine. A
 * waiting routine holds no claim of its own: the life counter, the reserved frame number and the
 * stage tell it on waking whether it may still go ahead. Meanwhile PendingSummon keeps the
 * battle's count of monsters still to come.
 */
#include "game/attacks/me_summon.h"

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/routine.h"
#include "engine/core/scene_object.h"
#include "engine/navigation/navigation.h"
#include "game/basics/current_scene.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/ground.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/group_monster.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/nav_position.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"

namespace {

/// While a monster is on its way, the death of the last one there does not clear the stage.
struct PendingSummon {
    // Adds one to the battle's count if this summon matters for it, and End must be called to take
    // it back.
    explicit PendingSummon(bool counts) : _count(counts ? 1 : 0) { Add(_count); }
    // The exchange leaves 0 behind, so a second call changes nothing.
    void End() { Add(-std::exchange(_count, 0)); }

private:
    static void Add(int count) {
        if (count == 0 || !BattleInstanceManager::Exists()) return;
        BattleInstanceManager::instance().AddDelayedSummonMonsterRefCount(count);
    }
    int _count;
};

int CurrentStage() {
    return StageManager::Exists() ? StageManager::instance().playStage : 0;
}

Ref<SceneObject> Show(const Ref<SceneObject>& prefab, const Vec3& position) {
    return prefab ? BattleInstanceManager::instance().GetCachedObject(prefab, position, kNoRotation)
                  : Ref<SceneObject>();
}

}  // namespace

void MeSummon::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeSummon::summonPrefab, &MeSummon::summonMonster, &MeSummon::applyParentTeamId,
               &MeSummon::excludeMonsterCount, &MeSummon::createPositionType, &MeSummon::offset,
               &MeSummon::randomPositionRadiusRange, &MeSummon::direction, &MeSummon::checkNavPosition,
               &MeSummon::calcCreatePositionInEndSignal, &MeSummon::disableOnMapChanged>();
    fields.AddOptional<&MeSummon::castingLoopEffectPrefab>();
    fields.Add<&MeSummon::noLoop>();
    fields.AddOptional<&MeSummon::summonEffectPrefab>();
    fields.Add<&MeSummon::activeMaxCount>();
    fields.AddOptional<&MeSummon::prevObjectDisableEffectPrefab>();
    fields.Add<&MeSummon::spawnDelay>();
}

void MeSummon::OnRangeSignalStart(Animator& animator, const AnimatorStateInfo&) {
    _actor = FindActor(animator);
    if (!_actor) return;
    if (!calcCreatePositionInEndSignal) CalcCreatePosition();
    // Has to come before the new casting effect is shown, since MakeRoom may switch off the effect
    // held in the same field.
    if (activeMaxCount > 0) MakeRoom();
    _castingLoopEffectTransform = Show(castingLoopEffectPrefab, _createPosition);
}

void MeSummon::OnRangeSignalEnd(Animator&, const AnimatorStateInfo&) {
    if (!_actor) return;
    if (spawnDelay != 0)
        Scheduler::Run(DelayedSummon(this, spawnDelay, Time::frame()));
    else
        Summon();
}

void MeSummon::OnStateExit(Animator& animator, const AnimatorStateInfo& info) {
    // Asked before the base class handles the exit, because the answer wanted is whether the span
    // was still open when the state was left.
    const bool brokenOff = isOpen();
    MecanimEventBase::OnStateExit(animator, info);
    // After a span that ended normally, a delayed summon keeps its casting effect until it comes;
    // Summon then switches it off.
    if ((spawnDelay == 0 || brokenOff) && !noLoop) DisableCastingEffect();
}

void MeSummon::OnDisabled(Animator&) {
    // A routine that is still waiting remembers the old number and gives up when it wakes, even if
    // the pooled object is in use again by then.
    ++_life;
    if (!noLoop) DisableCastingEffect();
}

/// A summon that is still to come gives way to this one, else the oldest that is there.
void MeSummon::MakeRoom() {
    // What has gone or been switched off by itself no longer takes up room, so it must leave the
    // list before the size is compared.
    std::erase_if(_listActiveObject, [](const Ref<SceneObject>& one) { return !one || !one->activeInHierarchy(); });
    // Setting the reservation to 0 is what cancels the waiting summon: its frame number no longer
    // matches in MaySummon. As that one never came, nobody who is there has to leave for it.
    if (std::exchange(_reservedSummonFrameCount, 0) != 0) return DisableCastingEffect();
    if (int(_listActiveObject.size()) < activeMaxCount) return;
    const Ref<SceneObject> oldest = _listActiveObject.front();
    _listActiveObject.erase(_listActiveObject.begin());
    Show(prevObjectDisableEffectPrefab, oldest->transform.position());
    // Done while the object is still active, before it is switched off.
    LeaveCounts(*oldest);
    oldest->SetActive(false);
}

/// A living monster that is taken away must not keep its stage from ending.
void MeSummon::LeaveCounts(SceneObject& summoned) {
    std::vector<MonsterActor*> monsters;
    summoned.GetAllInChildren(monsters);
    for (MonsterActor* monster : monsters) monster->LeaveBattle();
}

void MeSummon::DisableCastingEffect() {
    if (_castingLoopEffectTransform) _castingLoopEffectTransform->SetActive(false);
    _castingLoopEffectTransform = nullptr;
}

// ---- Where

void MeSummon::CalcCreatePosition() {
    const Transform& caster = _actor->transform();
    const TargetingProcessor& targeting = *_actor->targetingProcessor;
    const Vec3 localFacing = caster.TransformDirection(direction);
    const bool hasTarget = targeting.GetTargetCount() > 0;
    switch (createPositionType) {
        case eCreatePositionType::WorldPosition:
            _createPosition = offset;
            // A place in the world is taken as it is: neither the caster's position nor Snap plays
            // a part, and the direction is not turned with the caster.
            _createRotation = LookRotation(direction);
            break;
        case eCreatePositionType::LocalPosition:
            _createPosition = Snap(caster.TransformPoint(offset));
            _createRotation = LookRotation(localFacing);
            break;
        case eCreatePositionType::TargetPosition:
        case eCreatePositionType::TargetDistanceRatio: {
            _createRotation = LookRotation(localFacing);
            // Without a target the fallback place is used for both kinds, and offset has no
            // influence on it.
            if (!hasTarget) {
                _createPosition = Snap(HitObject::GetFallbackTargetPosition(caster));
                break;
            }
            const Transform* target = targeting.GetTargetTransform();
            if (createPositionType == eCreatePositionType::TargetPosition) {
                _createPosition = target ? target->TransformPoint(offset) : Vec3(0);
            } else {
                // With the caster at z 0, the target at z 8 and an offset.x of 0.25, the place is
                // at z 2. The other parts of offset are not used here.
                _createPosition = Lerp(caster.position(), targeting.GetTargetPosition(), offset.x);
                _createRotation = LookRotation(targeting.GetTargetPosition() - caster.position());
            }
            if (checkNavPosition) _createPosition = Snap(_createPosition);
            break;
        }
        case eCreatePositionType::RandomWorldPosition:
            // The rotation is not set in this case and stays what it was.
            _createPosition = GetRandomWorldPosition();
            break;
    }
    // Added after snapping, so the spread can lead away from the place that was found to be
    // walkable.
    _createPosition += RandomOffset(randomPositionRadiusRange);
}

/// Where one can walk, or at least on the map.
Vec3 MeSummon::Snap(const Vec3& position) const {
    if (checkNavPosition) return GetNavPosition(position, GetAgentTypeID(*_actor), "MeSummon");
    const Ref<Ground>& ground = BattleInstanceManager::instance().currentGround;
    return ground && !BattleManager::IsNodeWar() ? ground->SamplePositionInQuadBound(position) : position;
}

/// Somewhere on the map, but not on top of the player.
Vec3 MeSummon::GetRandomWorldPosition() const {
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    const Vec3 player = battle.playerActor ? battle.playerActor->transform().position() : Vec3(0, -1000, 0);
    const int agentTypeID = GetAgentTypeID(*_actor);
    Vec3 point(0), found;
    // Up to 201 points are tried. One is taken if there is walkable ground within 1 of it that is
    // more than 1.5 away from the player; if all fail, the last point is returned unchecked.
    for (int i = 0; i <= 200; ++i) {
        if (battle.currentGround) point = battle.currentGround->GetRandomPositionInQuadBound(1);
        if (Navigation::SamplePosition(point, 1, agentTypeID, found) && Length(Flat(found - player)) > 1.5f)
            return found;
    }
    Log::Error("Summon Random Position Error.");
    return point;
}

// ---- What

void MeSummon::Summon() {
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    // Decided this late, the place follows where caster and target are now, after any delay,
    // instead of where they were when the span began.
    if (calcCreatePositionInEndSignal) CalcCreatePosition();
    if (!noLoop) DisableCastingEffect();
    Show(summonEffectPrefab, _createPosition);
    const Ref<SceneObject> summoned =
        battle.GetCachedObject(summonPrefab, _createPosition, _createRotation, _actor->object().parent());
    if (!summoned) return;
    if (summonMonster) {
        // A group is asked for first, as its members have to be marked one by one; a prefab
        // without a group is marked as a single monster.
        if (const GroupMonster* group = summoned->Get<GroupMonster>())
            for (const Ref<MonsterActor>& monster : group->listMonsterActor) MarkSummoned(*monster);
        else if (MonsterActor* monster = summoned->Get<MonsterActor>())
            MarkSummoned(*monster);
    }
    if (disableOnMapChanged) battle.OnInitializeSummonObject(*summoned);
    // Remembered only under a limit, at the back, which keeps the oldest at the front for
    // MakeRoom.
    if (activeMaxCount > 0) _listActiveObject.push_back(summoned);
}

void MeSummon::MarkSummoned(MonsterActor& monsterActor) const {
    monsterActor.summonMonster = true;
    monsterActor.checkOverlapPositionFrameCount = 100;
    monsterActor.excludeMonsterCount = excludeMonsterCount;
    // Only the default ally team counts as the player's side; a caster of any other team leaves
    // the flag false.
    if (applyParentTeamId) monsterActor.reservedAllyTeam = _actor->team->teamId() == Team::DefaultAlly;
}

Routine MeSummon::DelayedSummon(Ref<MeSummon> self, float delayTime, int frameCount) {
    // The frame number serves as a ticket. If one cast reserves 100 and a later one 300, the first
    // wakes, finds 300 and does not summon.
    if (self->activeMaxCount > 0) self->_reservedSummonFrameCount = frameCount;
    // Copied before the wait, to be compared with the values that hold after it.
    const int playStage = CurrentStage(), life = self->_life;
    PendingSummon pending(self->_actor->IsMonsterActor() && self->summonMonster);
    co_await Seconds(delayTime);
    // The signal itself may be gone after the wait, so self is tested before anything is read from
    // it.
    if (self && self->_life == life && self->MaySummon(playStage, frameCount)) {
        self->_reservedSummonFrameCount = 0;
        self->Summon();
    }
    // The count is held for one frame beyond the summon, so that it does not drop in the same
    // moment in which the monster appears. This is also reached when nothing was summoned, so the
    // count is given back either way.
    co_await NextFrame();
    pending.End();
}

bool MeSummon::MaySummon(int playStage, int frameCount) {
    if (!_actor) return false;
    // A dead caster or a change of stage cancels the summon and clears the casting effect that was
    // waiting for it.
    if (_actor->actorStatus->IsDie() || CurrentStage() != playStage) {
        DisableCastingEffect();
        return false;
    }
    const bool leftTryOut = !BattleInstanceManager::instance().experienceActor && CurrentScene::IsInLobby();
    // Without a limit no ticket is kept, and several delayed summons may wait side by side.
    return !leftTryOut && (activeMaxCount == 0 || _reservedSummonFrameCount == frameCount);
}
