#pragma once
#include <vector>

#include "game/attacks/patterns/timed_generator.h"

class MonsterActor;

// Hits that appear at places, one after the other. Most go on after their attacker has stopped or died.

/// Around this, a third of the circle apart.
class TripleAreaGenerator final : public TimedGenerator {
public:
    static void Describe(Fields& fields);
    float distance = 0;

private:
    eMinds minds() const override { return eMinds::Nothing; }
    void Start() override;
    int Fire() override;

    float _startAngleY = 0;
};

/// A row that marches forward, as far as the ground goes.
class ForwardAreaGenerator final : public TimedGenerator {
public:
    static void Describe(Fields& fields);
    float betweenDistance = 0;
    float startDelay = 0;

private:
    eMinds minds() const override { return eMinds::Nothing; }
    void Start() override;
    int Fire() override;
};

/// From here in any direction.
class RandomForwardAreaGenerator final : public TimedGenerator {
public:
    static void Describe(Fields& fields);
    bool firstGenForward = false;

private:
    eMinds minds() const override { return eMinds::Nothing; }
    int Fire() override;
};

/// At each foe within `reach`, the nearest first. Whoever appears meanwhile comes last.
class EachFoeGenerator final : public TimedGenerator {
public:
    static void Describe(Fields& fields);
    float reach = 10;

private:
    eMinds minds() const override { return eMinds::Nothing; }
    void Start() override;
    int Fire() override;

    std::vector<Ref<MonsterActor>> _struck;
};

/// Anywhere on the map, except where the player stands.
class RandomPositionGenerator final : public TimedGenerator {
public:
    static void Describe(Fields& fields);
    bool useRandomWorldAxisDirection = false;
    bool useRandomWorldDiagonalDirection = false;
    /// Another one to the back of each.
    bool addOppositeSideDirection = false;

private:
    eMinds minds() const override { return eMinds::Animation; }
    int Fire() override;
    Vec3 GetRandomPosition() const;
};
