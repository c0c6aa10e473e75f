/*
 * Holds a ray effect for as long as its attacker stays in the animation state it was fired from,
 * then ends the hit object. InitializeSignal notes that state, and OnUpdate compares it each frame
 * and moves the end of the lines. DisableRayPath finalizes at once or starts a fade that later
 * updates count down.
 */
#include "game/battle/hitobject/hit_object_sphere_cast_ray_path.h"

#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/effects/bolt_renderer.h"
#include "engine/render/effects/line_renderer.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/hitobject/hit_object.h"

void HitObjectSphereCastRayPath::Describe(Fields& fields) {
    fields.Add<&HitObjectSphereCastRayPath::lightningBoltPathScript,
               &HitObjectSphereCastRayPath::lightningBoltPathEndTransform>();
}

void HitObjectSphereCastRayPath::InitializeSignal(HitObject& hitObject, Actor& parentActor) {
    if (!std::exchange(_collected, true)) {
        std::vector<LineRenderer*> found;
        object().GetAllInChildren(found);
        for (LineRenderer* line : found) {
            line->worldSpace = true;
            _listLineRenderer.emplace_back(line);
        }
    }
    // Takes back what DisableRayPath set if the object was used before.
    if (lightningBoltPathScript) lightningBoltPathScript->manual = false;
    _hitObject = hitObject;
    _parentActor = parentActor;
    _fadeOutRemainTime = 0;
    ActionController& controller = *parentActor.actionController;
    if (controller.animator) _fullPathHash = controller.animator->GetCurrentStateInfo().fullPathHash;
    controller.EnableDetectPlayAction(true);
}

void HitObjectSphereCastRayPath::SetEndPosition(const Vec3& position) {
    lightningBoltPathEndTransform->transform.SetPosition(position);
}

bool HitObjectSphereCastRayPath::CheckChangeState() const {
    if (!_parentActor) return true;
    const ActionController& controller = *_parentActor->actionController;
    const Animator* animator = controller.animator.Get();
    // Without an animator nothing ever counts as a change, whereas a lost attacker always does.
    if (!animator) return false;
    // A transition counts at once, even while the current state still has the old hash.
    return controller.detectedPlayAction || animator->IsInTransition() ||
           animator->GetCurrentStateInfo().fullPathHash != _fullPathHash;
}

void HitObjectSphereCastRayPath::DisableRayPath() {
    // A further call during the fade would start the countdown again.
    if (_fadeOutRemainTime > 0) return;
    // Pairs with the call in InitializeSignal and comes before the early return, so detection ends
    // on both ways out.
    if (_parentActor) _parentActor->actionController->EnableDetectPlayAction(false);
    if (!lightningBoltPathScript || lightningBoltPathScript->lifetime <= 0) return _hitObject->OnFinalizeByLifeTime();
    lightningBoltPathScript->manual = true;
    _fadeOutRemainTime = lightningBoltPathScript->lifetime;
    object().SetParent(nullptr);  // it stays where it is while the attacker moves on
}

void HitObjectSphereCastRayPath::OnUpdate() {
    if (!_hitObject) return;
    if (_fadeOutRemainTime > 0) {
        _fadeOutRemainTime -= Time::delta();
        if (_fadeOutRemainTime <= 0) _hitObject->OnFinalizeByLifeTime();
        // During the fade the lines keep their last end point and the state is no longer checked.
        return;
    }
    if (CheckChangeState()) DisableRayPath();
    for (const Ref<LineRenderer>& line : _listLineRenderer)
        line->SetPoint(1, lightningBoltPathEndTransform->transform.position());
}
