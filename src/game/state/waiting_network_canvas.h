#pragma once
#include "engine/core/instances.h"

class CanvasGroup;

/// Lies over everything and takes all touches while a request is under way. One switch for all requests, not counted.
class WaitingNetworkCanvas final : public SceneService<WaitingNetworkCanvas> {
public:
    static void Describe(Fields& fields);
    static Ref<SceneObject> Template();

    Ref<CanvasGroup> objectCanvasGroup;  ///< what is seen of it; fades in after a moment

    static void Show(bool show);
    static bool IsShow();

    void OnEnabled() override;
};
