// The mailbox. The title data defines the mails; the player's list says which ones came when, and which were opened.

#include "backend/call.h"
#include "backend/gifts.h"
#include "backend/own_letters.h"
#include "backend/server_functions.h"
#include "data/game_rules.h"
#include "data/record_names.h"
#include "data/utc_time.h"

namespace {

// The mail with this id follows the UTC day instead of its own sending period when it is checked
// for delivery, and it may be on the list once for each of several days.
const std::string kDailyMail = "ev";

std::int64_t Date(const Json& mail, const char* year, const char* month, const char* day) {
    return UtcMidnight({mail[year].ToInt(), mail[month].ToInt(), mail[day].ToInt()});
}
std::int64_t FirstMoment(const Json& definition) {
    return Date(definition, "sy", "sm", "sd");
}
std::int64_t LastMoment(const Json& definition) {
    return Date(definition, "ey", "em", "ed");
}

/// Null when the mail is no longer defined.
const Json& DefinitionOf(const Call& call, const Json& mail) {
    // Static because a reference to it is returned and has to outlive the call.
    static const Json s_none;
    for (const Json& definition : call.title["mail"].elements())
        if (definition["id"] == mail["id"]) return definition;
    return s_none;
}

/// A device whose clock is behind, or that never heard of the newest list, still shows the reward for a moment.
std::int64_t EndOfReward(const Json& definition, std::int64_t received) {
    // "ti" counts days from the moment of receipt, not from midnight: with 7, a mail received on
    // Monday at 10:00 pays until the next Monday at 10:00, plus the grace minutes.
    return received + definition["ti"].ToInt() * kDay + kLetterGraceMinutes * 60 * kSecond;
}

bool Expired(const Call& call, const Json& mail) {
    const Json& definition = DefinitionOf(call, mail);
    std::int64_t received = 0;
    // Without a definition or a readable date no end can be worked out, so the mail is dropped.
    if (definition.IsNull() || !ParseUtc(mail["rcvDat"].ToText(), received)) return true;
    // An ordinary mail stays listed while it is still being sent, even when its reward has run
    // out. Delivered looks only at the list, so removing it earlier would make Due send it again.
    // The daily mail needs no such memory beyond its day.
    const bool closed = mail["id"].ToText() == kDailyMail || call.now > LastMoment(definition);
    return closed && call.now > EndOfReward(definition, received);
}

/// Once in the time in which the mail is sent; the daily one every day.
bool Delivered(const Call& call, const Json& mails, const Json& definition) {
    std::int64_t first = FirstMoment(definition);
    std::int64_t last = LastMoment(definition);
    if (definition["id"].ToText() == kDailyMail) {
        // For the daily mail the period becomes the current UTC day, from midnight to its last
        // millisecond.
        first = UtcMidnight(UtcDateOf(call.now));
        last = first + kDay - 1;
    }
    for (const Json& mail : mails.elements()) {
        std::int64_t received = 0;
        if (mail["id"] == definition["id"] && ParseUtc(mail["rcvDat"].ToText(), received) && received >= first &&
            received <= last)
            return true;
    }
    return false;
}

// "cc" is the lowest chapter that qualifies, and "ci" limits a mail to one player id; left empty,
// it admits everybody.
bool Due(const Call& call, const Json& mails, const Json& definition) {
    const std::string& only = definition["ci"].ToText();
    return FirstMoment(definition) <= call.now && call.now <= LastMoment(definition) &&
           call.HighestChapter() >= definition["cc"].ToInt() && (only.empty() || only == call.player.id()) &&
           !Delivered(call, mails, definition);
}

// Expired mails go first, then due ones are added. Due sees the list as it grows, so a second
// definition with the same id finds the mail just added and does not send another within its
// period.
void RefreshMail(Call& call) {
    const Json& definitions = call.title["mail"];
    const Json before = Json::ParseOrNull(call.player.readOnlyData.Text(Record::kMails));
    Json mails = Json::Array();
    for (const Json& mail : before.elements())
        if (!Expired(call, mail)) mails.Add(mail);
    const std::size_t kept = mails.size();
    for (const Json& definition : definitions.elements())
        if (Due(call, mails, definition))
            mails.Add(Json::Object({{"id", definition["id"]}, {"rcvDat", UtcText(call.now)}, {"got", 0}}));

    const std::string text = mails.Dump();
    if (!(mails == before)) call.player.readOnlyData.Set(Record::kMails, text);
    // `kept` parts the two changes: with 5 mails before, 4 kept and 6 at the end, both "del" and
    // "add" are "1", which the sizes before and after alone would not tell.
    call.answer["del"] = kept < before.size() ? "1" : "0";
    call.answer["add"] = kept < mails.size() ? "1" : "0";
    call.answer["mod"] = "0";
    call.answer["dat"] = text;
    // The definitions travel only when the device reports another number of them. LettersOfToday
    // leaves the noted chapter as it is, so the amounts match those told at login.
    if (call.Whole("Mtc") != static_cast<int>(definitions.size())) call.answer["mtd"] = LettersOfToday(call).Dump();
}

/// The mail that the device means by id and day, with a reward that is still there.
bool IsWanted(const Call& call, const Json& mail) {
    const Json& definition = DefinitionOf(call, mail);
    std::int64_t received = 0;
    if (mail["id"].ToText() != call.Text("Id") || mail["got"].ToInt() == 1) return false;
    if (definition["tp"].ToText() != call.Text("Tp") || !ParseUtc(mail["rcvDat"].ToText(), received)) return false;
    // Daily mails of different days share one id, so the day of the month on which the mail was
    // received tells them apart.
    if (call.Text("Id") == kDailyMail && UtcDateOf(received).day != call.Whole("Dy")) return false;
    return call.now <= EndOfReward(definition, received);
}

void GetMail(Call& call) {
    const Json before = Json::ParseOrNull(call.player.readOnlyData.Text(Record::kMails));
    Json mails = Json::Array();
    Json definition;
    for (Json mail : before.elements()) {
        // A definition already found ends the search, so one call marks one mail at most; the
        // others are copied unchanged.
        if (definition.IsNull() && IsWanted(call, mail)) {
            definition = DefinitionOf(call, mail);
            mail["got"] = 1;
        }
        mails.Add(std::move(mail));
    }
    const std::string& type = definition["tp"].ToText();
    // When no mail matched, the definition is still null and its type is neither of the two, so
    // the call is refused before anything is stored.
    Require(type == "cu" || type == "be", "no such mail with a reward");
    call.player.readOnlyData.Set(Record::kMails, mails.Dump());
    // For "cu" the amount is worked out from the chapter noted at login, as the letter showed it;
    // "be" gives one piece whatever its "cn" says.
    TakeGift(call, type, definition["vl"].ToText(), type == "cu" ? AmountOfLetter(call, definition) : 1);
}

}  // namespace

void AddMailFunctions(ServerFunctions& functions) {
    functions["RefreshMail"] = {RefreshMail, {"del", "add", "mod", "dat", "mtd"}};
    functions["GetMail"] = {GetMail, {"itmRet"}};
}
