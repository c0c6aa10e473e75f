#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"
#include "engine/core/scene_object.h"

class Button;
class CanvasGroup;
class Graphic;
class Rect;

/// What all windows share that ask for a price and then present what it has brought: the question fades, an effect
/// plays on the stage, a banner and the result appear, and a touch ends it. It sits beside the component of the screen.
///
/// When the presentation begins, the window becomes a screen of its own, which covers the one below.
class ConfirmFrame final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<CanvasGroup> canvasGroup;  ///< the question
    Ref<Button> backKeyButton;
    Ref<Graphic> backgroundImage;
    Ref<SceneObject> titleTextTransform;
    std::string explanation;  ///< string id of what the button beside the title tells
    Ref<SceneObject> priceButton;
    Ref<SceneObject> noButton;
    Ref<SceneObject> toastBackImageRectTransform;  ///< the banner
    Ref<CanvasGroup> processCanvasGroup;           ///< the result
    /// Where the result goes. It is seen in the question already then, as what is to be expected.
    Ref<Rect> processTargetRectTransform;
    Ref<SceneObject> exitObject;         ///< says that a touch ends it
    Ref<Graphic> processGraphicElement;  ///< takes all touches while it plays

    /// The result is there, and may be closed.
    bool isProcessed() const { return _processed; }

    /// From the question to the result, with an effect on the stage between them. Part of the screen's own routine,
    /// which goes on with what the result does, and calls EndProcess.
    Routine Present(Ref<SceneObject> effectPrefab, float effectSeconds);
    void EndProcess();

    /// While something short happens in the question itself.
    void LockTouches(bool isLocked);

    // ---- The steps of it, for those who have to do more meanwhile.
    void BeginProcess();
    static constexpr float kQuestionSeconds = 0.2f;  ///< until the question has gone
    void HideQuestion();
    void ShowResult();
    static constexpr float kResultSeconds = 0.3f;  ///< until the result is there

    /// For the back button. Without a result it closes the window at once; else the result fades, and `closed` runs.
    void Close(Action closed);
    void OnClickDetailButton();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Color _defaultBackgroundColor;
    bool _processed = false;
    bool _stacked = false;
};

/// Puts an effect where something stands on a stage. It gives itself back.
void PlayStageEffect(const Ref<SceneObject>& effectPrefab);
