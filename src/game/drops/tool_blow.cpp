/*
 * Flies a copy of a tool from the hero's back to where this object stands, and home again.
 * Enabling it picks the tool and asks for its model; once that is loaded, Strike hides the worn
 * tool and moves the copy by a tween. HangBack removes the copy and shows the worn one again, at
 * the end of the flight, on disabling and before another strike.
 */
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
#include "game/drops/grade_colors.h"
#include "game/drops/worn_tools.h"

void ToolBlow::Describe(Fields& fields) {
    fields.Add<&ToolBlow::joinsIn, &ToolBlow::seconds, &ToolBlow::trail>();
}

const EquipTableData* ToolBlow::FindTool() const {
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().fightingActor();
    const std::string latest = hero ? ToolStrikeAffector::FindLatest(*hero->affectorProcessor) : "";
    // Lets one kind through: with joinsIn there must be a latest effect, without it there must be
    // none.
    if (joinsIn == latest.empty()) return nullptr;
    const WornTools::Rows used = WornTools::FindUsed();
    const auto tool = std::ranges::find(used, latest, &EquipTableData::joinsInWith);
    // An effect whose tool is no longer in use shows nothing. Without joinsIn the search stops at
    // the strongest tool that has no effect, and used[0] steps in if each has one.
    return tool != used.end() ? *tool : joinsIn || used.empty() ? nullptr : used[0];
}

void ToolBlow::OnEnabled() {
    constexpr double kRest = 0.9;
    // Shared by all blows, and set by those that join in as well. It starts one rest back, so that
    // the first blow may go at time 0; a negative difference, after the clock has started anew,
    // doesn't block either.
    static double s_last = -kRest;
    const double since = Time::now() - s_last;
    if (!Camera::main() || (!joinsIn && since >= 0 && since < kRest)) return;
    const EquipTableData* tool = FindTool();
    if (!tool) return;
    // Set after a tool was found, so that a blow without one doesn't use up the rest.
    s_last = Time::now();
    trail->startColor = GetGradeTitleBarColor(tool->grade);
    AddressableAssetLoadManager::GetAddressableGameObject(
        tool->prefabAddress, Bind([this](const Ref<SceneObject>& prefab) { Strike(prefab); }));
}

void ToolBlow::OnDisabled() {
    HangBack();
}

void ToolBlow::HangBack() {
    Destroy(_tool);
    if (_onBack) _onBack->SetActive(true);
    _onBack = nullptr;
}

/// It turns once on its way there.
void ToolBlow::Strike(const Ref<SceneObject>& prefab) {
    constexpr float kStruck = 0.32f, kTurn = 300;  // of its way, degrees
    // The model may arrive after the blow has been disabled.
    if (!activeAndEnabled()) return;
    HangBack();
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().fightingActor();
    const WornTools* worn = hero ? hero->object().GetInChildren<WornTools>() : nullptr;
    if (worn && worn->tool()) _onBack = worn->tool();
    _tool = Instantiate(prefab);
    WornTools::ShowOverEffects(*_tool);
    const Vec3 struck = transform().position();
    const auto fly = [=, tool = _tool, onBack = _onBack, head = Ref<SceneObject>(&trail->object())](float t) {
        // Up from 0 to 1 until t = 0.32, then down to 0 at t = 1: it is halfway out at 0.16 and
        // halfway home at 0.66.
        const float way = t < kStruck ? t / kStruck : (1 - t) / (1 - kStruck);
        const Quat view = Camera::main() ? Camera::main()->transform().rotation() : kNoRotation;
        // Read anew at each step, since the hero moves on during the flight; the struck place
        // stays as it was.
        const Vec3 home = onBack ? onBack->transform.position() : struck;
        const Quat hung = onBack ? onBack->transform.rotation() : view;
        const Vec3 place = Lerp(home, struck, way);
        tool->transform.SetPose(place, AngleAxis(-kTurn * way, view * kForward) * hung);
        if (onBack) tool->transform.SetLocalScale(onBack->transform.scale());
        if (head) head->transform.SetPosition(place);
    };
    // Puts the copy in its place before the worn one vanishes, so that it doesn't wait for the
    // first step of the tween.
    fly(0);
    if (_onBack) _onBack->SetActive(false);
    Tween::Run(_tool, seconds, fly).OnDone(Bind([this] { HangBack(); }));
}
