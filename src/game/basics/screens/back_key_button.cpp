#include "game/basics/screens/back_key_button.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/input/input.h"
#include "engine/ui/events/comes_unasked.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/widgets/button.h"

void BackKeyButton::OnUpdate() {
    if (this != s_backKeyButtonList.back() || !Input::KeyDown(eKey::Escape) || !EventSystem::enabled()) return;
    const auto* unasked = Get<ComesUnasked>();
    if (unasked && !unasked->IsMeant(Time::unscaledNow())) return;
    // The click may close this screen, and the one below is still to be updated.
    static int s_clickedIn = -1;
    if (std::exchange(s_clickedIn, Time::frame()) != Time::frame()) Need<Button>().Click();
}
