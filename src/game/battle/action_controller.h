/*
 * Keeps the actions an actor can play, together with what has to be remembered between a play and
 * its hit signals. InitializeActionPlayInfo fills the list and must come before lookups and plays.
 * The ActionInfo pointers that the getters return lead into this list and are no longer valid once
 * it is filled again.
 */
#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/component.h"

class Actor;
class Animator;
class CooltimeProcessor;
class DummyFinder;
class IdleAnimator;
class MecanimState;
class SkillProcessor;
struct ActionTableData;

enum class eControllerType { None, ScreenController, ActiveSkillSlot1, ActiveSkillSlot2, UltimateSkillSlot };
enum class eInputType { None, Tab, DoubleTab, Hold, Swipe, Press, Release, Pressed, Amount };

/// One thing that an actor can do: an animator state, and when it may start.
struct ActionInfo {
    std::string actionName;
    // The mecanim states that must all be active for the action to start.
    std::vector<int> listAllowingState;
    // Any one of these being active refuses the action.
    std::vector<int> listNotAllowingState;
    int actionNameHash = 0;
    eControllerType controllerType = eControllerType::None;
    eInputType inputType = eInputType::None;
    float fadeDuration = 0;
    std::string skillId;
    float actionCooltime = 0;
};

/// Plays an actor's actions on its animator.
class ActionController final : public Component {
public:
    Ref<Animator> animator;
    Ref<IdleAnimator> idleAnimator;
    Ref<MecanimState> mecanimState;
    Ref<Actor> actor;
    Ref<SkillProcessor> skillProcessor;
    Ref<CooltimeProcessor> cooltimeProcessor;
    /// An attack was played whose first hit signal has not come yet.
    bool waitAttackSignal = false;
    // Set by a successful PlayAction while detection is on; EnableDetectPlayAction clears it.
    bool detectedPlayAction = false;
    float attackAniSpeedRatio = 1;

    void OnCreated() override;
    void InitializeActionPlayInfo(const std::string& actorId);

    const ActionInfo* GetActionInfoByName(const std::string& actionName) const;
    const ActionInfo* GetActionInfoByControllerType(eControllerType controllerType) const;
    bool PlayActionByActionName(const std::string& actionName);
    bool PlayActionByControl(eControllerType controllerType, eInputType inputType);
    // True only when the action got through every check; the states, the cooldowns and a fade
    // already under way can each refuse it.
    bool PlayAction(const ActionInfo& actionInfo);
    bool CheckMecanimState(const std::vector<int>& listNotAllowingState,
                           const std::vector<int>& listAllowingState) const;
    // Not const, because it updates the remembered action and hash.
    const ActionInfo* GetCurrentActionInfo();
    int GetCurrentSkillLevelByCurrentAction();

    /// The index of a hit signal within the running play of its state.
    int OnHitObjectSignal(int fullPathHash);
    void OnUseUltimate();
    void UseUltimateSp();
    void EnableDetectPlayAction(bool enable);
    void OnChangedAttackSpeedAddRatio(float attackSpeedAddRatio);

    DummyFinder& dummyFinder();
    Transform& cachedAnimatorTransform();

private:
    ActionInfo CreateActionInfo(const ActionTableData& row) const;
    bool CancelWaitingAttack(const ActionInfo& info);
    void ChangeStateByAffectors(const ActionInfo& info, int& stateHash) const;

    std::vector<ActionInfo> _listActionInfo;
    bool _needDetectPlayAction = false;
    int _lastCurrentStateFullPathHash = 0;
    const ActionInfo* _lastCurrentActionInfo = nullptr;
    // From the full path hash of a state to the index that its next hit signal will get.
    std::map<int, int> _dicHitSignalIndexInfo;
    // True after the first lookup, even when no row was found, so the table is not searched again.
    bool _cachedAniSpeedRatioAdjust = false;
    float _cachedAniSpeedRatioAdjustValue = 0;
    Ref<DummyFinder> _dummyFinder;
};
