#pragma once
#include <functional>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/account/equip_data.h"
#include "game/showcase/hero_score.h"

class EquipGradeMark;
class Image;
class Rect;
class Text;

/// The cell of a tool, wherever tools are listed.
class EquipCanvasListItem final : public Component {
public:
    using ClickAction = std::function<void(const EquipDataPtr& equipData)>;

    static void Describe(Fields& fields);

    Ref<Rect> contentRectTransform;
    Ref<Image> equipIconImage;
    Ref<EquipGradeMark> gradeMark;
    Ref<Text> enhanceLevelText;
    std::vector<Ref<SceneObject>> optionObjectList;  // as many as it has options
    Ref<SceneObject> lockImage;
    Ref<SceneObject> equippedText;  // the mark of what is worn; shown by those who want it
    Ref<SceneObject> selectObject;
    Ref<SceneObject> alarmObject;   // not yet seen
    Ref<SceneObject> betterObject;  // whoever leads would be stronger with it; may be missing
    Ref<Text> gainText;             // by so much

    EquipDataPtr equipData;

    /// Without an action a click is only heard.
    void Initialize(const EquipDataPtr& equipData, ClickAction clickCallback = {});
    /// The same tool has changed.
    void RefreshStatus();
    /// How much harder the hero hits with it. Of what is no better the cell only shows the picture.
    void ShowGrowth(const HeroGrowth& growth);
    /// As it would be with another level.
    void ShowEnhanceLevel(int enhanceLevel);
    void ShowSelectObject(bool show);
    void ShowAlarm(bool show);
    void OnClickButton();

    void OnUpdate() override;

private:
    ClickAction _clickAction;
};
