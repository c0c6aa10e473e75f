#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// Takes tools apart and makes something new of them.
class EquipReconstructCanvas final : public SceneInstance<EquipReconstructCanvas> {
public:
    static void Describe(Fields& fields);

    /// What the result that is being rolled pays.
    int GetDiaAmount() const;
};
