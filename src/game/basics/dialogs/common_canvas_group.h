#pragma once
#include <vector>

#include "engine/content/assets.h"
#include "engine/core/instances.h"

struct Sprite;

/// Holds what every screen uses. It is there in every scene from its first moment on, since anything may go wrong.
class CommonCanvasGroup final : public SceneService<CommonCanvasGroup> {
public:
    static void Describe(Fields& fields);

    std::vector<Ref<SceneObject>> canvases;  // made by their first use, but read with this
    Ref<SceneObject> alarmObjectPrefab;
    Ref<SceneObject> tutorialPlusAlarmObjectPrefab;

    std::vector<Asset<Sprite>> powerSourceIconSpriteList;
    std::vector<Asset<Sprite>> alarmObjectSpriteList;  ///< the plain mark, the plus
};
