#include "game/battle/elbow_room.h"

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"

void ElbowRoom::Describe(Fields& fields) {
    fields.AddOptional<&ElbowRoom::room, &ElbowRoom::speed>();
}

void ElbowRoom::OnPhysicsStep() {
    _places.clear();
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        const Collider* collider = monster ? monster->GetCollider() : nullptr;
        Body* body = monster ? monster->GetRigidbody() : nullptr;
        if (!collider || !collider->enabled() || !body || !body->detectCollisions()) continue;
        const Vec3 position = monster->transform().position();
        const MecanimState& state = *monster->actionController->mecanimState;
        const bool isFree = state.IsState(eMecanimState::Idle) || state.IsState(eMecanimState::Move);
        _places.push_back({{position.x, position.z}, ColliderUtil::GetRadius(collider), body, isFree});
    }
    for (const Place& one : _places) {
        if (!one.isFree) continue;
        const float mass = one.body->mass();
        Vec2 push(0);
        for (const Place& other : _places) {
            const Vec2 way = one.point - other.point;
            const float bodies = one.radius + other.radius, reach = bodies + room;
            const float squared = glm::dot(way, way);
            if (squared >= reach * reach || squared == 0) continue;
            const float distance = std::sqrt(squared);
            const float weight = 2 * other.body->mass() / (mass + other.body->mass());  // no Puddle pushes a boss
            push += way / distance * (weight * std::min((reach - distance) / room, 1.f));
        }
        if (push == Vec2(0)) continue;
        push *= speed / std::max(glm::length(push), 1.f);
        one.body->AddImpulse(Vec3(push.x, 0, push.y) * mass);
    }
}
