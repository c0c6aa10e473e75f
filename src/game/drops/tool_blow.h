#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class TrailRenderer;
struct EquipTableData;

/// For a moment a tool in use is seen to strike there, by itself, as large as its grade: the one that joins in, or on
/// the light of a hard blow the best one, if he has none that joins in. Only one at a time, so that foes stay in sight.
class ToolBlow final : public Component {
public:
    static void Describe(Fields& fields);

    bool joinsIn = false;
    float seconds = 0;
    std::vector<float> gradeSizeList;
    Ref<TrailRenderer> trail;  ///< of its head, in the colour of its grade

    void OnEnabled() override;
    void OnDisabled() override;

private:
    const EquipTableData* FindTool() const;
    void Strike(const Ref<SceneObject>& prefab, int grade);

    Ref<SceneObject> _tool;
};
