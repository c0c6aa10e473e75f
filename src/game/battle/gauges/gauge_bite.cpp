/*
 * Losses gather between _from and _to until Begin turns them into the visible piece and empties
 * that range. OnLateUpdate flashes and fades the piece, then starts the next one if more was lost
 * meanwhile, or hides it.
 */
#include "game/battle/gauges/gauge_bite.h"

#include <algorithm>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"

namespace {

constexpr float kFlash = 0.1f, kFade = 0.3f;  // seconds
constexpr float kLeast = 0.004f;              // what nobody would see
constexpr float kNarrowest = 12;

}  // namespace

void GaugeBite::Take(float before, float now) {
    if (before - now < kLeast && _from == _to) return;
    if (_from == _to) _from = before;
    _to = now;
    if (!object().activeSelf() || _from - _to > _size) Begin();
}

void GaugeBite::Forget() {
    _from = _to = _size = 0;
    object().SetActive(false);
}

void GaugeBite::Begin() {
    _size = _from - _to;
    _time = 0;
    Need<Rect>().SetAnchors({_to, 0}, {_from, 1});
    Need<Rect>().SetSizeDelta({0, 0});
    // With the delta at zero, width() is what the anchors alone give: a piece 5 units wide gets 7
    // more, one of 20 gets none.
    Need<Rect>().SetSizeDelta({std::max(kNarrowest - Need<Rect>().width(), 0.f), 0});
    _from = _to;
    object().SetActive(true);
    OnLateUpdate();
}

void GaugeBite::OnLateUpdate() {
    constexpr float kSwell = 0.5f;
    _time += Time::delta();
    const float gone = Clamp01((_time - kFlash) / kFade);
    if (gone == 1) return _from > _to ? Begin() : Forget();
    transform().SetLocalScale({1, 1 + kSwell * Clamp01(1 - _time / kFlash), 1});
    Need<Image>().color.a = 1 - gone * gone;
}
