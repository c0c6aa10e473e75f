// What comes out of a row of the drop table.

#include <cmath>
#include <numeric>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"

// Rolls a row of the drop table and hands out what it gives. DropRow goes through the row's
// parallel columns, wraps an index in an Entry, has AdjustForPacket or AdjustInRun alter it, then
// rolls, and a hit goes to Yield, which settles amount and id. State is shared through the
// DropManager singleton, where a missed character chance is counted. GetOriginProbability works
// out character odds by the same formula without rolling. An Entry refers into its row, so it must
// not outlive it.
struct DropProcessor::Entry {
    const DropTableData& row;
    std::size_t index;
    // Type and probability are copies, so adjusting them changes this roll and leaves the table as
    // it is. They are read through row and index, which therefore have to be declared before them.
    eDropType type = eDropType(row.dropEnum[index]);
    const std::string& code = row.subValue[index];
    float probability = row.probability[index];

    /// A chance of a character, made fair by how long the player has waited for one.
    bool IsCharacterChance() const { return type == Origin && (code == "s" || code == "x"); }
    // True at the end of an unbroken run of power points: for PowerPoint, PowerPoint, Gold that is
    // index 1. The size is tested first, so the look at the next column stays inside the row.
    bool IsLastPowerPoint() const {
        return type == PowerPoint && (index + 1 == row.dropEnum.size() || row.dropEnum[index + 1] != int(PowerPoint));
    }
};

namespace {

constexpr int kSlotOfTwoHanded = 8;

// Matches anywhere in the id and minds upper and lower case.
bool IsFor(const DropTableData& row, const char* use) {
    return row.dropId.find(use) != std::string::npos;
}

// An empty id means that nothing falls, and Yield then drops the entry. Stage draws give that in
// the lobby, while most box draws give it outside.
std::string DrawEquip(const std::string& code) {
    DropManager& drops = DropManager::instance();
    if (code == "e") return drops.GetStageDropEquipId();
    if (code == "r") return drops.GetStageDropEquipId(2);  // Rare ones and better
    // Without a first prize "p" still gives a stage item, whereas "v" gives nothing.
    if (code == "p") return drops.IsFirstPrize() ? drops.GetPrizeEquipId() : drops.GetStageDropEquipId(2);
    if (code == "v") return drops.IsFirstPrize() ? drops.GetPrizeEquipId() : "";
    if (code == "f" && ContentsManager::HasClearRoad(StageManager::instance().playChapter))
        return drops.GetPrizeEquipId();
    if (code == "f") return drops.GetStageDropEquipId(3);  // Epic ones and better
    if (code == "g") return drops.GetGachaEquipId();
    // The argument is the kind left out, not the one wanted. Of the box draws here this one also
    // works in a node war.
    if (code == "k") return drops.GetGachaEquipIdByType(kSlotOfTwoHanded);
    if (code == "w") return drops.GetFullChaosRevertDropEquipId();
    if (code == "n") return drops.GetGachaEquipIdByGrade(1);
    if (code == "j") return drops.GetGachaEquipIdByGrade(2);
    if (code == "q") return drops.GetGachaEquipIdByGrade(3);
    // Here -1 is no grade: it picks the items that use a legend key.
    if (code == "o") return drops.GetGachaEquipIdByGrade(-1);
    Log::Error("DropTable: nobody draws tools by \"{}\"", code);
    return "";
}

// "s" and "x" are the codes that IsCharacterChance knows, so "l" and "u" roll at their table
// chance and a miss of theirs is not counted.
std::string DrawCharacter(const std::string& code) {
    DropManager& drops = DropManager::instance();
    if (code == "s") return drops.GetGachaCharacterId(false, true, -1);
    if (code == "x") return drops.GetGachaCharacterId(true, false, -1);
    if (code == "l") return drops.GetGachaCharacterId(false, false, 0);
    if (code == "u") return drops.GetGachaCharacterId(false, false, 1);
    Log::Error("DropTable: nobody draws characters by \"{}\"", code);
    return "";
}

/// Once the sea is won most of its gold lies with the last boss: who falls before him has to feel it.
float ShareLeftInPassing() {
    constexpr float kOfKnownWaters = 0.3f;
    return StageManager::Exists() && StageManager::instance().IsLeftBehind() && OpenWater::MatchesWalker()
               ? kOfKnownWaters
               : 1;
}

bool IsTooPowerful() {
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    // Without a player or his character data the answer is no, so nothing is held back.
    const CharacterDataPtr character = player ? PlayerData::instance().GetCharacterData(player->actorId) : nullptr;
    return character && PlayerData::instance().HasOutgrown(StageManager::instance().playChapter, character->powerLevel);
}

}  // namespace

bool DropProcessor::IsPacketMode() {
    return CurrentScene::IsInLobby() || BattleManager::IsNodeWar();
}

// Columns are rolled one by one, so a row may give several things or none.
void DropProcessor::DropRow(const DropTableData& row) {
    Random& random = Random::global();
    for (std::size_t i = 0; i < row.dropEnum.size(); ++i) {
        Entry entry{row, i};
        if (IsPacketMode())
            AdjustForPacket(entry);
        else if (!AdjustInRun(entry))
            continue;
        // A skipped entry does not get here, so it costs no roll and counts as no miss. The chance
        // is not capped after adjusting.
        if (random.Value() <= entry.probability)
            Yield(entry);
        else if (entry.IsCharacterChance())
            ++DropManager::instance().lobbyDraws.droppedNotStreakCharCount;
    }
}

// False means that the entry is passed over without a roll.
bool DropProcessor::AdjustInRun(Entry& entry) {
    const PlayerData& player = PlayerData::instance();
    if ((entry.type == Gold || entry.type == Gacha) && IsTooPowerful()) return false;
    if (entry.type == Gacha) {
        const int droppedStageItemCount = DropManager::instance().droppedStageItemCount;
        // What fell in this run is added to what the inventory holds, so drops stop once the two
        // together reach the limit.
        if (TimeSpaceData::instance().inventoryItemCount() + droppedStageItemCount >= TimeSpaceData::InventoryRealMax)
            return false;
        // Factors multiply: a chance of 0.1 with a bonus of 0.2 becomes 0.12, and for a beginner
        // without a tool yet 0.12 * 2.3 = 0.276.
        entry.probability *= 1 + ValueOfPlayer(DropAdjustAffector::ItemDropRate);
        // Beginners shall see a tool in each run.
        if (droppedStageItemCount == 0 && player.highestPlayChapter <= 3 &&
            player.highestPlayChapter == player.selectedChapter)
            entry.probability *= 2.3f;
    }
    // Also whoever falls soon shall bring one home.
    if (entry.type == Seal && DropManager::instance().GetStackedDropSeal() == 0) entry.probability *= 6;
    if (entry.type == Heart) {
        const StageTableData* stage = StageManager::instance().currentStageTableData;
        // With no current stage its factor is 1. A stage factor of 2 and a bonus of 0.5 turn 0.1
        // into 0.3.
        entry.probability *=
            (stage ? stage->dropHeartAdjustment : 1) * (1 + ValueOfPlayer(DropAdjustAffector::HeartDropRate));
    }
    return true;
}

void DropProcessor::AdjustForPacket(Entry& entry) {
    // The delay is set before the roll, so it stays even if this entry misses. An id with both
    // words counts as a shop.
    if (entry.type == Gold || entry.type == Diamond) {
        if (IsFor(entry.row, "Shop"))
            _adjustDropDelay = 0.05f;
        else if (IsFor(entry.row, "Daily"))
            _adjustDropDelay = 0.1f;
    }
    if (entry.IsCharacterChance())
        entry.probability =
            AdjustOriginDropProbability(entry.probability, entry.code == "x") *
            TableDataManager::instance().FindNotCharAdjustProb(DropManager::instance().GetCurrentNotSteakCharCount());
    // At most one power point of a run can turn, since the others are not its last. The new
    // Balance entry keeps the chance, minimum and maximum of the power point.
    if (ContentsManager::IsOpen(ContentsManager::Balance) && entry.IsLastPowerPoint() &&
        Random::global().Value() < 0.55f)
        entry.type = Balance;
}

/// What a level takes in the middle of a walk. Nobody has a skill from a boss whom he has not met.
constexpr int kExpOfSkill = 45;

void DropProcessor::Yield(const Entry& entry) {
    const float min = entry.row.minValue[entry.index], max = entry.row.maxValue[entry.index];
    Random& random = Random::global();
    const float amount = FloatRange(entry.type) ? random.Range(min, max) : 0;
    // Either amount or count is filled and the other stays 0. Bounds are rounded before the draw,
    // by default with halves to the even number: 1.5 and 2.5 both become 2.
    int count = FloatRange(entry.type) ? 0 : random.Between(int(std::nearbyint(min)), int(std::nearbyint(max)));
    const bool packet = IsPacketMode();
    DropManager& drops = DropManager::instance();
    switch (entry.type) {
        case Exp:
            drops.StackDropExp(count);
            break;
        case Ultimate:
            DropSp(amount);
            break;
        case Gold: {
            const bool chest = entry.row.dropId == DropIds::kDailyBox || entry.row.dropId == DropIds::kBigDailyBox;
            // 100 gold with a bonus of 0.2 gives 120 in packet mode, and 36 in a run where the
            // passing share is 0.3. For the daily boxes GoldOfToday is applied first, to the
            // amount cut to a whole number.
            const float gold = (chest ? float(PlayerData::instance().GoldOfToday(int(amount))) : amount) *
                               (1 + ValueOfPlayer(DropAdjustAffector::GoldDropAmount)) *
                               (packet ? 1 : ShareLeftInPassing());
            Add(Gold, gold, 0, "");
            if (packet) drops.AddLobbyGold(gold);
            break;
        }
        case LevelPack: {
            // This comes before the test for a stage left behind, so the last stage gives neither
            // a pack nor experience.
            if (StageManager::Exists() && StageManager::instance().IsLastStage()) break;
            if (StageManager::Exists() && StageManager::instance().IsLeftBehind()) {
                drops.StackDropExp(kExpOfSkill * count);
                break;
            }
            const bool noHit = BattleManager::Exists() && BattleManager::instance().GetDamageCountOnStage() == 0;
            // The reserve grows by the whole count either way, while the save keeps packs won
            // without a hit apart. With no battle the pack counts as an ordinary one.
            drops.reservedLevelPackCount += count;
            ClientSaveData& save = ClientSaveData::instance();
            if (noHit)
                save.remainNoHitLevelPackCount += count;
            else
                save.remainLevelPackCount += count;
            Add(LevelPack, noHit ? 1 : 0, count, "");
            break;
        }
        case Gacha: {
            const std::string equipId = DrawEquip(entry.code);
            if (equipId.empty()) break;
            // Asked after the draw, so an item shut away has already been through the counting
            // that the draw does. It skips Add.
            if (!packet && drops.IsInChest()) {
                drops.ShutAway(equipId);
                break;
            }
            Add(Gacha, 0, count, equipId);
            if (packet) drops.AddLobbyDropItemId(equipId);
            break;
        }
        case Seal: {
            const PlayerData& player = PlayerData::instance();
            // Otherwise the hit is lost without a substitute.
            if (!player.sharedDailyBoxOpened && player.highestPlayChapter == player.selectedChapter)
                Add(Seal, 0, count, "");
            break;
        }
        case Diamond:
            // With 7 built diamonds the count is 3, with 2 it is 2, and with none the rolled count
            // stands.
            if (IsFor(entry.row, "Reconstruct") && drops.builtDiamonds > 0) count = std::min(drops.builtDiamonds, 3);
            Add(Diamond, 0, count, "");
            if (packet) drops.AddLobbyDia(count);
            break;
        case Origin: {
            const std::string actorId = DrawCharacter(entry.code);
            if (actorId.empty()) break;
            Add(Origin, 0, count, actorId);
            if (packet) drops.AddOrigin(actorId);
            break;
        }
        case PowerPoint: {
            const bool originDrop = entry.code == "f";
            // The two flags are opposites, so "f" asks for one sort and any other code for the
            // other.
            const std::string actorId = drops.GetGachaPowerPointId(originDrop, !originDrop, -1);
            if (actorId.empty()) break;
            Add(PowerPoint, 0, count, actorId);
            if (packet) drops.AddPowerPoint(actorId, count);
            break;
        }
        case Balance:
            Add(Balance, 0, count, "");
            if (packet) drops.AddLobbyBalancePp(count);
            break;
        case Heart:
        case ReturnScroll:
            Add(entry.type, 0, count, "");
            break;
        case None:
            break;
    }
}

// ---- The chance of a character

/// What can still be drawn, as a part of everything there is.
float DropProcessor::GetCharacterShare(bool originDrop) {
    // If weights of 10 and 30 can be drawn and just the second is still to be had at its full
    // weight, the share is 30 / 40 = 0.75. With no weight at all it is 0, which avoids dividing by
    // zero.
    const DropManager& drops = DropManager::instance();
    float all = 0, left = 0;
    for (const ActorTableData& row : TableDataManager::instance().actorTable.dataArray) {
        if (!CharacterData::CanBeDrawn(row)) continue;
        all += row.charGachaWeight *
               (CharacterData::IsUseLegendWeight(row) ? CharacterData::GetLegendAdjustWeightByCount() : 1);
        bool isNew = false;
        if (drops.GetableOrigin(row.actorId, isNew))
            left += drops.GetCharacterWeight(row, isNew, originDrop, !originDrop);
    }
    return all > 0 ? left / all : 0;
}

float DropProcessor::AdjustOriginDropProbability(float tableProbability, bool originDrop) {
    // The first box that one has saved for holds somebody; before, no chest does, or he would come unasked.
    if (PlayerData::instance().characterBoxOpenCount == 0 && DropManager::instance().GetGrantCharacterInfo().empty())
        return originDrop ? 0 : 1;
    // A table chance of 0.2 and a share of 0.75 give 0.15.
    return tableProbability * GetCharacterShare(originDrop);
}

// Empty odds come back for an unknown row or one without a character. The first Origin column is
// the one used, and it is reckoned as "s", whatever its code.
DropProcessor::CharacterOdds DropProcessor::GetOriginProbability(const std::string& dropId) {
    const DropTableData* row = TableDataManager::instance().FindDropTableData(dropId);
    if (!row) return {};
    const auto found = std::find(row->dropEnum.begin(), row->dropEnum.end(), int(Origin));
    if (found == row->dropEnum.end()) return {};
    // This has to stay in step with AdjustForPacket, or the odds told here part from those rolled.
    const float chance =
        AdjustOriginDropProbability(row->probability[std::size_t(found - row->dropEnum.begin())], false) *
        TableDataManager::instance().FindNotCharAdjustProb(DropManager::instance().GetCurrentNotSteakCharCount());
    const std::vector<CharacterChance> all = DropManager::instance().ListCharacterChances(false, true, -1);
    const float sum = std::accumulate(all.begin(), all.end(), 0.f,
                                      [](float total, const CharacterChance& one) { return total + one.weight; });
    CharacterOdds odds;
    for (const CharacterChance& one : all)
        if (one.weight > 0)
            (one.owned ? odds.known : odds.newByGrade.at(std::size_t(one.row->grade))) +=
                one.weight / sum * std::min(chance, 1.f);
    return odds;
}
