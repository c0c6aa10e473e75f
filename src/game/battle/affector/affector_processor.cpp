/*
 * Takes an effect from its table id to a running object and keeps the lasting ones going. An id
 * and a skill level give a row, the row passes the checks in ExcuteAffector, and then either the
 * one shared object of its type runs or a lasting one is renewed or appended to its type's list.
 * Physics steps and updates walk these lists in order of arrival. Ended effects stay in them,
 * marked as finalized, until the end of OnUpdate, so every reader has to skip them.
 */
#include "game/battle/affector/affector_processor.h"

#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/scene.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/condition.h"
#include "game/battle/hitobject/hit_gates.h"
#include "game/battle/skill_processor.h"

namespace {

// Skill level 0 means the effect has no skill behind it and gets level 1, whatever the mapping
// says. Otherwise an empty mapping passes the level through, and "1:2,2:3" turns skill level 2
// into 3. A level that the mapping lacks is logged and used as it is.
int LevelOf(const AffectorValueTableData& data, int skillLevel) {
    if (skillLevel == 0) return 1;
    if (data.skillLevel2AffectorLevel.empty()) return skillLevel;
    const std::map<int, int>& levels =
        BattleInstanceManager::instance().GetCachedSkillLevel2AffectorLevelData(data.skillLevel2AffectorLevel);
    if (const auto found = levels.find(skillLevel); found != levels.end()) return found->second;
    Log::Error("No SkillLevel in SkillLevel2AffectorLevel. AffectorValueId = {} / SkillLevel = {}", data.id,
               skillLevel);
    return skillLevel;
}

const AffectorValueLevelTableData* FindRow(const std::string& affectorValueId, int level) {
    const auto* row = TableDataManager::instance().FindAffectorValueLevelTableData(affectorValueId, level);
    if (!row)
        Log::Error("Not found AffectorValueLevelTableData. AffectorValueId = {} / level = {}", affectorValueId, level);
    return row;
}

}  // namespace

// Stays null on an object without an Actor; ExcuteAffector then lets nothing but BaseDamage
// through.
void AffectorProcessor::OnCreated() {
    actor = Get<Actor>();
}

// ---- Applying

std::shared_ptr<AffectorBase> AffectorProcessor::ApplyAffectorValue(const std::string& affectorValueId,
                                                                    const HitParameter& hitParameter, bool managed) {
    // An unknown id ends here without a log entry, whereas a known id without a row for the level
    // is logged by FindRow.
    const auto* data = TableDataManager::instance().FindAffectorValueTableData(affectorValueId);
    if (!data) return nullptr;
    return ExcuteAffectorValue(affectorValueId, LevelOf(*data, hitParameter.statusStructForHitObject.skillLevel),
                               hitParameter, managed);
}

std::shared_ptr<AffectorBase> AffectorProcessor::ExcuteAffectorValue(const std::string& affectorValueId,
                                                                     int affectorValueLevel,
                                                                     const HitParameter& hitParameter, bool managed) {
    const auto* data = TableDataManager::instance().FindAffectorValueTableData(affectorValueId);
    const auto* row = data ? FindRow(affectorValueId, affectorValueLevel) : nullptr;
    return row ? ExcuteAffector(eAffectorType(data->affectorId), *row, hitParameter, managed) : nullptr;
}

// Every way to apply an effect ends here, so its checks hold for table rows and for rows built in
// code alike. They come before anything is created or renewed: a refused effect leaves one that is
// already running as it was.
std::shared_ptr<AffectorBase> AffectorProcessor::ExcuteAffector(eAffectorType affectorType,
                                                                const AffectorValueLevelTableData& levelData,
                                                                const HitParameter& hitParameter, bool managed) {
    // Things that can be struck without being actors only show it.
    if (!actor && affectorType != eAffectorType::BaseDamage) return nullptr;
    // Nothing is left on a monster for its next life.
    if (!dontClearOnDisable && !object().activeInHierarchy()) return nullptr;
    // All conditions have to hold; empty ids are skipped.
    for (const std::string& condition : levelData.conditionValueId)
        if (!condition.empty() && !Condition::CheckCondition(condition, hitParameter, this, actor.Get()))
            return nullptr;
    return AffectorCustomCreator::IsContinuousAffector(affectorType)
               ? RunContinuous(affectorType, levelData, hitParameter, managed)
               : RunShared(affectorType, levelData, hitParameter);
}

// Uses one object per type for the whole life of this processor. Its id and cause are those of the
// latest call, so a caller that keeps the returned pointer will see them change with the next
// effect of that type.
std::shared_ptr<AffectorBase> AffectorProcessor::RunShared(eAffectorType affectorType,
                                                           const AffectorValueLevelTableData& levelData,
                                                           const HitParameter& hitParameter) {
    std::shared_ptr<AffectorBase>& shared = _dicAffector[affectorType];
    if (!shared) {
        // If the type has no class, the slot stays null and the next call tries again.
        shared = AffectorCustomCreator::CreateAffector(affectorType);
        if (!shared) return nullptr;
        shared->InitializeAffector(affectorType, actor.Get(), *this);
    }
    const std::shared_ptr<AffectorBase> affector = shared;
    affector->affectorValueId = levelData.affectorValueId;
    // The cause is set before ExecuteAffector, so that the effect can already ask for it while it
    // runs.
    affector->SetCause(hitParameter);
    affector->ExecuteAffector(levelData, hitParameter);
    return affector;
}

std::shared_ptr<AffectorBase> AffectorProcessor::RunContinuous(eAffectorType affectorType,
                                                               const AffectorValueLevelTableData& levelData,
                                                               const HitParameter& hitParameter, bool managed) {
    // Made before the search, so a type without a class leaves here with the lists untouched. If a
    // live effect is renewed instead, this new object is simply dropped.
    const std::shared_ptr<AffectorBase> affector = AffectorCustomCreator::CreateAffector(affectorType);
    if (!affector) return nullptr;
    AffectorList& list = _dicContinuousAffector[std::size_t(affectorType)];
    // An unmanaged effect renews a live unmanaged one with the same id, even if the levels differ.
    // A managed one belongs to whoever applied it, so it neither renews another nor is renewed
    // here.
    if (!managed)
        for (const std::shared_ptr<AffectorBase>& live : list)
            if (!live->finalized() && !live->managed && live->affectorValueId == levelData.affectorValueId) {
                // A copy, because `live` refers into the list, and an override that applies
                // further effects may make the list reallocate.
                const std::shared_ptr<AffectorBase> renewed = live;
                renewed->OverrideAffector(levelData, hitParameter);
                return renewed;
            }
    affector->InitializeAffector(affectorType, actor.Get(), *this);
    affector->managed = managed;
    affector->affectorValueId = levelData.affectorValueId;
    // Each type goes in once; a second entry would make CallLive run its effects twice per frame.
    if (std::find(_usedTypes.begin(), _usedTypes.end(), affectorType) == _usedTypes.end())
        _usedTypes.push_back(affectorType);
    // Listed before it executes, so that lookups made during ExecuteAffector already find it.
    list.push_back(affector);
    affector->SetCause(hitParameter);
    affector->ExecuteAffector(levelData, hitParameter);
    return affector;
}

// Renewal by id works for these rows too: two unmanaged rows of one lasting type with equal
// affectorValueId, even both empty, share one effect.
std::shared_ptr<AffectorBase> AffectorProcessor::ExecuteAffectorValueWithoutTable(
    eAffectorType affectorType, const AffectorValueLevelTableData& levelData, Actor* source, bool managed) {
    return ExcuteAffector(affectorType, levelData, source ? MakeHitParameter(*source) : HitParameter(), managed);
}

// The source must have an actorStatus. The skill level is written last, so that nothing
// CopyEtcStatus fills in replaces it; the default 0 leads to level 1 in LevelOf.
HitParameter AffectorProcessor::MakeHitParameter(const Actor& source, int skillLevel) {
    HitParameter hitParameter;
    hitParameter.statusBase = source.actorStatus->CopyStatusBase();
    SkillProcessor::CopyEtcStatus(hitParameter.statusStructForHitObject, source);
    hitParameter.statusStructForHitObject.skillLevel = skillLevel;
    return hitParameter;
}

const AffectorValueLevelTableData* AffectorProcessor::GetAffectorValueLevelTableData(
    const std::string& affectorValueId, const HitParameter& hitParameter) const {
    const auto* data = TableDataManager::instance().FindAffectorValueTableData(affectorValueId);
    return data ? FindRow(affectorValueId, LevelOf(*data, hitParameter.statusStructForHitObject.skillLevel)) : nullptr;
}

// Applies the effects of a state, or renews them if at least one is still live. They are managed,
// so a single effect with the same id runs beside them.
void AffectorProcessor::AddActorState(const std::string& actorStateId, const HitParameter& hitParameter) {
    const auto* row = TableDataManager::instance().FindActorStateTableData(actorStateId);
    if (!row) return;
    // Asked once, before the loop, since the effects applied in it would change the answer.
    const bool renew = IsActorState(actorStateId);
    // One place for each effect, empty while its conditions refuse it.
    AffectorList affectors = _dicActorStateInfo[actorStateId];
    // Slot i belongs to the i-th id of the row; the size keeps them aligned even when some slots
    // are empty.
    affectors.resize(row->continuousAffectorValueId.size());
    for (std::size_t i = 0; i < affectors.size(); ++i) {
        const std::string& affectorValueId = row->continuousAffectorValueId[i];
        if (renew && affectors[i]) {
            if (const auto* level = GetAffectorValueLevelTableData(affectorValueId, hitParameter))
                affectors[i]->OverrideAffector(*level, hitParameter);
            continue;
        }
        // Reached for a new state, and on renewal for slots that are empty, so an effect refused
        // earlier gets another try.
        affectors[i] = ApplyAffectorValue(affectorValueId, hitParameter, true);
        // By now an effect of this kind has already run; only its slot is emptied, so that it does
        // not count towards the state.
        if (affectors[i] && !AffectorCustomCreator::IsContinuousAffector(affectors[i]->affectorType())) {
            Log::Error("Non-continuous affector in a Actor State! / actorStateId = {} / AffectorValueId = {}",
                       actorStateId, affectorValueId);
            affectors[i] = nullptr;
        }
    }
    // The work is done on a copy, since an effect may change the map, for example by disabling the
    // object. Until this line a new state is not yet reported by IsActorState.
    _dicActorStateInfo[actorStateId] = std::move(affectors);
}

// ---- What is in force

AffectorBase* AffectorProcessor::GetFirstContinuousAffector(eAffectorType affectorType) const {
    // The list keeps ownership; the returned pointer is good only as long as the effect stays in
    // it.
    for (const std::shared_ptr<AffectorBase>& affector : GetContinuousAffectorList(affectorType))
        if (!affector->finalized()) return affector.get();
    return nullptr;
}

bool AffectorProcessor::IsContinuousAffectorValueId(const std::string& affectorValueId) const {
    const auto* data = TableDataManager::instance().FindAffectorValueTableData(affectorValueId);
    if (!data || !AffectorCustomCreator::IsContinuousAffector(eAffectorType(data->affectorId))) return false;
    const AffectorList& list = GetContinuousAffectorList(eAffectorType(data->affectorId));
    return std::any_of(list.begin(), list.end(), [&](const std::shared_ptr<AffectorBase>& affector) {
        return !affector->finalized() && affector->affectorValueId == affectorValueId;
    });
}

// An entry outlives its effects, so finding the id is not enough: one of them has to be live.
bool AffectorProcessor::IsActorState(const std::string& actorStateId) const {
    const auto found = _dicActorStateInfo.find(actorStateId);
    return found != _dicActorStateInfo.end() &&
           std::any_of(found->second.begin(), found->second.end(), [](const std::shared_ptr<AffectorBase>& affector) {
               return affector && !affector->finalized();
           });
}

bool AffectorProcessor::CheckHitStayInterval(int hitStayIdForIgnoreDuplicate, float hitStayInterval,
                                             int creatorActorInstanceId) {
    // Stores the present time only if the pair is new, and that first hit passes. The creator is
    // part of the key, so two creators with the same id do not block each other.
    const auto [last, isFirst] =
        _dicHitStayTime.try_emplace({creatorActorInstanceId, hitStayIdForIgnoreDuplicate}, Time::now());
    return isFirst || HitGates::IsDue(last->second, hitStayInterval);
}

// ---- The stopped animator

void AffectorProcessor::SavePrevSpeed(float speed) {
    // Only the first stun saves the speed; a second would save that of an animator already
    // stopped.
    if (_cannotActionRefCount++ == 0) _cannotActionPrevSpeed = speed;
}

void AffectorProcessor::RestorePrevSpeed(Animator& animator, bool restoreForDie) {
    // Needs one call for each SavePrevSpeed. With two stuns the first call leaves the count at 1
    // and returns, even for a death; the second sets the speed.
    if (--_cannotActionRefCount > 0) return;
    animator.speed = _animatorSpeedModified || restoreForDie ? 1 : _cannotActionPrevSpeed;
}

// ---- Running

template <class Call>
void AffectorProcessor::CallLive(Call call) {
    // Goes by index and reads the sizes anew, because a call may append effects or types; those
    // added behind the current position still get their turn in this pass. The list itself sits in
    // a fixed array, so the reference to it stays valid.
    for (std::size_t type = 0; type < _usedTypes.size(); ++type) {
        const AffectorList& list = GetContinuousAffectorList(_usedTypes[type]);
        for (std::size_t i = 0; i < list.size(); ++i) {
            if (list[i]->finalized()) continue;
            // Holds the effect while it runs, even if the call empties the list.
            const std::shared_ptr<AffectorBase> affector = list[i];
            call(*affector);
        }
    }
}

void AffectorProcessor::OnPhysicsStep() {
    CallLive([](AffectorBase& affector) { affector.FixedUpdateAffector(); });
}

void AffectorProcessor::OnUpdate() {
    CallLive([](AffectorBase& affector) { affector.UpdateAffector(); });
    // Erased only after all calls, as CallLive relies on its indices. The order of the rest is
    // kept.
    for (const eAffectorType type : _usedTypes)
        std::erase_if(_dicContinuousAffector[std::size_t(type)],
                      [](const std::shared_ptr<AffectorBase>& affector) { return affector->finalized(); });
}

void AffectorProcessor::OnDisabled() {
    if (Scene::ending()) return;
    if (dontClearOnDisable) {
        // Effects are told, but lists, states and hit times stay for the return.
        CallLive([](AffectorBase& affector) { affector.DisableAffector(); });
        return;
    }
    // All live effects are dropped before any list is cleared, so each can still look up the
    // others while it undoes itself.
    CallLive([](AffectorBase& affector) { affector.DropAffector(); });
    for (const eAffectorType type : _usedTypes) _dicContinuousAffector[std::size_t(type)].clear();
    _dicActorStateInfo.clear();
    _dicHitStayTime.clear();
}
