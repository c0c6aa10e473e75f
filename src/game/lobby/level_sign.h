#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class Text;

/// Words beside the button of the menu: there is a level for whoever walks next.
class LevelSign final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> plate;
    Ref<Text> nameText;

    /// Straight to where the level is bought, and from there back to the Landing.
    void OnClickPlate();

    void OnUpdate() override;

private:
    std::string _leader;  // whose name stands there
};
