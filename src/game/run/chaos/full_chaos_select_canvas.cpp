/*
 * Pays out the reward that is due once purifyCount has reached GatePillar::WalksToPay(). Enabling
 * the object draws the drops at once and sends them off; the answer refreshes the gate pillar,
 * turns the grant string into equipment and hands over to the box screen. Between request and
 * answer the draw lives in _cachedDropProcessor and in DropManager's lobby totals, so those totals
 * are cleared only after the answer has read them.
 */
#include "game/run/chaos/full_chaos_select_canvas.h"

#include "engine/core/scene_object.h"
#include "game/account/newest_road.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/scene_news.h"
#include "game/basics/table_data_manager.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/run/chaos/challenge.h"
#include "game/run/gate_pillar.h"
#include "game/shop/boxes/equip_box_result_canvas.h"
#include "game/shop/random_box_screen_canvas.h"

namespace {

/// Now and then the reward holds nothing; then there is another one.
Ref<DropProcessor> DropRevertReward(const ChapterTableData& row) {
    constexpr float kRange = 3.2f;
    const Ref<DropProcessor> reward = DropProcessor::DropReward(row.revertDropId, kRange);
    // Whether a draw brought anything is read from DropManager's lobby totals, not from the
    // returned processor. The second draw is not checked again.
    const DropManager& drops = DropManager::instance();
    const bool empty =
        drops.GetLobbyGoldAmount() == 0 && drops.GetLobbyDiaAmount() == 0 && drops.GetLobbyDropItemInfo().empty();
    return empty ? DropProcessor::DropReward(row.noneRevertDropId, kRange) : reward;
}

/// Once he has read what he got.
Routine LiftFogBeforeHisEyes(Ref<SceneObject> effect) {
    // The effect is a parameter by value, so the coroutine keeps its own Ref through the frames it
    // waits here.
    co_await Until([] { return !RandomBoxScreenCanvas::IsShown(); });
    LiftFogOrAsk(effect, [] { ShowToast("GameUI_FogHasLifted"); });
}

}  // namespace

void FullChaosSelectCanvas::Describe(Fields& fields) {
    fields.Add<&FullChaosSelectCanvas::challengeGatePillarSpawnEffectPrefab>();
}

void FullChaosSelectCanvas::OnEnabled() {
    const ChapterTableData* row =
        TableDataManager::instance().FindChapterTableData(PlayerData::instance().selectedChapter);
    // Leaves before anything is drawn, announced or requested.
    if (!row || PlayerData::instance().purifyCount < GatePillar::WalksToPay()) return;
    SceneNews::menuLeft();
    // Has to come before the request, which hands over DropManager's lobby draws as they stand at
    // that moment.
    _cachedDropProcessor = DropRevertReward(*row);
    PlayFabApiManager::instance().RequestSelectFullChaosRevert(
        DropManager::instance().lobbyDraws.info,
        Bind([this](const std::string& itemGrantString) { OnRecvRevert(itemGrantString); }));
}

void FullChaosSelectCanvas::OnRecvRevert(const std::string& itemGrantString) {
    if (GatePillar::IsShown()) GatePillar::instance().RefreshPurify(true);
    std::vector<EquipDataPtr> items;
    if (!itemGrantString.empty()) items = TimeSpaceData::DeserializeItemGrantResult(itemGrantString);
    // The sprites are only asked for here, so that loading starts before the result canvas needs
    // them. Ids without a table row are passed over.
    for (const EquipDataPtr& item : items)
        if (const EquipTableData* row = TableDataManager::instance().FindEquipTableData(item->equipId))
            AddressableAssetLoadManager::GetAddressableSprite(row->shotAddress);

    DropManager& drops = DropManager::instance();
    // Copied before ClearLobbyDropInfo() drops the totals; the callback below shows these copies.
    const int gold = drops.GetLobbyGoldAmount(), dia = drops.GetLobbyDiaAmount();
    drops.ClearLobbyDropInfo();
    RandomBoxScreenCanvas::Reveal(
        RandomBoxScreenCanvas::Revert, _cachedDropProcessor,
        [=, effect = challengeGatePillarSpawnEffectPrefab] {
            EquipBoxResultCanvas::Show(items, gold, dia);
            // Here the fog is dealt with by the coroutine, and the lever's remaining time is left
            // as it is.
            if (GatePillar::IsClearRoadAhead() && LevelForChallenge() == 0) {
                Scheduler::Run(LiftFogBeforeHisEyes(effect));
                return;
            }
            if (GatePillar::IsShown()) GatePillar::instance().SetChaosPurifierLeverShowRemainTime();
        },
        Bind([this] { object().SetActive(false); }));
}
