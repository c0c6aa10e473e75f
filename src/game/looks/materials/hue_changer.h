#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

/// Gives everything below its object another hue each time it is switched on, so that copies of a thing differ. With
/// equal bounds it is always the same one, for creatures that share a model.
class HueChanger final : public Component {
public:
    /// How the materials are reached: not at all, over shared ones, by copies, or by copies that differ as well.
    enum Euse { ForDynamicBatching, ForGPUInstancing, ForSRPBatching, SkinnedMeshRenderer };

    static void Describe(Fields& fields);

    float hueMinVolume = 0;
    float hueMaxVolume = 1;
    Euse setting = ForGPUInstancing;

    void OnEnabled() override;
};
