#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

/// On the model of each tool: how it stands.
class EquipPrefabInfo final : public Component {
public:
    static void Describe(Fields& fields) { fields("pivotOffset", &EquipPrefabInfo::pivotOffset); }

    float pivotOffset = 0;  // from its lowest point up to its pivot
};
