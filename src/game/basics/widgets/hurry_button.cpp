/*
 * Runs the game three times faster after a click, or at once when the button is enabled again
 * within kSoon seconds of its last disabling.
 */
#include "game/basics/widgets/hurry_button.h"

#include "engine/core/game_time.h"

namespace {

constexpr float kTimesFaster = 3;

}  // namespace

void HurryButton::Hurry(bool isHurried) {
    if (isHurried != IsHurried()) Time::SetScale(isHurried ? kTimesFaster : 1);
}

bool HurryButton::IsHurried() {
    return Time::scale() == kTimesFaster;
}

void HurryButton::OnEnabled() {
    // _goneAt starts at -kSoon, so the sum is 0 and the first showing does not hurry by itself.
    if (Time::unscaledNow() < _goneAt + kSoon) Hurry(true);
}

void HurryButton::OnDisabled() {
    Button::OnDisabled();
    _goneAt = Time::unscaledNow();
    Hurry(false);
}

void HurryButton::DoClick() {
    Hurry(true);
    Button::DoClick();
}
