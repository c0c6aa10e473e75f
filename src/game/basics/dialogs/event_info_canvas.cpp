#include "game/basics/dialogs/event_info_canvas.h"

#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/basics/widgets/hurry_button.h"

void EventInfoCanvas::Describe(Fields& fields) {
    using E = EventInfoCanvas;
    fields.Add<&E::subTitleText, &E::messageText, &E::backgroundImage, &E::OnClickMoreButton, &E::OnClickExitButton>();
}

void EventInfoCanvas::ShowCanvas(bool show, const std::string& title, const std::string& message,
                                 const std::string& tooltip, Action okAction, float backgroundImageAlpha) {
    object().SetActive(show);
    if (!show) return;
    SetLocalizedText(subTitleText, title);
    SetLocalizedText(messageText, message);
    backgroundImage->color.a = backgroundImageAlpha;
    _tooltip = tooltip;
    _okAction = std::move(okAction);
}

bool EventInfoCanvas::ShowReserved(bool& reserved, const std::string& textId) {
    if (!std::exchange(reserved, false)) return false;
    UIInstanceManager::instance().ShowCanvasAsync("EventInfoCanvas", [textId] {
        constexpr float kBackgroundAlpha = 0.785f;
        instance().ShowCanvas(true, GetString(textId + "Name"), GetString(textId + "Desc"), GetString(textId + "More"),
                              {}, kBackgroundAlpha);
    });
    return true;
}

void EventInfoCanvas::OnClickMoreButton() {
    TooltipCanvas::Show(true, TooltipCanvas::Bottom, _tooltip, 300, subTitleText->object(), {0, -35});
}

void EventInfoCanvas::OnClickExitButton() {
    object().SetActive(false);
    if (const Action action = _okAction) action();
}

void EventInputLockCanvas::Describe(Fields& fields) {
    fields.Add<&EventInputLockCanvas::hintObject, &EventInputLockCanvas::OnClickBackgroundButton>();
}

void EventInputLockCanvas::OnEnabled() {
    _shown = true;
    hintObject->SetActive(true);
}

void EventInputLockCanvas::OnDisabled() {
    _shown = false;
    HurryButton::Hurry(false);
}

bool EventInputLockCanvas::IsTouched() {
    return Exists() && !instance().hintObject->activeSelf();
}

void EventInputLockCanvas::OnClickBackgroundButton() {
    if (IsTouched()) return HurryButton::Hurry(true);
    hintObject->SetActive(false);
    SceneNews::lobbyTouched();
}
