#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/ref.h"

class CanvasGroup;
class Fields;
class Text;

/// A text that is shown for some time and fades out at its end. A new one takes its place at once.
class NoticeCanvas : public Component {
public:
    static void Describe(Fields& fields);

    Ref<CanvasGroup> canvasGroup;
    Ref<Text> messageText;
    bool unscaled = true;  ///< goes on while the game is paused

    void ShowCanvas(const std::string& text, float remainTime, float maxAlpha);
    /// What is no longer true goes early, unless another text has taken its place.
    void Withdraw(const std::string& text);

    void OnCreated() override;
    void OnUpdate() override;

private:
    std::string _shownText;
    float _maxAlpha = 0;
    float _showRemainTime = 0;
};
