#pragma once
#include "engine/core/instances.h"
#include "engine/core/routine.h"

class Canvas;
class Text;

/// The dialog with one button. Texts are passed as the player reads them.
class OkCanvas final : public SceneService<OkCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> titleText;
    Ref<Text> messageText;

    /// -1 keeps the order of the template. With `ignoreBackgroundButton` only the button answers.
    void ShowCanvas(bool show, const std::string& title = "", const std::string& message = "", Action okAction = {},
                    int overrideSortOrder = -1, bool ignoreBackgroundButton = false);
    void OnClickOkButton();
    void OnClickBackgroundButton();

    void OnCreated() override;
    void OnDisabled() override;

private:
    Action _okAction;
    Ref<Canvas> _canvas;
    int _defaultSortOrder = 0;
    bool _ignoreBackgroundButton = false;
};
