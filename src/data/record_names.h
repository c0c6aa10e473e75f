#pragma once

/// What the records of an account are called, where they are stored and on their way to the device. It never changes.
namespace Record {

// Statistics.
inline constexpr const char* kHighestPlayChapter = "highestPlayChapter";  ///< the chapter to be won next
inline constexpr const char* kHighestClearStage = "highestClearStage";
inline constexpr const char* kNodeWarClearLevel = "nodClLv";

// Statistics of a hero.
inline constexpr const char* kPowerLevel = "pow";
inline constexpr const char* kPowerPoints = "pp";
inline constexpr const char* kLimitBreaks = "lb";
inline constexpr const char* kTranscendLevel = "tr";
inline constexpr const char* kTranscendPoints = "trp";
inline constexpr const char* kStatPoints[] = {"str", "dex", "int", "vit"};
inline constexpr const char* kTraining = "train";
inline constexpr const char* kWingLook = "wgLk";
inline constexpr const char* kWingGrades[] = {"wgGr0", "wgGr1", "wgGr2", "wgGr3"};
inline constexpr const char* kWingHidden = "wgHd";

// User data, which the device writes in part.
inline constexpr const char* kMainCharacter = "mainCharacterId";
inline constexpr const char* kSelectedChapter = "selectedChapter";
inline constexpr const char* kEquippedAt = "eqPo";    ///< a slot follows
inline constexpr const char* kServerEvents = "even";  ///< unlocks to be presented
inline constexpr const char* kLevelPackages = "lvPckLst";
inline constexpr const char* kSeals = "seal";
inline constexpr const char* kChaos = "SHcha";
inline constexpr const char* kChaosOpened = "SHchaOpn";
inline constexpr const char* kPurifyCount = "SHpur";

// Moments of the last use. It counts for that UTC day.
inline constexpr const char* kLastDailyBox = "lasBxDat";
inline constexpr const char* kLastFreePurify = "lasFrePurDat";
inline constexpr const char* kLastDailyPackage = "lasPckDat";
inline constexpr const char* kLastFreeItem = "lasFreDat";
inline constexpr const char* kLastShopPurchase = "lasShpDat";  ///< a slot follows
inline constexpr const char* kLastBalancePurchase = "lasBppDat";
inline constexpr const char* kLastGoldTraining = "lasTrGoDat";
inline constexpr const char* kLastDiamondTraining = "lasTrDiDat";
inline constexpr const char* kLastNodeWar = "lasNodDat";
inline constexpr const char* kLastNodeWarAgain = "lasNodAgDat";
inline constexpr const char* kLastPackageReset = "lasLvRstDat";
inline constexpr const char* kLastNewcomerGift = "evtNewbLogDat2";
inline constexpr const char* kLastChestGift = "evtNewbDbxDat2";
inline constexpr const char* kLastChaosGift = "evtOpnChaDat2";
inline constexpr const char* kTermsConfirmed = "termsDat";

// What the device has drawn for a day, and when.
inline constexpr const char* kShopDraws = "unfxInfo";
inline constexpr const char* kLastShopDraws = "lasUnfxDat";
inline constexpr const char* kNodeWarBonus = "nodBnsPs";
inline constexpr const char* kLastNodeWarBonus = "lasUnfxNodDat";
inline constexpr const char* kQuests = "qstLst";
inline constexpr const char* kLastQuests = "lasUnfxQstDat";

// The quest of the moment.
inline constexpr const char* kQuestIndex = "qstIdx";
inline constexpr const char* kQuestProgress = "qstPrcdCnt";
inline constexpr const char* kQuestsRewarded = "qstRwdCnt";

// Counts and levels.
inline constexpr const char* kNewcomerGifts = "evtNewbLogCnt2";
inline constexpr const char* kChestGifts = "evtNewbDbxCnt2";
inline constexpr const char* kChaosGifts = "evtOpnChaCnt2";
inline constexpr const char* kDailyBoxesOpened = "orCnt";
inline constexpr const char* kSecondDailyBoxFill = "scDyCnt";
inline constexpr const char* kCharacterBoxesOpened = "chrBxCnt";
inline constexpr const char* kItemsWithoutLegend = "strCnt";
inline constexpr const char* kChancesWithoutCharacter = "strCh";
inline constexpr const char* kCharactersWithoutLegend = "strLeCh";
inline constexpr const char* kBalancePoints = "balancePp";
inline constexpr const char* kBalancePointsBought = "bppBuyCnt";
inline constexpr const char* kPowerPointsBought = "ppBuyCnt";
inline constexpr const char* kResearchLevel = "rsrLv";
inline constexpr const char* kNodeWarLevel = "nodCuLv";
inline constexpr const char* kNodeWarBoosts = "nodBst";
inline constexpr const char* kShopSlotsUnlocked = "shpUnlckLv";
inline constexpr const char* kReconstructPoints = "recon";

// Lists.
inline constexpr const char* kMails = "mailDatLst";
inline constexpr const char* kInquiries = "sptDatLst";
inline constexpr const char* kTriedCharacters = "expr";

}  // namespace Record
