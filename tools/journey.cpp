// Somebody stays with the game for many runs and grows between them: how far each run leads, how long it lasts and how
// much it hurts. For balance.
//
//     build/release/journey skilled|typical|beginner [ACCOUNT [RUNS [SEED [stages] [loyal] [ledger] [flats] [trips]
//                                                              [met] [careless] [evenings]]]]
//
// An account with a "/" is a folder in which the life is kept: build/release/journey typical week/ 35 1 evenings,
// then ./play --data week.
//
// With "stages" each stage has a line of its own. Who is "loyal" stays with his first hero. "ledger" writes what the
// account holds after each run, for tools/gains.py; with "flats" he also goes to the Far Flats once a day,
// with "trips" he goes nowhere else. "met" says in the end what he has seen of everybody, and what he never met. Who is
// "careless" takes no gift, opens no box and buys no level. With "evenings" he walks five times a day, else as long as
// there is Oil.
#include <cstdio>

#include "encounters.h"

#include "data/utc_time.h"
#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/ui/events/hand.h"
#include "game/account/contents_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/hero/power_level_cost.h"
#include "game/nodewar/flats_player_testing.h"
#include "game/nodewar/node_war_portal.h"
#include "game/run/long_play_testing.h"

namespace {

/// A run, stage by stage.
struct Diary {
    struct Page {
        int chapter, stage;
        float seconds = 0, lost = 0, least = 1;  // HP as a share of all
        int hits = 0;
        float boss = 0;  // seconds that one has stood
        std::string name;
    };
    std::vector<Page> pages;
    float hp = 1;
    bool fog = false;

    void Note() {
        const Ref<PlayerActor> hero =
            StageManager::Exists() ? BattleInstanceManager::instance().playerActor : Ref<PlayerActor>();
        if (!hero || StageManager::instance().playStage == 0) return;
        const StageManager& stage = StageManager::instance();
        if (pages.empty()) fog = PlayerData::instance().currentChaosMode();
        if (pages.empty() || pages.back().stage != stage.playStage)
            pages.push_back({stage.playChapter, stage.playStage});
        Page& page = pages.back();
        page.seconds += Time::delta();
        for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
            if (monster && monster->bossMonster) {
                page.boss += Time::delta();
                page.name = monster->actorId;
                break;  // they may be two
            }
        const float now = hero->actorStatus->GetHPRatio();
        if (now < hp - 0.001f) ++page.hits, page.lost += hp - now;
        page.least = std::min(page.least, now);
        hp = now;
    }

    Page Sum() const {
        Page sum = pages.back();
        for (std::size_t i = 0; i + 1 < pages.size(); ++i)
            sum.seconds += pages[i].seconds, sum.lost += pages[i].lost, sum.hits += pages[i].hits;
        return sum;
    }
};

void PrintStages(const Diary& diary) {
    for (const Diary::Page& page : diary.pages) {
        std::printf("  stage %d/%-2d %5.1f s  %2d hits  %3.0f %% HP lost, at least %3.0f %% left", page.chapter,
                    page.stage, page.seconds, page.hits, 100 * page.lost, 100 * page.least);
        page.boss > 0 ? std::printf("  boss %4.1f s  %s\n", page.boss, page.name.c_str()) : std::printf("\n");
    }
}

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

/// What the account holds, as one line of a table.
void PrintLedger(const LongPlay& play, const Diary& diary, const std::string& leader, int level, std::int64_t day,
                 int paid, int flats, float flatsMinutes) {
    const PlayerData& player = PlayerData::instance();
    const CurrencyData& wallet = CurrencyData::instance();
    const TimeSpaceData& loft = TimeSpaceData::instance();
    const Diary::Page sum = diary.Sum();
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
    std::printf(
        "%d,%d,%d,%d,%d,%d,%.2f,%s,%d,%d,%d,%d,%d,%d,%d,%d,%d,%d,%d,%d,%d,%d,%.1f,%d,%d,%d,%d,%d,%d,%d,%d,%d,%d,%d,%d,%"
        "d,"
        "%d,%d,%d,%d,%.1f\n",
        play.runs, int(day), sum.chapter, diary.fog, sum.stage, diary.hp > 0, sum.seconds / 60, leader.c_str(), level,
        player.highestPlayChapter, player.highestClearStage, levels, best, int(player.listCharacterData.size()),
        wallet.gold, wallet.dia, wallet.energy, int(next.step), next.price, next.havePp, next.needPp, hooks, tools,
        loft.inventoryItemCount(), sharp, player.researchLevel, player.sealCount, player.originOpenCount,
        player.characterBoxOpenCount, doubles, breaks, training, wings, stats, play.upkeep.errands, player.balancePp,
        play.upkeep.balanced, player.nodeWarClearLevel, flats, paid, flatsMinutes);
}

}  // namespace

int main(int count, char** arguments) {
    const auto person = count > 1 ? kPeople.find(arguments[1]) : kPeople.end();
    if (person == kPeople.end())
        return std::puts(
                   "journey skilled|typical|beginner [ACCOUNT [RUNS [SEED [stages] [loyal] [ledger] [flats] "
                   "[evenings]]]]"),
               1;
    const int runs = count > 3 ? std::atoi(arguments[3]) : 30;
    TestScene scene(count > 2 ? arguments[2] : "new");
    Random::global().SetSeed(std::uint64_t(count > 4 ? std::atoi(arguments[4]) : 1));
    const auto wants = [&](const std::string& word) {
        return std::find(arguments + std::min(count, 5), arguments + count, word) != arguments + count;
    };
    LongPlay play(scene, person->second);
    play.upkeep.mayChangeLeader = !wants("loyal");
    if (wants("evenings")) play.runsADay = 5;
    const PlayerData& player = PlayerData::instance();
    const std::int64_t start = scene.now;
    std::int64_t lastTrip = -1;
    if (wants("ledger"))
        std::puts(
            "run,day,chapter,fog,stage,won,minutes,leader,level,highest,cleared,levels,best,heroes,gold,pearls,oil,"
            "step,price,have,need,hooks,tools,bag,sharp,almanac,seals,chests,boxes,doubles,breaks,training,wings,"
            "stats,errands,scales,balanced,flats,trip,paid,tripMinutes");
    if (wants("trips")) {  // the Far Flats alone, one trip a day
        for (int trip = 1; trip <= runs; ++trip) {
            const double tripStart = double(scene.now);
            const int gold = CurrencyData::instance().gold, pearls = CurrencyData::instance().dia;
            const int won = WalkTheFlats(scene, play, person->second);
            const std::string& leader = player.mainCharacterId;
            std::printf("trip %2d  %s level %2d  %s level %2d  %4.1f min  +%d gold +%d pearls\n", trip, leader.c_str(),
                        player.GetCharacterData(leader)->powerLevel,
                        won > 0    ? "won "
                        : won == 0 ? "lost"
                                   : "????",
                        player.nodeWarClearLevel + (won <= 0), float(double(scene.now) - tripStart) / (60 * kSecond),
                        CurrencyData::instance().gold - gold, CurrencyData::instance().dia - pearls);
            std::fflush(stdout);
            scene.now += 24 * 3600 * kSecond;
            scene.Run(1);
            scene.RunUntilBuilt();
        }
        return 0;
    }
    Encounters encounters;
    const bool counts = wants("met");
    while (play.runs < runs) {
        Diary diary;
        play.watch = [&] {
            diary.Note();
            if (counts) encounters.Note();
        };
        const std::string leader = player.mainCharacterId;
        const int level = player.GetCharacterData(leader)->powerLevel, goldBefore = CurrencyData::instance().gold;
        if (!play.PlayRun()) return std::printf("stuck in run %d: %s\n", play.runs + 1, play.Where().c_str()), 1;
        if (wants("stages")) PrintStages(diary);
        const Diary::Page sum = diary.Sum();
        const int paid = CurrencyData::instance().gold - goldBefore;
        if (!wants("careless")) play.Grow();
        const std::int64_t day = (scene.now - start) / (24 * 3600 * kSecond);
        if (wants("ledger")) {
            int trip = -2;
            const double tripStart = double(scene.now);
            if (wants("flats") && ContentsManager::IsOpen(ContentsManager::NodeWar) && day > lastTrip) {
                trip = WalkTheFlats(scene, play, person->second), lastTrip = day;
                play.Grow();
            }
            PrintLedger(play, diary, leader, level, day, paid, trip,
                        float(double(scene.now) - tripStart) / (60 * kSecond));
            std::fflush(stdout);
            continue;
        }
        const PowerLevelCost next = PowerLevelCost::Of(player.mainCharacterId);
        std::printf(
            "run %2d  chapter %d%s  %s level %2d  %s stage %2d  %4.1f min  %2d hits  %3.0f %% HP"
            "  then %d of %d gold, %d of %d points\n",
            play.runs, sum.chapter, diary.fog ? " fog" : "", leader.c_str(), level, diary.hp > 0 ? "won " : "lost",
            sum.stage, sum.seconds / 60, sum.hits, 100 * sum.lost, CurrencyData::instance().gold, next.price,
            next.havePp, next.needPp);
        std::fflush(stdout);
    }
    if (counts) encounters.Print();
}
