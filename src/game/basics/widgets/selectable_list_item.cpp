#include "game/basics/widgets/selectable_list_item.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/color_effects.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"

namespace {

constexpr Vec2 kSelectedPlace{-13, 8};
constexpr float kSpeed = 15;
constexpr float kSnap = 0.001f;

}  // namespace

void SelectableListItem::Describe(Fields& fields) {
    using S = SelectableListItem;
    fields.Add<&S::contentRectTransform, &S::blurImage, &S::gradient, &S::selectObject>();
}

void SelectableListItem::ShowSelectObject(bool show) {
    selectObject->SetActive(show);
}

bool SelectableListItem::IsSelected() const {
    return selectObject->activeSelf();
}

void SelectableListItem::MoveContent() {
    EaseTo(*contentRectTransform, IsSelected() ? kSelectedPlace : Vec2(0));
}

void SelectableListItem::EaseTo(Rect& content, const Vec2& place) {
    const Vec2 now = content.anchoredPosition();
    if (now == place) return;
    const Vec2 next = Lerp(now, place, Time::unscaledDelta() * kSpeed);
    const Vec2 left = place - next;
    content.SetAnchoredPosition(glm::dot(left, left) < kSnap ? place : next);
}

void SelectableListItem::SetColors(const Color& blur, const Color& color1, const Color& color2) {
    blurImage->color = blur;
    gradient->color1 = color1;
    gradient->color2 = color2;
}
