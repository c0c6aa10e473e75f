#pragma once
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/component.h"

class ActionController;
class Animator;

enum class eMecanimState { Idle = 1, Move, Attack, Attacked, Ultimate, DontDie, Jump };

/// What an actor is doing right now, as its animations declare it. Pruned when the animator changes state.
class MecanimState final : public Component {
public:
    bool IsState(eMecanimState state) const { return IsState(int(state)); }
    bool IsState(int stateID) const;
    void StartState(int stateID, int fullPathHash, bool loop, bool ignoreUseUltimate);
    void EndState(int stateID, int fullPathHash);

    void OnEnabled() override;
    void OnStart() override;
    void OnLateUpdate() override;

private:
    struct StateInfo {
        int fullPathHash = 0;
        int stateID = 0;
    };

    Ref<Animator> _animator;
    Ref<ActionController> _actionController;
    std::vector<StateInfo> _listStateInfo;
    int _lastFullPathHash = 0;
};
