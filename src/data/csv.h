#pragma once
#include <string>
#include <vector>

struct CsvRow {
    int line = 0;  ///< where the row starts in its file
    std::vector<std::string> cells;
};

/// The rows of a file in CSV form; blank lines are left out. A file that cannot be read, or breaks off within a quoted
/// cell, adds a line to `problems` and gives the rows before that.
std::vector<CsvRow> ReadCsv(const std::string& file, std::vector<std::string>& problems);
