#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

class Gradient;
class Image;
class Rect;

/// A row or card of a list that can be chosen: what it shows moves a little to the side while it is.
class SelectableListItem : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Rect> contentRectTransform;  // what moves
    Ref<Image> blurImage;
    Ref<Gradient> gradient;
    Ref<SceneObject> selectObject;  // shown while it is chosen

    void ShowSelectObject(bool show);
    bool IsSelected() const;

    void OnUpdate() override { MoveContent(); }

    /// One frame's step of a part to where it belongs, for others that move in the same way.
    static void EaseTo(Rect& content, const Vec2& place);

protected:
    void MoveContent();
    void SetColors(const Color& blur, const Color& color1, const Color& color2);
};
