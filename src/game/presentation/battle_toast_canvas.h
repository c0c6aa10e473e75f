#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// One banner for what the player has to know in a fight. A new text replaces the old one.
class BattleToastCanvas final : public SceneService<BattleToastCanvas> {
public:
    static void Describe(Fields& fields);
    static Ref<SceneObject> Template();

    /// The text as it is read, not its id.
    void ShowToast(const std::string& text, float remainTime, float maxAlpha = 1);
};
