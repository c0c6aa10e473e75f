/*
 * Rebuilds the hero's shot under this object whenever it is enabled. It searches the animator of
 * the hero above for the prefab that his attack sends out and copies the prefab's children here.
 * Without a hero or such a prefab, the object's own children are shown instead.
 */
#include "game/showcase/own_shot.h"

#include "engine/animation/animator.h"
#include "engine/core/scene.h"
#include "engine/core/scene_object.h"
#include "game/attacks/hit_signals.h"
#include "game/battle/action_controller.h"
#include "game/battle/player_actor.h"

namespace {

// The first signal in a state named "Attack" that has a hit object wins; signals in other states
// are passed over.
Ref<SceneObject> ShotOf(const PlayerActor& hero) {
    for (const AnimatorState& state : hero.actionController->animator->controller->states)
        for (const StateBehaviourRecipe& behaviour : state.behaviours)
            if (const auto* signal = dynamic_cast<const MeHitObjectSignal*>(behaviour.original.get());
                signal && state.name == "Attack" && signal->meHit && signal->meHit->hitObjectPrefab)
                return signal->meHit->hitObjectPrefab;
    return {};
}

}  // namespace

void OwnShot::OnEnabled() {
    // The copies of the last enabling go first, or they would pile up.
    for (const Ref<SceneObject>& part : _parts) Destroy(part);
    _parts.clear();
    const PlayerActor* hero = object().GetInParents<PlayerActor>();
    const Ref<SceneObject> shot = hero ? ShotOf(*hero) : Ref<SceneObject>();
    // Done before the new parts are made, so that these are not hidden along with the rest.
    for (SceneObject* other : object().children()) other->SetActive(!shot);
    if (!shot) return;
    const std::vector<SceneObject*>& parts = shot->children();
    for (std::size_t i = parts.size(); i-- > 0;)  // its honour comes first, and scales the others
        _parts.push_back(Instantiate(Ref<SceneObject>(*parts[i]), &object()));
}
