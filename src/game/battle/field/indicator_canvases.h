#pragma once
#include "engine/core/instances.h"
#include "game/battle/field/object_indicator_canvas.h"

class Text;

/// A callout with a text that its owner fills.
class DescriptionObjectIndicatorCanvas final : public ObjectIndicatorCanvas {
public:
    static void Describe(Fields& fields);

    Ref<Text> contextText;
};

/// A callout with several lines of text. Whoever has something to add reaches the latest one as the instance.
class MultipleLineIndicatorCanvas final : public SceneInstance<MultipleLineIndicatorCanvas, ObjectIndicatorCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> contextText;
};

/// Shows the next boss of the run, and what to do about it.
class BossDescriptionObjectIndicatorCanvas final : public ObjectIndicatorCanvas {
public:
    static void Describe(Fields& fields);

    Ref<Text> bossNameText;
    Ref<Text> trickText;
    Ref<SceneObject> infoRootObject;
    Ref<SceneObject> imageRootTransform;

    void RefreshBossInfo();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<SceneObject> _cachedImageObject;
};
