/*
 * Wraps toast, question and bubble for the screens. The first two take ids and look the texts up,
 * while `ShowExplanation` takes the finished text.
 */
#include "game/basics/dialogs/messages.h"

#include "engine/core/scene_object.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/layout/rect.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/dialogs/yes_no_canvas.h"
#include "game/basics/text/ui_string.h"

void ShowToast(const std::string& stringId) {
    ToastCanvas::instance().ShowToast(GetString(stringId));
}

void AskYesNo(const std::string& titleId, const std::string& messageId, const std::string& yesId, Action yesAction,
              Action noAction) {
    YesNoCanvas::instance().ShowCanvas(true, GetString(titleId), GetString(messageId), GetString(yesId),
                                       std::move(yesAction), std::move(noAction));
}

void ShowExplanation(const std::string& text, const Ref<SceneObject>& target, bool above) {
    constexpr float kWidth = 460, kLow = 0.4f;
    const Area& area = Rect::Around(*target)->area();
    // Heights count from the lower edge. On a screen 1000 high, a target at 350 is below the limit
    // of 400 and gets its bubble above, even if the caller did not ask for that.
    above |= target->transform.position().y < float(Screen::size().y) * kLow;
    TooltipCanvas::Show(true, above ? TooltipCanvas::Top : TooltipCanvas::CharacterInfo, text, kWidth, target,
                        {area.center().x, above ? area.max.y : area.min.y});
}
