/*
 * Records which level packs each character took and draws up the weighted offers for the next
 * choice. The record is kept by actor id and only remembers; the hero's skillProcessor holds the
 * stack counts. So whoever gives a pack has to tell both, as the transfer and the loading of a
 * save do here, while AddLevelPack writes the record alone. The save is a list of ids in the order
 * they were taken, with repeats.
 */
#include "game/battle/perks/level_pack_data_manager.h"

#include <algorithm>

#include "data/json.h"
#include "engine/core/log.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"

const std::vector<const LevelPackTableData*>& LevelPackDataManager::GetAcquirableActorLevelPackList() {
    // Filled at the first call and then kept. It points into the rows of the table, so they must
    // stay where they are.
    if (_listAcquirableLevelPack.empty())
        for (const LevelPackTableData& row : TableDataManager::instance().levelPackTable.dataArray)
            if (!row.exclusive) _listAcquirableLevelPack.push_back(&row);
    return _listAcquirableLevelPack;
}

const std::vector<RandomLevelPackInfo>& LevelPackDataManager::GetRandomLevelPackTableDataList(
    const PlayerActor& playerActor, bool onlyNoHitLevelPack) {
    _listRandomLevelPackInfo.clear();
    float total = 0;
    for (const LevelPackTableData* row : GetAcquirableActorLevelPackList()) {
        // A max of -1 means no limit.
        const bool full =
            row->max != -1 && playerActor.skillProcessor->GetLevelPackStackCount(row->levelPackId) >= row->max;
        if (full || row->dropWeight == 0 || row->openChapter > StageManager::instance().playChapter) continue;
        if (onlyNoHitLevelPack && !row->noHit) continue;
        // The list mixes two sorts of ids: characters, and packs that make this one pointless once
        // he has them.
        const bool isUseless = std::ranges::any_of(row->uselessFor, [&](const std::string& id) {
            return id == playerActor.actorId || playerActor.skillProcessor->GetLevelPackStackCount(id) > 0;
        });
        if (isUseless) continue;
        total += row->dropWeight;
        // Each entry first holds the running sum. Weights 1 and 3 give 1 and 4, which the division
        // below turns into 0.25 and 1.
        _listRandomLevelPackInfo.push_back({row, total});
    }
    // This one passes none of the filters above: it may be full or not meant for a run without
    // hits. The total of 1 keeps the division off zero.
    if (_listRandomLevelPackInfo.empty() && !_listAcquirableLevelPack.empty()) {
        total = 1;  // there is always something to choose
        _listRandomLevelPackInfo.push_back({_listAcquirableLevelPack.front(), total});
    }
    if (_listRandomLevelPackInfo.empty()) Log::Error("Invalid Result : There are no level packs available.");
    for (RandomLevelPackInfo& info : _listRandomLevelPackInfo) info.rate /= total;
    return _listRandomLevelPackInfo;
}

void LevelPackDataManager::AddLevelPack(const std::string& playerActorId, const std::string& levelPackId) {
    _dicPlayerAcquiredLevelPack[playerActorId].push_back(levelPackId);
}

// Every character gets the packs of the run in the same order, so the shorter list is the beginning of the longer one.
void LevelPackDataManager::TransferLevelPackList(const PlayerActor& prevPlayerActor, PlayerActor& nextPlayerActor) {
    nextPlayerActor.skillProcessor->CheckAllExclusiveLevelPack();
    const std::vector<std::string> taken = _dicPlayerAcquiredLevelPack[prevPlayerActor.actorId];
    // The start is read once, before the loop adds anything. If A, A, B were taken and the next
    // one has A, A, only B at index 2 is handed over.
    for (std::size_t i = _dicPlayerAcquiredLevelPack[nextPlayerActor.actorId].size(); i < taken.size(); ++i) {
        const LevelPackTableData* row = TableDataManager::instance().FindLevelPackTableData(taken[i]);
        // Ids that the table doesn't know are passed over, and so are exclusive packs.
        if (!row || row->exclusive) continue;
        AddLevelPack(nextPlayerActor.actorId, taken[i]);
        nextPlayerActor.skillProcessor->AddLevelPack(taken[i], false, 0);
    }
}

std::string LevelPackDataManager::GetCachedLevelPackData() const {
    const Ref<PlayerActor>& playerActor = BattleInstanceManager::instance().playerActor;
    Json json = Json::Array();
    // With no hero, or one who has taken nothing, the list comes out empty.
    const auto found =
        playerActor ? _dicPlayerAcquiredLevelPack.find(playerActor->actorId) : _dicPlayerAcquiredLevelPack.end();
    if (found != _dicPlayerAcquiredLevelPack.end())
        for (const std::string& levelPackId : found->second) json.Add(levelPackId);
    return json.Dump();
}

void LevelPackDataManager::SetInProgressLevelPackData(const std::string& jsonCachedLevelPackData) {
    const Json saved = Json::ParseOrNull(jsonCachedLevelPackData);
    // The hero must be there before this is called. What is loaded is added to what he has and
    // doesn't replace it.
    PlayerActor& playerActor = *BattleInstanceManager::instance().playerActor;
    for (const Json& levelPackId : saved.elements()) {
        if (!levelPackId.IsText()) continue;
        AddLevelPack(playerActor.actorId, levelPackId.ToText());
        playerActor.skillProcessor->AddLevelPack(levelPackId.ToText(), false, 0);
    }
}

void LevelPackDataManager::PreloadInProgressLevelPackData(const std::string& jsonCachedLevelPackData) {
    const Json saved = Json::ParseOrNull(jsonCachedLevelPackData);
    // Needs no hero, unlike the loading above, and skips ids without a row.
    for (const Json& levelPackId : saved.elements())
        if (const LevelPackTableData* row = TableDataManager::instance().FindLevelPackTableData(levelPackId.ToText()))
            PreloadEffects(*row);
}

std::vector<const LevelPackTableData*> LevelPackDataManager::FindPartners(const LevelPackTableData& row,
                                                                          const PlayerActor& playerActor) {
    std::vector<const LevelPackTableData*> partners;
    for (const auto& [id, pack] : playerActor.skillProcessor->dicLevelPack()) {
        const LevelPackTableData* own = TableDataManager::instance().FindLevelPackTableData(id);
        // It is enough that one of the two rows names the other.
        if (std::ranges::count(row.goesWith, id) || std::ranges::count(own->goesWith, row.levelPackId))
            partners.push_back(own);
    }
    return partners;
}

bool LevelPackDataManager::IsNew(const LevelPackTableData& row) {
    // A pack of chapter 3 is new in chapter 3 alone, though it is offered from then on.
    return row.openChapter > 1 && row.openChapter == StageManager::instance().playChapter;
}

void LevelPackDataManager::PreloadEffects(const LevelPackTableData& row) {
    for (const std::string& address : row.effectAddress)
        AddressableAssetLoadManager::GetAddressableGameObject(address, [](const Ref<SceneObject>& prefab) {
            BattleInstanceManager::instance().AddCommonPoolPreloadObjectList(prefab);
        });
}
