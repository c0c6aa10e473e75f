#pragma once
#include "engine/core/component.h"
#include "engine/core/ref.h"

class Fields;
class Rect;
class Text;

/// A tab of a menu bar. Exactly one of them is on; its picture rises, its name and its bar appear.
class MenuButton final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Rect> foregroundTransform;
    Ref<Text> menuText;
    Ref<SceneObject> selectBarImageTransform;
    bool isOn = false;

    void OnCreated() override;
    void OnUpdate() override;
};
