#include "game/battle/perks/level_pack_numbers.h"

#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"

namespace {

constexpr const char* kRisesTo = "\u00A0›\u00A0";  // in one line with both numbers

std::string StandOut(const std::string& text) {
    return "<color=#FFD15E>" + text + "</color>";
}

/// The share among its numbers: "60%"; empty where it has none.
std::string ShareOfLevelPack(const std::string& levelPackId, int level) {
    const std::vector<std::string> numbers = LevelPackNumbers(levelPackId, level);
    const auto share = std::ranges::find_if(numbers, [](const std::string& text) { return text.ends_with('%'); });
    return share == numbers.end() ? "" : *share;
}

std::string TellGain(const std::string& number, const std::string& words) {
    return "<size=38>" + number + "</size>\n" + words;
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
    const std::vector<std::string> other = LevelPackNumbers(row.levelPackId, isFirst ? level + 1 : have);
    std::vector<std::string> texts;
    for (std::size_t i = 0; i < offered.size(); ++i) {
        const std::string before = i < other.size() ? other[i] : "";
        const std::string rise = isFirst ? "" : before.substr(0, before.find('%')) + kRisesTo;
        texts.push_back(before == offered[i] ? before : rise + StandOut(offered[i]));
    }
    return GetString(row.descriptionId, texts);
}

bool DoublesUnseen(const LevelPackTableData& row, int level, int steps) {
    return level > steps &&
           LevelPackNumbers(row.levelPackId, level) == LevelPackNumbers(row.levelPackId, level - steps);
}

std::string TellGainOfLevelPack(const LevelPackTableData& row, int level, int steps) {
    if (DoublesUnseen(row, level, steps)) return TellGain("2×", GetString("PerkGain_Twice"));
    const std::string share = ShareOfLevelPack(row.levelPackId, level), own = "PerkGain_" + row.levelPackId;
    if (!share.empty())
        return TellGain(share, GetString(UIString::instance().HasString(own) ? own : "PerkGain_Damage"));
    if (row.strength == 0) return GetString("PerkGain_Safety");
    // No number: what a net brings in a fight is no share that could stand beside "120% more damage".
    constexpr const char* kGains[] = {"PerkGain_SomeDamage", "PerkGain_MoreDamage", "PerkGain_MuchDamage"};
    return GetString(kGains[row.strength - 1]);
}

std::string DescribeLevelPack(const LevelPackTableData& row) {
    return GetString(row.descriptionId, LevelPackNumbers(row.levelPackId, 1));
}
