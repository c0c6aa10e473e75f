/*
 * Names the fields of the group for the field system and supplies the object from which the group
 * itself is made. Canvases such as ToastCanvas then take their own templates from these fields, so
 * the group has to come first.
 */
#include "game/shell/dialogs/common_canvas_group.h"

#include "engine/content/load.h"
#include "engine/ui/draw/sprite.h"

void CommonCanvasGroup::Describe(Fields& fields) {
    using C = CommonCanvasGroup;
    fields("toastCanvasPrefab", &C::toastCanvasPrefab)("fullscreenYesNoCanvasPrefab", &C::fullscreenYesNoCanvasPrefab);
    fields("yesNoCanvasPrefab", &C::yesNoCanvasPrefab)("okCanvasPrefab", &C::okCanvasPrefab);
    fields("delayedLoadingCanvasPrefab", &C::delayedLoadingCanvasPrefab);
    fields("waitingNetworkCanvasPrefab", &C::waitingNetworkCanvasPrefab);
    fields("tooltipCanvasPrefab", &C::tooltipCanvasPrefab)("maintenanceCanvasPrefab", &C::maintenanceCanvasPrefab);
    fields("alarmObjectPrefab", &C::alarmObjectPrefab);
    fields("tutorialPlusAlarmObjectPrefab", &C::tutorialPlusAlarmObjectPrefab);
    fields("powerSourceIconSpriteList", &C::powerSourceIconSpriteList);
    fields("alarmObjectSpriteList", &C::alarmObjectSpriteList);
}

Ref<SceneObject> CommonCanvasGroup::Template() {
    // Returned directly, with no callback or wait, so the caller has the template as soon as this
    // ends.
    return LoadNow("CommonCanvasGroup");
}
