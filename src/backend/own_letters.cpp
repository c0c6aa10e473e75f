#include "backend/own_letters.h"

#include <algorithm>

#include "backend/call.h"

namespace {

constexpr const char* kRoadOfLetters = "ownLettersRoad";

}  // namespace

int AmountOfLetter(const Call& call, const Json& letter) {
    constexpr int kLastOfHarbour = 9;  // chapters; up to here everybody is sent the same
    const int beyond = std::max(0, call.player.hidden.Number(kRoadOfLetters) - kLastOfHarbour);
    return letter["cn"].ToInt() + letter["rises"].ToInt() * beyond;
}

Json LettersOfToday(const Call& call) {
    Json letters = Json::Array();
    for (Json letter : call.title["mail"].elements()) {
        if (letter.Has("rises")) letter["cn"] = AmountOfLetter(call, letter);
        letters.Add(std::move(letter));
    }
    return letters;
}

Json LettersFor(Call& call) {
    call.player.hidden.Set(kRoadOfLetters, call.HighestChapter());
    return LettersOfToday(call);
}
