#include "game/battle/perks/level_pack_numbers.h"

#include <algorithm>
#include <cmath>

#include "data/number_text.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/affector/damage_affectors.h"

namespace {

constexpr const char* kRisesTo = "\u00A0›\u00A0";  // in one line with both numbers

struct Number {
    std::string figure, text;  // "60", "60%"
};

/// The nearest number that is read at a glance: halves while they tell something, then whole ones.
float Rounded(float value) {
    constexpr float kSmall[] = {0.25f, 0.5f, 1, 1.5f, 2};
    if (value > 2) return std::round(value);
    return *std::ranges::min_element(kSmall, {}, [&](float one) { return std::abs(std::log(value / one)); });
}

std::string Figure(float value) {
    const std::string number = NumberText(value);
    return value == std::round(value) ? number : GetString("GameUI_Figure_" + number);
}

Number InHits(float hits) {
    const float rounded = Rounded(hits);
    const std::string figure = Figure(rounded);
    return {figure, GetString(rounded > 1 ? "GameUI_Hits" : "GameUI_Hit", figure)};
}

Number Read(const std::string& parameter, int level, const std::string& actorId) {
    const std::size_t end = std::min(parameter.find_first_of("*/"), parameter.size());
    const TableDataManager& tables = TableDataManager::instance();
    const auto* strike = tables.FindAffectorValueLevelTableData(parameter.substr(0, end), level);
    if (!strike) return {parameter.substr(0, parameter.find('%')), parameter};
    const bool isInPlainHits = strike->iValue1 == BaseDamageAffector::kInPlainHits;
    const float plain = isInPlainHits ? 1 : BaseDamageAffector::WeightOfPlainHit(actorId);
    const float hits = strike->fValue1 / plain;
    float factor = 1;
    if (end < parameter.size()) ParseNumber(std::string_view(parameter).substr(end + 1), factor);
    if (end == parameter.size() || parameter[end] == '*') return InHits(factor * hits);
    const std::string seconds = Figure(Rounded(factor / hits));
    return {seconds, seconds};
}

std::vector<Number> NumbersOf(const std::string& levelPackId, int level, const std::string& actorId) {
    std::vector<Number> numbers;
    if (const auto* row = TableDataManager::instance().FindLevelPackLevelTableData(levelPackId, level))
        for (const std::string& parameter : row->parameter) numbers.push_back(Read(parameter, level, actorId));
    return numbers;
}

}  // namespace

std::vector<std::string> LevelPackNumbers(const std::string& levelPackId, int level, const std::string& actorId) {
    std::vector<std::string> texts;
    for (const Number& number : NumbersOf(levelPackId, level, actorId)) texts.push_back(number.text);
    return texts;
}

std::vector<std::string> OfferedLevelPackNumbers(const std::string& levelPackId, int level,
                                                 const std::string& actorId) {
    const bool isFirst = level == 1;
    const std::vector<Number> other = NumbersOf(levelPackId, isFirst ? level + 1 : level - 1, actorId);
    std::vector<std::string> texts;
    for (const Number& offered : NumbersOf(levelPackId, level, actorId)) {
        const Number before = texts.size() < other.size() ? other[texts.size()] : Number{};
        const std::string rise = isFirst ? "" : before.figure + kRisesTo;
        texts.push_back(before.text == offered.text ? offered.text
                                                    : rise + "<color=#FFD15E>" + offered.text + "</color>");
    }
    return texts;
}

std::string DescribeLevelPack(const LevelPackTableData& row) {
    return GetString(row.descriptionId, LevelPackNumbers(row.levelPackId, 1, ""));
}
