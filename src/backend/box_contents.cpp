/*
 * Checks what the device says it rolled and books it to the player. TakeBoxContents goes through
 * three lists in a fixed order: power points, copies of owned characters, then new characters. The
 * running amounts are held against the drop limits, and the totals sent along against the records
 * just written. Booking and checking alternate, so a refusal can come after some records have
 * changed, which relies on a refused call being dropped as a whole.
 */
#include "backend/box_contents.h"

#include "backend/call.h"
#include "backend/drop_limits.h"
#include "backend/joining.h"
#include "data/game_rules.h"
#include "data/record_names.h"
#include "data/tables.h"

namespace {

Character Listed(const Call& call, const Json& entry) {
    auto hero = call.player.FindCharacter(entry["ChrId"].ToText());
    Require(hero.has_value(), "points for a character that is not owned");
    return *hero;
}

}  // namespace

void AddTranscendPoint(Character& hero) {
    // Transcending does not take points away, so this is a cap on the total ever collected. The
    // strict comparison lets the last point in and refuses the one after it.
    Require(hero.statistics.Number(Record::kTranscendPoints) < TranscendPoints(kTranscendLevelMax),
            "the character has all transcend points");
    hero.statistics.Add(Record::kTranscendPoints, 1);
}

bool TakeBoxContents(Call& call, const DropLimits& limits) {
    const Json& points = call.List("LstPp");
    const Json& newActors = call.List("LstGr");
    const Json& copies = call.List("LstTrp");
    const int balance = call.Whole("Bpp", 0, limits.powerPoints);

    // The new totals are sent along. They also show when a character stands in the list twice.
    int added = balance;
    // Owned characters come before the new ones are granted, so power points for a character drawn
    // in this same box are refused.
    for (const Json& entry : points.elements()) {
        Character hero = Listed(call, entry);
        const int add = entry["add"].ToInt();
        // Comparing with what is left avoids a sum that could overflow. With a limit of 30, a
        // balance of 10 and a first entry of 15, the next entry may hold 5 at most.
        Require(add > 0 && add <= limits.powerPoints - added, "more power points than the box can hold");
        hero.statistics.Add(Record::kPowerPoints, add);
        Require(entry["pp"] == Json(hero.statistics.Number(Record::kPowerPoints)), "power points that do not add up");
        added += add;
    }
    for (const Json& entry : copies.elements()) {
        Character hero = Listed(call, entry);
        AddTranscendPoint(hero);
        Require(entry["trp"] == Json(hero.statistics.Number(Record::kTranscendPoints)),
                "transcend points that do not add up");
    }
    Json granted = Json::Object();
    for (const Json& actor : newActors.elements()) {
        const auto& row = Known(call.tables.FindActorTableData(actor.ToText()), "unknown character");
        Require(row.IsInBoxes(), "a character that is in no box");
        granted[row.actorId] = GiveFromBox(call.player, call.tables, row.actorId).id;
    }
    // Copies and new characters share one limit: two copies and one new character count as three.
    const std::size_t drawn = copies.size() + newActors.size();
    Require(drawn <= static_cast<std::size_t>(limits.characters), "more characters than the box can hold");
    call.player.readOnlyData.Add(Record::kBalancePoints, balance);
    call.answer["adChrIdPay"] = std::move(granted);
    return drawn > 0;
}
