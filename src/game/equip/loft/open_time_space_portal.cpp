/*
 * Shows an effect on touch and, the first time it is disabled, trades that effect for the original
 * portal's.
 */
#include "game/equip/loft/open_time_space_portal.h"

#include "engine/core/scene.h"
#include "engine/core/scene_object.h"

void OpenTimeSpacePortal::Describe(Fields& fields) {
    fields.Add<&OpenTimeSpacePortal::touchEffectRootObject, &OpenTimeSpacePortal::origPortalEffectRootObject>();
}

void OpenTimeSpacePortal::OnTouch() {
    touchEffectRootObject->SetActive(true);
}

void OpenTimeSpacePortal::OnDisabled() {
    // Testing for the scene's end first keeps _firstDisable unspent then.
    if (Scene::ending() || !std::exchange(_firstDisable, false)) return;
    touchEffectRootObject->SetActive(false);
    origPortalEffectRootObject->SetActive(true);
}
