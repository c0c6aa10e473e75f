#include "game/basics/dialogs/common_canvas_group.h"

#include "engine/content/load.h"
#include "engine/ui/draw/sprite.h"

void CommonCanvasGroup::Describe(Fields& fields) {
    using C = CommonCanvasGroup;
    fields.Add<&C::toastCanvasPrefab, &C::fullscreenYesNoCanvasPrefab, &C::yesNoCanvasPrefab, &C::okCanvasPrefab,
               &C::delayedLoadingCanvasPrefab, &C::waitingNetworkCanvasPrefab, &C::tooltipCanvasPrefab,
               &C::maintenanceCanvasPrefab, &C::alarmObjectPrefab, &C::tutorialPlusAlarmObjectPrefab,
               &C::powerSourceIconSpriteList, &C::alarmObjectSpriteList>();
}

Ref<SceneObject> CommonCanvasGroup::Template() {
    return LoadNow("CommonCanvasGroup");
}
