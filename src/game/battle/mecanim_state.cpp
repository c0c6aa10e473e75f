/*
 * Keeps a list of what an actor's animations say it is doing; several states may hold at once.
 * `StartState` adds an entry, `EndState` takes one away, and `OnLateUpdate` drops those whose
 * animator state has been left. An entry is a state with the path hash it came with, where 0 marks
 * one asked for without an animator state.
 */
#include "game/battle/mecanim_state.h"

#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/core/scene_object.h"
#include "game/battle/action_controller.h"

bool MecanimState::IsState(int stateID) const {
    return std::any_of(_listStateInfo.begin(), _listStateInfo.end(),
                       [=](const StateInfo& info) { return info.stateID == stateID; });
}

void MecanimState::StartState(int stateID, int fullPathHash, bool loop, bool ignoreUseUltimate) {
    // Move goes whatever its hash, and before the check for duplicates, so that a repeated Idle
    // ends it too.
    if (stateID == int(eMecanimState::Idle))
        std::erase_if(_listStateInfo, [](const StateInfo& info) { return info.stateID == int(eMecanimState::Move); });
    for (const StateInfo& info : _listStateInfo)
        if (info.stateID == stateID && info.fullPathHash == fullPathHash) return;
    _listStateInfo.push_back({fullPathHash, stateID});
    // The bare request, with hash 0, isn't reported, and a duplicate has returned above.
    if (stateID != int(eMecanimState::Ultimate) || fullPathHash == 0 || loop || ignoreUseUltimate) return;
    if (!_actionController && object().parent()) _actionController = object().parent()->Get<ActionController>();
    if (_actionController) _actionController->OnUseUltimate();
}

void MecanimState::EndState(int stateID, int fullPathHash) {
    const auto found = std::find_if(_listStateInfo.begin(), _listStateInfo.end(), [=](const StateInfo& info) {
        return info.stateID == stateID && info.fullPathHash == fullPathHash;
    });
    if (found != _listStateInfo.end()) _listStateInfo.erase(found);
}

void MecanimState::OnEnabled() {
    _listStateInfo.clear();
    _lastFullPathHash = 0;
}

void MecanimState::OnStart() {
    _animator = Get<Animator>();
}

// What belongs to a state that is being left is over. An ultimate that was only just asked for (it has no state yet)
// holds until the animator has gone over to another one.
void MecanimState::OnLateUpdate() {
    if (!_animator) return;
    const AnimatorStateInfo next = _animator->GetNextStateInfo();
    const int hash = next.fullPathHash ? next.fullPathHash : _animator->GetCurrentStateInfo().fullPathHash;
    if (hash == 0) return;
    const bool changed = std::exchange(_lastFullPathHash, hash) != hash;
    // When the hash goes from 5 to 7, entries with 5 and with 0 go and those with 7 stay. While it
    // remains 7, those with 0 stay as well.
    std::erase_if(_listStateInfo,
                  [=](const StateInfo& info) { return info.fullPathHash == 0 ? changed : info.fullPathHash != hash; });
}
