#include "game/battle/affector/fire_description.h"

#include "engine/core/scene_object.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/dummy_finder.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/me_hit_object_info.h"

Asset<MeHitObject> DescriptionOf(const Ref<SceneObject>& prefab, const Actor& attacker) {
    Asset<MeHitObject> found;
    if (!prefab) return found;
    for (const Component* component : prefab->components()) {
        const auto* info = dynamic_cast<const MeHitObjectInfo*>(component);
        if (info && (info->with.empty() || attacker.affectorProcessor->IsContinuousAffectorValueId(info->with)))
            found = info->meHit;
    }
    return found;
}

HitObject* FireDescription(const MeHitObject& meHit, Actor& place, Actor& shooter, int skillLevel) {
    const bool fromBone = meHit.createPositionType == eCreatePositionType::Bone && !meHit.boneName.empty();
    Transform& spawn =
        fromBone ? place.actionController->dummyFinder().FindTransform(meHit.boneName) : place.transform();
    HitObject* hit = HitObject::InitializeHit(spawn, meHit, shooter, place.transform());
    if (hit) hit->OverrideSkillLevel(skillLevel);
    return hit;
}
