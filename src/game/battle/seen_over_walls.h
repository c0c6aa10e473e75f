#pragma once
#include <vector>

#include "engine/core/component.h"

class MeshRenderer;

/// A foe behind a wall is seen as a whole, not as a head that looks over it.
class SeenOverWalls final : public Component {
public:
    void OnStart() override;
    void OnUpdate() override;

private:
    bool IsBehindWall() const;

    std::vector<Ref<MeshRenderer>> _parts;
    float _untilLook = 0;
    bool _behindWall = false;
};
