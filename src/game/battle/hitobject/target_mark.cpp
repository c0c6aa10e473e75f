#include "game/battle/hitobject/target_mark.h"

#include "engine/core/scene_object.h"

void TargetMark::Describe(Fields& fields) {
    fields.Add<&TargetMark::ring, &TargetMark::arrow>();
}

void TargetMark::Show(bool isWithinReach, const Vec3& hero) {
    ring->SetActive(isWithinReach);
    arrow->SetActive(!isWithinReach);
    const Vec3 way = Flat(transform().position() - hero);
    if (isWithinReach || way == Vec3(0)) return;
    constexpr float kBeforeHisFeet = 2.5f;
    arrow->transform.SetPosition(hero + Normalize(way) * kBeforeHisFeet);
    arrow->transform.SetRotation(LookRotation(way));
}
