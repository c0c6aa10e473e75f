#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// Lets the stair to the Loft appear when it is shown for the first time.
class OpenTimeSpacePortal final : public SceneInstance<OpenTimeSpacePortal> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> touchEffectRootObject;
    Ref<SceneObject> origPortalEffectRootObject;

    void OnTouch();

    void OnDisabled() override;

private:
    bool _firstDisable = true;
};
