#pragma once
#include <string>
#include <vector>

#include "data/columns.h"
#include "data/csv.h"

/// The rows of one table file. What is wrong with it is added to `problems`.
template <class Row>
std::vector<Row> ReadRows(const std::string& file, std::vector<std::string>& problems) {
    const std::vector<CsvRow> lines = ReadCsv(file, problems);
    if (lines.empty()) return {};
    Columns columns(file, lines.front(), problems);
    std::vector<Row> rows(lines.size() - 1);
    for (std::size_t i = 0; i < rows.size(); ++i) {
        columns.Start(lines[i + 1]);
        rows[i].Describe(columns);
    }
    if (!rows.empty()) columns.ReportUnknown();
    return rows;
}
