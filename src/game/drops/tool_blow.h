#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

class TrailRenderer;
struct EquipTableData;

/// The tool on his back flies to who is struck, and back: the one that joins in, or on the light of a hard blow the
/// best one, if he has none that joins in. It stays as large as it hangs there, and is never seen twice.
class ToolBlow final : public Component {
public:
    static void Describe(Fields& fields);

    bool joinsIn = false;
    float seconds = 0;
    Ref<TrailRenderer> trail;  ///< of its head, in the colour of its grade

    void OnEnabled() override;
    void OnDisabled() override;

private:
    const EquipTableData* FindTool() const;
    void Strike(const Ref<SceneObject>& prefab);
    void HangBack();

    Ref<SceneObject> _tool;
    Ref<SceneObject> _onBack;  // whose place is empty meanwhile
};
