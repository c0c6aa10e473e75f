#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

class EquipPick;
class Switch;

/// Asks which grades of tools are to be picked.
class AutoSelectCanvas final : public SceneInstance<AutoSelectCanvas> {
public:
    static void Describe(Fields& fields);

    std::vector<Ref<SceneObject>> selectObjectList;  // the marks of the chosen grades
    Ref<Switch> enhancedSwitch;                      // also those that were enhanced

    /// At its first opening all grades below that one are chosen, later those that were chosen last.
    static void Open(const Ref<EquipPick>& pick, int grade);

    void OnClickGrade(int grade);
    void OnClickApplyButton();
    void OnClickCancelButton();

private:
    void InitializeGrade(int grade);

    Ref<EquipPick> _pick;
    bool _initialized = false;
    std::vector<int> _listGrade;
};
