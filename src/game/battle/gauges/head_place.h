#pragma once
#include "engine/core/math.h"
#include "engine/core/ref.h"

class Actor;
class SceneObject;
class Transform;

/// The place over somebody's head where gauges and words are shown. For parts of a canvas over the screen, so that they
/// are sharp and nothing hides them.
class HeadPlace {
public:
    void Follow(const Actor& actor);
    /// Each frame, once the camera stands still.
    void Apply(Transform& part) const;
    const Ref<SceneObject>& target() const { return _target; }

private:
    Ref<SceneObject> _target;
    float _targetHeight = 0;
    float _offsetY = 0;
};

/// Where somebody is seen, in pixels. There has to be a camera.
struct FigureOnScreen {
    Vec2 feet, head;

    explicit FigureOnScreen(const Actor& actor);
};
