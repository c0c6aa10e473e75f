#pragma once
#include <array>
#include <string>
#include <string_view>

/// What an entry of the drop table gives. The numbers stand in the table.
enum class eDropType {
    None,
    Exp,
    Gold,
    LevelPack,  ///< a knack
    Heart,
    Gacha,     ///< a tool
    Ultimate,  ///< strength for it
    Seal,
    Diamond,
    Origin,      ///< a hero
    PowerPoint,  ///< practice of a hero
    Balance,     ///< practice for the Scales
    ReturnScroll,
};

/// What a character box that brings nobody adds to the chances missed; a chest adds one.
constexpr int kMissesOfCharacterBox = 2;

/// Rows of the drop table that the program asks for by name. The names are those of stored tables.
namespace DropIds {
constexpr const char* kDailyBox = "Zoflr";
constexpr const char* kBigDailyBox = "Zozoflr";
constexpr const char* kCharacterBox = "Zoflrflr";
constexpr const char* kNormalCharacterBox = "Zoflredlfqks";
constexpr const char* kHeroicCharacterBox = "Zoflrduddnd";
constexpr const char* kEquipBox1 = "Wkdql";
constexpr const char* kEquipBox8 = "Wkdwkdql";
constexpr const char* kBuiltEquip = "Wjstjfwkdqlk";

// Only to be seen: the back end says how much there is.
constexpr const char* kQuestGold = "QuestGold";
constexpr const char* kGold = "ShopGold";
constexpr const char* kDiamond = "ShopDiamond";
constexpr const char* kDailyDiamond = "DailyDiamond";
constexpr const char* kBuiltDiamond = "ReconstructDiamond";
constexpr const char* kReturnScroll = "ReturnScroll";
constexpr const char* kReturnScrollsAndGold = "ReturnScrolls";

/// Boxes of the Far Flats: three for ever higher levels, then the same with a boost.
constexpr std::array<std::string_view, 6> kFlatsBoxes{"Shemwkdt", "Shemwkdu", "Shemwkdv",
                                                      "Shemwkdw", "Shemwkdx", "Shemwkdy"};
inline std::string FlatsBox(int level, bool boosted) {
    const std::size_t reach = level <= 10 ? 0 : level <= 40 ? 1 : 2;
    return std::string(kFlatsBoxes[reach + (boosted ? 3 : 0)]);
}

/// The equipment box of a grade from "1" to "3" that holds one to five tools; empty for any other.
inline std::string EquipBoxOfGrade(std::string_view grade, int count) {
    constexpr std::string_view kGrades = "uvw", kCounts = " wert";
    if (grade.size() != 1 || grade < "1" || grade > "3" || count < 1 || count > int(kCounts.size())) return "";
    std::string id = "Dnvuswkdql";
    id += kGrades[std::size_t(grade[0] - '1')];
    if (count > 1) id += kCounts[std::size_t(count - 1)];
    return id;
}
}  // namespace DropIds
