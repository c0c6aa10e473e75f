#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

class Switch;

/// Asks which grades of tools are to be picked, and does it on the screen below.
class AutoSelectCanvas final : public SceneInstance<AutoSelectCanvas> {
public:
    static void Describe(Fields& fields);

    std::vector<Ref<SceneObject>> selectObjectList;  // the marks of the chosen grades
    Ref<Switch> enhancedSwitch;                      // also those that were enhanced

    /// At its first opening all grades below that one are chosen, later those that were chosen last.
    void InitializeGrade(int grade);
    void OnClickGrade(int grade);
    void OnClickApplyButton();
    void OnClickCancelButton();

private:
    bool _initialized = false;
    std::vector<int> _listGrade;
};

/// Opens it for a screen with a grid of tools.
void ShowAutoSelect(int grade);
