#pragma once
#include <vector>

#include "engine/content/assets.h"
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/ui/draw/surface.h"

class Image;
struct EquipTableData;

/// Shows what a tool is: the metal of its grade, as many stars, and what it does in a fight.
class EquipGradeMark final : public Component {
public:
    static void Describe(Fields& fields);

    /// Gets the metal; may be missing.
    Ref<Image> gradeImage;
    std::vector<Asset<Surface>> surfaceList;  ///< one for each grade
    Ref<SceneObject> starRootObject;
    std::vector<Ref<Image>> starImageList;
    Ref<Image> useImage;  ///< may be missing

    void Show(const EquipTableData& row);
    /// Neither metal nor stars.
    void Hide();
};
