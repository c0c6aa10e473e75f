#pragma once
#include <string>
#include <vector>

#include "game/battle/field/callout_canvas.h"
#include "game/equip/loft/time_space_object.h"

class ButtonFace;
class Text;

/// Opens the tools of a hook's slot.
class TimeSpaceAltarIndicatorCanvas final : public CalloutCanvas {
public:
    static void Describe(Fields& fields);

    int positionIndex = 0;

    void OnClickEquipButton();
};

/// What can be done at a place of the Loft that serves all tools.
class TimeSpaceObjectIndicatorCanvas final : public CalloutCanvas {
public:
    static void Describe(Fields& fields);

    std::vector<Ref<Text>> buttonTextList;
    std::vector<std::string> buttonStringIdList;  ///< by type
    Ref<SceneObject> alarmRootTransform;
    Ref<ButtonFace> face;  ///< golden as long as it has something to give

    void OnUpdate() override;

    void SetType(TimeSpaceObject::eTimeSpaceObjectType type);
    /// It says something new, and stays until it was used.
    bool IsShowAlarmObject() const;
    void OnClickButton();

private:
    TimeSpaceObject::eTimeSpaceObjectType _timeSpaceObjectType = TimeSpaceObject::AutoEquip;
};
