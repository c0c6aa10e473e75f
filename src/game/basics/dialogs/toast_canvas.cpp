#include "game/basics/dialogs/toast_canvas.h"

#include <algorithm>
#include <vector>

#include "engine/core/scene_object.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/fit_text.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"

namespace {

constexpr float kLowest = 140, kTop = 106;  // over the buttons of a page, below its title
constexpr float kGround = 230;              // what is higher is no row of a page but what rows lie on
constexpr float kGap = 8, kBeside = 24;     // its round ends may touch what stands beside it

/// A short word in a wide line leaves room beside it.
Area Covered(Graphic& graphic) {
    Area area = graphic.area();
    Text* text = dynamic_cast<Text*>(&graphic);
    if (!text) return area;
    const float room = std::max(area.size().x - text->Measure(text->wrap ? area.size().x : 0).x, 0.f);
    const float left = text->align == eTextAlign::Left ? 0 : text->align == eTextAlign::Right ? 1 : 0.5f;
    area.min.x += room * left;
    area.max.x -= room * (1 - left);
    return area;
}

/// What lies in a stripe of that width in the middle of the screen, as heights in units of the interface.
std::vector<Vec2> RowsBehind(const Canvas& toast, float width) {
    std::vector<Vec2> rows;
    const float scale = toast.scaleFactor(), middle = float(Screen::size().x) / 2, half = width / 2 * scale;
    const std::vector<Canvas*>& all = Canvas::all();
    for (auto canvas = all.rbegin(); canvas != all.rend(); ++canvas) {
        if (*canvas == &toast || !(*canvas)->isOverlay()) continue;
        GraphicList& graphics = (*canvas)->graphics();
        graphics.Update();
        for (const GraphicList::Entry& entry : graphics.entries()) {
            const Transform& place = entry.graphic->transform();
            const Area area = Covered(*entry.graphic);
            const Vec2 low(place.TransformPoint(Vec3(area.min, 0))), high(place.TransformPoint(Vec3(area.max, 0)));
            const bool aside = high.x < middle - half || low.x > middle + half;
            if (aside || high.y - low.y > kGround * scale || !graphics.Shows(entry.clip, (low + high) / 2.f)) continue;
            rows.emplace_back(low.y / scale, high.y / scale);
        }
        if ((*canvas)->hidesScene) break;  // nobody sees the pages below
    }
    std::ranges::sort(rows, {}, &Vec2::x);
    return rows;
}

}  // namespace

void ToastCanvas::ShowToast(const std::string& text, float remainTime, float maxAlpha) {
    ShowCanvas(text, remainTime, maxAlpha);
    _bottom = 0;
    FindRoom();
}

void ToastCanvas::OnUpdate() {
    NoticeCanvas::OnUpdate();
    if (object().activeSelf()) FindRoom();
}

void ToastCanvas::FindRoom() {
    Rect& box = *Rect::Around(*messageText->object().parent());
    const float highest = float(Screen::size().y) / Need<Canvas>().scaleFactor() - kTop - box.height();
    const std::vector<Vec2> rows =
        RowsBehind(Need<Canvas>(), messageText->Measure(messageText->Need<FitText>().most).x + 2 * kBeside);
    const auto isOn = [&](const Vec2& row, float bottom) { return row.y > bottom && row.x < bottom + box.height(); };
    if (_bottom > 0 && std::ranges::none_of(rows, [&](const Vec2& row) { return isOn(row, _bottom); })) return;
    float bottom = kLowest;
    for (const Vec2& row : rows)
        if (isOn(row, bottom)) bottom = row.y + kGap;
    _bottom = std::min(bottom, highest);  // over all rows stands whoever the page shows: it lies at his feet
    box.SetAnchoredPosition({box.anchoredPosition().x, _bottom + box.height() * box.pivot().y});
}
