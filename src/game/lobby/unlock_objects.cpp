// What moves in the lobby when something new is shown.

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/equip/loft/open_time_space_portal.h"
#include "game/equip/loft/time_space_portal.h"
#include "game/lobby/event_manager.h"
#include "game/lobby/open_chaos_event_gate_pillar.h"

void OpenChaosEventGatePillar::Describe(Fields& fields) {
    using O = OpenChaosEventGatePillar;
    fields.Add<&O::shakeTweenAnimation, &O::baseParticleRootObject, &O::touchParticleRootObject,
               &O::OnCompleteAllAnimation>();
}

// Sets the touched look going but reports nothing yet; EventManager is told in
// OnCompleteAllAnimation.
void OpenChaosEventGatePillar::OnTouch() {
    baseParticleRootObject->SetActive(false);
    touchParticleRootObject->SetActive(true);
    shakeTweenAnimation->Restart();
}

void OpenChaosEventGatePillar::OnCompleteAllAnimation() {
    EventManager::instance().OnCompleteAnimation();
}

void OpenTimeSpacePortal::Describe(Fields& fields) {
    fields.Add<&OpenTimeSpacePortal::touchEffectRootObject, &OpenTimeSpacePortal::origPortalEffectRootObject>();
}

void OpenTimeSpacePortal::OnTouch() {
    touchEffectRootObject->SetActive(true);
    // The end is reported after a fixed 3.2 seconds. The callback captures nothing of this object,
    // so it can run after the object is gone, and the portal is asked for anew because it may no
    // longer exist.
    Scheduler::After(3.2f, [] {
        if (TimeSpacePortal::Exists()) TimeSpacePortal::instance().SetAutoRefreshAlarmRemainTime(1);
        EventManager::instance().OnCompleteAnimation();
    });
}

void OpenTimeSpacePortal::OnDisabled() {
    // The exchange reads and clears the flag in one step, so a second disabling finds it false and
    // leaves the effects alone. When the scene is ending the flag is not even touched.
    if (Scene::ending() || !std::exchange(_firstDisable, false)) return;
    touchEffectRootObject->SetActive(false);
    origPortalEffectRootObject->SetActive(true);
}
