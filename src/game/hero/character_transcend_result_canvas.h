/*
 * Holds the parts that appear one by one when a character has reached a mastery, and the flag that
 * shuts the way back until the last one is there.
 */
#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/showcase/detail_show_canvas_base.h"

class TranscendMarks;

/// Shows how a character reaches its next mastery.
class CharacterTranscendResultCanvas final
    : public SceneInstance<CharacterTranscendResultCanvas, DetailShowCanvasBase> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> effectPrefab;
    Ref<SceneObject> toastBackImageRectTransform;  ///< the banner
    Ref<TranscendMarks> imageGroupObject;
    Ref<SceneObject> messageTextObject;
    Ref<SceneObject> exitObject;

    // Starts the showing and returns without waiting for its end. Takes the level reached, counted
    // from 1, as the marks get it less one.
    void ShowTranscendResult(int resultTranscendLevel);
    void OnClickBackButton();

    void OnEnabled() override;
    void OnUpdate() override { UpdateLerp(); }
    void OnDisabled() override;

private:
    Routine TranscendProcess(int resultTranscendLevel);
    void HideAll();

    bool _processed = false;  // it is being shown
};
