#include "game/run/result/result_stage.h"

#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/draw/sprite.h"
#include "engine/ui/widgets/button.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/camera_fov_controller.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/boss_monster_charging_canvas.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/gauges/damage_canvas.h"
#include "game/battle/gauges/floating_damage_text_root_canvas.h"
#include "game/battle/gauges/lamp_out_canvas.h"
#include "game/battle/gauges/lobby_exp_gauge.h"
#include "game/battle/gauges/player_gauge_canvas.h"
#include "game/battle/gauges/player_ignore_evade_canvas.h"
#include "game/battle/gauges/skill_slot_canvas.h"

namespace {

template <class... Screens>
void Hide() {
    ((Screens::Exists() ? Screens::instance().object().SetActive(false) : void()), ...);
}

/// They would stand still over it, as the fight does.
void HideBattleScreens() {
    UIInstanceManager::instance().HideGauges();
    Hide<PlayerGaugeCanvas, SkillSlotCanvas, PlayerIgnoreEvadeCanvas, BossMonsterGaugeCanvas, BossMonsterChargingCanvas,
         FloatingDamageTextRootCanvas, BattleToastCanvas, DamageCanvas, LampOutCanvas, LobbyExpGauge>();
    SceneNews::paused(true);
}

}  // namespace

void ResultStage::Describe(Fields& fields) {
    using R = ResultStage;
    fields.Add<&R::characterRoot, &R::camera, &R::wonObject, &R::lostObject, &R::cheerObject>();
}

void ResultStage::OnCreated() {
    _fieldOfView = camera->fieldOfView;
    OnUpdate();
}

void ResultStage::OnUpdate() {
    camera->fieldOfView = CameraFovController::StageFovOnScreen(_fieldOfView);
}

void ResultStage::Show(const Ref<SceneObject>& prefab, const std::string& actorId, bool won) {
    s_shown = Instantiate(prefab);
    s_shown->Need<ResultStage>().ShowCharacter(actorId, won);
    HideBattleScreens();
}

void ResultStage::Cheer() {
    const ResultStage& stage = s_shown->Need<ResultStage>();
    stage.cheerObject->SetActive(true);
    if (stage._hero) stage._hero->CrossFade(Animator::Hash("Cheer"), 0.1f);
}

void ResultStage::Leave() {
    if (s_shown) s_shown->SetActive(false);
}

void ResultStage::ShowCharacter(const std::string& actorId, bool won) {
    wonObject->SetActive(won);
    lostObject->SetActive(!won);
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    // The figure that sits for the portrait: only the looks, nothing that fights.
    const Asset<Sprite> portrait = row ? LoadNow<Sprite>(row->portraitAddress) : nullptr;
    if (!portrait || !portrait->model) return;
    const Ref<SceneObject> figure = Instantiate(portrait->model, characterRoot.Get());
    _hero = figure->GetInChildren<Animator>();
    if (!_hero) return;
    _hero->unscaledTime = true;
    _hero->Play(Animator::Hash(won ? "InfoIdle" : "LampOut"));
}
