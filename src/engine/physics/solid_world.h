#pragma once
#include <cstddef>
#include <vector>

class Body;
class Collider;
class Touches;

/// Solves what is solid: walls, characters that push each other, things that tumble.
class SolidWorld {
public:
    /// A solid collider came, went, or was moved by somebody else than the solver.
    static void Add(Collider& collider);
    static void Remove(Collider& collider);
    static void Follow(Collider& collider);

    /// One step: moves the bodies' transforms and notes who touched whom.
    static void Step(float seconds, Touches& touches);

    /// All that are switched on, of every kind.
    static std::vector<Body*>& bodies();

private:
    struct Solver;
    static Solver& solver();
    static void TakePush(Body& body, float seconds);
};
