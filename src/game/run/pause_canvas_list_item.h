#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

class Gradient;
class Image;
class Rect;
class Text;
struct LevelPackInfo;

/// One perk of the run in the pause menu. The chosen one stands out.
class PauseCanvasListItem final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Rect> contentRectTransform;
    Ref<Image> iconImage;
    Ref<Gradient> gradient;
    Ref<Text> levelText;
    Ref<SceneObject> exclusiveText;
    Ref<SceneObject> selectObject;

    void Initialize(const LevelPackInfo& levelPackInfo);
    void SetSize(float size);
    void Select();
    void OnClickButton();

    void OnUpdate() override;

private:
    const LevelPackInfo* _levelPackInfo = nullptr;
};
