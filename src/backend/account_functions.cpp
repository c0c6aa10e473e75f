// What belongs to the account as a whole: the clock, research, consent, tried characters, letters to support.

#include "backend/call.h"
#include "backend/rulebook.h"
#include "backend/server_functions.h"
#include "data/game_rules.h"
#include "data/record_names.h"
#include "data/utc_time.h"

namespace {

constexpr std::size_t kLongestLetter = 4000;
constexpr std::size_t kMostLetters = 50;

void GetServerUtc(Call& call) {
    call.answer["date"] = UtcText(call.now);
    // The part of the current second that has gone by is sent as a field of its own beside the
    // date.
    call.answer["ms"] = call.now % kSecond;
}

/// Answers whether the day can be refreshed. There is nothing to do for it.
void RefreshDailyInfo(Call&) {}

void Terms(Call& call) {
    call.Stamp(Record::kTermsConfirmed);
}

// Type 0 asks for the sum of all levels, any other type for enough characters of a certain level.
// Levels 10, 20 and 30 with a required level of 20 make a sum of 60 and a count of 2, as each
// comparison adds 0 or 1.
bool MeetsCondition(const Call& call, const ResearchTableData& row) {
    int levels = 0;
    int strong = 0;
    for (const Character& hero : call.player.Characters()) {
        const int level = hero.statistics.Number(Record::kPowerLevel);
        levels += level;
        strong += level >= row.requiredCharacterLevel;
    }
    return row.requiredType == 0 ? levels >= row.requiredAccumulatedPowerLevel : strong >= row.requiredCharacterCount;
}

// The checks stand before the payment, and the new level is stored last. Keep that order when
// adding a condition, so that a refused request has changed nothing by then.
void Research(Call& call) {
    call.RequireOpen(OpenContents::Research);
    const int target = call.Whole("Ta");
    Require(call.Text("Cs") == call.rules.sums.OfRequest(std::to_string(target), "Research"),
            "the integrity sum differs");
    // At level 4 only a request for 5 passes. The same request sent again after it succeeded meets
    // level 5, which asks for 6, and so pays nothing twice.
    Require(target == call.player.readOnlyData.Number(Record::kResearchLevel) + 1, "levels come one after the other");
    Require(target <= call.Constant("MaxResearchLevel"), "the highest level is reached");
    const ResearchTableData& row = Known(call.tables.FindResearchTableData(target));
    Require(MeetsCondition(call, row), "the characters are not strong enough");
    call.wallet.Pay("GO", row.requiredGold);
    call.wallet.Add("DI", row.rewardDiamond);
    call.player.readOnlyData.Set(Record::kResearchLevel, target);
}

/// A character's ultimate was tried out. From the research on this pays one diamond, once for each character.
void Experience(Call& call) {
    constexpr int played = 1;
    constexpr int rewarded = 2;
    const std::string& actorId = call.Text("Id");
    Known(call.tables.FindActorTableData(actorId), "unknown character");
    Json states = Json::ParseOrNull(call.player.readOnlyData.Text(Record::kTriedCharacters));
    // Once the reward is paid, any further call for this character is refused, even one that only
    // reports playing. So a stored 2 never falls back to 1, while a 1 still allows the reward
    // later.
    Require(states[actorId].ToInt() != rewarded, "rewarded already");
    const bool onlyPlayed = call.Flag("Ply");
    // Only the reward needs research to be open; having played is recorded without it.
    if (!onlyPlayed) {
        call.RequireOpen(OpenContents::Research);
        call.wallet.Add("DI", 1);
    }
    states[actorId] = onlyPlayed ? played : rewarded;
    call.player.readOnlyData.Set(Record::kTriedCharacters, states.Dump());
}

void Inquiry(Call& call) {
    const std::string& body = call.Text("Body", kLongestLetter);
    const Json before = Json::ParseOrNull(call.player.readOnlyData.Text(Record::kInquiries));
    Json letters = Json::Array();
    // Makes room by dropping the oldest letter: with 50 stored, copying starts at the second, and
    // 49 plus the new one are 50 again. With 49 or fewer, all are kept.
    for (std::size_t i = before.size() < kMostLetters ? 0 : 1; i < before.size(); ++i) letters.Add(before[i]);
    letters.Add(Json::Object({{"type", 0}, {"sid", ""}, {"body", body}}));
    call.player.readOnlyData.Set(Record::kInquiries, letters.Dump());
}

void RefreshInquiry(Call& call) {
    // Hands out the stored list as one text, just as Inquiry dumped it, without parsing it here.
    call.answer["dat"] = call.player.readOnlyData.Text(Record::kInquiries);
}

}  // namespace

// Enters each function under the name it is called by. The list beside a function names the fields
// it writes into call.answer and has to change along with them; functions that write none have no
// list.
void AddAccountFunctions(ServerFunctions& functions) {
    functions["GetServerUtc"] = {GetServerUtc, {"date", "ms"}};
    functions["RefreshDailyInfo"] = {RefreshDailyInfo};
    functions["Terms"] = {Terms};
    functions["Research"] = {Research};
    functions["Experience"] = {Experience};
    functions["Inquiry"] = {Inquiry};
    functions["RefreshInquiry"] = {RefreshInquiry, {"dat"}};
}
