#pragma once
#include "engine/animation/part_follower.h"

class Fields;

/// An arm or a leg: a tube from its own place in the template to a point of another part, so that it needs no keys. Its
/// mesh goes upwards from (0, 0, 0).
class Limb final : public PartFollower {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> end;
    Vec3 endPoint{0};  // on the part `end`
    float length = 1;  // of the mesh

protected:
    void Follow(float delta, bool placed) override;
};
