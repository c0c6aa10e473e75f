/*
 * Feeds a CSV file to libcsv one text line at a time and gathers what its callbacks deliver.
 * OnCell fills the current row, and OnRow numbers it and moves it to the list. Since lines are
 * counted outside the parser, both rows and problems can name theirs.
 */
#include "data/csv.h"

#include <csv.h>
#include <fmt/format.h>

#include <algorithm>
#include <cstring>
#include <fstream>

namespace {

struct Reader {
    std::vector<CsvRow> rows;
    CsvRow row;
    int line = 0;

    static void OnCell(void* text, std::size_t size, void* self) {
        static_cast<Reader*>(self)->row.cells.emplace_back(static_cast<const char*>(text), size);
    }
    static void OnRow(int, void* self) {
        Reader& reader = *static_cast<Reader*>(self);
        reader.row.line = reader.line;
        for (const std::string& cell : reader.row.cells)
            reader.row.line -= static_cast<int>(std::count(cell.begin(), cell.end(), '\n'));
        reader.rows.push_back(std::move(reader.row));
        reader.row = {};
    }
};

}  // namespace

std::vector<CsvRow> ReadCsv(const std::string& file, std::vector<std::string>& problems) {
    std::ifstream in(file, std::ios::binary);
    if (!in) {
        problems.push_back(fmt::format("{}: cannot be read", file));
        return {};
    }
    csv_parser parser;
    csv_init(&parser, CSV_STRICT | CSV_STRICT_FINI | CSV_APPEND_NULL);
    Reader reader;
    std::string text;
    bool whole = true;
    while (whole && std::getline(in, text)) {
        ++reader.line;
        // getline drops the break, which the parser needs to end a row or to keep it in a quoted
        // cell.
        if (!in.eof()) text += '\n';
        whole = csv_parse(&parser, text.data(), text.size(), Reader::OnCell, Reader::OnRow, &reader) == text.size();
    }
    // Hands out a last row that has no line break after it, and fails when a quote is still open.
    whole = whole && csv_fini(&parser, Reader::OnCell, Reader::OnRow, &reader) == 0;
    csv_free(&parser);
    if (!whole) problems.push_back(fmt::format("{}:{}: a quote is missing or too many", file, reader.line));
    return std::move(reader.rows);
}
