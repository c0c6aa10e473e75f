/*
 * Spreads the monsters out by giving their bodies small impulses in each physics step. A first
 * pass notes where each one is and what it is doing, and collects as hunters those who walk
 * straight at the prey. Walls, directions and turns then decide how the hunters drift, and a sweep
 * over all neighbours adds the pushes between them. Hunters refer to _places by index, so
 * everything that uses them has to be done before _places is sorted.
 */
#include "game/battle/elbow_room.h"

#include <algorithm>
#include <array>

#include "engine/core/game_time.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "game/battle/action_controller.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/path_finder_controller.h"
#include "game/battle/player_ai.h"
#include "game/battle/seen_shape.h"
#include "game/battle/targeting_processor.h"

namespace {

// Measured from centre to centre, so the radii of both bodies are part of them.
constexpr float kAtHim = 1.4f, kTurn = 3.4f, kTurnOfLarge = 4.4f, kNearOfLarge = 3.5f, kFarAway = 9;  // metres

/// Where somebody of that size waits for his turn, and catches his breath after it.
float Ring(bool isLarge) {
    return isLarge ? kTurnOfLarge : kTurn;
}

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
    _isLargeStriking = false;
    float widest = 0;
    // Without prey all distances are 0 and nobody hunts, so all that remains is that neighbours
    // part.
    const Actor* prey = BattleInstanceManager::instance().targetOfMonster.Get();
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        const Collider* collider = monster ? monster->GetCollider() : nullptr;
        Body* body = monster ? monster->GetRigidbody() : nullptr;
        if (!collider || !body || !body->detectCollisions()) continue;
        // Who hides in the dark cannot be touched, but is there.
        if (!collider->enabled() && !OnOffColliderAffector::IsActive(*monster->affectorProcessor)) continue;
        const Vec3 position = monster->transform().position();
        const MecanimState& state = *monster->actionController->mecanimState;
        // Only who idles or walks takes part in pushes and drifts. Others can still be moved by
        // out.
        const bool isFree = state.IsState(eMecanimState::Idle) || state.IsState(eMecanimState::Move);
        const float radius = ColliderUtil::GetRadius(collider);
        const float distance = prey ? Length(Flat(position - prey->transform().position())) : 0;
        _places.push_back({{position.x, position.z},
                           radius,
                           body->mass(),
                           body,
                           isFree,
                           monster->monsterAI && monster->monsterAI->isLarge(),
                           distance});
        // Has to follow the push_back directly, since Follow takes the last index as that of this
        // monster.
        Follow(*monster, _places.back());
        KeepAtArmsLength(*monster, _places.back());
        // Writes the same field as KeepAtArmsLength, which leaves bosses alone, so neither undoes
        // the other.
        if (monster->bossMonster) StepAside(*monster, _places.back());
        widest = std::max(widest, radius);
    }
    // Comes after Follow, so MakeWay has worked with the directions of an earlier look. Those
    // change slowly enough, as they are kept for a quarter of a second anyway.
    if (prey && !_hunters.empty()) LookForWalls(*prey);
    // Surround sets the drift of a hunter and TakeTurns adds to it. The other way round the
    // waiting ones would lose their push back.
    Surround();
    TakeTurns();
    // From left to right, so that each meets only those who can be near.
    std::sort(_places.begin(), _places.end(), [](const Place& a, const Place& b) { return a.point.x < b.point.x; });
    for (auto one = _places.begin(); one != _places.end(); ++one) {
        // The furthest x at which even the widest neighbour could be in reach. With a radius of
        // 0.5, a widest of 0.5 and 1.05 m of room that is 2.05 m to the right.
        const float end = one->point.x + one->radius + widest + Apart(one->radius + widest);
        // Two who are both busy would not take the push, so the pair is skipped.
        for (auto other = one + 1; other != _places.end() && other->point.x < end; ++other)
            if (one->isFree || other->isFree) Part(*one, *other);
    }
    for (const Place& one : _places) {
        Vec2 push = one.out;
        // The sum of pushes is cut to a length of 1 before it is turned into speed: 0.5 gives 1.1
        // metres a second, and 3 gives 2.2, not 6.6. So a dense crowd doesn't burst apart. The
        // drift is added uncut.
        if (one.isFree) push += one.push * (speed / std::max(glm::length(one.push), 1.f)) + one.drift;
        if (push == Vec2(0)) continue;
        // Times the mass, so that light and heavy ones gain the same speed.
        one.body->AddImpulse(Vec3(push.x, 0, push.y) * one.mass);
    }
}

// Sorts a monster into one of three: it takes up a turn, it goes back, or it is a hunter that
// waits for Surround and TakeTurns. Bosses, and those who are after somebody else, are none of
// these.
void ElbowRoom::Follow(const MonsterActor& monster, Place& place) {
    const MonsterAI* mind = monster.monsterAI.Get();
    const Actor* prey = mind ? mind->targetActor.Get() : nullptr;
    if (!prey || prey != BattleInstanceManager::instance().targetOfMonster || monster.bossMonster) return;
    const Vec3 way = Flat(monster.transform().position() - prey->transform().position());
    const float distance = Length(way);
    if (!place.isFree) {
        if (distance > Ring(place.isLarge) || !monster.actionController->mecanimState->IsState(eMecanimState::Attack))
            return;
        _striking += place.isLarge ? 2 : 1;
        _isLargeStriking |= place.isLarge;
        return;
    }
    // The lower limit also guards the division by distance below.
    if (distance < 0.01f || distance > kFarAway ||
        monster.affectorProcessor->IsContinuousAffectorType(eAffectorType::CannotAction))
        return;
    if (monster.isBiting()) return void(++_striking);
    // Points from the prey to the monster, and is as long as the monster's own speed.
    const Vec2 away = Vec2(way.x, way.z) * (mind->pathFinderController->speed() / distance);
    const NavigationAgent* agent = mind->pathFinderController->agent();
    if (!mind->isChasing()) {
        if (!mind->strikes() && !monster.HasJustTouched()) return;  // it touches whom it meets on its way
        // The speed fades over the last metre before the ring. With a ring of 3.4 m, one at 2 m
        // goes back at 1.2 times its own speed, at 3 m at 0.48 times, and at 3.4 m it stops.
        place.drift = away * (backSpeed * Clamp01(Ring(place.isLarge) - distance)) + MakeWay(away);
        _isLargeStriking |= place.isLarge && distance < kNearOfLarge;  // the next one waits until it has made room
    } else if (monster.HasJustTouched()) {
        // It is still chasing, so one share of its speed goes to making up for its own steps
        // towards him, and backSpeed is what remains.
        place.drift = away * ((1 + backSpeed) * Clamp01(Ring(place.isLarge) - distance));
    } else if (!agent || !agent->hasPath() || agent->goesStraight()) {
        _hunters.push_back({std::atan2(way.x, way.z), distance, away, _places.size() - 1});
    }
}

/// Also who is stunned or was thrown there. Only a strike, a rush or a mere touch needs to be closer.
void ElbowRoom::KeepAtArmsLength(const MonsterActor& monster, Place& place) const {
    // The push is full until 0.4 m before the reach and fades from there. With a reach of 1.4 m it
    // is 4 metres a second up to 1 m, 2 at 1.2 m and none at 1.4 m.
    constexpr float kSoft = 0.4f;
    const Actor* prey = BattleInstanceManager::instance().targetOfMonster.Get();
    if (!prey || monster.bossMonster || !monster.GetCollider()->enabled() || !monster.monsterAI->strikes() ||
        monster.actionController->mecanimState->IsState(eMecanimState::Attack) ||
        monster.affectorProcessor->IsContinuousAffectorType(eAffectorType::Rush))
        return;
    const Vec3 way = Flat(monster.transform().position() - prey->transform().position());
    const float reach = ColliderUtil::GetRadius(prey->GetCollider()) + place.radius +
                        (monster.monsterAI->isChasing() ? arm : armAtRest);
    // The lower limit avoids a division by zero. Exactly on the same point way is zero too, and
    // there is no push.
    place.out =
        Vec2(way.x, way.z) / std::max(place.distance, 0.01f) * (armSpeed * Clamp01((reach - place.distance) / kSoft));
}

/// What he threw himself upon, or whom he came close to: both are seen as two before he goes on. Whoever has to
/// come near to strike still reaches him.
void ElbowRoom::StepAside(const MonsterActor& boss, Place& place) const {
    constexpr float kSoft = 0.4f, kOfRange = 0.85f;
    const Actor* prey = BattleInstanceManager::instance().targetOfMonster.Get();
    const SeenShape* shape = boss.Get<SeenShape>();
    if (!prey || !shape || !place.isFree || boss.monsterAI->targetActor != prey ||
        boss.affectorProcessor->IsContinuousAffectorType(eAffectorType::CannotAction) ||
        boss.affectorProcessor->IsContinuousAffectorType(eAffectorType::Rush))
        return;
    const auto* mind = prey->Get<PlayerAI>();
    const float range = mind ? mind->currentAttackRange() : 0;
    // Asks how the hero would get out of the shape and moves the boss the opposite way. The search
    // is limited by the hero's range, so that the boss doesn't back out of it; without a known
    // range the limit is wide.
    const Vec3 out =
        shape->WayOut(prey->transform().position(), range > 0 ? place.radius + kOfRange * range : kFarAway);
    const float distance = Length(out);
    if (distance > 0) place.out = -Vec2(out.x, out.z) / distance * (bossSpeed * Clamp01(distance / kSoft));
}

// Hands out the turns that are left, the nearest first. With two strikers and one striking, the
// nearest small one may come and the others are held at their ring.
void ElbowRoom::TakeTurns() {
    constexpr float kEdge = 0.5f;
    // Hunters may change their order here, because each one carries the index of its place.
    std::sort(_hunters.begin(), _hunters.end(),
              [](const Hunter& a, const Hunter& b) { return a.distance < b.distance; });
    int turns = strikers - _striking;
    for (const Hunter& hunter : _hunters) {
        Place& place = _places[hunter.place];
        if (turns > 0 && !(place.isLarge && _isLargeStriking)) {
            // A large one may take the last single turn and bring the count to -1, which closes it
            // for the rest just as 0 does.
            turns -= place.isLarge ? 2 : 1;
            _isLargeStriking |= place.isLarge;
        } else {
            // Cancels its own steps towards him, so that it comes to a stand near the ring: with a
            // ring of 3.4 m nothing at 3.4, half at 3.15 and all of its speed from 2.9 inwards.
            // Added, so that it can still move sideways.
            place.drift += hunter.away * Clamp01((Ring(place.isLarge) - hunter.distance) / kEdge);
        }
    }
}

/// Every direction that a wall or water closes near him, and the middle of those that are left.
void ElbowRoom::LookForWalls(const Actor& prey) {
    // Casts a thick ray every 30 degrees, but not in each step, since that is costly. Between two
    // looks the old directions stay in use.
    constexpr int kDirections = 12;
    constexpr float kEvery = 0.25f, kNear = 3, kWidth = 0.3f, kStep = 2 * kPi / kDirections;
    static std::array<RayHit, 16> s_hits;
    _lookAgain -= Time::delta();
    if (_lookAgain > 0) return;
    _lookAgain = kEvery;
    _keptFree.clear();
    const Vec3 eye = Flat(prey.transform().position()) + kUp;
    Vec2 open(0);
    for (int i = 0; i < kDirections; ++i) {
        // From -180 to 150 degrees, the same range that atan2 gives for hunters, so both can be
        // sorted together.
        const float angle = kStep * float(i) - kPi;
        const Vec3 way(std::sin(angle), 0, std::cos(angle));
        if (TargetingProcessor::CheckWall(eye, eye + way * kNear, kWidth) ||
            Physics::SphereCast(eye, kWidth, way, kNear, Layers::Mask("Brink"), s_hits) > 0)
            _keptFree.push_back(angle);
        else
            open += Vec2(way.x, way.z);
    }
    // The sum of the open directions points to their middle: if 30 and 60 degrees are open, that
    // is 45. It goes in last, because MakeWay takes it from the back.
    if (!_keptFree.empty() && open != Vec2(0)) _keptFree.push_back(std::atan2(open.x, open.y));
}

/// Aside for who stands where he would leave a corner.
Vec2 ElbowRoom::MakeWay(const Vec2& away) const {
    constexpr float kWide = 30 * kDegrees;
    if (_keptFree.empty()) return Vec2(0);
    // The remainder brings the difference into half a turn either way, so 170 and -170 degrees are
    // 20 apart, not 340.
    const float aside = std::remainder(std::atan2(away.x, away.y) - _keptFree.back(), 2 * kPi);
    // A quarter turn of away, to the side on which he already stands, so he leaves the way out by
    // the nearer edge.
    return std::abs(aside) < kWide ? Vec2(away.y, -away.x) * std::copysign(ringSpeed, aside) : Vec2(0);
}

// Moves each hunter sideways towards the middle between its two neighbours in direction. Kept
// directions count as neighbours, so hunters drift away from walls and from the way out as well.
void ElbowRoom::Surround() {
    if (_hunters.size() + _keptFree.size() < 2) return;
    _taken = _keptFree;
    for (const Hunter& hunter : _hunters) _taken.push_back(hunter.angle);
    std::sort(_taken.begin(), _taken.end());
    for (const Hunter& hunter : _hunters) {
        // So close to him there is no more circling.
        if (hunter.distance < kAtHim) continue;
        // The hunter's own angle is in the list, so this finds it and both neighbours lie beside
        // it.
        const auto own = std::lower_bound(_taken.begin(), _taken.end(), hunter.angle);
        // The circle closes here: the first one's neighbour is the last one, a full turn lower.
        const float before = own == _taken.begin() ? _taken.back() - 2 * kPi : own[-1];
        const float after = own + 1 == _taken.end() ? _taken.front() + 2 * kPi : own[1];
        const Vec2 aside(hunter.away.y, -hunter.away.x);
        // Where there is little room they hurry to their places.
        const float width = _keptFree.empty() ? 1 : std::clamp(after - before, 0.2f, 1.f);
        // Zero in the middle, and its sign tells the side. Between neighbours at 0 and 90 degrees,
        // one at 30 has 30 degrees more room above than below, so it moves up with 0.52 of its
        // ringSpeed.
        _places[hunter.place].drift =
            aside * (ringSpeed * std::clamp((after + before - 2 * hunter.angle) / width, -1.f, 1.f));
    }
}

/// Between large ones their own width.
float ElbowRoom::Apart(float radii) const {
    return std::max(room, radii);
}

void ElbowRoom::Part(Place& one, Place& other) const {
    const Vec2 way = one.point - other.point;
    const float width = Apart(one.radius + other.radius);
    const float reach = one.radius + other.radius + width, squared = glm::dot(way, way);
    // Two on exactly the same point have no direction to part in, and the division below would
    // fail.
    if (squared >= reach * reach || squared == 0) return;
    const float distance = std::sqrt(squared);
    // Grows from 0 at the edge of the reach to 1 where the bodies touch.
    const Vec2 push = way / distance * std::min((reach - distance) / width, 1.f);
    const float both = one.mass + other.mass;  // no Puddle pushes a boss
    // Where nobody can step aside whoever is behind gives way, so that they queue.
    const float behind = std::clamp((one.distance - other.distance) / distance, -kQueues, kQueues);
    // Equal masses get a share of 1 each; with masses of 1 and 9 the light one gets 1.8 and the
    // heavy one 0.2. If one stands right behind the other, it takes 1.6 and the front one 0.4.
    one.push += push * (2 * other.mass / both * (1 + behind));
    other.push -= push * (2 * one.mass / both * (1 - behind));
}
