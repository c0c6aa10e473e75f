#include "game/drops/tool_blow.h"

#include <algorithm>

#include "data/equip_rows.h"
#include "engine/core/game_time.h"
#include "engine/core/scene.h"
#include "engine/core/tween.h"
#include "engine/render/effects/trail_renderer.h"
#include "engine/render/scene/camera.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/drops/equip_prefab_info.h"
#include "game/drops/grade_colors.h"
#include "game/drops/worn_tools.h"

void ToolBlow::Describe(Fields& fields) {
    fields.Add<&ToolBlow::joinsIn, &ToolBlow::seconds, &ToolBlow::gradeSizeList, &ToolBlow::trail>();
}

const EquipTableData* ToolBlow::FindTool() const {
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().fightingActor();
    const std::string latest = hero ? ToolStrikeAffector::FindLatest(*hero->affectorProcessor) : "";
    if (joinsIn == latest.empty()) return nullptr;
    const WornTools::Rows used = WornTools::FindUsed();
    const auto tool = std::ranges::find(used, latest, &EquipTableData::joinsInWith);
    return tool != used.end() ? *tool : joinsIn || used.empty() ? nullptr : used[0];
}

void ToolBlow::OnEnabled() {
    constexpr double kRest = 0.9;
    static double s_last = -kRest;
    const double since = Time::now() - s_last;
    if (!Camera::main() || (!joinsIn && since >= 0 && since < kRest)) return;
    const EquipTableData* tool = FindTool();
    if (!tool) return;
    s_last = Time::now();
    AddressableAssetLoadManager::GetAddressableGameObject(
        tool->prefabAddress,
        Bind([this, grade = tool->grade](const Ref<SceneObject>& prefab) { Strike(prefab, grade); }));
}

void ToolBlow::OnDisabled() {
    Destroy(_tool);
}

/// It turns about its grip, towards who is struck, and is gone.
void ToolBlow::Strike(const Ref<SceneObject>& prefab, int grade) {
    constexpr float kFrom = 75, kTo = -15, kStruck = 0.4f, kReach = 0.6f;
    if (!activeAndEnabled()) return;
    const float size = gradeSizeList.at(std::size_t(grade));
    Destroy(_tool);
    _tool = Instantiate(prefab);
    if (joinsIn) WornTools::ShowOverEffects(*_tool);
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
    Tween::Run(_tool, seconds, pose);
}
