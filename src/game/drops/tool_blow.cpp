#include "game/drops/tool_blow.h"

#include "data/equip_rows.h"
#include "engine/core/game_time.h"
#include "engine/core/scene.h"
#include "engine/core/tween.h"
#include "engine/render/effects/trail_renderer.h"
#include "engine/render/scene/camera.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/drops/equip_prefab_info.h"
#include "game/drops/grade_colors.h"
#include "game/drops/worn_tools.h"

void ToolBlow::Describe(Fields& fields) {
    fields.Add<&ToolBlow::gradeSizeList, &ToolBlow::trail>();
}

void ToolBlow::OnEnabled() {
    constexpr double kRest = 0.9;
    static double s_last = -kRest;
    const auto worn = WornTools::FindBest(1);
    const double since = Time::now() - s_last;
    if (worn.empty() || !Camera::main() || (since >= 0 && since < kRest)) return;
    s_last = Time::now();
    AddressableAssetLoadManager::GetAddressableGameObject(
        worn[0]->prefabAddress,
        Bind([this, grade = worn[0]->grade](const Ref<SceneObject>& prefab) { Strike(prefab, grade); }));
}

void ToolBlow::OnDisabled() {
    Destroy(_tool);
}

/// It turns about its grip, towards who is struck, and is gone.
void ToolBlow::Strike(const Ref<SceneObject>& prefab, int grade) {
    constexpr float kSeconds = 0.34f, kFrom = 75, kTo = -15, kStruck = 0.4f, kReach = 0.6f;
    if (!activeAndEnabled()) return;
    const float size = gradeSizeList.at(std::size_t(grade));
    Destroy(_tool);
    _tool = Instantiate(prefab);
    const Quat view = Camera::main()->transform().rotation();
    const Quat upright = Euler(0, 0, _tool->Need<EquipPrefabInfo>().turnUpright);
    const Vec3 grip = transform().position() - view * kUp * (kReach * size);
    trail->startColor = GetGradeTitleBarColor(grade);
    const auto pose = [=, tool = _tool, head = Ref<SceneObject>(&trail->object())](float t) {
        const float swing = std::min(t / kStruck, 1.f), left = 1 - std::max(t - kStruck, 0.f) / (1 - kStruck);
        const Quat turn = view * Euler(0, 0, std::lerp(kFrom, kTo, swing * swing));
        tool->transform.SetPose(grip + turn * kUp * (kReach * size), turn * upright);
        tool->transform.SetLocalScale(Vec3(size * std::lerp(0.5f, 1.f, swing) * std::sqrt(left)));
        if (head) head->transform.SetPosition(grip + turn * kUp * (2 * kReach * size));
    };
    pose(0);
    Tween::Run(_tool, kSeconds, pose);
}
