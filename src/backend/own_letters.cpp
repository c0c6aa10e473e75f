#include "backend/own_letters.h"

#include <algorithm>

#include "backend/call.h"

namespace {

constexpr const char *kRoadOfLetters = "ownLettersRoad", *kRoadOfFreeItems = "ownFreeItemsRoad";

int Risen(const Call& call, const Json& gift, const char* road) {
    constexpr int kLastOfHarbour = 9;  // chapters; up to here everybody is sent the same
    const int beyond = std::max(0, call.player.hidden.Number(road) - kLastOfHarbour);
    return gift["cn"].ToInt() + gift["rises"].ToInt() * beyond;
}

Json AllRisen(const Call& call, const Json& gifts, const char* road) {
    Json list = Json::Array();
    for (Json gift : gifts.elements()) {
        if (gift.Has("rises")) gift["cn"] = Risen(call, gift, road);
        list.Add(std::move(gift));
    }
    return list;
}

}  // namespace

Json LettersFor(Call& call) {
    call.player.hidden.Set(kRoadOfLetters, call.HighestChapter());
    return LettersOfToday(call);
}

Json LettersOfToday(const Call& call) {
    return AllRisen(call, call.title["mail"], kRoadOfLetters);
}

int AmountOfLetter(const Call& call, const Json& letter) {
    return Risen(call, letter, kRoadOfLetters);
}

Json FreeItemsFor(Call& call) {
    call.player.hidden.Set(kRoadOfFreeItems, call.HighestChapter());
    return AllRisen(call, call.title["daFre"], kRoadOfFreeItems);
}

int AmountOfFreeItem(const Call& call, const Json& item) {
    return Risen(call, item, kRoadOfFreeItems);
}
