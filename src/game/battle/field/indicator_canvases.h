#pragma once
#include "engine/content/assets.h"
#include "engine/core/instances.h"
#include "engine/ui/draw/surface.h"
#include "game/battle/field/object_indicator_canvas.h"

class Image;
class Text;

/// A callout with a text that its owner fills.
class DescriptionObjectIndicatorCanvas final : public ObjectIndicatorCanvas {
public:
    static void Describe(Fields& fields);

    Ref<Text> contextText;
    Ref<Image> plate;  ///< of the one that shows whether it calls
    Asset<Surface> callingSurface, waitingSurface;

    void SetCalling(bool isCalling) const;

    void OnLateUpdate() override;
};

/// A callout with several lines of text.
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
    /// A while before it shows: the picture of the next boss takes some frames.
    static void PreparePicture();
    /// Whoever hurries on has seen it for a moment only.
    static bool WasRead();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    static double s_shownFor;  ///< since its picture was prepared

    Ref<SceneObject> _cachedImageObject;
    double _shownAt = 0;
};
