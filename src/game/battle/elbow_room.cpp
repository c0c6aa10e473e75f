#include "game/battle/elbow_room.h"

#include <algorithm>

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
    float widest = 0;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        const Collider* collider = monster ? monster->GetCollider() : nullptr;
        Body* body = monster ? monster->GetRigidbody() : nullptr;
        if (!collider || !collider->enabled() || !body || !body->detectCollisions()) continue;
        const Vec3 position = monster->transform().position();
        const MecanimState& state = *monster->actionController->mecanimState;
        const bool isFree = state.IsState(eMecanimState::Idle) || state.IsState(eMecanimState::Move);
        const float radius = ColliderUtil::GetRadius(collider);
        _places.push_back({{position.x, position.z}, radius, body->mass(), body, isFree});
        widest = std::max(widest, radius);
    }
    // From left to right, so that each meets only those who can be near.
    std::sort(_places.begin(), _places.end(), [](const Place& a, const Place& b) { return a.point.x < b.point.x; });
    for (auto one = _places.begin(); one != _places.end(); ++one) {
        const float end = one->point.x + one->radius + widest + room;
        for (auto other = one + 1; other != _places.end() && other->point.x < end; ++other) Part(*one, *other);
    }
    for (const Place& one : _places) {
        if (!one.isFree || one.push == Vec2(0)) continue;
        const Vec2 push = one.push * (speed / std::max(glm::length(one.push), 1.f));
        one.body->AddImpulse(Vec3(push.x, 0, push.y) * one.mass);
    }
}

void ElbowRoom::Part(Place& one, Place& other) const {
    const Vec2 way = one.point - other.point;
    const float reach = one.radius + other.radius + room, squared = glm::dot(way, way);
    if (squared >= reach * reach || squared == 0) return;
    const float distance = std::sqrt(squared);
    const Vec2 push = way / distance * std::min((reach - distance) / room, 1.f);
    const float both = one.mass + other.mass;  // no Puddle pushes a boss
    one.push += push * (2 * other.mass / both);
    other.push -= push * (2 * one.mass / both);
}
