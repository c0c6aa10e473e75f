#include "game/run/result/result_stage.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/core/tween.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/environment.h"
#include "engine/ui/canvas/canvas.h"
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
#include "game/drops/tool_moment.h"
#include "game/drops/worn_tools.h"
#include "game/showcase/figure_bounds.h"

namespace {

template <class... Screens>
void Hide() {
    ((Screens::Exists() ? Screens::instance().object().SetActive(false) : void()), ...);
}

/// They would stand still over it, as the fight does.
void HideBattleScreens() {
    UIInstanceManager::instance().ShowGauges(false);
    Hide<PlayerGaugeCanvas, SkillSlotCanvas, PlayerIgnoreEvadeCanvas, BossMonsterGaugeCanvas, BossMonsterChargingCanvas,
         FloatingDamageTextRootCanvas, BattleToastCanvas, DamageCanvas, LampOutCanvas, LobbyExpGauge>();
    SceneNews::paused(true);
}

/// Where the walk has ended.
const MapTableData* FindMap() {
    const std::string mapId = StageDataManager::instance().GetCachedMap(StageManager::instance().playStage);
    return BattleInstanceManager::instance().GetCachedMapTableData(mapId);
}

}  // namespace

void ResultStage::Describe(Fields& fields) {
    using R = ResultStage;
    fields.Add<&R::characterRoot, &R::bossRoot, &R::camera, &R::wonObject, &R::lostObject, &R::cheerObject,
               &R::companyRoot, &R::quayObject, &R::placeRoot>();
}

void ResultStage::OnCreated() {
    _fieldOfView = camera->fieldOfView;
    OnUpdate();
}

void ResultStage::OnUpdate() {
    if (!_heroes.empty() && !std::exchange(_isComposed, true)) Compose();  // everybody has taken his pose
    camera->fieldOfView = CameraFovController::StageFovOnScreen(_fieldOfView);
}

/// Whatever he carries stays in the picture, however tall he is and however he moves. As long as it is larger than it
/// will be, it may reach out of it rather than cover faces.
void ResultStage::OnLateUpdate() {
    constexpr float kEdge = 0.05f, kMost = 0.85f;
    if (!_tools || !_isComposed) return;
    Transform& carried = _tools->transform();
    carried.SetLocalPosition(Vec3(0));
    const Bounds seen = BoundsOf(_tools->object(), transform());
    const Picture picture = FindPicture();
    const float right = std::clamp(seen.max.x - picture.right + kEdge, 0.f, kMost);
    const float above = std::clamp(seen.max.y - picture.top + kEdge, 0.f, kMost);
    carried.SetPosition(carried.position() - Vec3(right, above, 0));
}

void ResultStage::Show(const Ref<SceneObject>& prefab, const std::string& actorId, bool won) {
    constexpr float kLeftOfDay = 0.45f;  // where the lamps are out: each road has an evening of its own
    const Color sky = Environment::air.fogHigh;
    s_shown = Instantiate(prefab);
    ResultStage& stage = s_shown->Need<ResultStage>();
    stage.ShowCharacter(actorId, won);
    if (won) stage.ShowCompany(actorId), stage.ShowPlace();
    if (stage._heroes.size() < 2) stage.ShowBoss(won);
    Environment::air.fogHigh = won ? sky : Lerp(Environment::air.fogHigh, sky, kLeftOfDay);
    HideBattleScreens();
}

/// After it he bows, waves, lets his boss sleep or looks round: no two roads in a row end alike.
void ResultStage::Cheer() {
    static constexpr std::array kCheers{"CheerAndBow", "CheerAndHush", "CheerAndWave", "Cheer"};
    const ResultStage& stage = s_shown->Need<ResultStage>();
    stage.cheerObject->SetActive(true);
    const char* cheer = kCheers[std::size_t(StageManager::instance().playChapter) % kCheers.size()];
    for (const Ref<Animator>& hero : stage._heroes)
        if (hero) hero->CrossFade(Animator::Hash(cheer), 0.1f);
}

void ResultStage::TryOn(const EquipTableData& tool) {
    s_shown->Need<ResultStage>()._tools->TryOn(tool);
}

void ResultStage::GiveHim(const EquipTableData& tool, bool triesOn, const Vec2& pixel, Action given) {
    ToolMoment::Show(tool, pixel, s_shown->Need<ResultStage>().characterRoot, [given, triesOn, &tool] {
        if (triesOn) TryOn(tool);
        given();
    });
}

void ResultStage::Shake() {
    constexpr float kSeconds = 0.4f, kMetres = 0.07f, kTurns = 24;
    const Ref<SceneObject> eye = s_shown->Need<ResultStage>().camera->object();
    const Vec3 rest = eye->transform.localPosition();
    Tween::To<float>(
        eye, 1, 0, kSeconds,
        [=](float left) { eye->transform.SetLocalPosition(rest + kUp * (kMetres * left * std::sin(kTurns * left))); })
        .SetEase(eEase::Linear)
        .Unscaled();
}

void ResultStage::Leave() {
    if (!s_shown) return;
    s_shown->SetActive(false);
    if (!StageManager::Exists()) return;
    if (const Ref<SceneObject> light = StageManager::instance().DisableCurrentEnvironmentSetting())
        light->SetActive(true);  // anew, so that it also gives the map its air back
}

void ResultStage::ShowCharacter(const std::string& actorId, bool won) {
    _won = won;
    wonObject->SetActive(won);
    lostObject->SetActive(!won);
    Place(actorId, *characterRoot, won ? "InfoIdle" : "Beaten");
    constexpr float kSteep = 38;  // level as in a fight it would reach out of the picture
    _tools = Instantiate(LoadNow("parts/WornTools"), characterRoot.Get())->Need<WornTools>();
    _tools->angle = kSteep;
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
    const MapTableData* map = FindMap();
    if (!map || map->bossName.empty()) return;
    const std::string address = "Indicator_" + map->bossName;
    const Ref<SceneObject> picture = LoadNow(address);
    const Asset<Sprite> sprite = picture ? picture->Need<Image>().sprite : nullptr;
    if (!sprite || !sprite->model) return;
    _boss = Instantiate(sprite->model, bossRoot.Get());
    const Ref<Animator> boss = _boss->GetInChildren<Animator>();
    if (!boss) return;
    boss->unscaledTime = true;
    if (won) boss->Play(Animator::Hash("Sleep"));
}

/// Each road ends in a picture of its own. The first one ends at the quay.
void ResultStage::ShowPlace() {
    const MapTableData* map = FindMap();
    if (!map || map->plane == "MapPlane") return;
    quayObject->SetActive(false);
    placeRoot->SetActive(true);
    if (const Ref<SceneObject> place = LoadNow(map->plane)) Instantiate(place, placeRoot.Get());
}

ResultStage::Picture ResultStage::FindPicture() const {
    const Transform& eye = camera->transform();
    const float half = std::tan(_fieldOfView / 2 * kDegrees);
    const Vec3 upperEdge = eye.localRotation() * Vec3(0, half, 1);
    return {-eye.localPosition().z * half * Canvas::kWidth / Canvas::kHeight,
            eye.localPosition().y - eye.localPosition().z * upperEdge.y / upperEdge.z};
}

/// As for a photograph: nobody is cut off, however large he is. Beside whoever kept the last lamp the hero steps aside;
/// who has beaten him stands behind him, as large as there is room.
void ResultStage::Compose() {
    constexpr float kEdge = 0.16f, kBehind = 0.3f, kLeastRoom = 1.7f, kOverlap = 0.2f;
    constexpr float kAside = 0.6f, kAsideOfVictor = 0.75f, kRoomOfVictor = 2.3f, kLargest = 1.2f, kLargestVictor = 1.6f;
    const Picture picture = FindPicture();
    const float height = picture.top - kEdge, left = kEdge - picture.right;
    const float heroHeight = BoundsOf(*characterRoot, transform()).max.y;
    characterRoot->transform.SetLocalScale(Vec3(std::min(1.f, height / heroHeight)));
    if (!_boss) return;
    characterRoot->transform.SetLocalPosition({_won ? kAside : kAsideOfVictor, 0, 0});
    const Bounds boss = BoundsOf(*_boss, bossRoot->transform);
    const float room =
        _won ? std::max(BoundsOf(*characterRoot, transform()).min.x + kOverlap - left, kLeastRoom) : kRoomOfVictor;
    const float size = std::min({_won ? kLargest : kLargestVictor, height / boss.max.y, room / boss.size().x});
    bossRoot->transform.SetLocalScale(Vec3(size));
    // He is turned round, so what was right of him is now left.
    bossRoot->transform.SetLocalPosition(
        {left + room / 2 + boss.center().x * size, std::max(-boss.min.y, 0.f) * size, kBehind + boss.max.z * size});
}
