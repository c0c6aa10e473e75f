#include "game/run/result/stage_road.h"

#include <algorithm>
#include <functional>
#include <numeric>

#include "engine/core/scene.h"
#include "engine/core/scene_object.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/basics/table_data_manager.h"

namespace {

constexpr Color kDark{0.3f, 0.32f, 0.5f, 1};
constexpr float kRoomy = 15;  // stages up to which lamps have their full size

}  // namespace

void StageRoad::Describe(Fields& fields) {
    fields.Add<&StageRoad::lampPrefab, &StageRoad::bossLampPrefab, &StageRoad::lampRoot>();
}

void StageRoad::Initialize(int chapter, int stageCount, bool chaos) {
    const auto isOfBoss = [&](int stage) {
        const StageTableData* row = TableDataManager::instance().FindStageTableData(chapter, stage, chaos);
        return row && row->bossHpRatioPer1Line > 0;
    };
    std::vector<int> stages(std::size_t(std::max(stageCount, 0)));
    std::iota(stages.begin(), stages.end(), 1);
    std::ranges::stable_partition(stages, std::not_fn(isOfBoss));  // on a long road the large ones lie over the others
    _lamps.resize(stages.size());
    for (const int stage : stages) {
        const bool hasBoss = isOfBoss(stage);
        const Ref<SceneObject> lamp = Instantiate(hasBoss ? bossLampPrefab : lampPrefab, lampRoot.Get());
        const Vec2 place(stageCount > 1 ? float(stage - 1) / float(stageCount - 1) : 0.5f, 0.5f);
        Rect& rect = lamp->Need<Rect>();
        rect.SetAnchors(place, place);
        if (!hasBoss) rect.SetSize(rect.size() * std::min(1.f, kRoomy / float(stageCount)));
        _lamps[std::size_t(stage - 1)] = lamp->Get<Image>();
    }
    ShowReached(0);
}

void StageRoad::ShowReached(int stage) {
    for (int i = 0; i < int(_lamps.size()); ++i) _lamps[i]->color = i < stage ? Color() : kDark;
    for (; _reached < stage; ++_reached) _lamps.at(std::size_t(_reached))->object().Need<TweenAnimation>().Restart();
}
