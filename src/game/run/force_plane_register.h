#pragma once
#include "engine/core/component.h"

/// On what is to be the plane of the fight although no map brings it.
class ForcePlaneRegister final : public Component {
public:
    void OnStart() override;
};
