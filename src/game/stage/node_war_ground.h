#pragma once
#include "engine/core/instances.h"

class Collider;

/// The floor of the Far Flats: pieces that follow the player.
class NodeWarGround final : public SceneInstance<NodeWarGround> {
public:
    bool CheckPlaneCollider(const Collider* collider) const;
};
