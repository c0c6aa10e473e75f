#pragma once
#include "engine/core/component.h"

/// Cuts off what lies below it in the tree and outside of its Rect; touches do not reach that either.
class ClipArea final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
};
