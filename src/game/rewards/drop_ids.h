#pragma once

/// Rows of the drop table that the game asks for by name. The names are those of stored tables.
namespace DropIds {
constexpr const char* kDailyBox = "Zoflr";
constexpr const char* kBigDailyBox = "Zozoflr";
constexpr const char* kCharacterBox = "Zoflrflr";
constexpr const char* kNormalCharacterBox = "Zoflredlfqks";
constexpr const char* kHeroicCharacterBox = "Zoflrduddnd";
constexpr const char* kEquipBox1 = "Wkdql";
constexpr const char* kEquipBox8 = "Wkdwkdql";

// Only to be seen: the back end says how much there is.
constexpr const char* kGold = "ShopGold";
constexpr const char* kDiamond = "ShopDiamond";
constexpr const char* kDailyDiamond = "DailyDiamond";
constexpr const char* kReturnScroll = "ReturnScroll";
constexpr const char* kReturnScrollsAndGold = "ReturnScrolls";
}  // namespace DropIds
