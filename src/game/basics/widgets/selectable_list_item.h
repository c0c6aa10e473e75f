#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

class Gradient;
class Image;
class Rect;

/// A row or card of a list that can be chosen: what it shows is a little larger while it is.
class SelectableListItem : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Rect> contentRectTransform;  // what grows
    Ref<Image> blurImage;
    Ref<Gradient> gradient;
    Ref<SceneObject> selectObject;  // shown while it is chosen

    void ShowSelectObject(bool show);
    bool IsSelected() const;

    void OnUpdate() override;

    /// One frame's step of a part to its size, around its own middle, for others that are chosen in the same way.
    static void Grow(Rect& content, bool isChosen);

protected:
    void SetColors(const Color& blur, const Color& color1, const Color& color2);
};
