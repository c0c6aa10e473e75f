#pragma once
#include <vector>

#include "game/attacks/patterns/burst_generator.h"

// Hits that appear at several places at once.

/// At the attacker's target and at other monsters, drawn by lot.
class MultiTargetAreaGenerator final : public BurstGenerator {
    void Fire() override;
};

/// From one foe to others: a shot for each of the nearest within `reach`. If there are fewer, they share them.
class OtherFoesGenerator final : public BurstGenerator {
public:
    static void Describe(Fields& fields);
    float reach = 5;

private:
    void Fire() override;
};

/// A row across this, along one of its axes.
class WorldAxisParallelGenerator final : public BurstGenerator {
public:
    static void Describe(Fields& fields);
    /// Along x, else along z.
    bool xOrZ = false;
    float betweenDistance = 0.5f;
    /// Up to so many more.
    int randomAdditionalCount = 0;

private:
    void Fire() override;
};

/// At marked places of its own template, with which the hits move. They end when it does.
class ChildTransformGenerator final : public ContinuousHitObjectGeneratorBase {
public:
    static void Describe(Fields& fields);
    std::vector<Ref<SceneObject>> childTransformList;
    /// Goes with its attacker, but does not turn with it.
    bool followParentTransform = false;

    void OnUpdate() override;

private:
    void Start() override;
    bool IsOver();
    void FinalizeHitObject();

    bool _generated = false;
    std::vector<Ref<HitObject>> _listHitObject;
};
