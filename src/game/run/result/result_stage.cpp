#include "game/run/result/result_stage.h"

#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/render/mesh/mesh.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/ui/draw/sprite.h"
#include "engine/ui/widgets/image.h"
#include "game/account/contents_manager.h"
#include "game/account/player_data.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/camera_fov_controller.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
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
#include "game/drops/worn_tools.h"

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

float HeightOf(const SceneObject& figure) {
    std::vector<MeshRenderer*> parts;
    figure.GetAllInChildren(parts);
    float top = 0;
    for (const MeshRenderer* part : parts)
        if (part->mesh())
            for (const MeshVertex& vertex : part->mesh()->data().vertices)
                top = std::max(
                    top, figure.transform.InverseTransformPoint(part->transform().TransformPoint(vertex.position)).y);
    return top;
}

}  // namespace

void ResultStage::Describe(Fields& fields) {
    using R = ResultStage;
    fields.Add<&R::characterRoot, &R::bossRoot, &R::camera, &R::wonObject, &R::lostObject, &R::cheerObject,
               &R::companyRoot>();
}

void ResultStage::OnCreated() {
    _fieldOfView = camera->fieldOfView;
    OnUpdate();
}

void ResultStage::OnUpdate() {
    camera->fieldOfView = CameraFovController::StageFovOnScreen(_fieldOfView);
}

void ResultStage::Show(const Ref<SceneObject>& prefab, const std::string& actorId, bool won) {
    const Color sky = Environment::air.fogHigh;
    s_shown = Instantiate(prefab);
    ResultStage& stage = s_shown->Need<ResultStage>();
    stage.ShowCharacter(actorId, won);
    stage.ShowBoss(won);
    if (won) stage.ShowCompany(actorId);
    if (won) Environment::air.fogHigh = sky;
    HideBattleScreens();
}

void ResultStage::Cheer() {
    const ResultStage& stage = s_shown->Need<ResultStage>();
    stage.cheerObject->SetActive(true);
    for (const Ref<Animator>& hero : stage._heroes)
        if (hero) hero->CrossFade(Animator::Hash("Cheer"), 0.1f);
}

void ResultStage::TryOn(const EquipTableData& tool) {
    s_shown->GetInChildren<WornTools>()->TryOn(tool);
}

void ResultStage::Leave() {
    if (s_shown) s_shown->SetActive(false);
}

void ResultStage::ShowCharacter(const std::string& actorId, bool won) {
    wonObject->SetActive(won);
    lostObject->SetActive(!won);
    Place(actorId, *characterRoot, won ? "InfoIdle" : "LampOut");
    Instantiate(LoadNow("parts/WornTools"), characterRoot.Get());
}

/// The figure that sits for the portrait: only the looks, nothing that fights.
void ResultStage::Place(const std::string& actorId, SceneObject& place, const char* state) {
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    const Asset<Sprite> portrait = row ? LoadNow<Sprite>(row->portraitAddress) : nullptr;
    if (!portrait || !portrait->model) return;
    const Ref<Animator> hero = Instantiate(portrait->model, &place)->GetInChildren<Animator>();
    if (!hero) return;
    hero->unscaledTime = true;
    hero->Play(Animator::Hash(state));
    _heroes.push_back(hero);
}

/// Who has lit all roads has not done it alone.
void ResultStage::ShowCompany(const std::string& actorId) {
    const StageManager& stage = StageManager::instance();
    const int chapter = stage.playChapter;
    const bool isEnd = ContentsManager::HasClearRoad(chapter) && !ContentsManager::HasClearRoad(chapter + 1) &&
                       stage.playStage == stage.GetCurrentMaxStage();
    if (!isEnd || BattleManager::IsNodeWar()) return;
    auto place = companyRoot->children().begin();
    for (const CharacterDataPtr& hero : PlayerData::instance().listCharacterData)
        if (hero->actorId != actorId && place != companyRoot->children().end())
            Place(hero->actorId, **place++, "InfoIdle");
}

/// Whoever kept the last lamp dozes behind the one who has beaten him. Else he looks on.
void ResultStage::ShowBoss(bool won) {
    const std::string mapId = StageDataManager::instance().GetCachedMap(StageManager::instance().playStage);
    const MapTableData* map = BattleInstanceManager::instance().GetCachedMapTableData(mapId);
    if (!map || map->bossName.empty()) return;
    const std::string address = "Indicator_" + map->bossName;
    const Ref<SceneObject> picture = LoadNow(address);
    const Asset<Sprite> sprite = picture ? picture->Need<Image>().sprite : nullptr;
    if (!sprite || !sprite->model) return;
    const Ref<SceneObject> figure = Instantiate(sprite->model, bossRoot.Get());
    constexpr float kSeen = 2.4f;  // metres of the picture above the podium
    if (const float height = HeightOf(*figure); height > kSeen) bossRoot->transform.SetLocalScale(Vec3(kSeen / height));
    const Ref<Animator> boss = figure->GetInChildren<Animator>();
    if (!boss) return;
    boss->unscaledTime = true;
    if (won) boss->Play(Animator::Hash("Sleep"));
}
