#pragma once
#include "engine/core/component.h"
#include "engine/core/ref.h"
#include "engine/ui/events/pointer_event.h"

class Fields;
class Rect;

/// Moves its content with the finger, within what there is to see. Lift it while it moves and it runs on, until it is
/// touched again. It follows one finger at a time.
class ScrollView final : public Component, public DragTarget {
public:
    static void Describe(Fields& fields);

    Ref<Rect> content;
    bool horizontal = false;
    bool vertical = true;

    /// So that a part of the content is seen as a whole, with some room around it.
    void Show(const Rect& part, float margin = 24);
    /// Moves on until nothing is cut by the upper edge, also beyond the end of the content.
    void BeginWithWholeParts();
    void ScrollToStart();
    /// From the start, in units.
    Vec2 offset() const;
    void SetOffset(const Vec2& offset);

    bool OnTouch() override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnWheel(float steps) override;
    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    Vec2 Range() const;
    void MoveTo(const Vec2& offset);

    float _roomBelow = 0;  // free space after the content
    Vec2 _dragFrom{0};
    Vec2 _offsetFrom{0};
    Vec2 _speed{0};  // units a second
    Vec2 _last{0};
    bool _dragged = false;
    int _finger = 0;
};
