// Random play: equipment.

#include <fmt/format.h>

#include "backend/random_play_testing.h"
#include "data/number_text.h"

namespace {

using Thing = ModelPlayer::Thing;

// An item without "enhan" was never enhanced and counts as level 0.
int Level(const Thing& item) {
    return item.data["enhan"].IsText() ? std::stoi(item.data["enhan"].ToText()) : 0;
}
bool IsLocked(const Thing& item) {
    return item.data["lock"].ToText() == "1";
}

/// Some other items that are free to be spent.
std::vector<std::string> Materials(RandomPlay& p, const std::string& except, int most,
                                   const std::function<bool(const Thing&)>& fits) {
    // Takes the first fitting items in the model's order, so there may be fewer than `most`, or
    // none. Locked and worn items are left out because SpendItems refuses them.
    std::vector<std::string> ids;
    for (const Thing& item : p.model.items)
        if (static_cast<int>(ids.size()) < most && item.id != except && !IsLocked(item) && !p.model.Wears(item) &&
            fits(item))
            ids.push_back(item.id);
    return ids;
}

/// Sends a call that spends items, and takes them out of the model.
Json Spend(RandomPlay& p, const char* function, Json request, const std::vector<std::string>& ids, int price,
           const std::string& extra, const Json& more = {}) {
    Json list = Json::Array();
    for (const std::string& id : ids) list.Add(Json::Object({{"ItemInstanceId", id}}));
    request["Lst"] = list;
    request["Pri"] = price;
    // Has to match the text that SpendItems builds: list, price and extra, joined by underscores.
    // An empty list goes with an empty sum.
    request["LstCs"] = list.empty() ? "" : p.sums.Of(fmt::format("{}_{}_{}", list.Dump(), price, extra));
    // These fields are not part of the sum unless the caller also puts them into `extra`.
    for (const auto& [name, value] : more.members()) request[name] = value;
    const Json answer = p.Send(function, request);
    // Erasing moves the remaining items, so references into the model do not survive this call.
    // Callers keep a copy and look the item up again with Item().
    std::erase_if(p.model.items,
                  [&](const Thing& item) { return std::find(ids.begin(), ids.end(), item.id) != ids.end(); });
    return answer;
}

// The id must be in the model; there is no answer for one that is missing.
Thing& Item(RandomPlay& p, const std::string& id) {
    return *std::find_if(p.model.items.begin(), p.model.items.end(), [&](const Thing& item) { return item.id == id; });
}

bool Lock(RandomPlay& p) {
    if (p.model.items.empty()) return false;
    Thing& item = p.Pick(p.model.items);
    const int locked = p.Chance(30);
    p.Send("LockEquip", Json::Object({{"EqpId", item.id}, {"Lck", locked}}));
    item.data["lock"] = std::to_string(locked);
    return true;
}

bool Enhance(RandomPlay& p) {
    if (p.model.items.empty()) return false;
    // A copy, because Spend erases from the list it was picked from.
    const Thing item = p.Pick(p.model.items);
    // Kinds that start with "Equip7" are enhanced only with their own sort, and the others only
    // with the rest.
    const bool shield = item.kind.starts_with("Equip7");
    const auto ids = Materials(p, item.id, p.Roll(1, 4),
                               [&](const Thing& other) { return other.kind.starts_with("Equip7") == shield; });
    if (ids.empty() || Level(item) >= 5) return false;
    int price = 0;
    // The last digit of the kind sets the price: materials ending in 1 and 3 cost 50 + 70 = 120.
    // This has to be read before Spend takes them out of the model.
    for (const std::string& id : ids) price += 40 + 10 * (Item(p, id).kind.back() - '0');
    if (!p.Pay("GO", price)) return false;
    // Each material can add one level at most, and the level stays at 5 or below: level 4 with a
    // roll of 3 gives 5, not 7.
    const int target = std::min(5, Level(item) + p.Roll(0, static_cast<int>(ids.size())));
    Spend(p, "Enhance", Json::Object({{"EqpId", item.id}, {"T", target}}), ids, price, std::to_string(target),
          Json::Object({{"EqpPos", ""}}));
    Item(p, item.id).data["enhan"] = std::to_string(target);
    return true;
}

bool Transfer(RandomPlay& p) {
    ModelPlayer& m = p.model;
    // A copy, since Spend changes the model's list while both loops still refer to their items.
    const std::vector<Thing> items = m.items;
    for (const Thing& material : items) {
        // Level 1 would arrive as 8 / 10, which is 0 in whole numbers, so the material needs at
        // least level 2. Level 5 arrives as 4.
        if (Level(material) < 2 || IsLocked(material)) continue;
        // A kind of six characters has no slot digit and belongs to slot 0; "Equip74" belongs to
        // slot 7.
        const std::string slot = material.kind.size() == 6 ? "0" : material.kind.substr(5, 1);
        for (const Thing& item : items) {
            const std::string other = item.kind.size() == 6 ? "0" : item.kind.substr(5, 1);
            // Pay stands last, so it is reached only for a pair that fits.
            if (item.id == material.id || other != slot || Level(item) > 0 || !p.Pay("GO", 100)) continue;
            // Ten points a level, of which four in five arrive.
            const int target = Level(material) * 8 / 10;
            // Asked before Spend, while the material is still in the model. Unlike the other
            // plays, this one may spend a worn item.
            const bool worn = m.Wears(material);
            const std::string position = worn ? "eqPo" + slot : "";
            Spend(p, "Enhance", Json::Object({{"EqpId", item.id}, {"T", target}}), {material.id}, 100,
                  std::to_string(target), Json::Object({{"EqpPos", position}}));
            Item(p, item.id).data["enhan"] = std::to_string(target);
            // The receiver takes over the slot, which would otherwise still name the spent item.
            if (worn) m.values["user " + position] = item.id;
            return true;
        }
    }
    return false;
}

bool ImproveMainValue(RandomPlay& p) {
    if (p.model.items.empty()) return false;
    const Thing item = p.Pick(p.model.items);
    const auto ids = Materials(p, item.id, 2, [&](const Thing& other) { return other.kind == item.kind; });
    float value = 0;
    ParseNumber(item.data["mainOp"].ToText(), value);
    if (ids.empty() || value >= 20 || !p.Pay("GO", 400 * static_cast<int>(ids.size()))) return false;
    // Each material multiplies by 1.05 or more, and the factors build on each other: 10 with two
    // lowest rolls becomes 10 * 1.05 * 1.05 = 11.025.
    for (std::size_t i = 0; i < ids.size(); ++i) value *= 1.05f + 0.01f * static_cast<float>(p.Roll(0, 5));
    // Cut to four decimals and capped at 20. The same text goes into the request, the sum and the
    // model, so the three cannot differ by rounding.
    const std::string text = NumberText(std::min(20.f, std::trunc(value * 10000) / 10000));
    Spend(p, "AmplifyMain", Json::Object({{"EqpId", item.id}, {"Op", text}}), ids, 400 * static_cast<int>(ids.size()),
          text);
    Item(p, item.id).data["mainOp"] = text;
    return true;
}

// Either replaces the first option, for one material and one of the remaining transmutes, or
// strengthens it with up to two materials and leaves that count alone.
bool ChangeOption(RandomPlay& p) {
    if (p.model.items.empty()) return false;
    const Thing item = p.Pick(p.model.items);
    const std::string before = item.data["randOp0"].ToText();
    const bool reroll = p.Chance(50);
    const auto ids = Materials(p, item.id, reroll ? 1 : 2,
                               [&](const Thing& other) { return other.kind.back() == item.kind.back(); });
    if (before.empty() || ids.empty()) return false;
    // Safe to parse only after the check for an empty option, because an item without options
    // carries no count and std::stoi throws on an empty text.
    const int left = std::stoi(item.data["trsmtReCnt"].ToText());
    const int count = static_cast<int>(ids.size());
    if ((reroll && left == 0) || !p.Pay("GO", reroll ? 500 : 300 * count)) return false;
    const std::size_t colon = before.find(':');
    std::string text = "AttackAddRate:" + NumberText(static_cast<float>(p.Roll(100, 300)) / 100);
    if (!reroll) {
        float value = 0;
        ParseNumber(before.substr(colon + 1), value);
        const float step = 0.1f * static_cast<float>(p.Roll(1, 5));
        // MaxHp is multiplied by the step for each material, other options have it added: 1.0 with
        // a step of 0.3 and two materials becomes 1.6.
        for (int i = 0; i < count; ++i) value = before.starts_with("MaxHp") ? value * step : value + step;
        text = before.substr(0, colon + 1) + NumberText(std::min(3.f, value));
    }
    // A reroll ends its summed text with "_1", matching the "UsC" of 1 sent beside it.
    Spend(p, "Transmute", Json::Object({{"EqpId", item.id}, {"Pos", "0"}, {"Op", text}}), ids,
          reroll ? 500 : 300 * count, reroll ? text + "_1" : text, reroll ? Json::Object({{"UsC", 1}}) : Json());
    Thing& changed = Item(p, item.id);
    changed.data["randOp0"] = text;
    if (reroll) changed.data["trsmtReCnt"] = std::to_string(left - 1);
    return true;
}

bool Sell(RandomPlay& p) {
    const auto ids = Materials(p, "", p.Roll(1, 4), [](const Thing&) { return true; });
    // At most four items go at once, so a sale leaves at least 11.
    if (p.model.items.size() < 15 || ids.empty()) return false;
    const int price = 15 * static_cast<int>(ids.size());
    Spend(p, "SellEquip", Json::Object(), ids, price, "");
    p.model.Add("GO", price);
    return true;
}

bool Crate(RandomPlay& p) {
    ModelPlayer& m = p.model;
    const int points = m.Number("read recon");
    if (points >= 1500 && p.Chance(60)) {
        if (p.Chance(50)) {
            const Json items = p.RollItems(1, {"Equip4", "Equip74"});
            p.Receive(items, p.Send("ReconstructEquip",
                                    Json::Object({{"Re", 1}, {"EqpLst", items}, {"EqpLstCs", p.SumOf(items)}})));
        } else {
            const std::string sum = p.sums.OfRequest("1", "ReconstructEquip");
            p.Send("ReconstructEquip", Json::Object({{"Re", 0}, {"Di", 1}, {"Cs", sum}}));
            m.Add("DI", 1);
        }
        // Either reward empties the crate completely; points above 1500 are not carried over.
        m.Set("read recon", 0);
        return true;
    }
    const auto ids = Materials(p, "", p.Roll(1, 3), [](const Thing&) { return true; });
    if (m.items.size() < 15 || ids.empty() || points >= 10000) return false;
    int add = 0;
    // A kind ending in 0 gives 200 points, one ending in 3 gives 800.
    for (const std::string& id : ids) add += 200 * (Item(p, id).kind.back() - '0' + 1);
    // Doubling comes before the cap, so the crate never passes 10000: at 9700 points, 800 more
    // count as 300.
    add = std::min(add * (p.Chance(10) ? 2 : 1), 10000 - points);
    Spend(p, "DeconstructEquip", Json::Object(), ids, 0, std::to_string(add), Json::Object({{"Add", add}}));
    m.Add("read recon", add);
    return true;
}

}  // namespace

// Each play returns false before it sends anything when the model lacks what it needs.
std::vector<NamedPlay> EquipmentPlays() {
    return {{"lock an item", Lock},
            {"enhance", Enhance},
            {"transfer", Transfer},
            {"improve a main value", ImproveMainValue},
            {"change an option", ChangeOption},
            {"sell", Sell},
            {"use the crate", Crate}};
}
