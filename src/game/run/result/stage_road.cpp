/*
 * Builds a row of lamps, one for each stage of a chapter, and lights them up to the stage reached.
 * Initialize asks the stage table where bosses stand, Place makes the lamps in the order of the
 * stages and spreads them over lampRoot, and ShowReached colours them. ShowReached works on the
 * lamps that Place has made, so Initialize comes first.
 */
#include "game/run/result/stage_road.h"

#include <algorithm>
#include <numeric>

#include "engine/core/scene.h"
#include "engine/core/scene_object.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/basics/table_data_manager.h"

namespace {

constexpr Color kDark{0.3f, 0.32f, 0.5f, 1};
float WidthOf(const std::vector<Rect*>& lamps) {
    return std::accumulate(lamps.begin(), lamps.end(), 0.f,
                           [](float sum, const Rect* lamp) { return sum + lamp->width(); });
}

}  // namespace

void StageRoad::Describe(Fields& fields) {
    fields.Add<&StageRoad::lampPrefab, &StageRoad::bossLampPrefab, &StageRoad::lampRoot>();
}

void StageRoad::Initialize(int chapter, int stageCount, bool chaos) {
    std::vector<bool> hasBoss;
    for (int stage = 1; stage <= stageCount; ++stage) {
        const StageTableData* row = TableDataManager::instance().FindStageTableData(chapter, stage, chaos);
        // A stage without a row gets a small lamp, so that the row keeps its full count.
        hasBoss.push_back(row && row->bossHpRatioPer1Line > 0);
    }
    Place(hasBoss);
}

/// Side by side, so that each can be counted. Where they have no room, all are smaller, and most of all those without a
/// boss.
void StageRoad::Place(const std::vector<bool>& hasBoss) {
    constexpr float kAir = 2, kBossOnLongRoad = 34, kSmallest = 6;
    _lamps.clear();
    std::vector<Rect*> lamps, small;
    for (const bool isOfBoss : hasBoss) {
        const Ref<SceneObject> lamp = Instantiate(isOfBoss ? bossLampPrefab : lampPrefab, lampRoot.Get());
        _lamps.push_back(lamp->Get<Image>());
        lamps.push_back(&lamp->Need<Rect>());
        if (!isOfBoss) small.push_back(lamps.back());
    }
    if (lamps.empty()) return;
    const float length = lampRoot->Need<Rect>().width(), gaps = float(lamps.size() - 1);
    const auto room = [&] {  // the first and the last one reach beyond the ends with one half
        return length + (lamps.front()->width() + lamps.back()->width()) / 2 - WidthOf(lamps) - gaps * kAir;
    };
    if (room() < 0 && !small.empty()) {
        for (Rect* lamp : lamps) lamp->SetSize(Vec2(std::min(lamp->width(), kBossOnLongRoad)));
        // Half of a small first lamp lies beyond the end, so shrinking it wins only half as much.
        // With 19 small lamps of 20, a last one of 34 and a length of 300, room() is -125, and 20
        // - 125 / 18.5 gives about 13.2.
        const float each = small.front()->width(), beyond = small.front() == lamps.front() ? 0.5f : 0;
        const float size = std::clamp(each + room() / (float(small.size()) - beyond), kSmallest, each);
        for (Rect* lamp : small) lamp->SetSize(Vec2(size));
    }
    // room() has already taken off 2 for each gap, so that is added again. A single lamp has no
    // gap to divide by and stands in the middle.
    const float gap = gaps > 0 ? room() / gaps + kAir : 0;
    float place = gaps > 0 ? 0 : length / 2;
    for (std::size_t i = 0; i < lamps.size(); ++i) {
        if (i > 0) place += (lamps[i - 1]->width() + lamps[i]->width()) / 2 + gap;
        const Vec2 anchor(place / length, 0.5f);
        lamps[i]->SetAnchors(anchor, anchor);
    }
    ShowReached(0);
}

void StageRoad::ShowReached(int stage) {
    for (int i = 0; i < int(_lamps.size()); ++i) _lamps[i]->color = i < stage ? Color() : kDark;
    // _reached only grows, so a lamp does not repeat its animation when the same or a lower stage
    // is shown later. A stage beyond the last lamp makes at() throw.
    for (; _reached < stage; ++_reached) _lamps.at(std::size_t(_reached))->object().Need<TweenAnimation>().Restart();
}
