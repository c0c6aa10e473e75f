/*
 * Looks up records and statistics in the Json that the back end hands over, and turns them into
 * text or whole numbers.
 */
#include "game/account/account_records.h"

#include "data/number_text.h"

const std::string& RecordText(const Json& records, std::string_view key) {
    return records[key]["Value"].ToText();
}

bool ReadRecord(const Json& records, std::string_view key, int& value) {
    return ParseNumber(RecordText(records, key), value);
}

// The first entry of that name wins; without one the value stays as it was.
bool ReadStatistic(const Json& statistics, std::string_view name, int& value) {
    for (const Json& statistic : statistics.elements())
        if (statistic["StatisticName"].ToText() == name) {
            value = statistic["Value"].ToInt(value);
            return true;
        }
    return false;
}
