#pragma once
#include "engine/core/component.h"
#include "engine/core/math.h"

class Animator;

/// A part of a model that follows others instead of a clip: cloth, limbs, legs of a crab. They move after everything
/// else in a frame, when all figures have their poses and places.
class PartFollower : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    /// `placed`: for the first time since it was switched on, so nothing may swing yet.
    virtual void Follow(float delta, bool placed) = 0;

    /// Where a part stands, without working out how it lies: it will be laid anew.
    static Vec3 PlaceOf(const Transform& part);
    /// Lays a tube that was modelled upwards from (0, 0, 0), `length` long, between two points of the world. Stretched
    /// it gets thinner.
    static void LayTube(Transform& tube, const Vec3& from, const Vec3& to, float length);

private:
    static void FollowAll();

    Ref<Animator> _animator;  // of the figure: its clock is the one that counts
    int _place = -1;
    bool _placed = true;
};
