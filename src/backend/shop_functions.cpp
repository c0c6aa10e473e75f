// The daily shop with its free item, and what comes with packages.

#include "backend/box_contents.h"
#include "backend/call.h"
#include "backend/equipment_lists.h"
#include "backend/joining.h"
#include "backend/own_letters.h"
#include "backend/own_shelf.h"
#include "backend/server_functions.h"
#include "data/chapter_gold.h"
#include "data/record_names.h"
#include "data/tables.h"
#include "data/utc_time.h"

namespace {

constexpr int kLastSlot = 11;
// Slots 5, 6 and 7 must be unlocked; the others from 0 to 11 are open from the start.
constexpr int kFirstExtraSlot = 5;  ///< this one and the next two are bought one after the other
constexpr int kExtraSlots = 3;

/// The first one that fits.
const Json& FindOffer(const Json& offers, auto&& fits) {
    // The result refers into the given list, so the caller must keep that list alive while using
    // the offer.
    for (const Json& offer : offers.elements())
        if (fits(offer)) return offer;
    // Refuse does not return, so no value is needed after it.
    Refuse("nothing is offered today");
}

bool IsAny(const std::string& type, std::initializer_list<const char*> types) {
    return std::find(types.begin(), types.end(), type) != types.end();
}

/// Some offers name their character, others were drawn for the player on the first visit of the day.
void CheckOffered(const Call& call, const Json& offer, const std::string& type, const ActorTableData& actor) {
    // The grade matters for box and drawn offers only; an offer that names its character is
    // compared by id alone.
    const int grade = IsAny(type, {"uch", "uph", "bh"}) ? 1 : 0;
    if (IsAny(type, {"bn", "bh"})) {
        // A box offer may only bring a character the player does not have yet.
        const bool isNew = !call.player.FindCharacterByActor(actor.actorId);
        Require(actor.grade == grade && actor.IsInBoxes() && isNew, "not in this box");
    } else if (IsAny(type, {"uch", "upn", "uph"})) {
        const Json drawn = Json::ParseOrNull(call.player.readOnlyData.Text(Record::kShopDraws));
        // The draws are kept by slot number as text: slot 6 is looked up under "6".
        const std::string slot = std::to_string(offer["sl"].ToInt());
        Require(actor.grade == grade && drawn[slot].ToText() == actor.actorId, "another character was drawn");
    } else {
        Require(offer["vl"].ToText() == actor.actorId, "another character is offered");
    }
}

void BuyCharacter(Call& call, const std::string& actorId) {
    // Somebody who is aboard already gains a transcend point instead of joining twice, and adChrId
    // is then not set.
    if (auto owned = call.player.FindCharacterByActor(actorId))
        AddTranscendPoint(*owned);
    else
        call.answer["adChrId"] = GiveFromBox(call.player, call.tables, actorId).id;
}

void BuyDailyShop(Call& call) {
    const int slot = call.Whole("Sl", 0, kLastSlot);
    const std::string& type = call.Text("Tp");
    const Json offers = OffersOfToday(call);
    // Entries with an empty type are passed over, so such a slot counts as not offered.
    const Json& offer = FindOffer(
        offers, [&](const Json& entry) { return entry["sl"].ToInt() == slot && !entry["tp"].ToText().empty(); });
    // The device offers points of normal characters to players who own few heroic ones.
    const std::string& offered = offer["tp"].ToText();
    // The exchange works one way only: "upn" may stand for an offered "uph", not the reverse.
    // CheckOffered then goes by the type that was sent and so asks for grade 0.
    Require(type == offered || (type == "upn" && offered == "uph"), "something else is offered");
    // Slot 6 gives 1 and needs more than 1 unlocked, so at least 2. Slot 3 gives -2 and slot 8
    // gives 3; both lie outside the extra slots and need nothing.
    const int extra = slot - kFirstExtraSlot;
    Require(extra < 0 || extra >= kExtraSlots || call.player.readOnlyData.Number(Record::kShopSlotsUnlocked) > extra,
            "a closed slot");
    // The slot number is part of the record's name, so buying from one slot leaves the others
    // available today.
    call.UseToday(Record::kLastShopPurchase + std::to_string(slot));
    call.wallet.Pay(offer["pt"].ToText() == "GO" ? "GO" : "DI", offer["pr"].ToInt());

    if (type == "fe") {
        // The item comes from the device's list, so its first entry must match the offer; the
        // limit of 1 below keeps further entries from being granted.
        Require(call.List("EqpLst")[0]["ItemId"] == offer["vl"], "another item is offered");
        GrantItems(call, "EqpLst", "EqpLstCs", 1);
        return;
    }
    const std::string& actorId = call.Text("Id");
    CheckOffered(call, offer, type, Known(call.tables.FindActorTableData(actorId)));
    // These types bring a character, new or repeated. All later ones add points and need a
    // character that is owned.
    if (IsAny(type, {"fc", "uch", "bn", "bh"})) return BuyCharacter(call, actorId);

    auto hero = call.player.FindCharacterByActor(actorId);
    Require(hero.has_value(), "points for a character that is not owned");
    if (IsAny(type, {"fp", "upn", "uph"})) {
        hero->statistics.Add(Record::kPowerPoints, offer["cn"].ToInt());
        call.player.readOnlyData.Add(Record::kPowerPointsBought, offer["cn"].ToInt());
    } else {
        // "fl1" sells the first point, "fl6" the last.
        const bool next = type == "fl" + std::to_string(hero->statistics.Number(Record::kTranscendPoints) + 1);
        // With 2 points only "fl3" passes: "fl2" is owned already and "fl4" would skip one.
        Require(next, "the character has this transcend point, or lacks the one before");
        AddTranscendPoint(*hero);
    }
}

void BuyShopSlot(Call& call) {
    constexpr const char* prices[] = {"ExtendPeriodShopOne", "ExtendPeriodShopTwo", "ExtendPeriodShopThree"};
    const int level = call.player.readOnlyData.Number(Record::kShopSlotsUnlocked);
    // Must come before the price is looked up: it keeps the index within the three prices. A level
    // of 1 pays for the second slot.
    Require(level < kExtraSlots, "all slots are open");
    call.wallet.Pay("DI", call.Constant(prices[level]));
    call.player.readOnlyData.Add(Record::kShopSlotsUnlocked, 1);
}

/// What was drawn for the player today. It is sent unasked, so only what no device sends is refused.
void SetUnfixed(Call& call) {
    const std::string& drawn = call.Text("Inf", 1000);
    // Only the form is checked here. CheckOffered later compares purchases with this text.
    Require(Json::ParseOrNull(drawn).IsObject(), "no list of drawn characters");
    call.player.readOnlyData.Set(Record::kShopDraws, drawn);
    call.Stamp(Record::kLastShopDraws);
}

void GetFreeItem(Call& call) {
    const int today = UtcDateOf(call.now).day;
    // The plan goes by the day of the month in UTC.
    const Json& item = FindOffer(call.title["daFre"], [=](const Json& entry) { return entry["dy"].ToInt() == today; });
    const std::string& code = item["cd"].ToText();
    const int planned = AmountOfFreeItem(call, item);
    // Gold grows with the highest chapter, while other items keep the planned amount.
    const int count = code == "GO" ? GoldAtChapter(call.tables, planned, call.HighestChapter()) : planned;
    // The device reports its gold, which must equal the amount worked out here; for anything but
    // gold it must report 0.
    Require(call.Whole("Go") == (code == "GO" ? count : 0), "another item is free today");
    call.UseToday(Record::kLastFreeItem);
    // Whatever is neither gold nor diamonds is paid out as energy.
    call.wallet.Add(IsAny(code, {"GO", "DI"}) ? code : "EN", count);
}

void ReceiveDailyPackage(Call& call) {
    const auto& packages = call.tables.shopDailyDiamondTable.dataArray;
    // The check for an empty table comes first, because packages[0] is read right after it.
    Require(!packages.empty() && call.Whole("Di") == packages[0].GemsDailyGems, "the package gives another amount");
    call.UseToday(Record::kLastDailyPackage);
    // Each day received uses up one "DA", so the package lasts as many days as the wallet holds.
    call.wallet.Pay("DA", 1);
    call.wallet.Add("DI", packages[0].GemsDailyGems);
}

/// Once after each moment that the title data names, all packages can be bought again.
void ResetLevelPackage(Call& call) {
    std::int64_t due = 0;
    Require(ParseUtc(call.title["lvRst"].ToText(), due) && due <= call.now, "no reset is due");
    // Starts just before the due moment, so that a player without an earlier reset passes the
    // check below. After a reset the stamp is at or after due, and a second try is refused until
    // title data names a later moment.
    std::int64_t last = due - 1;
    ParseUtc(call.player.readOnlyData.Text(Record::kLastPackageReset), last);
    Require(last < due, "reset already");
    call.player.userData.Set(Record::kLevelPackages, "");
    call.Stamp(Record::kLastPackageReset);
}

}  // namespace

void AddShopFunctions(ServerFunctions& functions) {
    functions["BuyDailyShop"] = {BuyDailyShop, {"date", "adChrId", "itmRet"}};
    functions["BuyShopSlot"] = {BuyShopSlot};
    functions["SetUnfixed"] = {SetUnfixed, {"date"}};
    functions["GetFreeItem"] = {GetFreeItem, {"date"}};
    functions["ReceiveDailyPackage"] = {ReceiveDailyPackage, {"date"}};
    functions["ResetLevelPackage"] = {ResetLevelPackage};
}
