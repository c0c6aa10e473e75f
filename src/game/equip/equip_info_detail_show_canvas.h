#pragma once
#include "engine/core/instances.h"
#include "game/showcase/close_view_canvas_base.h"

/// The tool on the stand from close by. Its address is "EquipInfoDetailCanvas".
class EquipInfoDetailShowCanvas final : public SceneInstance<EquipInfoDetailShowCanvas, CloseViewCanvasBase> {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Turn(const PointerEvent& event) override;
};
