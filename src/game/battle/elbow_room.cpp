#include "game/battle/elbow_room.h"

#include <algorithm>

#include "engine/navigation/navigation_agent.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/battle/action_controller.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/path_finder_controller.h"
#include "game/battle/road_danger.h"

namespace {

constexpr float kAtHim = 1.4f, kBreath = 3, kTurn = 3, kFarAway = 9;  // metres
/// How much of the push between two of them whoever is behind takes over.
constexpr float kQueues = 0.6f;

}  // namespace

void ElbowRoom::Describe(Fields& fields) {
    fields.AddOptional<&ElbowRoom::room, &ElbowRoom::speed, &ElbowRoom::ringSpeed, &ElbowRoom::backSpeed,
                       &ElbowRoom::strikers, &ElbowRoom::arm, &ElbowRoom::armAtRest, &ElbowRoom::armSpeed>();
}

void ElbowRoom::OnPhysicsStep() {
    _places.clear();
    _hunters.clear();
    _striking = 0;
    float widest = 0;
    const Actor* prey = BattleInstanceManager::instance().targetOfMonster.Get();
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        const Collider* collider = monster ? monster->GetCollider() : nullptr;
        Body* body = monster ? monster->GetRigidbody() : nullptr;
        if (!collider || !body || !body->detectCollisions()) continue;
        // Who hides in the dark cannot be touched, but is there. No wall holds him: he would be pushed off the map.
        if (!collider->enabled() && !OnOffColliderAffector::IsActive(*monster->affectorProcessor)) continue;
        const Vec3 position = monster->transform().position();
        const MecanimState& state = *monster->actionController->mecanimState;
        const bool isFree =
            collider->enabled() && (state.IsState(eMecanimState::Idle) || state.IsState(eMecanimState::Move));
        const float radius = ColliderUtil::GetRadius(collider);
        const float distance = prey ? Length(Flat(position - prey->transform().position())) : 0;
        _places.push_back({{position.x, position.z}, radius, body->mass(), body, isFree, distance});
        Follow(*monster, _places.back());
        KeepAtArmsLength(*monster, _places.back());
        widest = std::max(widest, radius);
    }
    Surround();
    TakeTurns();
    // From left to right, so that each meets only those who can be near.
    std::sort(_places.begin(), _places.end(), [](const Place& a, const Place& b) { return a.point.x < b.point.x; });
    for (auto one = _places.begin(); one != _places.end(); ++one) {
        const float end = one->point.x + one->radius + widest + room;
        for (auto other = one + 1; other != _places.end() && other->point.x < end; ++other)
            if (one->isFree || other->isFree) Part(*one, *other);
    }
    for (const Place& one : _places) {
        Vec2 push = one.out;
        if (one.isFree) push += one.push * (speed / std::max(glm::length(one.push), 1.f)) + one.drift;
        if (push == Vec2(0)) continue;
        one.body->AddImpulse(Vec3(push.x, 0, push.y) * one.mass);
    }
}

void ElbowRoom::Follow(const MonsterActor& monster, Place& place) {
    const MonsterAI* mind = monster.monsterAI.Get();
    const Actor* prey = mind ? mind->targetActor.Get() : nullptr;
    if (!prey || prey != BattleInstanceManager::instance().targetOfMonster || monster.bossMonster || !mind->strikes())
        return;
    const Vec3 way = Flat(monster.transform().position() - prey->transform().position());
    const float distance = Length(way);
    if (!place.isFree) {
        _striking += distance < kTurn && monster.actionController->mecanimState->IsState(eMecanimState::Attack);
        return;
    }
    if (distance < 0.01f || distance > kFarAway ||
        monster.affectorProcessor->IsContinuousAffectorType(eAffectorType::CannotAction))
        return;
    const Vec2 away = Vec2(way.x, way.z) * (mind->pathFinderController->speed() / distance);
    const NavigationAgent* agent = mind->pathFinderController->agent();
    if (!mind->isChasing())
        place.drift = away * (backSpeed * Clamp01(kBreath - distance));
    else if (!agent || !agent->hasPath() || agent->goesStraight())
        _hunters.push_back({std::atan2(way.x, way.z), distance, away, _places.size() - 1});
}

/// Also who is stunned or was thrown there. Only a strike, a rush or a mere touch needs to be closer.
void ElbowRoom::KeepAtArmsLength(const MonsterActor& monster, Place& place) const {
    constexpr float kSoft = 0.4f;
    const Actor* prey = BattleInstanceManager::instance().targetOfMonster.Get();
    if (!prey || monster.bossMonster || !monster.GetCollider()->enabled() || !monster.monsterAI->strikes() ||
        monster.actionController->mecanimState->IsState(eMecanimState::Attack) ||
        monster.affectorProcessor->IsContinuousAffectorType(eAffectorType::Rush))
        return;
    const Vec3 way = Flat(monster.transform().position() - prey->transform().position());
    const float reach = ColliderUtil::GetRadius(prey->GetCollider()) + place.radius +
                        (monster.monsterAI->isChasing() ? arm : armAtRest);
    place.out =
        Vec2(way.x, way.z) / std::max(place.distance, 0.01f) * (armSpeed * Clamp01((reach - place.distance) / kSoft));
}

void ElbowRoom::TakeTurns() {
    constexpr float kEdge = 0.5f;
    std::sort(_hunters.begin(), _hunters.end(),
              [](const Hunter& a, const Hunter& b) { return a.distance < b.distance; });
    for (std::size_t i = std::size_t(std::max(strikers + RoadDanger::MoreStrikers() - _striking, 0));
         i < _hunters.size(); ++i)
        _places[_hunters[i].place].drift += _hunters[i].away * Clamp01((kTurn - _hunters[i].distance) / kEdge);
}

void ElbowRoom::Surround() {
    if (_hunters.size() < 2) return;
    std::sort(_hunters.begin(), _hunters.end(), [](const Hunter& a, const Hunter& b) { return a.angle < b.angle; });
    const std::size_t count = _hunters.size();
    const auto gap = [&](std::size_t i) {
        return _hunters[(i + 1) % count].angle - _hunters[i].angle + (i + 1 == count ? 2 * kPi : 0);
    };
    for (std::size_t i = 0; i < count; ++i) {
        const Hunter& hunter = _hunters[i];
        if (hunter.distance < kAtHim) continue;
        const float after = gap(i), before = gap((i + count - 1) % count);
        const Vec2 aside(hunter.away.y, -hunter.away.x);
        _places[hunter.place].drift = aside * (ringSpeed * std::clamp(after - before, -1.f, 1.f));
    }
}

void ElbowRoom::Part(Place& one, Place& other) const {
    const Vec2 way = one.point - other.point;
    const float reach = one.radius + other.radius + room, squared = glm::dot(way, way);
    if (squared >= reach * reach || squared == 0) return;
    const float distance = std::sqrt(squared);
    const Vec2 push = way / distance * std::min((reach - distance) / room, 1.f);
    const float both = one.mass + other.mass;  // no Puddle pushes a boss
    // Where nobody can step aside whoever is behind gives way, so that they queue.
    const float behind = std::clamp((one.distance - other.distance) / distance, -kQueues, kQueues);
    one.push += push * (2 * other.mass / both * (1 + behind));
    other.push -= push * (2 * one.mass / both * (1 - behind));
}
