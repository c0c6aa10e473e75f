#pragma once
#include <optional>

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

    bool explainsButton = false;  ///< stands beside that in the corner, and goes with it

    void SetCalling(bool isCalling) const;

    void OnLateUpdate() override;
};

/// A callout with several lines of text, at the upper edge of the picture, or below a large foe who stands there.
class MultipleLineIndicatorCanvas final : public SceneInstance<MultipleLineIndicatorCanvas, ObjectIndicatorCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> contextText;

    /// The hero or a large foe has come behind it since.
    bool HidesSomebody() const;

    void OnEnabled() override;
    void OnLateUpdate() override;

private:
    void FindPlace();

    std::optional<Vec3> _usualPlace;
    bool _isPlaced = false;
};

/// Shows the next boss of the run. What to do about him comes with him.
class BossDescriptionObjectIndicatorCanvas final : public ObjectIndicatorCanvas {
public:
    static void Describe(Fields& fields);

    Ref<Text> bossNameText;
    Ref<Text> prizeText;  ///< on Open Water
    Ref<SceneObject> infoRootObject;
    Ref<SceneObject> imageRootTransform;

    void RefreshBossInfo();
    /// A while before it shows: the picture of the next boss takes some frames.
    static void PreparePicture();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<SceneObject> _cachedImageObject;
};
