#include "game/account/open_water.h"

#include <algorithm>

#include "data/drops.h"
#include "game/account/own_records.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"

namespace {

constexpr const char *kFurthest = "_LampsOnOpenWater", *kWins = "_WinsOnOpenWater";
constexpr int kFirstBoss = 6;  // lamps

int Chapter() {
    return TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
}

/// What the boss at a lamp drops.
const DropTableData* FindPrize(int lamp) {
    constexpr int kBossStage = 4;
    const StageTableData* stage = TableDataManager::instance().FindStageTableData(Chapter(), lamp, true);
    return stage && stage->stageType == kBossStage
               ? TableDataManager::instance().FindDropTableData(stage->defaultBossDropId)
               : nullptr;
}

int LastLamp() {
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(Chapter());
    return row ? row->maxChaosStage : 0;
}

/// It lies behind all roads: when there are more, it is further away and harder.
std::string Here(const char* record) {
    return record + std::to_string(Chapter());
}

}  // namespace

int OpenWater::Furthest() {
    return OwnRecords::Get(Here(kFurthest));
}

int OpenWater::Wins() {
    return OwnRecords::Get(Here(kWins));
}

std::string OpenWater::TellRecord() {
    if (Furthest() == 0) return "";
    return Wins() > 0 ? GetString("GameUI_ChapterWins", Wins())
                      : GetString("GameUI_ChapterFurthest", Furthest(), LastLamp());
}

std::string OpenWater::TellPrize(int lamp) {
    const DropTableData* prize = FindPrize(lamp);
    if (!prize) return "";
    int gold = 0, tools = 0;
    for (std::size_t i = 0; i < prize->dropEnum.size(); ++i) {
        if (eDropType(prize->dropEnum[i]) == eDropType::Gold) gold += int(prize->minValue[i]);
        if (eDropType(prize->dropEnum[i]) == eDropType::Gacha) ++tools;
    }
    constexpr int kRound = 1000;
    return GetString(tools == 1 ? "GameUI_LampPrizeOne" : "GameUI_LampPrize", lamp, gold / kRound * kRound, tools);
}

int OpenWater::NextPrize() {
    return NextPrize(Furthest());
}

int OpenWater::NextPrize(int lamp) {
    const int last = LastLamp();
    lamp = std::min(lamp + 1, last);
    while (lamp < last && !FindPrize(lamp)) ++lamp;
    return lamp;
}

bool OpenWater::IsStep(int lampsLit) {
    int prize = std::min(Furthest(), LastLamp() - 1);
    while (prize > kFirstBoss && !FindPrize(prize)) --prize;
    return lampsLit >= std::max(kFirstBoss, prize);
}

void OpenWater::Remember(int lampsLit, bool won) {
    OwnRecords::Set(Here(kFurthest), std::max(Furthest(), lampsLit));
    if (won) OwnRecords::Set(Here(kWins), Wins() + 1);
}
