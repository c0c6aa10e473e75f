/*
 * Runs a note beside the screen in use, and a lock that takes the touches while something is
 * presented. The note is filled and dated by `ShowCanvas`; `OnUpdate` then watches for time and
 * touches and closes it the way its exit button does, which runs the caller's action. The lock
 * keeps its state in its hint: while that is active no touch has come, the first one hides it and
 * tells the lobby, and later ones only hurry.
 */
#include "game/basics/dialogs/event_info_canvas.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/input/input.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/basics/widgets/hurry_button.h"

namespace {

constexpr float kLeastSeconds = 1.5f, kMostSeconds = 9;
constexpr float kHigh = -242, kLow = -900;  // units from the upper edge to its middle

}  // namespace

void EventInfoCanvas::Describe(Fields& fields) {
    using E = EventInfoCanvas;
    fields.Add<&E::subTitleText, &E::messageText, &E::panel, &E::OnClickMoreButton, &E::OnClickExitButton>();
}

void EventInfoCanvas::ShowCanvas(bool show, const std::string& title, const std::string& message,
                                 const std::string& tooltip, Action okAction) {
    // Hiding it this way does not run the action; only `OnClickExitButton` does.
    object().SetActive(show);
    if (!show) return;
    CurrentScene::instance().notice = object();
    subTitleText->object().parent()->SetActive(!title.empty());
    SetLocalizedText(subTitleText, title);
    SetLocalizedText(messageText, message);
    panel->SetAnchoredPosition({0, kHigh});
    _tooltip = tooltip;
    _okAction = std::move(okAction);
    _shownAt = Time::unscaledNow();
    _isTouched = false;
}

bool EventInfoCanvas::ShowReserved(bool& reserved, const std::string& textId, bool isLow) {
    // The flag is cleared before loading starts, so a second call during the load finds it false
    // and announces nothing.
    if (!std::exchange(reserved, false)) return false;
    UIInstanceManager::instance().ShowCanvasAsync("EventInfoCanvas", [=] {
        instance().ShowCanvas(true, "", GetString(textId + "Desc"), GetString(textId + "More"), {});
        // Must follow `ShowCanvas`, which puts the panel high each time.
        if (isLow) instance().panel->SetAnchoredPosition({0, kLow});
    });
    return true;
}

bool EventInfoCanvas::IsNew() {
    return IsShown() && Time::unscaledNow() - instance()._shownAt < kLeastSeconds;
}

/// Whatever the player does next takes the note away, but not before he can have seen it.
void EventInfoCanvas::OnUpdate() {
    for (const Touch& touch : Input::touches()) {
        const SceneObject* touched = EventSystem::ObjectAt(touch.position);
        // A touch on the note itself does not count. One elsewhere is remembered: after a tap at
        // 0.5 s the note goes once 1.5 s have passed, and without any it goes after 9 s.
        _isTouched |= !touched || touched->GetInParents<EventInfoCanvas>() != this;
    }
    const double seen = Time::unscaledNow() - _shownAt;
    if (seen > kMostSeconds || (_isTouched && seen > kLeastSeconds)) OnClickExitButton();
}

void EventInfoCanvas::OnClickMoreButton() {
    TooltipCanvas::Show(true, TooltipCanvas::Bottom, _tooltip, 300, subTitleText->object(), {0, -35});
}

void EventInfoCanvas::OnClickExitButton() {
    object().SetActive(false);
    // A copy is run, so an action that shows the note again may replace the stored one while it is
    // running.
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

void EventInputLockCanvas::Begin() {
    // Stands in for the first touch. After a real one the same call would hurry, hence the check.
    if (Exists() && !IsTouched()) instance().OnClickBackgroundButton();
}

void EventInputLockCanvas::OnClickBackgroundButton() {
    if (IsTouched()) return HurryButton::Hurry(true);
    hintObject->SetActive(false);
    SceneNews::lobbyTouched();
}
