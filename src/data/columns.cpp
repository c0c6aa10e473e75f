/*
 * Fills row members from the cells of a table file. ReadLines hands one Columns to `describe` for
 * each line after the header, and Start rewinds it before each. During the first row Next looks
 * names up in the header and keeps their positions; later rows reuse these by order of the calls
 * and do not compare names. So a Describe has to name the same columns in the same order for each
 * row.
 */
#include "data/columns.h"

#include <fmt/format.h>

#include <algorithm>

#include "data/csv.h"
#include "data/number_text.h"
#include "data/read_rows.h"

Columns::Columns(const std::string& file, const CsvRow& header, std::vector<std::string>& problems)
    : _file(file), _header(header), _problems(problems) {}

void Columns::Start(const CsvRow& row) {
    _row = &row;
    _next = 0;
    if (row.cells.size() != _header.cells.size())
        Report(row.line, fmt::format("{} cells under {} columns", row.cells.size(), _header.cells.size()));
}

void ReadLines(const std::string& file, std::vector<std::string>& problems,
               const std::function<void(Columns&)>& describe) {
    const std::vector<CsvRow> lines = ReadCsv(file, problems);
    // With a header alone nothing gets described, so _cells would stay empty and ReportUnknown
    // would call each column unknown.
    if (lines.size() < 2) return;
    Columns columns(file, lines.front(), problems);
    for (std::size_t i = 1; i < lines.size(); ++i) {
        columns.Start(lines[i]);
        describe(columns);
    }
    columns.ReportUnknown();
}

bool Columns::Has(std::string_view name) const {
    return std::find(_header.cells.begin(), _header.cells.end(), name) != _header.cells.end();
}

const std::string* Columns::Next(const char* name) {
    // True while the first row is described. A missing column is thus reported once, and the -1
    // kept for it gives later rows null, which leaves their members as they are.
    if (_next == _cells.size()) {
        const auto found = std::find(_header.cells.begin(), _header.cells.end(), name);
        const bool missing = found == _header.cells.end();
        if (missing) Report(_header.line, fmt::format("column {} is missing", name));
        _cells.push_back(missing ? -1 : static_cast<int>(found - _header.cells.begin()));
    }
    const int cell = _cells[_next++];
    return cell >= 0 && cell < static_cast<int>(_row->cells.size()) ? &_row->cells[cell] : nullptr;
}

Columns& Columns::operator()(const char* name, int& member, int least, int most) {
    // Starts from the member's present value, so an empty or missing cell puts the default through
    // the same check of the range.
    int number = member;
    (*this)(name, number);
    if (number >= least && number <= most)
        member = number;
    else
        Report(_row->line, fmt::format("column {} lies between {} and {}, not {}", name, least, most, number));
    return *this;
}

void Columns::ReportUnknown() {
    for (int i = 0; i < static_cast<int>(_header.cells.size()); ++i)
        if (std::find(_cells.begin(), _cells.end(), i) == _cells.end())
            Report(_header.line, fmt::format("column {} is unknown", _header.cells[i]));
}

void Columns::ReportUnreadable(const char* name, const std::string& cell) {
    Report(_row->line, fmt::format("column {} cannot hold \"{}\"", name, cell));
}

void Columns::Report(int line, const std::string& text) {
    _problems.push_back(fmt::format("{}:{}: {}", _file, line, text));
}

bool Columns::Read(std::string_view text, std::string& value) {
    value = text;
    return true;
}

bool Columns::Read(std::string_view text, int& value) {
    return ParseNumber(text, value);
}

bool Columns::Read(std::string_view text, float& value) {
    return ParseNumber(text, value);
}

bool Columns::Read(std::string_view text, bool& value) {
    value = text == "1";
    return value || text == "0";
}
