#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "game/account/character_data.h"

/// What the account has reached, and what it has used up today. A moment is the one at which the flag beside it lapses.
struct PlayerProgress {
    int highestPlayChapter = 0;  ///< the frontier: the highest chapter reached; 0 is the tutorial
    int highestClearStage = 0;   ///< within the frontier
    int selectedChapter = 0;     ///< where the lobby's gate leads

    bool chaosMode = false;        ///< the frontier chapter is in its chaos state
    bool chaosModeOpened = false;  ///< it has been so at least once
    int purifyCount = 0;           ///< runs ended in chaos since the last choice
    bool todayFreePurifyApplied = false;
    std::int64_t todayFreePurifyResetTime = 0;

    int sealCount = 0;  ///< towards the daily box
    bool sharedDailyBoxOpened = false;
    std::int64_t dailyBoxResetTime = 0;
    int secondDailyBoxFillCount = 0;  ///< daily boxes towards the big one

    int researchLevel = 0;

    int balancePp = 0;  ///< spare power points
    bool balancePpAlarmState = false;
    bool balancePpPurchased = false;
    std::int64_t balancePpResetTime = 0;
    int balancePpBuyCount = 0;  ///< points bought ever

    int notStreakCount = 0;            ///< items since the last legend item
    int notStreakCharCount = 0;        ///< boxes without a character, weighted
    int notStreakLegendCharCount = 0;  ///< boxes without a legend character, weighted
    int originOpenCount = 0;
    int characterBoxOpenCount = 0;
    int ppBuyCount = 0;

    std::vector<int> listLevelPackage;  ///< levels of the packages that were bought
    bool sharedDailyPackageOpened = false;
    std::int64_t dailyPackageResetTime = 0;

    bool dailyTrainingGoldCompleted = false;
    std::int64_t dailyTrainingGoldResetTime = 0;
    bool dailyTrainingDiaCompleted = false;
    std::int64_t dailyTrainingDiaResetTime = 0;

    bool nodeWarCleared = false;      ///< played today
    bool nodeWarAgainOpened = false;  ///< the second entry of today was bought
    std::int64_t nodeWarResetTime = 0;
    int nodeWarClearLevel = 0;
    int nodeWarCurrentLevel = 0;
    int nodeWarBoostRemainCount = 0;
    int nodeWarBonusPowerSource = 0;  ///< of today

    int sealGainCount = 0;  ///< seals of the last run that the gauge has still to show
    bool termsConfirmed = false;

    std::vector<CharacterDataPtr> listCharacterData;  ///< the owned characters, as the back end lists them
    std::string mainCharacterId = "Actor0201";
    std::size_t companyOnLeaving = 0;  ///< how many were aboard when he last set out; 0 before he has

protected:
    std::string _lastUnfixedDateTimeString;  // when the NodeWar bonus was registered, and which it was
    std::string _nodeWarBonusString;
    bool _checkedUnfixedNodeWarInfo = false;
    std::optional<std::int64_t> _serverLevelPackageResetTime;
    std::optional<std::int64_t> _lastLevelPackageResetTime;
};
