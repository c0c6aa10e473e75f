/*
 * Brings a tab a step nearer each frame to the look that isOn asks for. Name and bar are skipped
 * when unset, but foregroundTransform is used unchecked and must be set.
 */
#include "game/basics/widgets/menu_button.h"

#include "engine/core/fields.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"

namespace {

constexpr Vec2 kRaised{-8, 8};

}  // namespace

void MenuButton::Describe(Fields& fields) {
    fields.Add<&MenuButton::foregroundTransform>();
    fields.AddOptional<&MenuButton::menuText, &MenuButton::selectBarImageTransform>();
}

void MenuButton::OnCreated() {
    if (menuText) menuText->color = Color{1, 1, 1, 0};
}

void MenuButton::OnUpdate() {
    const Vec2 place = foregroundTransform->anchoredPosition(), wanted = isOn ? kRaised : Vec2(0);
    if (place != wanted) {
        const Vec2 next = Lerp(place, wanted, Time::delta() * 15);
        // Easing alone only creeps nearer, so within 0.03 of the goal the picture lands on it
        // exactly, and the comparison above then ends the work.
        foregroundTransform->SetAnchoredPosition(glm::length(next - wanted) < 0.03f ? wanted : next);
    }
    if (menuText) {
        const float alpha = Lerp(menuText->color.a, isOn ? 1.f : 0.f, Time::delta() * 20);
        // Snaps only at the end it is heading for: 0.97 becomes 1 while on, but is kept while
        // fading out, or a slow fade could never begin.
        menuText->color.a = alpha > 0.96f && isOn ? 1 : alpha < 0.04f && !isOn ? 0 : alpha;
    }
    if (selectBarImageTransform) {
        Transform& bar = selectBarImageTransform->transform;
        bar.SetLocalScale({MoveTowards(bar.localScale().x, isOn ? 1.f : 0.f, Time::delta() * 6), 1, 1});
    }
}
