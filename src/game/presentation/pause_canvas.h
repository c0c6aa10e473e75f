#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// Holds the fight, with the ways on and out of it.
class PauseCanvas final : public SceneService<PauseCanvas> {
public:
    static void Describe(Fields& fields);
    static Ref<SceneObject> Template();

    /// True: only going on and leaving, for a player who was called away.
    void ShowBattlePauseSimpleMenu(bool show);
};
