#pragma once
#include "engine/core/instances.h"
#include "game/showcase/close_view_canvas_base.h"

/// The character of the list from close by.
class CharacterInfoDetailCanvas final : public SceneInstance<CharacterInfoDetailCanvas, CloseViewCanvasBase> {
    void Turn(const PointerEvent& event) override;
};
