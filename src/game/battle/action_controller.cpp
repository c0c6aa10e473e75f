/*
 * Turns an action's name or a player's control into an animator state. InitializeActionPlayInfo
 * has to run first, since it builds the action list that the lookups search. Both ways of asking
 * end in PlayAction, which checks states and cooldowns, lets affectors and the skill replace the
 * state hash, starts the animation or the skill, and only then books cooldowns and resets the hit
 * index. The SP and the cooldown of the ultimate are charged separately, in OnUseUltimate.
 */
#include "game/battle/action_controller.h"

#include "engine/animation/animator.h"
#include "engine/core/settings.h"
#include "game/account/experience_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/basics/widgets/string_util.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_state_affectors.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/heal_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/cooltime_processor.h"
#include "game/battle/dummy_finder.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/floating_damage_text_root_canvas.h"
#include "game/battle/idle_animator.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/quest_battle.h"
#include "game/battle/skill_processor.h"

void ActionController::OnCreated() {
    actor = Get<Actor>();
    animator = object().GetInChildren<Animator>();
    // Without an animator mecanimState stays unset, and both PlayActionBy methods then answer
    // false instead of reaching PlayAction.
    if (!animator) return;
    mecanimState = animator->object().GetOrAdd<MecanimState>();
    idleAnimator = animator->object().GetOrAdd<IdleAnimator>();
}

// ---- What the actor can do

void ActionController::InitializeActionPlayInfo(const std::string& actorId) {
    skillProcessor = Get<SkillProcessor>();
    cooltimeProcessor = object().GetOrAdd<CooltimeProcessor>();
    _listActionInfo.clear();
    // This pointer leads into _listActionInfo, so it must be dropped whenever the list is rebuilt.
    _lastCurrentActionInfo = nullptr;
    _lastCurrentStateFullPathHash = 0;

    const TableDataManager& tables = TableDataManager::instance();
    for (const ActionTableData& row : tables.actionTable.dataArray)
        if (row.actorId == actorId) _listActionInfo.push_back(CreateActionInfo(row));

    const char* defaultId = tables.FindActorTableData(actorId)     ? "DefaultPlayer"
                            : tables.FindMonsterTableData(actorId) ? "DefaultMonster"
                                                                   : "";
    // These four fall back to a shared default row, but only where the actor has no row of that
    // name, so its own rows win.
    for (const char* actionName : {"Idle", "Move", "Die", "Attack"}) {
        if (GetActionInfoByName(actionName)) continue;
        if (const ActionTableData* row = tables.FindActionTableData(defaultId, actionName))
            _listActionInfo.push_back(CreateActionInfo(*row));
    }
}

ActionInfo ActionController::CreateActionInfo(const ActionTableData& row) const {
    ActionInfo info;
    info.actionName = row.actionName;
    info.listAllowingState = StringUtil::SplitIntList(row.listAllowingState);
    info.listNotAllowingState = StringUtil::SplitIntList(row.listNotAllowingState);
    info.actionNameHash = AnimatorHash(row.mecanimName);
    // Without a control row both types stay None, and the action is then meant to be found by its
    // name.
    if (const ControlTableData* control = TableDataManager::instance().FindControlTableData(row.controlId)) {
        info.controllerType = eControllerType(control->controlType);
        info.inputType = eInputType(control->inputType);
    }
    info.fadeDuration = row.fadeDuration;
    info.skillId = row.skillId;
    info.actionCooltime = row.actionCooltime;
    return info;
}

const ActionInfo* ActionController::GetActionInfoByName(const std::string& actionName) const {
    for (const ActionInfo& info : _listActionInfo)
        if (info.actionName == actionName) return &info;
    return nullptr;
}

const ActionInfo* ActionController::GetActionInfoByControllerType(eControllerType controllerType) const {
    for (const ActionInfo& info : _listActionInfo)
        if (info.controllerType == controllerType) return &info;
    return nullptr;
}

// Finds the action whose hash is that of the running state and remembers the last match, so the
// list is searched only after a state change. The result is null when the state belongs to no
// listed action, which can happen after an affector or a skill has put another hash in place of
// the action's own.
const ActionInfo* ActionController::GetCurrentActionInfo() {
    const int hash = animator ? animator->GetCurrentStateInfo().fullPathHash : 0;
    if (_lastCurrentActionInfo && hash == _lastCurrentStateFullPathHash) return _lastCurrentActionInfo;
    for (const ActionInfo& info : _listActionInfo)
        if (info.actionNameHash == hash) {
            _lastCurrentStateFullPathHash = hash;
            return _lastCurrentActionInfo = &info;
        }
    return nullptr;
}

// The level is 0 when there is no skill processor, no known current action, no skill on that
// action, or no such skill in the processor.
int ActionController::GetCurrentSkillLevelByCurrentAction() {
    const ActionInfo* action = skillProcessor ? GetCurrentActionInfo() : nullptr;
    const SkillInfo* skill =
        action && !action->skillId.empty() ? skillProcessor->GetSkillInfo(action->skillId) : nullptr;
    return skill ? skill->skillLevel : 0;
}

// ---- Playing

bool ActionController::PlayActionByActionName(const std::string& actionName) {
    const ActionInfo* info = mecanimState ? GetActionInfoByName(actionName) : nullptr;
    return info && PlayAction(*info);
}

// Several actions may share one control. They are tried in list order until one really starts, so
// a refusal by state or cooldown passes the turn to the next.
bool ActionController::PlayActionByControl(eControllerType controllerType, eInputType inputType) {
    if (!mecanimState) return false;
    for (const ActionInfo& info : _listActionInfo)
        if (info.controllerType == controllerType && info.inputType == inputType && PlayAction(info)) return true;
    return false;
}

bool ActionController::CheckMecanimState(const std::vector<int>& listNotAllowingState,
                                         const std::vector<int>& listAllowingState) const {
    // One forbidden state is enough to refuse, whereas the allowing states must all hold at once:
    // with {1, 2} allowed, being in 1 alone is refused. Empty lists refuse nothing.
    for (const int state : listNotAllowingState)
        if (mecanimState->IsState(state)) return false;
    for (const int state : listAllowingState)
        if (!mecanimState->IsState(state)) return false;
    return true;
}

bool ActionController::PlayAction(const ActionInfo& info) {
    const bool attack = info.actionName == "Attack";
    const bool ultimate = info.actionName == "Ultimate";
    // The states are checked before the cooldowns, so the toast appears only for an ultimate that
    // the current state would have let through.
    if (!CheckMecanimState(info.listNotAllowingState, info.listAllowingState)) return false;
    if (attack && cooltimeProcessor->CheckCooltime("Attack")) return false;
    if (ultimate && cooltimeProcessor->CheckCooltime("Ultimate")) {
        BattleToastCanvas::instance().ShowToast(GetString("GameUI_ActionCoolDown"), 2);
        return false;
    }

    const bool cancelled = CancelWaitingAttack(info);
    const ActionInfo* current = attack ? GetCurrentActionInfo() : nullptr;
    const bool again = !cancelled && current && current->actionName == "Attack";
    int stateHash = info.actionNameHash;
    // Affectors may replace the hash first; a skill with a hash of its own replaces it again below
    // and so has the last word.
    ChangeStateByAffectors(info, stateHash);

    const SkillInfo* skill =
        skillProcessor && !info.skillId.empty() ? skillProcessor->GetSkillInfo(info.skillId) : nullptr;
    if (skill) {
        if (cooltimeProcessor->CheckCooltime(info.skillId)) return false;
        if (skill->actionNameHash) stateHash = skill->actionNameHash;
    }
    if (!skill || skill->skillType == eSkillType::Active) {
        // The animator is already fading into this state, so the call is refused before a new
        // cooldown or the hit index is touched. Actions with a fade of 0 skip this test.
        if (info.fadeDuration > 0 && animator->GetNextStateInfo().fullPathHash == stateHash) return false;
        // Three blends are used: 0.01 for an attack straight after an attack, 0.02 after an attack
        // that was broken off, and otherwise the fadeDuration of the row.
        if (again)
            animator->CrossFade(stateHash, 0.01f, 0);
        else
            animator->CrossFade(stateHash, cancelled ? 0.02f : info.fadeDuration);
        // The state is entered by hand, because the animator gets there only in a later frame and
        // another action could start in between.
        if (ultimate) mecanimState->StartState(int(eMecanimState::Ultimate), 0, false, false);
    } else if (skill->skillType == eSkillType::NonAni) {
        // This kind of skill plays no animation, so the ultimate is charged right here, before the
        // skill takes effect.
        if (ultimate) OnUseUltimate();
        skillProcessor->ApplyNonAniSkill(*skill);
    }

    if (attack && actor) {
        cooltimeProcessor->ApplyCooltime("Attack", actor->actorStatus->GetValue(eActorStatus::AttackDelay));
        waitAttackSignal = true;
    }
    if (skill) cooltimeProcessor->ApplyCooltime(info.skillId, skill->cooltime);
    // Keyed by the final hash, after all replacements, so the hit signals of the state really
    // played count from 0.
    _dicHitSignalIndexInfo[stateHash] = 0;
    if (_needDetectPlayAction) detectedPlayAction = true;
    return true;
}

// An attack that is broken off before it has struck costs no time.
bool ActionController::CancelWaitingAttack(const ActionInfo& info) {
    if (!waitAttackSignal || (info.actionName != "Move" && info.actionName != "Idle")) return false;
    Cooltime* cooltime = cooltimeProcessor->GetCooltime("Attack");
    // Once the cooldown has run out there is nothing to give back, and the move counts as an
    // ordinary one.
    if (!cooltime || !cooltime->CheckCooltime()) return false;
    waitAttackSignal = false;
    // With 0 the wait is over, so the next attack passes the cooldown check in PlayAction.
    cooltime->cooltime = 0;
    return true;
}

void ActionController::ChangeStateByAffectors(const ActionInfo& info, int& stateHash) const {
    const AffectorProcessor* affectorProcessor = actor ? actor->affectorProcessor.Get() : nullptr;
    if (!affectorProcessor) return;
    if (info.actionName == "Attack") {
        // The same hash goes through the three checks in turn, so a later one can override an
        // earlier one.
        ChangeAttackStateAffector::CheckChange(*affectorProcessor, stateHash);
        ChangeAttackStateByDistanceAffector::CheckChange(*affectorProcessor, stateHash);
        ChangeAttackStateByTimeAffector::CheckChange(*affectorProcessor, stateHash);
    } else if (info.actionName == "Ultimate") {
        ChangeAttackStateAffector::CheckChangeUltimate(*affectorProcessor, stateHash);
    }
}

int ActionController::OnHitObjectSignal(int fullPathHash) {
    const auto found = _dicHitSignalIndexInfo.find(fullPathHash);
    // The first signal of a play gets 0, the next 1 and so on, until PlayAction sets the count
    // back. A state without an entry gets 0 each time and is not added.
    return found == _dicHitSignalIndexInfo.end() ? 0 : found->second++;
}

void ActionController::EnableDetectPlayAction(bool enable) {
    _needDetectPlayAction = enable;
    // Cleared on switching on as well as off, so a watcher sees only plays that come after this
    // call.
    detectedPlayAction = false;
}

// ---- The ultimate

void ActionController::OnUseUltimate() {
    UseUltimateSp();
    const ActionInfo* ultimate = GetActionInfoByName("Ultimate");
    if (ultimate && ultimate->actionCooltime > 0) {
        // A copy, since affectors may change the cooldown for this one use while the value in the
        // list stays as the table gave it.
        float cooltime = ultimate->actionCooltime;
        ChangeAttackStateAffector::CheckUltimateCooltime(*actor->affectorProcessor, cooltime);
        cooltimeProcessor->ApplyCooltime("Ultimate", cooltime);
    }
    if (BattleInstanceManager::instance().experienceActor)
        ExperienceData::instance().OnUseUltimateSkill(actor->actorId);
    ReportForQuests(QuestData::eQuestClearType::Ultimate);
    CallAffectorValueAffector::OnEvent(*actor->affectorProcessor, CallAffectorValueAffector::OnUltimate);
}

void ActionController::UseUltimateSp() {
    const auto showPayback = [this] {
        constexpr int kTimesUntilKnown = 3;  // then the ring of its button says enough
        if (!Settings::CountUpTo(kTimesUntilKnown, "_ToldPaybackSp")) return;
        FloatingDamageTextRootCanvas::instance().ShowText(eFloatingDamageType::PaybackSp, *actor);
    };
    // A full payback ends the matter here: the text may be shown, and no SP is taken.
    if (PaybackSpFullAffector::OnUseUltimateSp(*actor->affectorProcessor)) return showPayback();
    float cost = actor->actorStatus->GetValue(eActorStatus::MaxSp);
    if (const float rate = PaybackSpAffector::GetValue(*actor->affectorProcessor); rate != 0) {
        showPayback();
        // With MaxSp 100 and a rate of 0.3 the cost is 100 * (1 - 0.3) = 70, so AddSP receives
        // -70.
        cost *= 1 - rate;
    }
    actor->actorStatus->AddSP(-cost);
}

// ---- The model

void ActionController::OnChangedAttackSpeedAddRatio(float attackSpeedAddRatio) {
    static constexpr int s_attackAniSpeedRatioHash = AnimatorHash("AttackAniSpeedRatio");
    // The row is looked up once, so actorId must be final by the first call. An aniAdjust of 0
    // counts as 0.3333: a ratio of 0.6 then gives a speed of about 1.2. Without a row the value
    // stays 0 and the speed stays 1.
    if (!_cachedAniSpeedRatioAdjust) {
        _cachedAniSpeedRatioAdjust = true;
        if (const ActorTableData* row = TableDataManager::instance().FindActorTableData(actor->actorId))
            _cachedAniSpeedRatioAdjustValue = row->aniAdjust == 0 ? 0.3333f : row->aniAdjust;
    }
    attackAniSpeedRatio = 1 + _cachedAniSpeedRatioAdjustValue * attackSpeedAddRatio;
    if (animator) animator->SetFloat(s_attackAniSpeedRatioHash, attackAniSpeedRatio);
}

DummyFinder& ActionController::dummyFinder() {
    // Added on first use and kept. The animator is used unchecked here and in
    // cachedAnimatorTransform, so neither may be called on an actor without one.
    if (!_dummyFinder) _dummyFinder = animator->object().GetOrAdd<DummyFinder>();
    return *_dummyFinder;
}

Transform& ActionController::cachedAnimatorTransform() {
    return animator->transform();
}
