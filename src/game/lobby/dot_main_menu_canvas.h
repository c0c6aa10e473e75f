#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// The ring of buttons around the main character.
class DotMainMenuCanvas final : public SceneInstance<DotMainMenuCanvas> {
public:
    static void Describe(Fields& fields);

    void OnClickBackButton();
    /// Follows that one from now on.
    void ForceSetTargetTransform(SceneObject& newTransform);
};
