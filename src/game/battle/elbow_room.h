#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class Actor;
class Body;
class MonsterActor;

/// Monsters leave others more room than bodies need, so that a crowd around the player stays one by one and never looks
/// like a single heap. Those who are after somebody come at him from all sides, a few at a time: the others wait around
/// him until one has struck, and nobody stands in him who doesn't strike. So does a flock that only touches: whoever
/// has bitten goes back. A boss steps aside between two strikes until all that is seen of him is beside the player. A
/// large one counts as two, only one of them comes at a time, and the others wait where they hide nobody. Between him
/// and a wall nobody waits, and a way out of it stays free. It is a gentle push, and whoever attacks or sleeps stays
/// where he is.
class ElbowRoom final : public Component {
public:
    static void Describe(Fields& fields);

    float room = 1.05f;  // metres between two bodies
    float speed = 2.2f;  // metres a second where they touch
    /// Shares of their own speed: around whom they are after, and away from him while they draw breath.
    float ringSpeed = 0.9f;
    float backSpeed = 1.2f;
    int strikers = 2;        // who come close to him at a time
    float arm = 0.5f;        // metres between his body and those who come to strike
    float armAtRest = 0.9f;  // and those who have struck or wait
    float armSpeed = 4;      // metres a second where they touch
    float bossSpeed = 3.2f;  // of a boss who makes room between two strikes

    void OnPhysicsStep() override;

private:
    struct Place {
        Vec2 point;
        float radius;
        float mass;
        Body* body;
        bool isFree;
        bool isLarge;
        float distance;  // to whom all are after
        Vec2 push{0};
        Vec2 drift{0};
        Vec2 out{0};  // out of whom all are after
    };
    void Part(Place& one, Place& other) const;
    float Apart(float radii) const;
    void Follow(const MonsterActor& monster, Place& place);
    void KeepAtArmsLength(const MonsterActor& monster, Place& place) const;
    void StepAside(const MonsterActor& boss, Place& place) const;
    void TakeTurns();
    void Surround();
    void LookForWalls(const Actor& prey);
    Vec2 MakeWay(const Vec2& away) const;

    /// Somebody on his way to whom all of them are after, seen from there.
    struct Hunter {
        float angle;
        float distance;
        Vec2 away;  // as fast as it can
        std::size_t place;
    };

    std::vector<Place> _places;
    std::vector<Hunter> _hunters;
    int _striking = 0;
    bool _isLargeStriking = false;
    std::vector<float> _keptFree;  // directions from him in which nobody shall wait
    std::vector<float> _taken;     // those, and where somebody is
    float _lookAgain = 0;          // seconds
};
