/*
 * Declares a dialog that is shown and hidden through one call, which also brings the texts and an
 * action for each answer.
 */
#pragma once
#include "engine/core/instances.h"
#include "engine/core/routine.h"

class Animator;
class CanvasGroup;
class Text;

/// A question that takes the whole screen. After "Yes" it stays until its caller closes it.
class FullscreenYesNoCanvas final : public SceneService<FullscreenYesNoCanvas> {
public:
    static void Describe(Fields& fields);
    static Ref<SceneObject> Template();

    Ref<Animator> animator;
    Ref<CanvasGroup> rootCanvasGroup;
    Ref<Text> titleText;
    Ref<Text> messageText;

    // All arguments after `show` have defaults: ShowCanvas(false) is a complete call, and a caller
    // who cares only about "Yes" can leave out noAction.
    void ShowCanvas(bool show, const std::string& title = "", const std::string& message = "", Action yesAction = {},
                    Action noAction = {});
    static bool IsShow();
    void OnClickYesButton();
    void OnClickNoButton();

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    Action _yesAction, _noAction;
    bool _closing = false;
};
