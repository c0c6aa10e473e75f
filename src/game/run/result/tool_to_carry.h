#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/account/equip_data.h"

class Image;
class Text;

/// One of two tools that he may carry: how it fights, and how hard he hits with it beside the other one.
class ToolToCarry final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Image> pictureImage;
    Ref<Image> frameImage;
    Ref<Text> nameText;
    Ref<Text> wayText;
    Ref<Text> attackText;
    Ref<SceneObject> chosenObject;

    void Show(const EquipDataPtr& tool, const EquipDataPtr& other, bool isChosen);
};
