/*
 * Resizes its own Rect by the difference between the list and the room around it, at once the
 * first time after it is enabled and by easing from then on.
 */
#include "engine/ui/layout/fit_list.h"

#include "engine/core/fields.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/layout/rect.h"

namespace {

constexpr float kSpeed = 14;  // a second
constexpr float kSnap = 0.5f;

}  // namespace

void FitList::Describe(Fields& fields) {
    fields.Add<&FitList::list, &FitList::least>();
}

void FitList::OnEnabled() {
    Layout::OnEnabled();
    _follows = false;
}

void FitList::Arrange() {
    Rect* own = Get<Rect>();
    const Rect* room = list ? Rect::Around(*list->object().parent()) : nullptr;
    if (!own || !room) return;
    // The height before the first change becomes the upper limit.
    if (_most == 0) _most = own->height();
    // A window of 500 with a room of 400 and a list of 150 wants 250.
    const float wanted = std::clamp(own->height() + list->height() - room->height(), least, _most);
    const float left = wanted - own->height();
    if (left == 0) return;
    // Easing covers a share of the rest each frame and would hardly arrive by itself, so the last
    // bit is a jump.
    const bool jumps = !std::exchange(_follows, true) || std::abs(left) < kSnap;
    own->Grow({own->width(), jumps ? wanted : own->height() + left * Clamp01(kSpeed * Time::unscaledDelta())});
}
