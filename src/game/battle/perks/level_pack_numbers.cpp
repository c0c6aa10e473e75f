#include "game/battle/perks/level_pack_numbers.h"

#include <cmath>

#include "data/number_text.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/affector/damage_affectors.h"

namespace {

struct Number {
    std::string text;
    bool isStrike = false;
};

/// Nobody counts finer in a fight.
std::string Rounded(float hits) {
    const float steps = hits < 0.4f ? 10 : 2;
    return NumberText(std::round(hits * steps) / steps);
}

std::vector<Number> Read(const std::string& levelPackId, int level, const std::string& actorId) {
    const TableDataManager& tables = TableDataManager::instance();
    std::vector<Number> numbers;
    const LevelPackLevelTableData* row = tables.FindLevelPackLevelTableData(levelPackId, level);
    for (std::size_t i = 0; row && i < row->parameter.size(); ++i) {
        const auto* strike = tables.FindAffectorValueLevelTableData(row->parameter[i], level);
        numbers.push_back(strike ? Number{Rounded(BaseDamageAffector::CountPlainHits(*strike, actorId)), true}
                                 : Number{row->parameter[i]});
    }
    return numbers;
}

std::string InWords(const Number& number, const std::string& shown) {
    if (!number.isStrike) return shown;
    return GetString(number.text == "1" ? "GameUI_OnePlainHit" : "GameUI_PlainHits", shown);
}

}  // namespace

std::vector<std::string> LevelPackNumbers(const std::string& levelPackId, int level, const std::string& actorId) {
    std::vector<std::string> texts;
    for (const Number& number : Read(levelPackId, level, actorId)) texts.push_back(InWords(number, number.text));
    return texts;
}

std::vector<std::string> OfferedLevelPackNumbers(const std::string& levelPackId, int level,
                                                 const std::string& actorId) {
    const std::vector<Number> own = Read(levelPackId, level - 1, actorId);
    std::vector<std::string> texts;
    for (const Number& next : Read(levelPackId, level, actorId)) {
        const std::string before = texts.size() < own.size() ? own[texts.size()].text : next.text;
        const std::string rise = before == next.text ? "" : before.substr(0, before.find('%')) + " › ";
        texts.push_back(InWords(next, rise + "<color=#FFD15E>" + next.text + "</color>"));
    }
    return texts;
}
