#pragma once
#include <vector>

#include "engine/content/assets.h"
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/ui/draw/surface.h"

class Image;

/// Shows the grade of a tool: its metal and as many stars.
class EquipGradeMark final : public Component {
public:
    static void Describe(Fields& fields);

    /// Gets the metal; may be missing.
    Ref<Image> gradeImage;
    std::vector<Asset<Surface>> surfaceList;  ///< one for each grade
    Ref<SceneObject> starRootObject;
    std::vector<Ref<Image>> starImageList;

    void Show(int grade);
    /// Neither metal nor stars.
    void Hide();
};
