#pragma once
#include "engine/core/component.h"
#include "engine/core/math.h"

/// Keeps its Rect clear of what the device covers of the screen: notches, rounded corners, the bar of the system. For a
/// Rect that fills its parent.
class SafeArea final : public Component {
public:
    /// Left, bottom, right, top, in pixels. Known to whoever opens the window.
    static void SetInsets(const Vec4& pixels) { s_insets = pixels; }

    void OnEnabled() override { OnLateUpdate(); }
    void OnLateUpdate() override;

private:
    inline static Vec4 s_insets{0};
    Vec4 _applied{0};
};
