#pragma once
#include <string>

#include "engine/content/assets.h"
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/ui/draw/surface.h"

class EquipGradeMark;
class Image;
class Rect;

/// Chooses one of the nine slots, and shows how good the tool is that is worn there.
class EquipTypeButton final : public Component {
public:
    static void Describe(Fields& fields);

    int positionIndex = 0;  // its slot
    std::string nameId;     // of its kind of tools
    Ref<Rect> contentRectTransform;
    Ref<Image> backgroundImage;
    Asset<Surface> normalSurface, selectedSurface, emptySurface;
    Ref<Image> iconImage;
    Ref<EquipGradeMark> gradeMark;
    Ref<SceneObject> alarmRootTransform;

    bool selected() const { return _selected; }
    void SetSelected(bool selected);
    void RefreshEquipGrade();
    void RefreshAlarmObject();

    void OnEnabled() override;
    void OnUpdate() override;

private:
    bool _selected = false;
};
