#pragma once
#include <vector>

#include "engine/animation/part_follower.h"

class Fields;

/// Legs of a creature that walk by themselves: a foot stays where it stands until the body has left it too far behind.
///
/// Sits on the object of the figure. The parts are called thigh1, shin1, foot1 and so on: tubes that go upwards from
/// (0, 0, 0), placed at hip and knee, and the place of the foot on the ground. Clips may lift the feet.
class CrabLegs final : public PartFollower {
public:
    static void Describe(Fields& fields);

    float step = 0.2f;   // metres that a foot may lag behind
    float lift = 0.2f;   // metres up while it steps
    float time = 0.12f;  // seconds in the air

    void OnCreated() override;
    void CopyFrom(const CrabLegs& other, const CloneMap& map);

protected:
    void Follow(float delta, bool placed) override;

private:
    struct Leg {
        Ref<SceneObject> thigh, shin, foot;
        float thighLength = 0, shinLength = 0;  // of a figure whose scale is 1
        Vec3 home{0};                           // of the foot, seen from the figure

        Vec3 now{0}, from{0};
        float air = 1;  // 0 to 1 while it steps
    };

    void ChooseSteps(const Vec3& velocity);
    void Move(Leg& leg, const Vec3& velocity, float delta) const;
    float Shrunk() const;
    float Scale() const;
    void Bend(const Leg& leg) const;

    Ref<SceneObject> _root;
    std::vector<Leg> _legs;  // every second one belongs to the same group
    Vec3 _position{0};
    Vec3 _velocity{0};
};
