#include "game/lobby/treasure_chest.h"

#include "engine/core/game_time.h"
#include "engine/render/effects/particle_system.h"
#include "engine/render/shader_property.h"
#include "game/account/account_news.h"
#include "game/account/contents_manager.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/dialogs/common_canvas_group.h"
#include "game/battle/battle_instance_manager.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"

namespace {

constexpr float gaugeShowDelayTime = 0.2f;
constexpr float kAutoShowDelay = 1;
constexpr float kRetryDelay = 0.1f;
constexpr float kShieldActivationSpeed = 0.8f;
constexpr float kShieldActivationRim = 0.2f;  // beyond its lower end, so that nothing of it stays

/// There is something to do at the chest.
bool IsSomethingDue() {
    if (TreasureChestIndicatorCanvas::IsDailyBoxType()) return true;
    if (!TreasureChestIndicatorCanvas::IsSubQuestBoxType()) return false;
    QuestData& quests = QuestData::instance();
    const bool canChoose =
        quests.todayQuestRewardedCount < QuestData::DailyMaxCount && quests.currentQuestStep == QuestData::Select;
    return (quests.CheckValidQuestList(true) && quests.IsCompleteQuest()) || canChoose;
}

}  // namespace

void TreasureChest::Describe(Fields& fields) {
    fields.Add<&TreasureChest::topRenderer, &TreasureChest::bottomRenderer, &TreasureChest::particleSystemList>();
}

void TreasureChest::OnStart() {
    if (IsSomethingDue()) _autoShowIndicatorRemainTime = kAutoShowDelay;
    if (!ContentsManager::IsTutorialChapter() && !PlayerData::instance().lobbyDownloadState)
        Scheduler::After(gaugeShowDelayTime, Bind([this] { ShowGauge(); }));
}

void TreasureChest::ShowGauge() {
    AddressableAssetLoadManager::GetAddressableGameObject(
        "DailyBoxGaugeCanvas", "Canvas", Bind([](const Ref<SceneObject>& prefab) {
            BattleInstanceManager::instance().GetCachedObject(prefab, nullptr);
        }));
}

void TreasureChest::OnUpdate() {
    UpdateActivate();
    UpdateAutoShowIndicator();
}

// ---- The callout

void TreasureChest::OnTriggerEnter(Collider& other) {
    if (!_indicator.spawned() && IndicatorOwner::IsVisitor(other)) ShowIndicator();
}

void TreasureChest::ShowIndicator() {
    _indicator.Show(*this, "TreasureChestIndicator");
}

void TreasureChest::UpdateAutoShowIndicator() {
    if (_autoShowIndicatorRemainTime <= 0) return;
    _autoShowIndicatorRemainTime -= Time::delta();
    if (_autoShowIndicatorRemainTime > 0) return;
    if (CommonCanvasGroup::Exists())
        ShowIndicator();
    else
        _autoShowIndicatorRemainTime += kRetryDelay;
}

void TreasureChest::HideIndicatorCanvas(bool hide, bool noTemp) {
    _indicator.SetVisible(!hide, noTemp);
}

// ---- The shield

void TreasureChest::ActivateEffect(bool active) {
    _shieldActivationDir = active ? 1 : -1;
    WriteActivationTime();
    for (const Ref<ParticleSystem>& particles : particleSystemList) particles->SetEmission(active);
}

void TreasureChest::UpdateActivate() {
    if (_shieldActivationDir == 0) return;
    const float end = _shieldActivationDir > 0 ? 1 : -kShieldActivationRim;
    _shieldActivationTime = MoveTowards(_shieldActivationTime, end, kShieldActivationSpeed * Time::delta());
    if (_shieldActivationTime == end) _shieldActivationDir = 0;
    WriteActivationTime();
}

void TreasureChest::WriteActivationTime() {
    static const int s_activationTime = ShaderPropertyId("_ActivationTime");
    for (const Ref<Renderer>& part : {topRenderer, bottomRenderer})
        for (const MaterialRef& material : part->materials())
            material->SetFloat(s_activationTime, _shieldActivationTime);
}
