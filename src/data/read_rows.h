#pragma once
#include <functional>
#include <string>
#include <vector>

#include "data/columns.h"

/// Once for each row of a table file. What is wrong with it is added to `problems`.
void ReadLines(const std::string& file, std::vector<std::string>& problems,
               const std::function<void(Columns& columns)>& describe);

template <class Row>
std::vector<Row> ReadRows(const std::string& file, std::vector<std::string>& problems) {
    std::vector<Row> rows;
    ReadLines(file, problems, [&](Columns& columns) { rows.emplace_back().Describe(columns); });
    return rows;
}
