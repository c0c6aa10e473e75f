#pragma once
#include "engine/content/assets.h"
#include "engine/core/component.h"
#include "game/battle/hitobject/me_hit_object.h"

/// The description of an attack on a template, for effects that fire it without an animation.
class MeHitObjectInfo final : public Component {
public:
    static void Describe(Fields& fields) { fields.Add<&MeHitObjectInfo::meHit>(); }

    Asset<MeHitObject> meHit;
};
