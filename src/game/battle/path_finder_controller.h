#pragma once
#include "engine/movement/base_agent_controller.h"

class Actor;
class MonsterAI;

/// Walks a monster where its navigation agent leads; in the Far Flats straight to its goal.
class PathFinderController final : public BaseAgentController {
public:
    static void Describe(Fields& fields);

    /// Seen where he climbs out of the water.
    Ref<SceneObject> splash;
    /// Somebody else animates the monster.
    bool diableAnimate = false;

    bool dontMove() const { return _dontMove; }
    void SetDontMove(bool dontMove);

    void SetSpeed(float speed) override;
    Vec3 CalcDesiredVelocity() override;
    void Animate() override;
    void UpdateRotation() override;

    void OnStart() override;
    void OnEnabled() override;
    void OnUpdate() override;

private:
    void ReturnToGround();
    float Haste() const;

    double _onGroundAt = 0, _looksForGroundAt = 0;
    bool _dontMove = false;
    Ref<Actor> _actor;
    Ref<MonsterAI> _monsterAI;
};
