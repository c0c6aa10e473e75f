#include "game/battle/affector/fire_description.h"

#include "engine/core/scene_object.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/dummy_finder.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/me_hit_object_info.h"

Asset<MeHitObject> DescriptionOf(const Ref<SceneObject>& prefab) {
    const MeHitObjectInfo* info = prefab ? prefab->Get<MeHitObjectInfo>() : nullptr;
    return info ? info->meHit : nullptr;
}

HitObject* FireDescription(const MeHitObject& meHit, Actor& place, Actor& shooter, int skillLevel) {
    const bool fromBone = meHit.createPositionType == eCreatePositionType::Bone && !meHit.boneName.empty();
    Transform& spawn =
        fromBone ? place.actionController->dummyFinder().FindTransform(meHit.boneName) : place.transform();
    HitObject* hit = HitObject::InitializeHit(spawn, meHit, shooter, place.transform());
    if (hit) hit->OverrideSkillLevel(skillLevel);
    return hit;
}
