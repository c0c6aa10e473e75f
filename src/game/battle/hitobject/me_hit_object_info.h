#pragma once
#include <string>

#include "engine/content/assets.h"
#include "engine/core/component.h"
#include "game/battle/hitobject/me_hit_object.h"

/// The description of an attack on a template, for effects that fire it without an animation. A template may bring
/// several: the last one that fits its attacker counts.
class MeHitObjectInfo final : public Component {
public:
    static void Describe(Fields& fields) { fields.Add<&MeHitObjectInfo::meHit, &MeHitObjectInfo::with>(); }

    Asset<MeHitObject> meHit;
    std::string with;  ///< an effect that must be in force on the attacker; empty: none
};
