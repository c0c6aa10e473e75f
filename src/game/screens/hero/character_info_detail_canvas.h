/*
 * A close view of the character that adds a back button and dragging to the shared base, which
 * does the moving.
 */
#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/screens/shared/detail_show_canvas_base.h"

class SlidingBackButton;
struct PointerEvent;

/// The character from close by, to be turned around.
class CharacterInfoDetailCanvas final : public SceneInstance<CharacterInfoDetailCanvas, DetailShowCanvasBase> {
public:
    static void Describe(Fields& fields);

    Ref<SlidingBackButton> backButton;

    void OnClickBackButton();
    void OnPointerDown(const PointerEvent& event);
    void OnDragRect(const PointerEvent& event);

    void OnEnabled() override;
    // The base moves the view step by step, so this has to run on each update.
    void OnUpdate() override { UpdateLerp(); }
    void OnDisabled() override;
};
