#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// Night falls over a lost run until its result comes. Before, light falls on whoever has felled the player.
class LampOutCanvas final : public SceneService<LampOutCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> culpritLightPrefab;

    static void Show();
};
