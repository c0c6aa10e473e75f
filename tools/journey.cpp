// Somebody stays with the game for many runs and grows between them: how far each run leads, how long it lasts and how
// much it hurts. For balance.
//
//     build/release/journey skilled|typical|beginner|still [ACCOUNT [RUNS [SEED [stages] [loyal] [ledger] [flats]
//                                                                    [trips] [met] [careless] [evenings] [patient]
//                                                                    [growth] [returns] [tools]
//
// An account with a "/" is a folder in which the life is kept: build/release/journey typical week/ 35 1 evenings flats,
// then ./play --data week.
//
// With "stages" each stage has a line of its own, which also says how often small foes struck, who had to be answered
// there, for how long nobody did, how long the last two foes have stood, how strong he met a boss and what that one did
// when: "!" marks what he had done less than ten seconds before. Who is "loyal" stays with his first hero. "ledger"
// writes what the account holds after each run, for tools/gains.py; with "flats" he also goes to the Far Flats once a
// day, with "trips" he goes nowhere else. "met" says in the end what he has seen of everybody, and what he never met.
// Who is "careless" takes no gift, and opens a box or buys a level only when he is asked. With "evenings" he walks five
// times a day, else as long as there is Oil. With "offers" each line follows on what the Landing offered him first, and
// the last one counts how often there was nothing. "growth" says who waits at the first lamp of each road, in how many
// of his hits they fall, and what the game said of it; "tools" what each one adds that he puts up. Who is "patient" is
// healed before he falls: "still new 12 1 evenings stages patient" says what each first meeting with a boss costs who
// stands still, in HP. "returns" says what is new each time he comes home.
#include <fmt/format.h>

#include <cstdio>
#include <set>

#include "data/equip_rows.h"
#include "data/utc_time.h"
#include "diary.h"
#include "encounters.h"
#include "engine/core/random.h"
#include "engine/ui/events/hand.h"
#include "game/account/account_news.h"
#include "game/account/contents_manager.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/equip/leader_score.h"
#include "game/hero/power_level_cost.h"
#include "game/lobby/growth_gain.h"
#include "game/lobby/purse_choice.h"
#include "game/nodewar/flats_player_testing.h"
#include "game/nodewar/node_war_portal.h"
#include "game/run/long_play_testing.h"
#include "returns.h"
#include "welcomes.h"

namespace {

/// A trip to the Far Flats and back: 1 won, 0 lost, -1 stuck.
int WalkTheFlats(TestScene& scene, LongPlay& play, Care care) {
    play.WaitForQuiet();
    RoadPlayer(scene).StandStill();
    scene.Frames(2);
    FlatsPlayer player(scene, care);
    const int won = scene.CountCalls("EndNodeWar");
    if (!player.Enter()) return std::fprintf(stderr, "no way onto the Flats\n"), -1;
    if (!player.ChooseLevel(true)) return std::fprintf(stderr, "no level\n"), -1;
    const Ref<PlayerActor> hero = BattleInstanceManager::instance().playerActor;
    const auto hasWon = [&] { return scene.CountCalls("EndNodeWar") > won; };
    player.FightUntil([&] { return hasWon() || !hero || hero->actorStatus->IsDie(); }, 900);
    if (!hasWon() && hero && !hero->actorStatus->IsDie()) hero->actorStatus->SetHpRatio(0);
    int wait = 250;  // frames; the result stops the clock
    bool left = false;
    const bool back = scene.RunUntil(
        [&] {
            if (left && !scene.IsShown("NodeWarResultCanvas")) return true;
            if (--wait > 0) return false;
            for (const char* button :
                 {"YesNoCanvas/Panel/Yes", "NodeWarResultCanvas/Panel/Exit/Button", "RandomBoxScreenCanvas/Background"})
                if (scene.IsShown(button)) {
                    wait = 250;
                    left |= std::string(button).starts_with("NodeWarResult");
                    Hand::Click(button);
                    break;
                }
            return false;
        },
        120);
    if (!back) return std::fprintf(stderr, "no way home\n"), -1;
    return scene.RunUntilBuilt() ? hasWon() : -1;
}

struct Trip {
    int won = -2;  // 1 won, 0 lost, -1 stuck, -2 not made
    float minutes = 0;

    static Trip Make(TestScene& scene, LongPlay& play, Care care) {
        const std::int64_t start = scene.now;
        const int won = WalkTheFlats(scene, play, care);
        return {won, float(scene.now - start) / (60 * kSecond)};
    }
};

/// A run, with who walked it and what it paid.
struct Outing {
    Diary diary;
    std::string leader = PlayerData::instance().mainCharacterId;
    int level = PlayerData::instance().GetCharacterData(leader)->powerLevel;
    int paid = -CurrencyData::instance().gold;
    int step = OpenWater::Step();  // each walk can move it

    /// On Open Water it is a success to come as far as usual.
    bool won() const {
        const Diary::Page& last = diary.pages.back();
        return diary.hp > 0 || (!ContentsManager::HasClearRoad(last.chapter) && last.stage > step);
    }
};

struct Cell {
    const char* name;
    std::string value;

    Cell(const char* name, const std::string& value) : name(name), value(value) {}
    Cell(const char* name, float value) : name(name), value(fmt::format("{:.2f}", value)) {}
    Cell(const char* name, int value) : name(name), value(std::to_string(value)) {}
    Cell(const char* name, bool value) : Cell(name, int(value)) {}
};

/// What the account holds, as one line of a table. The first one names the columns.
void PrintLedger(const LongPlay& play, const Outing& outing, int day, const Trip& trip) {
    const PlayerData& player = PlayerData::instance();
    const CurrencyData& wallet = CurrencyData::instance();
    const TimeSpaceData& loft = TimeSpaceData::instance();
    const Diary::Page sum = outing.diary.Sum();
    const PowerLevelCost next = PowerLevelCost::Of(player.mainCharacterId);
    int levels = 0, best = 0, doubles = 0, breaks = 0, training = 0, wings = 0, stats = 0, sharp = 0, hooks = 0;
    float tools = 0;
    for (const CharacterDataPtr& hero : player.listCharacterData) {
        levels += hero->powerLevel, best = std::max(best, hero->powerLevel), doubles += hero->transcendLevel;
        breaks += hero->limitBreakLevel, training += hero->trainingValue, wings += hero->HasWing();
        stats += hero->maxStatPoint() - hero->remainStatPoint();
    }
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        if (const EquipDataPtr worn = loft.GetEquippedDataByType(slot))
            ++hooks, tools += worn->mainStatusValue, sharp += worn->enhanceLevel;

    const Cell cells[] = {{"run", play.runs},
                          {"day", day},
                          {"chapter", sum.chapter},
                          {"fog", outing.diary.fog},
                          {"stage", sum.stage},
                          {"won", outing.won()},
                          {"hp", outing.diary.hp},
                          {"minutes", sum.seconds / 60},
                          {"leader", outing.leader},
                          {"level", outing.level},
                          {"highest", player.highestPlayChapter},
                          {"cleared", player.highestClearStage},
                          {"levels", levels},
                          {"best", best},
                          {"heroes", int(player.listCharacterData.size())},
                          {"gold", wallet.gold},
                          {"pearls", wallet.dia},
                          {"oil", wallet.energy},
                          {"lifelines", wallet.returnScroll},
                          {"step", int(next.step)},
                          {"price", next.price},
                          {"have", next.havePp},
                          {"need", next.needPp},
                          {"hooks", hooks},
                          {"tools", tools},
                          {"bag", loft.inventoryItemCount()},
                          {"sharp", sharp},
                          {"almanac", player.researchLevel},
                          {"seals", player.sealCount},
                          {"chests", player.originOpenCount},
                          {"boxes", player.characterBoxOpenCount},
                          {"doubles", doubles},
                          {"breaks", breaks},
                          {"training", training},
                          {"wings", wings},
                          {"stats", stats},
                          {"errands", play.upkeep.errands},
                          {"scales", player.balancePp},
                          {"balanced", play.upkeep.balanced},
                          {"flats", player.nodeWarClearLevel},
                          {"trip", trip.won},
                          {"paid", outing.paid},
                          {"tripMinutes", trip.minutes},
                          {"attack", BattleInstanceManager::instance().playerActor->actorStatus->GetDisplayAttack()}};
    std::string names, values;
    for (const Cell& cell : cells) names.append(cell.name) += ',', values.append(cell.value) += ',';
    names.pop_back(), values.pop_back();
    if (play.runs == 1) std::puts(names.c_str());
    std::puts(values.c_str());
}

void PrintRun(const LongPlay& play, const Outing& outing) {
    const Diary::Page sum = outing.diary.Sum();
    const PowerLevelCost next = PowerLevelCost::Of(PlayerData::instance().mainCharacterId);
    std::printf(
        "run %2d  chapter %d%s  %s level %2d  %s stage %2d  %4.1f min  %2d hits  %3.0f %% HP"
        "  then %d of %d gold, %d of %d points, %d from the Scales\n",
        play.runs, sum.chapter, outing.diary.fog ? " fog" : "", outing.leader.c_str(), outing.level,
        outing.won() ? "won " : "lost", sum.stage, sum.seconds / 60, sum.hits, 100 * sum.lost,
        CurrencyData::instance().gold, next.price, next.havePp, next.needPp, play.upkeep.balanced);
}

/// The card that stands on the Landing before the next walk. False when there is none.
bool PrintOffer() {
    const CurrencyData& purse = CurrencyData::instance();
    std::vector<GrowthOffer> offers = GrowthOffer::FindAll();
    if (const GrowthOffer box = GrowthOffer::FindBox(); box.price > 0) offers.push_back(box);
    std::printf("    %d gold, %d Pearls:", purse.gold, purse.dia);
    const std::optional<GrowthOffer> card = PurseChoice::instance().Choose(offers);
    if (card)
        std::printf("  [%s, %d %s: %s]", card->TellName().c_str(), card->price, card->IsForGold() ? "gold" : "Pearls",
                    card->kind == GrowthOffer::Box ? "a hero" : GrowthGain(*card).growth().TellMost().c_str());
    const bool hasSomebodyJoined =  // and he says who walks next
        ContentsManager::IsOpen(ContentsManager::Chapter) && PlayerData::instance().HasSomebodyJoined();
    std::puts(hasSomebodyJoined ? "  and somebody who has just joined" : "");
    return card.has_value();
}

/// What he won it for: it should be felt on every road.
void PrintToolsPutUp(const std::map<int, EquipDataPtr>& former, const EquipDataPtr&) {
    const HeroGrowth growth{LeaderScoreWith(former), LeaderScoreWith({})};
    std::printf("    road %d  HP +%d%%  Attack +%d%%", PlayerData::instance().highestPlayChapter, growth.LastsLonger(),
                growth.HitsHarder());
    for (const auto& [slot, tool] : former) {
        const EquipTableData& now = *TimeSpaceData::instance().GetEquippedDataByType(slot)->cachedEquipTableData();
        std::printf("  %s (%d%s)", GetString(now.nameId).c_str(), now.grade, tool ? "" : ", first of its kind");
    }
    std::puts("");
}

/// The Far Flats alone, one trip a day.
void MakeTrips(TestScene& scene, LongPlay& play, Care care, int count) {
    const PlayerData& player = PlayerData::instance();
    const CurrencyData& wallet = CurrencyData::instance();
    for (int i = 1; i <= count; ++i) {
        const int gold = wallet.gold, pearls = wallet.dia;
        const Trip trip = Trip::Make(scene, play, care);
        std::printf("trip %2d  %s level %2d  %s level %2d  %4.1f min  +%d gold +%d pearls\n", i,
                    player.mainCharacterId.c_str(), player.GetCharacterData(player.mainCharacterId)->powerLevel,
                    trip.won > 0    ? "won "
                    : trip.won == 0 ? "lost"
                                    : "????",
                    player.nodeWarClearLevel + (trip.won <= 0), trip.minutes, wallet.gold - gold, wallet.dia - pearls);
        std::fflush(stdout);
        scene.now += kDay;
        scene.Run(1);
        scene.RunUntilBuilt();
    }
}

}  // namespace

int main(int count, char** arguments) {
    const auto person = count > 1 ? kPeople.find(arguments[1]) : kPeople.end();
    if (person == kPeople.end())
        return std::puts("journey skilled|typical|beginner|still [ACCOUNT [RUNS [SEED [WORD...]]]]"), 1;
    const int runs = count > 3 ? std::atoi(arguments[3]) : 30;
    TestScene scene(count > 2 ? arguments[2] : "new");
    Random::global().SetSeed(std::uint64_t(count > 4 ? std::atoi(arguments[4]) : 1));
    const auto wants = [&](const std::string& word) {
        return std::find(arguments + std::min(count, 5), arguments + count, word) != arguments + count;
    };
    LongPlay play(scene, person->second);
    play.upkeep.mayChangeLeader = !wants("loyal");
    play.takesOffers = wants("careless");
    if (wants("evenings")) play.runsADay = 5;
    if (wants("tools")) AccountNews::autoEquipped.Add(&PrintToolsPutUp);
    if (wants("trips")) return MakeTrips(scene, play, person->second, runs), 0;

    constexpr const char* kNotOnWithIt = "YesNoCanvas/Panel/No";  // the walk in which this life was left
    if (scene.RunUntil([&] { return TestScene::IsShown(kNotOnWithIt); }, 5)) Hand::Click(kNotOnWithIt);
    const std::int64_t start = scene.now;
    int lastTrip = -1;
    Encounters encounters;
    Welcomes welcomes;
    Returns returns;
    returns.Look();
    int poorReturns = 0;
    while (play.runs < runs) {
        Outing outing;
        outing.diary.isPatient = wants("patient");
        play.watch = [&] {
            outing.diary.Note();
            if (wants("met")) encounters.Note();
            if (wants("growth")) welcomes.Note();
        };
        if (!play.PlayRun()) {
            PrintStages(outing.diary);
            return std::printf("stuck in run %d: %s\n", play.runs + 1, play.Where().c_str()), 1;
        }
        outing.paid += CurrencyData::instance().gold;
        if (wants("stages")) PrintStages(outing.diary);
        if (wants("offers")) poorReturns += !PrintOffer();
        const std::string leader = PlayerData::instance().mainCharacterId;
        const FoeAhead::Hero before = FoeAhead::Hero::Of(*PlayerData::instance().GetCharacterData(leader));
        if (!wants("careless")) play.Grow();
        if (wants("growth"))
            welcomes.Print(),
                Welcomes::TellLanding(before, FoeAhead::Hero::Of(*PlayerData::instance().GetCharacterData(leader)));
        if (wants("returns")) returns.Print(play.runs);
        const int day = int((scene.now - start) / kDay);
        Trip trip;
        if (wants("flats") && NodeWarPortal::IsShown() && day > lastTrip) {
            trip = Trip::Make(scene, play, person->second), lastTrip = day;
            if (!wants("careless")) play.Grow();
        }
        wants("ledger") ? PrintLedger(play, outing, day, trip) : PrintRun(play, outing);
        std::fflush(stdout);
    }
    if (wants("met")) encounters.Print();
    if (wants("offers")) std::printf("returns with nothing to buy: %d\n", poorReturns);
}
