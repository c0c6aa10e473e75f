#pragma once
#include "engine/movement/base_character_controller.h"

class NavigationAgent;

/// Walks where its navigation agent leads, slower towards the end, and stops at a distance.
class BaseAgentController : public BaseCharacterController {
public:
    static void Describe(Fields& fields);

    bool autoBraking = true;
    float brakingDistance = 2;
    float stoppingDistance = 1;

    /// On the same object, or null.
    NavigationAgent* agent() const;
    void SetSpeed(float speed) override;

    /// 0.1 to 1: how much of its speed it still wants.
    float GetBrakingRatio() const;
    /// The move direction becomes that of the agent; at the stopping distance the path is dropped.
    void SetMoveDirectionByAgent();

    Vec3 CalcDesiredVelocity() override;
    void OnCreated() override;

private:
    mutable Ref<NavigationAgent> _agent;
};
