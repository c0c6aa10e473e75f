#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/screens/shared/detail_show_canvas_base.h"

class SlidingBackButton;
struct PointerEvent;

/// The tool on the stand from close by, to be turned around. Its address is "EquipInfoDetailCanvas".
class EquipInfoDetailShowCanvas final : public SceneInstance<EquipInfoDetailShowCanvas, DetailShowCanvasBase> {
public:
    static void Describe(Fields& fields);

    Ref<SlidingBackButton> backButton;

    void OnClickBackButton();
    void OnPointerDown(const PointerEvent& event);
    void OnDragRect(const PointerEvent& event);

    void OnEnabled() override;
    void OnUpdate() override { UpdateLerp(); }
    void OnDisabled() override;
};
