#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"

class Ground;
class ObjectScaleEffectorDeformer;
class ObjectTransformEffectorDeformer;
class TimeSpaceAltar;

/// The Loft, where tools are kept. The player is in there as long as it is active: showing it brings him in, hiding it
/// brings him back.
class TimeSpaceGround final : public SceneInstance<TimeSpaceGround> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> translationEffectorTransform;  ///< goes with the player, and moves what stands around
    Ref<SceneObject> environmentSetting;
    Vec3 teleportPosition{0};  ///< from the middle of the room
    Vec3 returnPosition{0};    ///< in the lobby
    Ref<ObjectTransformEffectorDeformer> objectTransformEffectorDeformer;
    Ref<ObjectScaleEffectorDeformer> objectScaleEffectorDeformer;
    std::vector<Ref<TimeSpaceAltar>> timeSpaceAltarList;  ///< by slot
    Ref<SceneObject> reconstructRootObject;

    void RefreshTranslationEffectorTransform();
    /// A screen that takes the camera stops the movement of the room.
    void EnableObjectDeformer(bool enable);
    void RefreshAlarmObjectList();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<SceneObject> _prevEnvironmentSettingObject;
    Ref<Ground> _prevGround;
};
