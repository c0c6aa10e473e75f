/*
 * Serves the calls with which a client reads or changes its own account: user data, title texts,
 * inventory, fixed-price purchases, characters and their objects. Each handler takes its arguments
 * from the Call, checks them with Require or Refuse, changes the player or the wallet where the
 * call asks for it, and leaves its result in call.answer. Writes to user data pass through
 * CheckUserData, which holds one rule per kind of key. AllClientCalls ties the handlers to the
 * names under which they are called.
 */
#include "backend/client_calls.h"

#include "backend/call.h"
#include "backend/joining.h"
#include "backend/login.h"
#include "backend/rulebook.h"
#include "data/chapter_gold.h"
#include "data/number_text.h"
#include "data/record_names.h"

namespace {

// Valid slots run from 0 to 8, and an item fits the slot whose number equals its equipType.
constexpr int kSlots = 9;

// Keys that the player does not have are left out of the answer instead of failing the call.
void GetUserData(Call& call) {
    Json data = Json::Object();
    for (const Json& key : call.List("Keys").elements())
        if (call.player.userData.Has(key.ToText()))
            data[key.ToText()] = Json::Object({{"Value", call.player.userData.Text(key.ToText())}});
    call.answer = Json::Object({{"Data", data}});
}

// An empty list passes. One unknown name, or a state other than the numbers 1 and 2, refuses the
// whole list.
void CheckEvents(const Json& events) {
    constexpr std::string_view names[] = {"chaos",  "node",     "research",  "balance", "reconstruct",
                                          "powers", "bigChest", "lifelines", "crowns"};
    for (const auto& [name, state] : events.members())
        Require(std::find(std::begin(names), std::end(names), name) != std::end(names) &&
                    (state == Json(1) || state == Json(2)),
                "unknown event");
}

/// What the player may write, each with its own rule. Everything else in the user data belongs to the back end.
void CheckUserData(const Call& call, const std::string& key, const std::string& text) {
    if (key == Record::kMainCharacter) {
        Require(call.player.FindCharacterByActor(text).has_value(), "a character that is not owned");
    } else if (key == Record::kSelectedChapter) {
        int chapter = -1;
        ParseNumber(text, chapter);
        // Comparing the number's own spelling with the text refuses other forms of the same value:
        // "07" fails even if it parses to 7.
        Require(chapter >= 0 && chapter <= call.HighestChapter() && std::to_string(chapter) == text,
                "a closed chapter");
    } else if (key == Record::kServerEvents) {
        Json events;
        Require(text.empty() || (Json::Parse(text, events) && events.IsObject()), "no list of events");
        CheckEvents(events);
    } else if (key == Record::kLevelPackages) {
        Json levels;
        Require(text.empty() || (Json::Parse(text, levels) && levels.IsArray()), "no list of packages");
        for (const Json& level : levels.elements())
            Known(call.tables.FindShopLevelPackageTableData(level.ToInt(-1)), "unknown package");
    } else {
        // The last of five characters is the slot: '3' gives 3, while 'a' gives 49 and fails the
        // range check. Keys of any other shape become -1, so this branch also turns away every key
        // without a rule.
        const int slot = key.size() == 5 && key.starts_with(Record::kEquippedAt) ? key[4] - '0' : -1;
        Require(slot >= 0 && slot < kSlots, "data that only the back end writes");
        // An empty text clears the slot, so there is no item to look up.
        if (text.empty()) return;
        const auto item = call.player.FindItem(text);
        // The row stays null both for an item that the player lacks and for one without a table
        // row, so a single check covers both.
        const auto* row = item ? call.tables.FindEquipTableData(item->equipId) : nullptr;
        Require(row && row->equipType == slot, "no item for this slot");
    }
}

void UpdateUserData(Call& call) {
    const Json& data = call.arguments["Data"];
    Require(data.IsObject() && !data.empty(), "no user data");
    // Each pair is checked right before it is stored, so a new writable key needs its rule in
    // CheckUserData first.
    for (const auto& [key, value] : data.members()) {
        Require(value.IsText(), "user data is text");
        CheckUserData(call, key, value.ToText());
        call.player.userData.Set(key, value.ToText());
    }
    call.answer = Json::Object();
}

void GetTitleData(Call& call) {
    call.answer = Json::Object({{"Data", TitleTexts(call, call.arguments["Keys"])}});
}

void GetUserInventory(Call& call) {
    call.answer = Json::Object({{"Inventory", Inventory(call)},
                                {"VirtualCurrency", VirtualCurrency(call)},
                                {"VirtualCurrencyRechargeTimes", RechargeTimes(call)}});
}

/// What diamonds buy at a fixed price.
void PurchaseItem(Call& call) {
    const std::string& itemId = call.Text("ItemId");
    Require(call.Text("VirtualCurrency") == "DI", "it is sold for diamonds");
    // The client sends the price it has shown. If that differs from the price in the tables, the
    // purchase is refused before anything is paid.
    const auto buy = [&](int price, const char* code, int amount) {
        Require(call.Whole("Price") == price, "it has another price");
        call.wallet.Pay("DI", price);
        call.wallet.Add(code, amount);
        call.answer = Json::Object({{"Items", Json::Array({Json::Object({{"ItemId", itemId}})})}});
    };
    if (itemId == "RefillEnergy")
        return buy(call.Constant("RefillEnergyDiamond"), "EN", call.Constant("RequiredEnergyToPlay"));
    // The first pack with this id ends the function, so Refuse is reached only when nothing
    // matched. The gold in a pack depends on the player's highest chapter and level.
    for (const ShopGoldTableData& pack : call.tables.shopGoldTable.dataArray)
        if (pack.serverItemId == itemId)
            return buy(pack.requiredDiamond, "GO",
                       GoldOfPack(call.tables, pack.buyingGold, call.HighestChapter(), HighestLevel(call.player)));
    Refuse("no such goods");
}

// Returns a copy: changing it does not change the player. SetObjects therefore writes to
// player.hidden instead.
Character AskedCharacter(const Call& call, const std::string& id) {
    auto character = call.player.FindCharacter(id);
    Require(character.has_value(), "no such character");
    return *character;
}

void GetCharacterStatistics(Call& call) {
    const Character character = AskedCharacter(call, call.Text("CharacterId"));
    Json statistics = Json::Object();
    for (const auto& [name, value] : character.statistics.All()) statistics[name] = character.statistics.Number(name);
    call.answer = Json::Object({{"CharacterId", character.id}, {"CharacterStatistics", statistics}});
}

void GetAllUsersCharacters(Call& call) {
    Require(call.Text("PlayFabId") == call.player.id(), "somebody else's characters");
    call.answer = Json::Object({{"Characters", CharacterList(call)}});
}

// GetObjects and SetObjects must build the same key, or a stored potential would not be found
// again.
std::string PotentialKey(const Character& character) {
    return "potential" + character.id;
}

/// Every character has one object, named after it.
void GetObjects(Call& call) {
    const Json& entity = call.arguments["Entity"];
    const Character character = AskedCharacter(call, entity["Id"].ToText());
    const Json data = Json::Object({{"poten", call.player.hidden.Number(PotentialKey(character))}});
    const Json object = Json::Object({{"ObjectName", character.actorId}, {"DataObject", data}});
    call.answer = Json::Object({{"Entity", entity}, {"Objects", Json::Object({{character.actorId, object}})}});
}

void SetObjects(Call& call) {
    const Character character = AskedCharacter(call, call.arguments["Entity"]["Id"].ToText());
    const Json& object = call.List("Objects", 1)[0];
    Require(object["ObjectName"].ToText() == character.actorId, "the object has another name");
    const Json& data = object["DataObject"];
    // DataObject may arrive as an object or as JSON text, and text is parsed before "poten" is
    // read from it.
    const Json potential = (data.IsText() ? Json::ParseOrNull(data.ToText()) : data)["poten"];
    Require(potential.IsInteger(), "no potential");
    call.player.hidden.Set(PotentialKey(character), potential.ToInt());
    // One counter serves all characters of the player and grows by one with each accepted write.
    call.player.hidden.Add("profileVersion", 1);
    call.answer = Json::Object({{"ProfileVersion", call.player.hidden.Number("profileVersion")}});
}

}  // namespace

const ClientCalls& AllClientCalls() {
    // Built once, on the first call. The keys are views of string literals, which live as long as
    // the program.
    static const ClientCalls s_calls = {
        {"GetUserData", GetUserData},
        {"UpdateUserData", UpdateUserData},
        {"GetTitleData", GetTitleData},
        {"GetUserInventory", GetUserInventory},
        {"PurchaseItem", PurchaseItem},
        {"GetCharacterStatistics", GetCharacterStatistics},
        {"GetAllUsersCharacters", GetAllUsersCharacters},
        {"GetObjects", GetObjects},
        {"SetObjects", SetObjects},
    };
    return s_calls;
}
