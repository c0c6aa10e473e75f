/*
 * Lets a navigation agent choose the move direction of a character. In each physics step the base
 * class asks for the velocity, which first renews the direction from the agent's path and then
 * scales the result down near the end. The speed is kept here and copied to the agent whenever it
 * is set.
 */
#include "engine/movement/base_agent_controller.h"

#include "engine/core/scene_object.h"
#include "engine/navigation/navigation_agent.h"

void BaseAgentController::Describe(Fields& fields) {
    BaseCharacterController::Describe(fields);
    fields.Add<&BaseAgentController::autoBraking, &BaseAgentController::brakingDistance,
               &BaseAgentController::stoppingDistance>();
}

void BaseAgentController::OnCreated() {
    // The starting speed did not come through SetSpeed, so the agent gets it here.
    if (agent()) agent()->speed = speed();
}

NavigationAgent* BaseAgentController::agent() const {
    if (!_agent) _agent = Get<NavigationAgent>();
    return _agent.Get();
}

void BaseAgentController::SetSpeed(float speed) {
    BaseCharacterController::SetSpeed(speed);
    if (agent()) agent()->speed = speed;
}

float BaseAgentController::GetBrakingRatio() const {
    if (!autoBraking || !agent() || !agent()->hasPath() || brakingDistance <= 0) return 1;
    // With a braking distance of 2 and 0.5 left this is 0.25. The lower bound keeps the walker
    // from creeping ever slower without arriving.
    return std::clamp(agent()->remainingDistance() / brakingDistance, 0.1f, 1.f);
}

void BaseAgentController::SetMoveDirectionByAgent() {
    // Without a path the walker has to stand still instead of keeping its last direction.
    SetMoveDirection(Vec3(0));
    if (!agent() || !agent()->hasPath()) return;
    if (agent()->remainingDistance() > stoppingDistance)
        SetMoveDirection(Normalize(Flat(agent()->desiredVelocity())));
    else
        agent()->ResetPath();
}

Vec3 BaseAgentController::CalcDesiredVelocity() {
    SetMoveDirectionByAgent();
    const Vec3 velocity = BaseCharacterController::CalcDesiredVelocity();
    return autoBraking ? velocity * GetBrakingRatio() : velocity;
}
