#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// The way from the lobby to the Far Flats.
class NodeWarPortal final : public SceneInstance<NodeWarPortal> {
public:
    static void Describe(Fields& fields);

    bool processing = false;     ///< the player is on his way
    bool enteredPortal = false;  ///< he has set out, and does not come back to the lobby
};
