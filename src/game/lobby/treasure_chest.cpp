#include "game/lobby/treasure_chest.h"

#include "engine/core/remaining_time.h"
#include "game/account/account_news.h"
#include "game/account/contents_manager.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"
#include "game/shop/cash_shop_canvas.h"

namespace {

constexpr float gaugeShowDelayTime = 0.2f;
constexpr float kAutoShowDelay = 1;

/// There is something to do at the chest.
bool IsSomethingDue() {
    if (TreasureChestIndicatorCanvas::IsDailyBoxType()) return true;
    if (!TreasureChestIndicatorCanvas::IsSubQuestBoxType()) return false;
    QuestData& quests = QuestData::instance();
    const bool canChoose = PlayerData::instance().currentChaosMode() &&  // elsewhere they do not count
                           quests.todayQuestRewardedCount < QuestData::DailyMaxCount &&
                           quests.currentQuestStep == QuestData::Select;
    return (quests.CheckValidQuestList(true) && quests.IsCompleteQuest()) || canChoose;
}

}  // namespace

void TreasureChest::OnStart() {
    if (IsSomethingDue()) _autoShowIndicatorRemainTime = kAutoShowDelay;
    if (!ContentsManager::IsTutorialChapter() && !PlayerData::instance().lobbyDownloadState)
        Scheduler::After(gaugeShowDelayTime, Bind([this] { ShowGauge(); }));
}

void TreasureChest::ShowGauge() {
    AddressableAssetLoadManager::GetAddressableGameObject(
        "DailyBoxGaugeCanvas", Bind([](const Ref<SceneObject>& prefab) {
            BattleInstanceManager::instance().GetCachedObject(prefab, nullptr);
        }));
}

// ---- The callout

void TreasureChest::OnTriggerEnter(Collider& other) {
    if (!_indicator.spawned() && IndicatorOwner::IsVisitor(other)) ShowIndicator();
}

void TreasureChest::ShowIndicator() {
    _indicator.Show(*this, "TreasureChestIndicator");
}

void TreasureChest::OnUpdate() {
    if (IsDue(_autoShowIndicatorRemainTime)) return ShowIndicator();
    // His Pearls may have come by letter a moment ago.
    if (_autoShowIndicatorRemainTime <= 0 && !_indicator.spawned() && CashShopCanvas::IsBoxForBeginner())
        _autoShowIndicatorRemainTime = kAutoShowDelay;
}
