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

    void OnUpdate() override;

private:
    std::string _leader;  // whose name stands there
};
