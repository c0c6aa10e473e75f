#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class TrailRenderer;
struct EquipTableData;

/// On the light of a hard blow: for a moment the best tool in use is seen to strike there, by itself, as large as its
/// grade. Only one at a time, so that foes stay in sight.
class ToolBlow final : public Component {
public:
    static void Describe(Fields& fields);

    std::vector<float> gradeSizeList;
    Ref<TrailRenderer> trail;  ///< of its head, in the colour of its grade

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Strike(const Ref<SceneObject>& prefab, int grade);

    Ref<SceneObject> _tool;
};
