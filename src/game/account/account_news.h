#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "data/json.h"
#include "engine/core/event.h"
#include "engine/core/routine.h"

struct EquipData;

/// What happens to the account, for features that keep something of their own with it, and for screens that show it.
/// Each listens from the program's start on, beside the registration of its components:
///
///     AccountNews::newDay.Add([] { DailyShopData::instance().ResetDailyFreeItemInfo(); });
///     AccountNews::energyChanged.Add([] {
///         if (EnergyGaugeCanvas::Exists()) EnergyGaugeCanvas::instance().RefreshEnergy();
///     });
struct AccountNews {
    /// The login reply, and whether the account is new. Comes before progress, characters and items are there.
    inline static Event<const Json&, bool> login;
    /// Goes on with the login once all content that it needs is there.
    inline static Event<Action> versionAccepted;
    /// It is not the account of the login before. What was kept of that one is void.
    inline static Event<> accountChanged;
    /// {event: 1 due, 2 seen}: what the lobby has still to present. Empty for a new account.
    inline static Event<std::string> serverEvents;
    /// The back end has confirmed it.
    inline static Event<> newDay;
    /// It was bought before the game was left, and has been given now.
    inline static Event<> paidProductArrived;

    /// The character of that id: whoever stands in for it fights with other values from now on.
    inline static Event<std::string> heroGrown;

    // The daily shop; dates are those that the back end has written.
    inline static Event<std::string, int> dailyShopBought;  ///< date, slot
    inline static Event<> dailyShopSlotUnlocked;
    inline static Event<std::string> dailyFreeItemTaken;

    inline static Event<> tutorialCleared;  ///< from here on all content is needed

    // What has opened, to be presented now.
    inline static Event<> chaosOpened;
    inline static Event<> nodeWarOpened;
    inline static Event<> timeSpaceOpened;
    inline static Event<> secondDailyBoxOpened;
    inline static Event<> allChaptersCleared;
    inline static Event<> seaLit;
    inline static Event<int> chapterOpened;
    inline static Event<std::string> characterGained;

    // For screens.
    inline static Event<> energyChanged;
    inline static Event<> balanceChanged;
    inline static Event<> heroesChanged;       ///< they have grown: other things can be done on their pages now
    inline static Event<bool> heroesRewarded;  ///< with practice or a new one; true: a known one has come again
    inline static Event<> shopChanged;         ///< a gift of the day was taken, or is there anew
    inline static Event<bool> mailChanged;     ///< true when there is a new one
    inline static Event<> inquiriesChanged;
    inline static Event<> freePurifyLapsed;
    inline static Event<> questDayEnded;
    inline static Event<> newEquipSeen;
    /// What stood on the stands that have better tools now; some were empty. And the tool that he has just chosen to
    /// carry, if he was asked.
    inline static Event<std::map<int, std::shared_ptr<EquipData>>, std::shared_ptr<EquipData>> autoEquipped;
    inline static Event<std::string>
        experienceRewarded;  ///< a character was tried out; the id of what is said about it
};
