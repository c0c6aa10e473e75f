#pragma once
#include "engine/core/instances.h"

/// Everything that lies on the ground of a stage to be picked up.
class DropManager final : public SceneService<DropManager> {
public:
    /// The battle of the stage is over.
    void OnDropLastMonsterInStage();
    bool IsExistReservedLastDropObject() const;
    void ApplyLastDropObject();
};
