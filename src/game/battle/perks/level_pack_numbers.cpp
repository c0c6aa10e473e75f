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
    const bool isFirst = level == 1;
    const std::vector<std::string> other = LevelPackNumbers(levelPackId, isFirst ? level + 1 : level - 1);
    std::vector<std::string> texts;
    for (const std::string& offered : LevelPackNumbers(levelPackId, level)) {
        const std::string before = texts.size() < other.size() ? other[texts.size()] : "";
        const std::string rise = isFirst ? "" : before.substr(0, before.find('%')) + kRisesTo;
        texts.push_back(before == offered ? offered : rise + "<color=#FFD15E>" + offered + "</color>");
    }
    return texts;
}

std::string DescribeLevelPack(const LevelPackTableData& row) {
    return GetString(row.descriptionId, LevelPackNumbers(row.levelPackId, 1));
}
