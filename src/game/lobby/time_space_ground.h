#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// The Loft, where tools are kept. The player is in there as long as it is active.
class TimeSpaceGround final : public SceneInstance<TimeSpaceGround> {
public:
    static void Describe(Fields& fields);

    void RefreshTranslationEffectorTransform();
};
