#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class PlayerActor;

/// The button of the ultimate, filled by SP.
class SkillSlotCanvas final : public SceneService<SkillSlotCanvas> {
public:
    static void Describe(Fields& fields);
    static Ref<SceneObject> Template();

    void InitializeSkillSlot(PlayerActor& playerActor);
    void OnChangedSP(PlayerActor& playerActor);
    /// While set, a full gauge does not blink. Whoever sets it clears it.
    void SetIgnoreSpBlink(bool ignore);
};
