#pragma once
#include "engine/content/assets.h"
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/routine.h"
#include "game/battle/hitobject/me_attack_indicator.h"

/// Before the first boss a slow red ring opens below whoever stops to strike. Stepping out is seen to help. Whoever
/// stays is hurt a little, and gets another.
class StepOutLesson final : public Component {
public:
    static void Describe(Fields& fields);

    Asset<MeAttackIndicator> ring;
    Ref<SceneObject> strikes;
    Ref<SceneObject> missed;

    void OnStart() override;

private:
    static Routine Teach(Ref<StepOutLesson> self);
    /// He strikes, or would like to.
    static bool IsHeroStanding();
    bool StrikesAt(const Vec3& place) const;
};
