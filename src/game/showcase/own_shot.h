#pragma once
#include <vector>

#include "engine/core/component.h"

/// Shows what the hero above it shoots, as it looks in his fights. Whoever strikes otherwise keeps what lies here.
class OwnShot final : public Component {
public:
    void OnEnabled() override;

private:
    std::vector<Ref<SceneObject>> _parts;
};
