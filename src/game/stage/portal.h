#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

/// Takes the player to another place of the map. Only one is open at a time.
class Portal final : public Component {
public:
    static void Describe(Fields& fields);

    void ClosePortal();
};
