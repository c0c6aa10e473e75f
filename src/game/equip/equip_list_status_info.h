#pragma once
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"
#include "game/account/equip_data.h"

class ButtonFace;
class EquipCanvasListItem;
class EquipOptionRow;
class Graphic;
class StatusGauge;
class Text;

/// Everything about one tool. Where it is only to be read, the buttons are missing.
class EquipListStatusInfo final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Graphic> gradeBackImage;
    Ref<Text> gradeText;
    Ref<Text> nameText;
    Ref<EquipCanvasListItem> equipListItem;
    Ref<Text> mainStatusText;  // its score, where it is improved
    Ref<Text> damageText;      // so much harder whoever leads hits than without any of its kind, elsewhere
    Ref<Text> useText;         ///< what it does in a fight
    Ref<StatusGauge> mainStatusGauge;
    std::vector<Ref<EquipOptionRow>> optionRowList;
    Ref<SceneObject> noOptionTextObject;

    // ---- Buttons
    Ref<SceneObject> detailShowButton;
    Ref<SceneObject> lockButton;    // seen while it is locked
    Ref<SceneObject> unlockButton;  // seen while it is not
    Ref<SceneObject> equipButtonObject;
    Ref<SceneObject> plainEquipButtonObject;  // in its place where he would hit no harder
    Ref<SceneObject> unequipButtonObject;
    Ref<ButtonFace> sharpenButton;
    Ref<ButtonFace> optionButton;

    /// `equipped` is for the panel of the inventory that shows what is worn in the chosen slot.
    void RefreshInfo(const EquipDataPtr& equipData, bool equipped);
    /// The same tool has changed.
    void RefreshStatus();
    void RefreshLockInfo();
    const EquipDataPtr& equipData() const { return _equipData; }

    void OnClickDetailShowButton();
    void OnClickEquipButton();
    void OnClickUnequipButton();
    void OnClickEnhanceButton() { OpenGrowth(0); }
    void OnClickOptionButton();
    void OnClickUnlockButton() { SetLock(true); }
    void OnClickLockButton() { SetLock(false); }
    void OnClickCloseButton();

private:
    void ShowWhetherItHelps();
    void OpenGrowth(int menuIndex);
    void SetLock(bool lock);
    static Routine OpenWithModel(std::string modelAddress, std::string canvasAddress, Action shown);

    bool _equipped = false;
    EquipDataPtr _equipData;
};
