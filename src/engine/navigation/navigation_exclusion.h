#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

/// Says for its object and all below whether navigation meshes leave them out. Without it they leave out everything
/// that has a body.
class NavigationExclusion final : public Component {
public:
    static void Describe(Fields& fields) { fields.Add<&NavigationExclusion::exclude>(); }

    bool exclude = true;
};
