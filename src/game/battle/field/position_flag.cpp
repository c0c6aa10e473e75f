/*
 * Answers whether somebody stands within a flag of a given name, from a static list that flags
 * join when enabled and leave when disabled.
 */
#include "game/battle/field/position_flag.h"

#include "engine/core/scene_object.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"

void PositionFlag::Describe(Fields& fields) {
    fields.Add<&PositionFlag::range, &PositionFlag::flagValue>();
}

bool PositionFlag::IsInRange(const AffectorProcessor& affectorProcessor, const std::string& flagValue) {
    // A processor without an actor is not turned away here. Distance is measured on the flat, and
    // the edge of the range counts as inside.
    if (affectorProcessor.actor && affectorProcessor.actor->IsMonsterActor()) return false;
    const Vec3 position = affectorProcessor.transform().position();
    return std::any_of(
        s_listInitializedPositionFlag.begin(), s_listInitializedPositionFlag.end(), [&](const PositionFlag* flag) {
            return flag->flagValue == flagValue && Length(Flat(flag->transform().position() - position)) <= flag->range;
        });
}

// Switching a flag off makes OnDisabled erase it from this list, so the loop takes the last one
// until none is left; iterating over the list would break under the erasing.
void PositionFlag::OnPreInstantiateMap() {
    while (!s_listInitializedPositionFlag.empty()) s_listInitializedPositionFlag.back()->object().SetActive(false);
}
