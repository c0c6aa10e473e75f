#pragma once
#include "engine/core/instances.h"

class CanvasGroup;

/// The spinner that lies over everything while a screen is being loaded. It is seen only when that takes a while.
class DelayedLoadingCanvas final : public SceneService<DelayedLoadingCanvas> {
public:
    static void Describe(Fields& fields);
    static Ref<SceneObject> Template();

    Ref<CanvasGroup> objectCanvasGroup;  ///< what is seen of it

    static void Show(bool show);
    static bool IsShow();

    void OnEnabled() override;
};
