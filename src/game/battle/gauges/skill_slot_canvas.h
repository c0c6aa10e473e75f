#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/basics/widgets/cached_item_have.h"
#include "game/battle/screen_joystick.h"

class PlayerActor;
class SkillSlotIcon;

/// The button of the ultimate, filled by SP. Not there for characters without one.
class SkillSlotCanvas final : public SceneService<SkillSlotCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> skillSlotIconPrefab;
    Ref<SceneObject> ultimateSkillSlotTransform;  // the icon hangs below it

    void InitializeSkillSlot(PlayerActor& playerActor);
    void HideSkillSlot();
    void OnChangedSP(PlayerActor& playerActor);
    /// While set, a change of SP does not blink. Whoever sets it clears it.
    void SetIgnoreSpBlink(bool ignoreBlink);
    /// Without a radius while there is none.
    RoundButton GetButton() const;

private:
    CachedItemHave<SkillSlotIcon> _container;
    Ref<SkillSlotIcon> _ultimateSkillSlotIcon;
};
