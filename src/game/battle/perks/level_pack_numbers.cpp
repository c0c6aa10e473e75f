#include "game/battle/perks/level_pack_numbers.h"

#include "data/number_text.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"

namespace {

constexpr const char* kRisesTo = "\u00A0›\u00A0";  // in one line with both numbers

}  // namespace

std::vector<std::string> LevelPackNumbers(const std::string& levelPackId, int level) {
    const TableDataManager& tables = TableDataManager::instance();
    std::vector<std::string> numbers;
    const LevelPackLevelTableData* row = tables.FindLevelPackLevelTableData(levelPackId, level);
    for (std::size_t i = 0; row && i < row->parameter.size(); ++i) {
        const auto* strike = tables.FindAffectorValueLevelTableData(row->parameter[i], level);
        numbers.push_back(strike ? NumberText(100 * strike->fValue1) + "%" : row->parameter[i]);
    }
    return numbers;
}

std::vector<std::string> OfferedLevelPackNumbers(const std::string& levelPackId, int level) {
    const std::vector<std::string> own = LevelPackNumbers(levelPackId, level - 1);
    std::vector<std::string> texts;
    for (const std::string& next : LevelPackNumbers(levelPackId, level)) {
        const std::string before = texts.size() < own.size() ? own[texts.size()] : "";
        const std::string rise = before.empty() ? "" : before.substr(0, before.find('%')) + kRisesTo;
        texts.push_back(before == next ? next : rise + "<color=#FFD15E>" + next + "</color>");
    }
    return texts;
}

std::string DescribeLevelPack(const LevelPackTableData& row) {
    return GetString(row.descriptionId, LevelPackNumbers(row.levelPackId, 1));
}
