#pragma once
#include "engine/core/instances.h"
#include "engine/core/routine.h"

class ButtonFace;
class Text;

/// A question with two answers: what happens, or nothing. A tap beside it is a "No".
class YesNoCanvas final : public SceneService<YesNoCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> titleText;
    Ref<Text> messageText;
    Ref<Text> yesText;
    Ref<Text> noText;         ///< "No", unless the one who asks names what that does
    Ref<ButtonFace> yesFace;  ///< golden, unless the one who asks makes it flat: nobody should be led out
    /// Where a "No" costs something, the back key does this instead, and the question stays.
    Action whenBack;

    /// `yes` says what then happens. With `ignoreBackgroundNoButton` only the buttons answer.
    void ShowCanvas(bool show, const std::string& title = "", const std::string& message = "",
                    const std::string& yes = "", Action yesAction = {}, Action noAction = {},
                    bool ignoreBackgroundNoButton = false);
    void OnClickYesButton();
    void OnClickNoButton();
    void OnBackKey();
    void OnClickBackgroundNoButton();

private:
    void Close(const Action& action);

    Action _yesAction, _noAction;
    bool _ignoreBackgroundNoButton = false;
};
