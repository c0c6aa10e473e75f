#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

/// On the model of each tool: how it stands. Its own place is its middle.
class EquipPrefabInfo final : public Component {
public:
    static void Describe(Fields& fields) {
        fields
            .Add<&EquipPrefabInfo::pivotOffset, &EquipPrefabInfo::infoPivotAddOffset, &EquipPrefabInfo::turnUpright>();
    }

    // From its lowest point up to its middle.
    float pivotOffset = 0;         ///< on a hook of the Loft, and where it drops
    float infoPivotAddOffset = 0;  ///< on the stand of the screens
    float turnUpright = 0;         ///< degrees after which its head is above its grip
};
