#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class Body;

/// Monsters leave others more room than bodies need, so that a crowd around the player stays one by one and never looks
/// like a single heap. It is a gentle push: who wants to reach the player still gets there, and whoever attacks or
/// sleeps stays where he is.
class ElbowRoom final : public Component {
public:
    static void Describe(Fields& fields);

    float room = 0.6f;   // metres between two bodies
    float speed = 1.5f;  // metres a second where they touch

    void OnPhysicsStep() override;

private:
    struct Place {
        Vec2 point;
        float radius;
        float mass;
        Body* body;
        bool isFree;
        Vec2 push{0};
    };
    void Part(Place& one, Place& other) const;

    std::vector<Place> _places;
};
