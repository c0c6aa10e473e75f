/*
 * Carries account state both ways: ApplyAccountState writes a JSON description into a Player, and
 * LoginReply gathers a Call's player, wallet and title data into the JSON that the client reads.
 * RecordText serves both directions, so whatever is not a text passes as its JSON. Building the
 * reply is not a pure read: TitleTexts calls LettersFor and FreeItemsFor, which note in hidden
 * records how far the player has come, and later claims are paid by those notes.
 */
#include "backend/login.h"

#include "backend/call.h"
#include "backend/own_letters.h"
#include "backend/own_shelf.h"
#include "backend/rulebook.h"
#include "data/number_text.h"
#include "data/record_names.h"
#include "data/utc_time.h"

namespace {

/// Records hold texts; lists and objects travel as their JSON.
std::string RecordText(const Json& value) {
    return value.IsText() ? value.ToText() : value.Dump();
}

void ApplyRecords(Records& records, const Json& values) {
    for (const auto& [key, value] : values.members()) records.Set(key, RecordText(value));
}

/// An average item of its kind, with as many options as asked for.
Json AverageRoll(const TableSet& tables, const EquipTableData& row, int options) {
    Json data = Json::Object({{"mainOp", NumberText((row.min + row.max) / 2)}});
    int count = 0;
    for (const OptionTableData& option : tables.optionTable.dataArray) {
        // Table order decides which options are taken. When fewer rows match than were asked for,
        // the item simply gets fewer.
        if (count == options) break;
        if (option.optionType != row.optionType || option.innerGrade != row.innerGrade) continue;
        // The number is used before it is raised, so two options land in "randOp0" and "randOp1".
        // An option from 10 to 20 is written with 15.
        data["randOp" + std::to_string(count++)] = option.option + ":" + NumberText((option.min + option.max) / 2);
    }
    if (count > 0) data["trsmtReCnt"] = "3";
    return data;
}

// An "equipId" that the tables do not know is skipped without an error, so the rest of the state
// is still applied.
void ApplyItem(Player& player, const Rulebook& rules, const Json& state) {
    const EquipTableData* row = rules.tables.FindEquipTableData(state["equipId"].ToText());
    if (!row) return;
    Json data = AverageRoll(rules.tables, *row, state["options"].ToInt());
    if (state.Has("enhan")) data["enhan"] = RecordText(state["enhan"]);
    for (int i = 0; i < state["count"].ToInt(1); ++i) {
        const Item item = player.AddItem(row->equipId, data);
        // The slot is named by the equipment type, so copies overwrite each other there: with a
        // count of 3 and "worn" set, the third one ends up equipped.
        if (state["worn"].ToBool()) player.userData.Set(Record::kEquippedAt + std::to_string(row->equipType), item.id);
    }
}

Json Values(const Records& records) {
    Json values = Json::Object();
    for (const auto& [key, text] : records.All()) values[key] = Json::Object({{"Value", text}});
    return values;
}

}  // namespace

// The order matters where parts overlap. "usedToday" comes after "readOnlyData", so a record named
// in both ends with the stamp of `now`; items come after "userData", so a worn item replaces a
// slot that was written there.
void ApplyAccountState(Player& player, const Rulebook& rules, const Json& state, std::int64_t now) {
    ApplyRecords(player.balances, state["balances"]);
    ApplyRecords(player.statistics, state["statistics"]);
    ApplyRecords(player.userData, state["userData"]);
    ApplyRecords(player.readOnlyData, state["readOnlyData"]);
    for (const Json& record : state["usedToday"].elements()) player.readOnlyData.Set(record.ToText(), UtcText(now));
    for (const auto& [actorId, statistics] : state["characters"].members()) {
        Character character = player.GiveCharacter(actorId);
        ApplyRecords(character.statistics, statistics);
    }
    for (const Json& item : state["items"].elements()) ApplyItem(player, rules, item);
}

Json VirtualCurrency(Call& call) {
    Json balances = Json::Object();
    // Only codes listed here reach the client; a new currency has to be added by hand.
    for (const char* code : {"GO", "DI", "EN", "LE", "RE", "EQ", "LQ", "DA"}) balances[code] = call.wallet.Amount(code);
    return balances;
}

Json RechargeTimes(Call& call) {
    const auto rule = call.rules.recharge.find("EN");
    if (rule == call.rules.recharge.end()) return Json::Object();
    // Without a next unit the energy is full: 0 seconds tell the client so.
    const std::int64_t next = call.wallet.NextUnit("EN");
    // Rounds up and never goes below 1 while a unit is due, because 0 means full. With 1500 ms
    // left the sum is (1500 + 999) / 1000 = 2 seconds; with nothing left it would be 0 and is
    // raised to 1.
    const std::int64_t seconds = next ? std::max<std::int64_t>(1, (next - call.now + kSecond - 1) / kSecond) : 0;
    return Json::Object({{"EN", Json::Object({{"RechargeMax", rule->second.max},
                                              {"SecondsToRecharge", seconds},
                                              {"RechargeTime", UtcText(next ? next : call.now)}})}});
}

Json Inventory(const Call& call) {
    Json items = Json::Array();
    for (Item& item : call.player.Items())
        items.Add(Json::Object({{"ItemId", item.equipId}, {"ItemInstanceId", item.id}, {"CustomData", item.data}}));
    return items;
}

Json TitleTexts(Call& call, const Json& keys) {
    Json texts = Json::Object();
    for (const auto& [key, value] : call.title.members()) {
        const auto& wanted = keys.elements();
        // Each special text is worked out only when its key is both in the title data and wanted,
        // so asking for other keys leaves the player's noted chapter and level alone. A wanted key
        // that the title data lacks is left out of the answer.
        if (wanted.empty() || std::find(wanted.begin(), wanted.end(), Json(key)) != wanted.end())
            texts[key] = RecordText(key == "daShp"   ? OffersFor(call)
                                    : key == "daFre" ? FreeItemsFor(call)
                                    : key == "mail"  ? LettersFor(call)
                                                     : value);
    }
    return texts;
}

Json CharacterList(const Call& call) {
    Json characters = Json::Array();
    for (const Character& character : call.player.Characters())
        characters.Add(Json::Object({{"CharacterId", character.id}, {"CharacterName", character.actorId}}));
    return characters;
}

// Passing no keys asks for the whole title data, so a login renews the amounts of letters and free
// items. Statistics go out as numbers, whereas user records stay texts, each wrapped in a "Value".
Json LoginReply(Call& call) {
    Json statistics = Json::Array();
    for (const auto& [name, value] : call.player.statistics.All())
        statistics.Add(Json::Object({{"StatisticName", name}, {"Value", call.player.statistics.Number(name)}}));
    return Json::Object({{"PlayFabId", call.player.id()},
                         {"TitleData", TitleTexts(call, {})},
                         {"PlayerStatistics", statistics},
                         {"UserVirtualCurrency", VirtualCurrency(call)},
                         {"UserVirtualCurrencyRechargeTimes", RechargeTimes(call)},
                         {"UserData", Values(call.player.userData)},
                         {"UserReadOnlyData", Values(call.player.readOnlyData)},
                         {"UserInventory", Inventory(call)},
                         {"CharacterList", CharacterList(call)}});
}
