#pragma once
#include "engine/core/math.h"
#include "engine/core/ref.h"

class Fields;
class SceneObject;
struct PointerEvent;

/// Where the camera stands before a stage, counted from the stage.
struct StagePose {
    static void Describe(Fields& fields);

    Vec3 position{0};
    Quat rotation = kNoRotation;
};

/// Takes the camera from the player to a stage beside the map, where a screen shows something, and back again. The
/// lobby makes room meanwhile, and the map's light is off.
class StageCamera final {
public:
    ~StageCamera() {
        if (_entered) s_place = Vec3(0);  // the scene has ended here
    }

    /// With `ground`, a template with a light of its own, whose copy is kept for the next time. The field of view is
    /// vertical, on a screen of 9 by 16. Does nothing when it is there already.
    void Enter(const Ref<SceneObject>& ground, const Vec3& place, const StagePose& pose, float fieldOfView);
    void Leave();
    bool isEntered() const { return _entered; }
    const Ref<SceneObject>& ground() const { return _ground; }

    /// For a fight on the stage: gives the camera back to follow somebody, and takes it again.
    void Release(const Ref<SceneObject>& target);
    void Return(const Ref<SceneObject>& target);

    // How the player was seen before.
    const Vec3& lastPosition() const { return _lastPosition; }
    const Quat& lastRotation() const { return _lastRotation; }

    /// How finely the scene and its glow are drawn.
    struct Sharpness {
        float scene = 1;
        float bloom = 1;
    };

    /// The stage that is seen now; the middle of the map when there is none.
    static const Vec3& place() { return s_place; }
    /// Whether any stage is seen.
    static bool isAway() { return s_place != Vec3(0); }
    /// Where in the world its screen wants the camera, which may still be on the way.
    static const StagePose& view() { return s_view; }

    /// Turns what stands on a stage with the finger: 80 degrees for a centimetre.
    static void Turn(SceneObject& model, const PointerEvent& event);

private:
    void Look() const;

    bool _entered = false;
    Vec3 _place{0};
    StagePose _pose;
    float _fieldOfView = 0;
    Ref<SceneObject> _ground;
    Ref<SceneObject> _prevEnvironmentSettingObject;
    Vec3 _lastPosition{0};
    Quat _lastRotation = kNoRotation;
    float _lastStageFov = 0;
    Sharpness _lastSharpness;
    Vec3 _lastPlace{0};
    StagePose _lastView;
    bool _wasFollowing = false;  // false: another stage was seen before this one

    inline static Vec3 s_place{0};
    inline static StagePose s_view;
};
