#pragma once
#include "engine/core/component.h"

/// Gives rects their place or size from what is in them. All are asked once a frame before it is drawn, the innermost
/// first, and change only what differs.
class Layout : public Component {
public:
    virtual void Arrange() = 0;

    /// Now, for code that wants to know places before the frame ends.
    static void ArrangeAll();

    void OnEnabled() override;
    void OnDisabled() override;
};
