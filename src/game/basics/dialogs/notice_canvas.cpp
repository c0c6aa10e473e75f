#include "game/basics/dialogs/notice_canvas.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/text_extension.h"

void NoticeCanvas::Describe(Fields& fields) {
    fields.Add<&NoticeCanvas::canvasGroup, &NoticeCanvas::messageText, &NoticeCanvas::unscaled>();
}

/// Whoever only asks for it, or takes a text back, would otherwise show an empty plate.
void NoticeCanvas::OnCreated() {
    canvasGroup->alpha = 0;
}

void NoticeCanvas::ShowCanvas(const std::string& text, float remainTime, float maxAlpha) {
    SetLocalizedText(messageText, text);
    _shownText = text;
    _showRemainTime = remainTime;
    _maxAlpha = maxAlpha;
    canvasGroup->alpha = maxAlpha;
    object().SetActive(false);  // what it plays when it appears begins anew
    object().SetActive(true);
}

void NoticeCanvas::Withdraw(const std::string& text) {
    if (text == _shownText) object().SetActive(false);
}

void NoticeCanvas::OnUpdate() {
    _showRemainTime -= unscaled ? Time::unscaledDelta() : Time::delta();
    canvasGroup->alpha = std::min(_maxAlpha, 2 * std::max(_showRemainTime, 0.f));
    if (_showRemainTime <= 0) object().SetActive(false);
}
