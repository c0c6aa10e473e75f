/*
 * Eases the content of a list entry to a slightly larger scale while it is selected, and back to 1
 * afterwards. The active flag of selectObject is the selection itself, so ShowSelectObject alone
 * decides which way OnUpdate moves the scale.
 */
#include "game/basics/widgets/selectable_list_item.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/color_effects.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"

namespace {

constexpr float kGrowth = 12;  // wide rows and small cells stand out by the same edge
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

void SelectableListItem::OnUpdate() {
    Grow(*contentRectTransform, IsSelected());
}

void SelectableListItem::Grow(Rect& content, bool isChosen) {
    // A width of 240 gives 1 + 12 / 240 = 1.05, which is 12 units wider. The max guards the
    // division, so a width of 0 gives a scale of 2.
    const float wanted = isChosen ? 1 + kGrowth / std::max(content.width(), kGrowth) : 1;
    const float now = content.transform().localScale().x;
    if (now == wanted) return;
    // Unscaled time keeps the pace when the game speed changes, and the cap at 1 stops a long
    // frame from overshooting.
    const float next = Lerp(now, wanted, std::min(Time::unscaledDelta() * kSpeed, 1.0f));
    content.transform().SetLocalScale(Vec3(std::fabs(wanted - next) < kSnap ? wanted : next));
}

void SelectableListItem::SetColors(const Color& blur, const Color& color1, const Color& color2) {
    blurImage->color = blur;
    gradient->color1 = color1;
    gradient->color2 = color2;
}
