/*
 * Hands a click on one home button on to the others that are enabled, last shown first, and uses a
 * static flag to keep those clicks from spreading again.
 */
#include "game/basics/screens/home_button.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/button.h"

void HomeButton::OnCreated() {
    Need<Button>().click.Add(Bind([this] { OnClick(); }));
}

void HomeButton::OnClick() {
    if (std::exchange(s_clickingAll, true)) return;
    // Copied into Refs, since a click may disable or destroy buttons and so change the list.
    const std::vector<Ref<HomeButton>> shown(s_homeButtonList.begin(), s_homeButtonList.end());
    for (auto button = shown.rbegin(); button != shown.rend(); ++button)
        if (*button && *button != this) (*button)->Need<Button>().Click();
    s_clickingAll = false;
}
