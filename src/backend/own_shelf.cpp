#include "backend/own_shelf.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <utility>
#include <vector>

#include "backend/call.h"
#include "backend/joining.h"
#include "backend/value_range.h"
#include "data/chapter_gold.h"
#include "data/game_rules.h"
#include "data/record_names.h"
#include "data/tables.h"
#include "data/utc_time.h"
#include "data/worth_practising.h"

namespace {

constexpr const char* kShelf = "ownShelf";
constexpr const char* kDayOfShelf = "ownShelfDay";
constexpr const char* kRoadOfPrices = "ownShelfRoad";

int LevelOf(const Character& hero) {
    return hero.statistics.Number(Record::kPowerLevel, 1);
}

/// The practice that he still needs for a level, negative when he has more.
int PracticeUntil(const Call& call, const Character& hero, int level) {
    const auto* row = call.tables.FindPowerLevelTableData(std::min(level, call.Constant("MaxPowerLevel")));
    return row ? row->requiredAccumulatedPowerPoint - hero.statistics.Number(Record::kPowerPoints) : 0;
}

/// What a shelf is called on which somebody is met again.
std::string NextMeeting(const Character& hero) {
    return "fl" + std::to_string(hero.statistics.Number(Record::kTranscendPoints) + 1);
}

/// Each hero stands on one shelf for practice and on one to be met again, the strongest first.
class Choice {
public:
    Choice(const Call& call, const Json& planned) : _call(call) {
        std::vector<Character> heroes = call.player.Characters();
        std::stable_sort(heroes.begin(), heroes.end(),
                         [](const Character& one, const Character& other) { return LevelOf(one) > LevelOf(other); });
        if (!heroes.empty()) _highestLevel = LevelOf(heroes.front());
        const auto points = [](const Character& hero) { return hero.statistics.Number(Record::kTranscendPoints); };
        const bool isMasteryKnown = std::any_of(heroes.begin(), heroes.end(), points);
        for (const Character& hero : heroes) {
            if (PracticeUntil(call, hero, WorthPractisingTo(LevelOf(hero), _highestLevel)) > 0)
                _learners.push_back(hero);
            const bool isPlanned =
                std::any_of(planned.elements().begin(), planned.elements().end(), [&](const Json& offer) {
                    return offer["tp"] == Json(NextMeeting(hero)) && offer["vl"] == Json(hero.actorId);
                });
            if (isMasteryKnown && !isPlanned && points(hero) < TranscendPoints(kTranscendLevelMax))
                _known.push_back(hero);
        }
    }

    /// False when it would hold nothing of use.
    bool Fill(Json& offer) {
        constexpr int kMostMeetings = 1;  // beside the planned one: a shelf full of steps is no choice
        if (!_learners.empty()) {
            const auto planned = std::find_if(_learners.begin(), _learners.end(),
                                              [&](const Character& hero) { return Json(hero.actorId) == offer["vl"]; });
            const auto learner = planned == _learners.end() ? _learners.begin() : planned;
            offer["tp"] = "fp";
            offer["vl"] = learner->actorId;
            _learners.erase(learner);
        } else if (!_known.empty() && _meetings < kMostMeetings) {
            constexpr int kPrice = 50;  // for the first time; each further one costs as much more
            const int next = _known.front().statistics.Number(Record::kTranscendPoints) + 1;
            offer["tp"] = NextMeeting(_known.front());
            offer["vl"] = _known.front().actorId;
            offer["cn"] = 1;
            offer["pt"] = "GO";
            offer["pr"] = kPrice * next;
            _known.erase(_known.begin());
            ++_meetings;
        } else {
            return false;
        }
        return true;
    }

private:
    const Call& _call;
    std::vector<Character> _learners, _known;
    int _highestLevel = 1, _meetings = 0;
};

/// Tools that better what hangs in his Loft. Whoever has fine ones is offered finer ones, for more: each is worth a
/// thought. Of two for Pearls the dearer one does clearly more, or fights along.
class ToolChoice {
public:
    explicit ToolChoice(const Call& call) : _call(call), _road(std::max(call.HighestChapter() + 1, kFirstRoad)) {
        for (const Item& item : call.player.Items())
            if (const EquipTableData* row = call.tables.FindEquipTableData(item.equipId))
                _best[row->equipType] = std::max(_best[row->equipType], ReadFloat(item.data["mainOp"].ToText()));
        const PowerLevelTableData* level = call.tables.FindPowerLevelTableData(HighestLevel(call.player));
        const PowerLevelTableData* next = call.tables.FindPowerLevelTableData(HighestLevel(call.player) + 1);
        if (!level || level->equipEfficiency.empty()) return;
        if (next) _priceOfLevel = float(next->requiredGold), _gainByLevel = next->atk / level->atk - 1;
        _attack = level->atk / level->equipEfficiency.front();
        for (const auto& [kind, value] : _best) _attack += value;
    }

    /// False when the shop has nothing that is worth a visit.
    bool Fill(Json& offer) {
        const EquipTableData* planned = _call.tables.FindEquipTableData(offer["vl"].ToText());
        if (!planned) return false;
        constexpr int kFinest = 3;
        constexpr float kWorthIt = 0.12f;  // of all his attack: a quarter of a level, which the next fight shows
        const bool isForPearls = offer["pt"].ToText() == "DI";
        const int dearer = isForPearls ? 2 : 4;  // times as much for each grade
        int price = offer["pr"].ToInt();
        for (int grade = planned->grade; grade <= kFinest; ++grade, price *= dearer) {
            const EquipTableData* tool = FindBetter(grade);
            if (!tool || GainBy(*tool) < kWorthIt * _attack || (isForPearls && IsLikeOther(*tool, price))) continue;
            offer["pr"] = price;
            offer["vl"] = tool->equipId;
            _offered.insert(tool->equipType);
            if (isForPearls) _forPearls.push_back({tool, price});
            _gain = GainBy(*tool) / _attack;
            return true;
        }
        return false;
    }

    /// Of the last one, for gold: most purses that pay for his next level pay for it as well.
    int LeastPrice() const {
        constexpr float kShare = 0.45f;  // of what that level costs
        if (_gainByLevel <= 0) return 0;
        return 10 * int(std::min(_gain / _gainByLevel, 1.0f) * kShare * _priceOfLevel / 10);
    }

private:
    static constexpr int kFirstRoad = 4;  // whoever opens the Loft on his first evening finds some on the shelves

    float GainBy(const EquipTableData& row) const {
        const auto best = _best.find(row.equipType);
        return (row.min + row.max) / 2 - (best == _best.end() ? 0 : best->second);
    }

    /// Nobody could say why he should take the one and not the other.
    bool IsLikeOther(const EquipTableData& tool, int price) const {
        constexpr float kClearly = 1.4f;  // times as much attack
        return std::any_of(_forPearls.begin(), _forPearls.end(), [&](const Offered& other) {
            if (tool.joinsInWith != other.tool->joinsInWith) return false;
            const float more = GainBy(tool) / GainBy(*other.tool);
            return price == other.price || (price > other.price ? more : 1 / more) < kClearly;
        });
    }

    const EquipTableData* FindBetter(int grade) const {
        const EquipTableData* found = nullptr;
        float most = 0;
        for (const EquipTableData& row : _call.tables.equipTable.dataArray) {
            const bool isKnown = row.stageDropWeight + row.equipGachaWeight > 0 && row.startingDropChapter <= _road &&
                                 !row.IsBeyondRoads();
            if (row.grade != grade || !isKnown || _offered.contains(row.equipType)) continue;
            if (const float gain = GainBy(row); gain > most) found = &row, most = gain;
        }
        return found;
    }

    const Call& _call;
    const int _road;
    std::map<int, float> _best;  // by kind
    float _priceOfLevel = 0;     // of the next one of his best hero
    float _gainByLevel = 0;      // in parts of his attack
    float _attack = 0;           // counted in what tools add
    float _gain = 0;             // by the last tool, in parts of that
    std::set<int> _offered;
    struct Offered {
        const EquipTableData* tool;
        int price;
    };
    std::vector<Offered> _forPearls;
};

int DayNumber(const Call& call) {
    return int(call.now / kDay);
}

Json PlannedForToday(const Call& call) {
    Json offers = Json::Array();
    for (const Json& offer : call.title["daShp"].elements())
        if (offer["dy"].ToInt() == UtcDateOf(call.now).day) offers.Add(offer);
    return offers;
}

/// Whoever is to be met again by name: the one who walks, until that has brought his first Mastery, then each day
/// another of those who are aboard.
Json PlannedWithGuest(const Call& call) {
    const Json planned = PlannedForToday(call);
    constexpr int kMeetings = 4;  // have a shelf by name
    const std::string leader = call.player.userData.Text(Record::kMainCharacter);
    std::vector<std::string> guests;
    for (const Character& hero : call.player.Characters()) {
        const int points = hero.statistics.Number(Record::kTranscendPoints);
        if (points < kMeetings) guests.push_back(hero.actorId);
        if (points > 0 || hero.actorId != leader) continue;
        guests = {leader};
        break;
    }
    if (guests.empty()) return planned;
    Json offers = Json::Array();
    for (Json offer : planned.elements()) {
        if (offer.Has("guest")) offer["vl"] = guests[std::size_t(DayNumber(call)) % guests.size()];
        offers.Add(std::move(offer));
    }
    return offers;
}

/// At the price that he has been told: his road may have grown since. Tools grow dearer slowly, as each adds less to
/// all that hangs there already.
Json Priced(const Call& call, Json offer) {
    if (offer["pt"].ToText() != "GO") return offer;
    const double pay = PayAtChapter(call.tables, call.player.hidden.Number(kRoadOfPrices));
    offer["pr"] = GoldForPay(offer["pr"].ToInt(), offer["tp"].ToText() == "fe" ? std::sqrt(pay) : pay);
    return offer;
}

Json ChooseForToday(const Call& call) {
    const Json planned = PlannedWithGuest(call);
    Choice choice(call, planned);
    ToolChoice tools(call);
    std::set<int> filled;
    Json chosen = Json::Array();
    for (Json offer : planned.elements()) {
        const int place = offer["sl"].ToInt();
        const bool isTool = offer["tp"].ToText() == "fe";
        if (offer.Has("own")) {
            if (filled.contains(place) || !(isTool ? tools.Fill(offer) : choice.Fill(offer))) continue;
            filled.insert(place);
        }
        const bool isToolForGold = isTool && offer["pt"].ToText() == "GO";
        offer = Priced(call, std::move(offer));
        if (isToolForGold) offer["pr"] = std::max(offer["pr"].ToInt(), tools.LeastPrice());
        chosen.Add(std::move(offer));
    }
    return chosen;
}

}  // namespace

/// Who has been there since before midnight sees what is planned.
Json OffersOfToday(const Call& call) {
    if (call.player.hidden.Number(kDayOfShelf) == DayNumber(call))
        return Json::ParseOrNull(call.player.hidden.Text(kShelf));
    const Json planned = PlannedForToday(call);
    Json offers = Json::Array();
    for (const Json& offer : planned.elements()) offers.Add(Priced(call, offer));
    return offers;
}

Json OffersFor(Call& call) {
    call.player.hidden.Set(kRoadOfPrices, call.HighestChapter());
    if (call.player.hidden.Number(kDayOfShelf) != DayNumber(call)) {
        call.player.hidden.Set(kShelf, ChooseForToday(call).Dump());
        call.player.hidden.Set(kDayOfShelf, DayNumber(call));
    }
    Json offers = OffersOfToday(call);
    for (const Json& offer : call.title["daShp"].elements())
        if (offer["dy"].ToInt() != UtcDateOf(call.now).day) offers.Add(Priced(call, offer));
    return offers;
}
