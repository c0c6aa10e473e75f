#include "game/battle/affector/fire_description.h"

#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/dummy_finder.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/me_hit_object_info.h"

namespace {

/// Times as large is what a skill brings that was taken twice: late in a walk one sees what one has chosen.
constexpr float kTakenAgain = 1.5f;

}  // namespace

Asset<MeHitObject> DescriptionOf(const Ref<SceneObject>& prefab, const Actor& attacker) {
    if (!prefab) return nullptr;
    Asset<MeHitObject> usual;
    std::vector<Asset<MeHitObject>> changed;
    for (const Component* component : prefab->components()) {
        const auto* info = dynamic_cast<const MeHitObjectInfo*>(component);
        if (!info) continue;
        if (info->with.empty())
            usual = info->meHit;
        else if (attacker.affectorProcessor->IsContinuousAffectorValueId(info->with))
            changed.push_back(info->meHit);
    }
    return changed.empty() ? usual : changed[std::size_t(Random::global().Below(0, int(changed.size())))];
}

HitObject* FireDescription(const MeHitObject& meHit, Actor& place, Actor& shooter, int skillLevel) {
    const bool fromBone = meHit.createPositionType == eCreatePositionType::Bone && !meHit.boneName.empty();
    Transform& spawn =
        fromBone ? place.actionController->dummyFinder().FindTransform(meHit.boneName) : place.transform();
    HitOrigin origin;
    origin.skillLevel = skillLevel;  // also for copies and patterns, which leave no main object
    if (skillLevel > 1 && shooter.IsPlayerActor()) {
        origin.size = kTakenAgain;
        origin.strength = 1 / kTakenAgain;  // the skill's own rows say how much stronger it is
    }
    return HitObject::InitializeHit(spawn, meHit, shooter, place.transform(), std::move(origin));
}
