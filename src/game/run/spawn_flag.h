#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

/// One thing that a map places when it begins, in the world.
struct SpawnInfo {
    static void Describe(Fields& fields);

    Ref<SceneObject> prefab;
    Vec3 localPosition{0};
    Vec3 localRotation{0};  // degrees
    Vec3 localScale{1};
};

/// Begins a map: places its monsters in the order of the list, and the player, and says where everything else belongs.
/// Every visit has a new one.
class SpawnFlag final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> playerStartSpawnTransform;
    /// For a stage that was already cleared when the run was left.
    Ref<SceneObject> playerClearSpawnTransform;
    Ref<SceneObject> gatePillarSpawnTransform;
    /// Switched on where the map has a well.
    Ref<SceneObject> powerSourceSpawnTransform;
    Ref<SceneObject> returnScrollSpawnTransform;

    void OnStart() override;

private:
    void SpawnObjects();
    void SpawnPlayer();
    void ReportPlaces();

    std::vector<SpawnInfo> _listSpawnInfo;
};
