#pragma once
#include <vector>

#include "engine/content/assets.h"
#include "engine/core/instances.h"

struct Sprite;

/// Holds the templates of what every screen uses. Each of them is made on its first use.
class CommonCanvasGroup final : public SceneInstance<CommonCanvasGroup> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> toastCanvasPrefab;
    Ref<SceneObject> fullscreenYesNoCanvasPrefab;
    Ref<SceneObject> yesNoCanvasPrefab;
    Ref<SceneObject> okCanvasPrefab;
    Ref<SceneObject> delayedLoadingCanvasPrefab;
    Ref<SceneObject> waitingNetworkCanvasPrefab;
    Ref<SceneObject> tooltipCanvasPrefab;
    Ref<SceneObject> maintenanceCanvasPrefab;
    Ref<SceneObject> alarmObjectPrefab;
    Ref<SceneObject> tutorialPlusAlarmObjectPrefab;

    std::vector<Asset<Sprite>> powerSourceIconSpriteList;
    std::vector<Asset<Sprite>> alarmObjectSpriteList;  ///< the plain mark, the plus
};
