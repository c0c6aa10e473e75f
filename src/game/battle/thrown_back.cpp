/*
 * Pushes struck monsters away from the striker with impulses that fade from step to step. Throw
 * works out a way in metres, limits it and keeps the velocity it needs in one Flight for each foe;
 * LeaveAlone puts a zero there instead, which blocks throws until the next step. OnPhysicsStep
 * first drops the flights that are over, then pushes the rest and slows them. CanBeThrown is asked
 * at the blow and again at each step, so a throw ends early if its foe dies, attacks or is held.
 */
#include "game/battle/thrown_back.h"

#include <algorithm>
#include <cmath>

#include "engine/core/game_time.h"
#include "engine/navigation/navigation.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/defence_affectors.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/path_finder_controller.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"

namespace {

// The velocity falls as exp(-11 t), so over time it adds up to its first value divided by 11.
// After 0.25 s, exp(-2.75), about 0.06, is still to come.
constexpr float kSlowsDown = 11;  // a second: after a quarter of one nearly all of the way is done

/// It stands or walks on its own feet.
bool CanBeThrown(const MonsterActor& foe) {
    const MecanimState& state = *foe.actionController->mecanimState;
    const AffectorProcessor& affectors = *foe.affectorProcessor;
    // The body is tested for null before it is asked anything, and OnPhysicsStep relies on this
    // when it uses the body unchecked.
    return !foe.actorStatus->IsDie() && foe.GetRigidbody() && foe.GetRigidbody()->detectCollisions() &&
           foe.GetCollider()->enabled() && foe.pathFinderController->speed() > 0 &&
           !state.IsState(eMecanimState::Attack) && !state.IsState(eMecanimState::Jump) &&
           !affectors.IsContinuousAffectorType(eAffectorType::Rush) &&
           !affectors.IsContinuousAffectorType(eAffectorType::CannotMove) &&
           !affectors.IsContinuousAffectorType(eAffectorType::CannotAction) && !StandFastAffector::Stands(affectors);
}

/// Whoever strikes at arm's length needn't run after those whom he has struck.
float RoomWithinReach(const MonsterActor& foe, const Actor& striker) {
    // With a reach of 2 m and a foe 1.5 m away, 0.85 * 2 - 1.5 leaves 0.2 m. Beyond 1.7 m the room
    // is negative and Throw does nothing.
    constexpr float kOfReach = 0.85f, kAnywhere = 9;
    const auto* mind = striker.Get<PlayerAI>();
    const float reach = mind && mind->currentAttackRange() > 0 ? mind->currentAttackRange() : kAnywhere;
    return kOfReach * reach - Length(Flat(foe.transform().position() - striker.transform().position()));
}

}  // namespace

void ThrownBack::Throw(MonsterActor& foe, const Actor& striker, float share) {
    constexpr float kLeast = 0.45f, kOfShare = 0.9f, kMost = 1.2f, kOfLarge = 0.4f, kFelt = 0.1f;  // metres
    constexpr float kOnGround = 0.3f;
    if (foe.bossMonster || !CanBeThrown(foe)) return;
    // A share of 0.2 gives 0.45 + 0.18 = 0.63 m; a share of 1 would give 1.35 and is cut to 1.2,
    // or 0.48 for a large foe.
    const float far = std::min(kLeast + kOfShare * share, kMost) * (foe.monsterAI->isLarge() ? kOfLarge : 1);
    const float way = std::min(far, RoomWithinReach(foe, striker));
    const Vec3 from = Flat(foe.transform().position());
    const Vec3 away = Normalize(from - Flat(striker.transform().position()));
    const NavigationAgent* agent = foe.pathFinderController->agent();
    Vec3 ground;
    // A foe on the very spot of the striker has no direction to go. The place where it would end
    // must have ground within 0.3 m, which is asked only if there is a mesh for its kind of agent.
    if (way < kFelt || away == Vec3(0) ||
        (agent && Navigation::HasMesh(agent->agentTypeId) &&
         !Navigation::SamplePosition(from + away * way, kOnGround, agent->agentTypeId, ground)))
        return;
    // Undoes the decay: to cover 0.63 m it has to start at 6.93 m/s.
    const Vec3 velocity = away * (way * kSlowsDown);
    // A flight at zero comes from LeaveAlone and stays at zero, however hard the blow is.
    Flight* flight = Find(foe);
    if (!flight)
        _flights.push_back({foe, velocity});
    else if (flight->velocity != Vec3(0) && Length(velocity) > Length(flight->velocity))
        flight->velocity = velocity;  // a hail throws nobody further than its hardest blow
}

// Works before or after Throw within a step: it stops a flight that is there, and its zero makes
// Throw pass over this foe until OnPhysicsStep erases the entry.
void ThrownBack::LeaveAlone(MonsterActor& foe) {
    if (Flight* flight = Find(foe))
        flight->velocity = Vec3(0);
    else
        _flights.push_back({foe, Vec3(0)});
}

// The pointer leads into the vector, so it is good only until the next push_back or erase.
ThrownBack::Flight* ThrownBack::Find(const MonsterActor& foe) {
    const auto found = std::ranges::find(_flights, &foe, [](const Flight& one) { return one.foe.Get(); });
    return found == _flights.end() ? nullptr : &*found;
}

void ThrownBack::OnPhysicsStep() {
    constexpr float kStands = 0.2f;  // metres a second
    // Has to come before the loop, which uses foe and body without asking. Entries at zero end
    // here too.
    std::erase_if(_flights, [](const Flight& one) {
        return !one.foe || Length(one.velocity) < kStands || !CanBeThrown(*one.foe);
    });
    for (Flight& one : _flights) {
        Body& body = *one.foe->GetRigidbody();
        // An impulse of velocity times mass changes the speed by that velocity, whatever the foe
        // weighs.
        body.AddImpulse(one.velocity * body.mass());
        one.velocity *= std::exp(-kSlowsDown * Time::kStep);
    }
}
