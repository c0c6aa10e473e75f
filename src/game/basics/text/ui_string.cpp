/*
 * Looks texts up by id in the language of the current region. OnCreated reads the language and
 * font tables; Initialize then sets the region, reads the strings and picks the fonts, in that
 * order because the fonts depend on the region. Texts that were found are cached until the region
 * or the strings change. The free functions go through the one instance and add values, parameters
 * and numbered variants.
 */
#include "game/basics/text/ui_string.h"

#include <set>

#include "data/read_rows.h"
#include "engine/content/content.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/text/right_to_left.h"

namespace {

template <class Row>
Table<Row> LoadTable(const std::string& name) {
    const ContentEntry* entry = Content::catalog().FindFile("tables/" + name + ".csv");
    // Without the file the table is empty, and lookups in it simply find no row.
    if (!entry) return {};
    std::vector<std::string> problems;
    Table<Row> table = ReadRows<Row>(Content::ReadablePathOf(*entry).string(), problems);
    for (const std::string& problem : problems) Log::Error("{}", problem);
    return table;
}

bool IsRightToLeft(const std::string& region) {
    return region == "ARB" || region == "HBR";
}

/// Once for each text: some are asked for in every frame.
void Complain(const std::string& id, const char* fault) {
    static std::set<std::string> s_told;
    if (s_told.insert(id).second) Log::Error("The text \"{}\" {}.", id, fault);
}

bool IsParameterId(const std::string& parameter) {
    // The size is tested first because front() and back() are undefined for an empty string. "{}"
    // passes and stands for the empty id.
    return parameter.size() > 1 && parameter.front() == '{' && parameter.back() == '}';
}

}  // namespace

void UIString::OnCreated() {
    _languageTable = LoadTable<LanguageTableData>("LanguageTable");
    _fontTable = LoadTable<FontTableData>("FontTable");
}

void UIString::Initialize(const std::string& region) {
    // The second condition lets the same region be read again when the last attempt found no
    // strings.
    if (region == _currentRegion && !_stringTable.dataArray.empty()) return;
    SetCurrentRegion(region);
    ReloadStringData();
    ReloadRegionFont();
}

void UIString::SetCurrentRegion(const std::string& region) {
    if (region == _currentRegion) return;
    _currentRegion = region;
    // The cached texts are in the language that was left.
    _dicString.clear();
}

void UIString::ReloadStringData() {
    std::vector<std::string> files, problems;
    for (const ContentEntry* entry : Content::catalog().Find("StringTable"))
        if (const auto file = Content::ReadablePathOf(*entry); std::filesystem::exists(file))  // else yet to come
            files.push_back(file.string());
    // Gives LoadStrings the same order of files whatever order the catalog lists them in.
    std::sort(files.begin(), files.end());
    _stringTable = LoadStrings(files, problems);
    for (const std::string& problem : problems) Log::Error("{}", problem);
    _dicString.clear();
}

void UIString::ReloadRegionFont() {
    // A font without a row, or one not marked haveInApk, becomes the system font and is flagged as
    // missing.
    const auto find = [this](const std::string& id) {
        const FontTableData* row = _fontTable.Find(id);
        return row && row->haveInApk ? RegionFont{row->fontName} : RegionFont{kSystemFont, true};
    };
    const FontTableData* row = _fontTable.Find(_currentRegion);
    _localizedFont = find(_currentRegion);
    // A region may use its own font for numbers and names too; otherwise the row "Unlocalized"
    // decides.
    _unlocalizedFont = row && row->ignoreUnlocalizedFont ? _localizedFont : find("Unlocalized");
}

std::string UIString::GetString(const std::string& id) {
    if (const auto known = _dicString.find(id); known != _dicString.end()) return known->second;
    const StringTableData* row = _stringTable.Find(id);
    const std::string* text = row ? row->Find(_currentRegion) : nullptr;
    if (!text) {
        // Before any strings are read every id would be missing, so nothing is logged then. The
        // placeholder is not cached, so the id is found as soon as its text is loaded.
        if (!_stringTable.dataArray.empty()) Complain(id, "is not there");
        return "UID:" + id;
    }
    // The conversion for right-to-left scripts is done once for each text, since the cache holds
    // its result.
    return _dicString[id] = IsRightToLeft(_currentRegion) ? ConvertRTL(*text) : *text;
}

std::vector<std::string> UIString::ParseParameterString(const std::vector<std::string>& parameterList) {
    std::vector<std::string> parsed = parameterList;
    for (std::string& parameter : parsed)
        if (IsParameterId(parameter)) parameter = GetString(parameter.substr(1, parameter.size() - 2));
    return parsed;
}

const LanguageTableData* UIString::FindLanguageTableData(const std::string& languageId) const {
    return _languageTable.Find(languageId);
}

const LanguageTableData* UIString::FindLanguageTableDataBySystemLanguage(int systemLanguage) const {
    for (const LanguageTableData& row : _languageTable.dataArray)
        if (row.systemLanguageCode == systemLanguage) return &row;
    return nullptr;
}

std::string GetString(const std::string& id) {
    return UIString::instance().GetString(id);
}

std::string GetFilledString(const std::string& id, std::span<const FormatValue> values) {
    const std::string format = GetString(id);
    // With one value the only valid index is 0, so "{1" shows that the text wants more. Leaving
    // out the closing brace also catches forms such as "{1:N0}".
    if (format.find('{' + std::to_string(values.size())) != std::string::npos) Complain(id, "asks for more values");
    return FormatText(format, values);
}

std::string FindTextInTurn(const std::string& id, int turn) {
    const auto variant = [&id](int number) { return id + "_" + std::to_string(number); };
    // The plain id counts as the first text, and the search ends at the first gap in the numbers.
    // With _1 and _2 present count is 3, so turns 0, 1, 2 and 3 give the plain id, _1, _2 and the
    // plain id again.
    int count = 1;
    while (UIString::instance().HasString(variant(count))) ++count;
    return turn % count == 0 ? id : variant(turn % count);
}

std::string GetVariedString(const std::string& id, const std::string& value) {
    // The number of variants is not known here. A range far wider than it keeps the remainder in
    // FindTextInTurn nearly even.
    constexpr int kMany = 1000;
    return GetString(FindTextInTurn(id, Random::looks().Below(0, kMany)), value);
}

std::string GetChapterNumber(int chapter) {
    return GetString("GameUI_RomanNumber" + std::to_string(chapter));
}

std::string GetString(const std::string& id, const std::vector<std::string>& parameterList) {
    const std::vector<std::string> parameters = UIString::instance().ParseParameterString(parameterList);
    return GetFilledString(id, std::vector<FormatValue>(parameters.begin(), parameters.end()));
}
