/*
 * Looks up the numbers of a level pack by id and level and puts them into its description. A card
 * compares two levels number by number, so both rows have to list their parameters in the same
 * order.
 */
#include "game/battle/perks/level_pack_numbers.h"

#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"

namespace {

constexpr const char* kRisesTo = "\u00A0›\u00A0";  // in one line with both numbers

std::string StandOut(const std::string& text) {
    return "<color=#FFD15E>" + text + "</color>";
}

}  // namespace

std::vector<std::string> LevelPackNumbers(const std::string& levelPackId, int level) {
    const auto* row = TableDataManager::instance().FindLevelPackLevelTableData(levelPackId, level);
    return row ? row->parameter : std::vector<std::string>();
}

std::string DescribeOfferedLevelPack(const LevelPackTableData& row, int level, int steps) {
    const int have = level - steps;
    const bool isFirst = have == 0;
    const std::vector<std::string> offered = LevelPackNumbers(row.levelPackId, level);
    // A first card has no earlier level, so the next one is only a yardstick: a number that is the
    // same there stays plain.
    const std::vector<std::string> other = LevelPackNumbers(row.levelPackId, isFirst ? level + 1 : have);
    std::vector<std::string> texts;
    for (std::size_t i = 0; i < offered.size(); ++i) {
        const std::string before = i < other.size() ? other[i] : "";
        // "60%" before "90%" loses its sign and gives "60 › 90%"; without a '%' the whole number
        // is kept.
        const std::string rise = isFirst ? "" : before.substr(0, before.find('%')) + kRisesTo;
        texts.push_back(before == offered[i] ? before : rise + StandOut(offered[i]));
    }
    return GetString(row.descriptionId, texts);
}

std::string DescribeLevelPack(const LevelPackTableData& row) {
    return GetString(row.descriptionId, LevelPackNumbers(row.levelPackId, 1));
}
