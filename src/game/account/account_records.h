#pragma once
#include <string>
#include <string_view>

#include "data/json.h"

// How the back end hands over what it keeps of an account: user data and read-only data as key to {"Value": text},
// title data as key to text, statistics as a list of {"StatisticName", "Value"}.

/// Empty when there is no such record.
const std::string& RecordText(const Json& records, std::string_view key);
/// The record as a whole number. Leaves the value alone and answers false when there is none.
bool ReadRecord(const Json& records, std::string_view key, int& value);
bool ReadStatistic(const Json& statistics, std::string_view name, int& value);
