#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "data/table.h"

class Columns;

/// A text of the game in every language that it was translated to.
struct StringTableData {
    std::string id;
    std::string kor, eng, jpn, chn, chw, frn, gmn, ind, ita, rus, spn, tha, vie, prt, arb, blr, bgr, cze, dut, fin, gre,
        hbr, hgr, mly, pol, rmn, svk, swd, tur, ukr;

    /// The text for a region code such as "KOR", in English where the translation is missing. Null for any other code.
    const std::string* Find(std::string_view region) const;

    RowKey Key() const { return {id}; }
    void Describe(Columns& columns);
};

/// A long legal text.
struct StringTermsTableData {
    std::string id;
    std::string kor;
    std::string eng;

    RowKey Key() const { return {id}; }
    void Describe(Columns& columns);
};

/// A language that can be chosen.
struct LanguageTableData {
    std::string id;              ///< region code
    int systemLanguageCode = 0;  ///< what the device calls it
    std::string languageName;
    int order = 0;
    bool useUnlocalized = false;  ///< its name is drawn with the font of untranslated texts

    RowKey Key() const { return {id}; }
    void Describe(Columns& columns);
};

/// The font of a region, or "Unlocalized" for numbers and names that are never translated.
struct FontTableData {
    std::string id;
    std::string fontName;
    bool haveInApk = false;              ///< otherwise the built-in font stands in
    bool ignoreUnlocalizedFont = false;  ///< this font serves untranslated texts too

    RowKey Key() const { return {id}; }
    void Describe(Columns& columns);
};

/// All texts of some CSV files, each with a column for every language that it has.
Table<StringTableData> LoadStrings(const std::vector<std::string>& files, std::vector<std::string>& problems);
/// Those of a folder, in the order of their names.
Table<StringTableData> LoadStrings(const std::string& folder, std::vector<std::string>& problems);
