/*
 * Leads a child monster from node to node and back to the first, and keeps a static list of rails
 * so that a map change can switch them off together. OnStart records the start rotation and makes
 * the body kinematic; each later enabling only puts the monster back on the first node and lists
 * the rail again. Without nodes or a monster nothing is set up.
 */
#include "game/battle/rail_monster.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "game/battle/actor_status.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"

std::vector<Ref<RailMonster>> RailMonster::s_listInitializedRail;

void RailMonster::Describe(Fields& fields) {
    fields.Add<&RailMonster::railNodePositionList, &RailMonster::speed>();
}

void RailMonster::OnCreated() {
    _monsterActor = object().GetInChildren<MonsterActor>();
}

void RailMonster::OnStart() {
    _started = true;
    InitializeRail();
}

void RailMonster::OnEnabled() {
    // An enabling ahead of OnStart is skipped: the start rotation is not recorded yet, and OnStart
    // places the monster itself.
    if (_started) ReinitializeRail();
}

void RailMonster::OnDestroyed() {
    std::erase_if(s_listInitializedRail, [](const Ref<RailMonster>& rail) { return !rail; });
}

void RailMonster::InitializeRail() {
    if (railNodePositionList.empty() || !_monsterActor) return;
    _startRotation = _monsterActor->transform().rotation();
    // OnUpdate sets the position itself, so forces must not move the body as well.
    if (Body* body = _monsterActor->GetRigidbody()) body->SetKind(eBodyKind::Kinematic);
    ReinitializeRail();
}

void RailMonster::ReinitializeRail() {
    if (railNodePositionList.empty() || !_monsterActor) return;
    _monsterActor->transform().SetPose(NodePosition(0), _startRotation);
    _monsterActor->object().SetActive(true);
    _currentNodeIndex = 0;
    // A rail comes through here each time it is enabled again, but is listed once.
    if (std::find(s_listInitializedRail.begin(), s_listInitializedRail.end(), this) == s_listInitializedRail.end())
        s_listInitializedRail.push_back(this);
}

void RailMonster::OnPreInstantiateMap() {
    // The exchange empties the static list first and the loop walks the old content, so rails
    // being switched off cannot disturb it.
    for (const Ref<RailMonster>& rail : std::exchange(s_listInitializedRail, {}))
        if (rail) rail->object().SetActive(false);
}

Vec3 RailMonster::NodePosition(int index) const {
    return transform().position() + railNodePositionList[std::size_t(index)];
}

void RailMonster::OnUpdate() {
    constexpr float kArrived = 0.05f;
    const int count = int(railNodePositionList.size());
    if (count < 2 || !_monsterActor || _monsterActor->actorStatus->IsDie()) return;
    Transform& monster = _monsterActor->transform();
    // Wraps round to close the way: with three nodes, node 2 is followed by node 0.
    const int next = (_currentNodeIndex + 1) % count;
    const Vec3 goal = NodePosition(next);
    // Shots miss whoever rolls past: the last one would do so for ever.
    Vec3 position = MoveTowards(monster.position(), goal, speed / _monsterActor->weariness() * Time::delta());
    // Close enough counts as arrived: the monster snaps onto the node, and the next frame heads
    // for the following one.
    if (SquaredLength(goal - position) < kArrived * kArrived) {
        position = goal;
        _currentNodeIndex = next;
    }
    monster.SetPosition(position);
    const MonsterAI* monsterAI = _monsterActor->monsterAI.Get();
    // Turned after the move, so that it faces the target from its new place; without a target it
    // keeps its rotation.
    if (monsterAI && monsterAI->targetActor) monster.LookAt(monsterAI->targetActor->transform().position());
}
