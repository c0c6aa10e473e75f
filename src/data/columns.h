#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct CsvRow;

/// Fills the members of a row from the cells of a table file. Each kind of row names its columns once, in its
/// `Describe`; the order in the file does not matter. Elements of a list are separated by ';'.
class Columns {
public:
    Columns(const std::string& file, const CsvRow& header, std::vector<std::string>& problems);

    /// The row that `Describe` is about to fill.
    void Start(const CsvRow& row);
    /// After the first row: columns that the file has and the rows do not know.
    void ReportUnknown();

    /// For columns that a file may leave out: describe them only when it has them.
    bool Has(std::string_view name) const;

    template <class Member>
    Columns& operator()(const char* name, Member& member) {
        const std::string* cell = Next(name);
        if (cell && !cell->empty() && !Read(*cell, member)) ReportUnreadable(name, *cell);
        return *this;
    }
    /// For numbers that say which of several things is meant: another one is reported and left out.
    Columns& operator()(const char* name, int& member, int least, int most);
    /// An empty cell is a text too.
    Columns& operator()(const char* name, std::optional<std::string>& member) {
        if (const std::string* cell = Next(name)) member = *cell;
        return *this;
    }

private:
    const std::string* Next(const char* name);
    void ReportUnreadable(const char* name, const std::string& cell);
    void Report(int line, const std::string& text);

    static bool Read(std::string_view text, std::string& value);
    static bool Read(std::string_view text, int& value);
    static bool Read(std::string_view text, float& value);
    static bool Read(std::string_view text, bool& value);
    template <class Element>
    static bool Read(std::string_view text, std::vector<Element>& list) {
        list.clear();
        for (;;) {
            const auto end = text.find(';');
            if (!Read(text.substr(0, end), list.emplace_back())) return false;
            if (end == std::string_view::npos) return true;
            text.remove_prefix(end + 1);
        }
    }

    const std::string& _file;
    const CsvRow& _header;
    std::vector<std::string>& _problems;
    const CsvRow* _row = nullptr;
    std::vector<int> _cells;  ///< index of each described column's cell; -1 when the file lacks it
    std::size_t _next = 0;
};
