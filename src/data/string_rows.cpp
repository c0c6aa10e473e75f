/*
 * Loads the texts of the game from several files into one table and picks the text for a region.
 * The folder version of LoadStrings collects and sorts the files, then hands them to the list
 * version, which joins their rows. Reading and picking share kRegions, so a language is known to
 * both or to neither.
 */
#include "data/string_rows.h"

#include <algorithm>
#include <filesystem>

#include "data/read_rows.h"

namespace {

struct Region {
    std::string_view code;
    const char* column;
    std::string StringTableData::*text;
};

// A new language needs a line here and a field in StringTableData.
constexpr Region kRegions[] = {
    {"KOR", "kor", &StringTableData::kor}, {"ENG", "eng", &StringTableData::eng}, {"JPN", "jpn", &StringTableData::jpn},
    {"CHN", "chn", &StringTableData::chn}, {"CHW", "chw", &StringTableData::chw}, {"FRN", "frn", &StringTableData::frn},
    {"GMN", "gmn", &StringTableData::gmn}, {"IND", "ind", &StringTableData::ind}, {"ITA", "ita", &StringTableData::ita},
    {"RUS", "rus", &StringTableData::rus}, {"SPN", "spn", &StringTableData::spn}, {"THA", "tha", &StringTableData::tha},
    {"VIE", "vie", &StringTableData::vie}, {"PRT", "prt", &StringTableData::prt}, {"ARB", "arb", &StringTableData::arb},
    {"BLR", "blr", &StringTableData::blr}, {"BGR", "bgr", &StringTableData::bgr}, {"CZE", "cze", &StringTableData::cze},
    {"DUT", "dut", &StringTableData::dut}, {"FIN", "fin", &StringTableData::fin}, {"GRE", "gre", &StringTableData::gre},
    {"HBR", "hbr", &StringTableData::hbr}, {"HGR", "hgr", &StringTableData::hgr}, {"MLY", "mly", &StringTableData::mly},
    {"POL", "pol", &StringTableData::pol}, {"RMN", "rmn", &StringTableData::rmn}, {"SVK", "svk", &StringTableData::svk},
    {"SWD", "swd", &StringTableData::swd}, {"TUR", "tur", &StringTableData::tur}, {"UKR", "ukr", &StringTableData::ukr},
};

}  // namespace

// Codes must match exactly, capitals included. An empty text gives the English one, which may be
// empty itself; an unknown region gives null. The pointer leads into this row and is good only as
// long as the row stays where it is.
const std::string* StringTableData::Find(std::string_view region) const {
    for (const auto& [code, column, text] : kRegions)
        if (code == region) return (this->*text).empty() ? &eng : &(this->*text);
    return nullptr;
}

void StringTableData::Describe(Columns& columns) {
    columns("id", id);
    // A language without a column in the file is passed over and its field stays as it was; if
    // that is empty, Find answers in English.
    for (const auto& [code, column, text] : kRegions)
        if (columns.Has(column)) columns(column, this->*text);
}

void StringTermsTableData::Describe(Columns& columns) {
    columns("id", id)("kor", kor)("eng", eng);
}

void LanguageTableData::Describe(Columns& columns) {
    columns("id", id)("systemLanguageCode", systemLanguageCode)("languageName", languageName)("order", order)(
        "useUnlocalized", useUnlocalized);
}

void FontTableData::Describe(Columns& columns) {
    columns("id", id)("fontName", fontName)("haveInApk", haveInApk)("ignoreUnlocalizedFont", ignoreUnlocalizedFont);
}

Table<StringTableData> LoadStrings(const std::string& folder, std::vector<std::string>& problems) {
    std::vector<std::string> files;
    std::error_code error;
    // With the error code, a folder that cannot be opened gives no entries instead of an
    // exception, and is then reported as having no texts.
    for (const auto& entry : std::filesystem::directory_iterator(folder, error))
        if (entry.path().extension() == ".csv") files.push_back(entry.path().string());
    if (files.empty()) problems.push_back(folder + ": no texts");
    // Directories are listed in no fixed order. Sorting gives the rows the same order each time,
    // by characters: 10.csv comes before 2.csv.
    std::sort(files.begin(), files.end());
    return LoadStrings(files, problems);
}

Table<StringTableData> LoadStrings(const std::vector<std::string>& files, std::vector<std::string>& problems) {
    std::vector<StringTableData> rows;
    // The rows of a file are temporary, so their texts can be moved out instead of copied.
    for (const std::string& file : files)
        for (StringTableData& row : ReadRows<StringTableData>(file, problems)) rows.push_back(std::move(row));
    return rows;
}
