/*
 * Holds a list of corners towards the destination and the index of the one to walk to next.
 * SetDestination, Warp and the physics step start a search when one is due, and the step also
 * moves on to the next corner. Direction and remaining distance are worked out from the object's
 * position at each call, so they stay right when something else moves it.
 */
#include "engine/navigation/navigation_agent.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/navigation/navigation.h"

namespace {

constexpr double kPlanAgain = 0.5;  // others push it off its way
constexpr double kPlanSoon = 0.15;  // and its goal runs
constexpr float kCornerReached = 0.15f;

}  // namespace

void NavigationAgent::Describe(Fields& fields) {
    fields.Add<&NavigationAgent::agentTypeId, &NavigationAgent::speed>();
}

void NavigationAgent::SetDestination(const Vec3& destination) {
    // Has to be measured before the old destination is overwritten.
    const float moved = Length(destination - _destination);
    _destination = destination;
    // A goal that walks on is followed straight for a moment, instead of a search in every frame.
    if (_hasDestination && moved < 1 && Time::now() - _plannedAt < kPlanSoon) {
        // Only a complete path ends at the goal. The end of a partial one is where the mesh stops
        // and must not be moved.
        if (hasPath() && _isComplete) _corners.back() = destination;
        return;
    }
    _hasDestination = true;
    Plan();
}

void NavigationAgent::ResetPath() {
    _hasDestination = false;
    _corners.clear();
}

void NavigationAgent::Warp() {
    if (_hasDestination) Plan();
}

void NavigationAgent::Plan() {
    // Set even if the search finds nothing, so a goal out of reach costs one search in half a
    // second and not one in each step.
    _plannedAt = Time::now();
    _next = 1;  // the first is where it stands
    _isComplete = Navigation::FindPath(transform().position(), _destination, agentTypeId, _corners) == ePath::Complete;
    // With a single corner, index 1 would lie behind the end of the list.
    if (_corners.size() == 1) _next = 0;
}

void NavigationAgent::OnPhysicsStep() {
    if (!_hasDestination) return;
    if (Time::now() - _plannedAt > kPlanAgain) Plan();
    // Stops at the last corner, so the index stays valid while there is a path. Height does not
    // count.
    while (_next + 1 < _corners.size() && Length(Flat(_corners[_next] - transform().position())) < kCornerReached)
        ++_next;
}

Vec3 NavigationAgent::desiredVelocity() const {
    return hasPath() ? Normalize(_corners[_next] - transform().position()) * speed : Vec3(0);
}

float NavigationAgent::remainingDistance() const {
    if (!hasPath()) return 0;
    // The way to the next corner plus the stretches behind it: 3 metres to the corner and 4 from
    // there to the end give 7.
    float distance = Length(Flat(_corners[_next] - transform().position()));
    for (std::size_t i = _next; i + 1 < _corners.size(); ++i) distance += Length(_corners[i + 1] - _corners[i]);
    return distance;
}
