/*
 * Drives a Trap by a single age that starts at 0 with each switch-on. From it follow how much is
 * seen, when the Trap is on, and when the object switches itself off. Those switched on are in a
 * static list, through which the static calls reach them.
 */
#include "game/battle/field/node_war_trap.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/battle/field/trap.h"

void NodeWarTrap::Describe(Fields& fields) {
    using T = NodeWarTrap;
    fields.Add<&T::lifeTime, &T::adjustStartDamageDelay, &T::StartDelay, &T::FadeInSpeed, &T::FadeOutSpeed>();
}

bool NodeWarTrap::IsExistInRange(const Vec3& position, float range) {
    return std::any_of(
        s_listInitializedNodeWarTrap.begin(), s_listInitializedNodeWarTrap.end(),
        [&](const NodeWarTrap* trap) { return Length(trap->transform().position() - position) < range; });
}

// Switching one off takes it from the list in OnDisabled, which is what ends this loop.
void NodeWarTrap::DisableAllTrap() {
    while (!s_listInitializedNodeWarTrap.empty()) s_listInitializedNodeWarTrap.back()->object().SetActive(false);
}

void NodeWarTrap::EndAll() {
    // Jumps to the moment of fading out at which as much is seen as now. Gone at 7 with a fade of
    // 2 and half seen, it goes on at age 6; max never makes it younger.
    for (NodeWarTrap* trap : s_listInitializedNodeWarTrap)
        trap->_age = std::max(trap->_age, trap->GoneTime() - trap->FadeOutSpeed * trap->Presence());
}

float NodeWarTrap::Presence() const {
    return std::min(InverseLerp(StartDelay, StartDelay + FadeInSpeed, _age), InverseLerp(GoneTime(), EndTime(), _age));
}

void NodeWarTrap::OnCreated() {
    _trap = Get<Trap>();
    _tint.Collect(object());
}

void NodeWarTrap::OnEnabled() {
    s_listInitializedNodeWarTrap.push_back(this);
    _age = 0;
    _trap->SetEnabled(false);
    _tint.SetAlpha(0);
}

void NodeWarTrap::OnDisabled() {
    std::erase(s_listInitializedNodeWarTrap, this);
}

void NodeWarTrap::OnUpdate() {
    _age += Time::delta();
    if (_age >= GoneTime()) return object().SetActive(false);
    _trap->SetEnabled(_age >= StartTime() && _age < EndTime());
    _tint.SetAlpha(Presence());
}
