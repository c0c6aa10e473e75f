#pragma once
#include <array>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "data/string_rows.h"
#include "data/text_format.h"
#include "engine/core/instances.h"

/// Every text that the player reads, by its id and in his language, and the font for it.
class UIString final : public ProcessInstance<UIString> {
public:
    /// Takes over the language of the scene that begins.
    void Initialize(const std::string& region);
    const std::string& currentRegion() const { return _currentRegion; }
    /// An empty one makes the next Initialize read everything anew.
    void SetCurrentRegion(const std::string& region);

    /// "UID:" and the id where there is no such text.
    std::string GetString(const std::string& id);
    bool HasString(const std::string& id) const { return _stringTable.Find(id) != nullptr; }
    /// Texts in braces, such as "{GameUI_Lv}", are ids and replaced by what they mean.
    std::vector<std::string> ParseParameterString(const std::vector<std::string>& parameterList);

    const Table<LanguageTableData>& languageTable() const { return _languageTable; }
    const LanguageTableData* FindLanguageTableData(const std::string& languageId) const;
    const LanguageTableData* FindLanguageTableDataBySystemLanguage(int systemLanguage) const;

    /// Stands in for a font that is missing, and is then drawn bold.
    static constexpr const char* kSystemFont = "Noto Sans";
    struct RegionFont {
        std::string name = kSystemFont;
        bool missing = false;
    };
    const RegionFont& localizedFont() const { return _localizedFont; }
    /// For numbers and names, which are never translated.
    const RegionFont& unlocalizedFont() const { return _unlocalizedFont; }

    void OnCreated() override;

private:
    void ReloadStringData();
    void ReloadRegionFont();

    std::string _currentRegion;
    Table<StringTableData> _stringTable;
    Table<LanguageTableData> _languageTable;
    Table<FontTableData> _fontTable;
    std::unordered_map<std::string, std::string> _dicString;  // in the current language
    RegionFont _localizedFont, _unlocalizedFont;
};

/// The same with less to write: GetString("GameUI_Lv", 5).
std::string GetString(const std::string& id);
std::string GetFilledString(const std::string& id, std::span<const FormatValue> values);
template <class... Values>
std::string GetString(const std::string& id, const Values&... values) {
    return GetFilledString(id, std::array{FormatValue(values)...});
}
/// What is said again and again may have more texts, with _1, _2 and so on behind the id: which one has its turn.
std::string FindTextInTurn(const std::string& id, int turn);
/// Any of them.
std::string GetVariedString(const std::string& id, const std::string& value = "");
/// "IV", as chapters are numbered wherever they are named.
std::string GetChapterNumber(int chapter);
/// With the parameters of a table row.
std::string GetString(const std::string& id, const std::vector<std::string>& parameterList);
