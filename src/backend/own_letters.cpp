/*
 * Works out what one account gets from letters and daily free items, where amounts may rise with
 * progress. LettersFor and FreeItemsFor note the progress in hidden records and build the lists;
 * the amount functions read only those notes. A claim thus pays what was shown, even if the player
 * has advanced since.
 */
#include "backend/own_letters.h"

#include <algorithm>
#include <functional>

#include "backend/call.h"
#include "backend/joining.h"
#include "data/chapter_gold.h"
#include "data/tables.h"

namespace {

constexpr const char *kRoadOfLetters = "ownLettersRoad", *kRoadOfFreeItems = "ownFreeItemsRoad",
                     *kLevelOfFreeItems = "ownFreeItemsLevel";

int Risen(const Call& call, const Json& gift, const char* road) {
    constexpr int kLastOfHarbour = 9;  // chapters; up to here everybody is sent the same
    const int beyond = std::max(0, call.player.hidden.Number(road) - kLastOfHarbour);
    // With "cn" 100, "rises" 20 and chapter 12 noted, 3 chapters count and the result is 160; up
    // to chapter 9 it stays 100.
    return gift["cn"].ToInt() + gift["rises"].ToInt() * beyond;
}

Json AllRisen(const Json& gifts, const std::function<int(const Json&)>& amountOf) {
    Json list = Json::Array();
    // Works on a copy, since the title data is shared by all accounts.
    for (Json gift : gifts.elements()) {
        if (gift.Has("rises")) gift["cn"] = amountOf(gift);
        list.Add(std::move(gift));
    }
    return list;
}

/// On Open Water no further chapter pays more, but levels cost more: a day's gold is half of the leader's next one.
int GoldForLevel(const Call& call) {
    const int last = call.Constant("ChaosChapterLimit");
    // At the highest level there is no next one, so the cost of that last level is used.
    const int next = std::min(call.player.hidden.Number(kLevelOfFreeItems) + 1, call.Constant("MaxPowerLevel"));
    const PowerLevelTableData* row = call.tables.FindPowerLevelTableData(next);
    // 0 leaves the risen amount in force, as AmountOfFreeItem takes the larger of the two.
    if (!row || call.player.hidden.Number(kRoadOfFreeItems) < last) return 0;
    // The result is in units of the last chapter's pay: 12000 gold at a pay of 3 gives 4000, and
    // half of that is 2000.
    return int(row->requiredGold / PayAtChapter(call.tables, last) / 2);
}

}  // namespace

Json LettersFor(Call& call) {
    // Noted first, because the list is worked out from this record.
    call.player.hidden.Set(kRoadOfLetters, call.HighestChapter());
    return LettersOfToday(call);
}

Json LettersOfToday(const Call& call) {
    return AllRisen(call.title["mail"], [&](const Json& letter) { return AmountOfLetter(call, letter); });
}

int AmountOfLetter(const Call& call, const Json& letter) {
    return Risen(call, letter, kRoadOfLetters);
}

Json FreeItemsFor(Call& call) {
    call.player.hidden.Set(kRoadOfFreeItems, call.HighestChapter());
    call.player.hidden.Set(kLevelOfFreeItems, HighestLevel(call.player));
    return AllRisen(call.title["daFre"], [&](const Json& item) { return AmountOfFreeItem(call, item); });
}

int AmountOfFreeItem(const Call& call, const Json& item) {
    const int risen = Risen(call, item, kRoadOfFreeItems);
    // Only gold that rises is compared with the level's cost; other items keep their risen amount.
    return item.Has("rises") && item["cd"] == Json("GO") ? std::max(risen, GoldForLevel(call)) : risen;
}
