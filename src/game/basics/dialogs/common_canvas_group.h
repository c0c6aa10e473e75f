#pragma once
#include <vector>

#include "engine/content/assets.h"
#include "engine/core/instances.h"

struct Sprite;

/// Holds the templates of what every screen uses. They are there in every scene from its first moment on, since
/// anything may go wrong.
class CommonCanvasGroup final : public SceneService<CommonCanvasGroup> {
public:
    static void Describe(Fields& fields);
    static Ref<SceneObject> Template();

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
