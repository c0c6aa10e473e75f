// Somebody stays with the game for many runs and grows between them: how far each run leads, how long it lasts and how
// much it hurts. For balance.
//
//     build/release/journey skilled|typical|beginner [ACCOUNT [RUNS [SEED [stages] [loyal]]]]
//
// With "stages" each stage has a line of its own. Who is "loyal" stays with his first hero.
#include <cstdio>
#include <map>

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/screens/hero/power_level_cost.h"
#include "game/stage/long_play_testing.h"
#include "game/stage/stage_manager.h"
#include "game/state/player_data.h"

namespace {

const std::map<std::string, Care> kPeople = {
    {"skilled", {0.28f, 0.97f}}, {"typical", {0.38f, 0.9f}}, {"beginner", {0.5f, 0.78f}}};

/// A run, stage by stage.
struct Diary {
    struct Page {
        int chapter, stage;
        float seconds = 0, lost = 0, least = 1;  // HP as a share of all
        int hits = 0;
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
    for (const Diary::Page& page : diary.pages)
        std::printf("  stage %d/%-2d %5.1f s  %2d hits  %3.0f %% HP lost, at least %3.0f %% left\n", page.chapter,
                    page.stage, page.seconds, page.hits, 100 * page.lost, 100 * page.least);
}

}  // namespace

int main(int count, char** arguments) {
    const auto person = count > 1 ? kPeople.find(arguments[1]) : kPeople.end();
    if (person == kPeople.end())
        return std::puts("journey skilled|typical|beginner [ACCOUNT [RUNS [SEED [stages] [loyal]]]]"), 1;
    const int runs = count > 3 ? std::atoi(arguments[3]) : 30;
    TestScene scene(count > 2 ? arguments[2] : "new");
    Random::global().SetSeed(std::uint64_t(count > 4 ? std::atoi(arguments[4]) : 1));
    const auto wants = [&](const std::string& word) {
        return std::find(arguments + std::min(count, 5), arguments + count, word) != arguments + count;
    };
    LongPlay play(scene, person->second);
    play.upkeep.mayChangeLeader = !wants("loyal");
    const PlayerData& player = PlayerData::instance();
    while (play.runs < runs) {
        Diary diary;
        play.watch = [&] { diary.Note(); };
        const std::string leader = player.mainCharacterId;
        const int level = player.GetCharacterData(leader)->powerLevel;
        if (!play.PlayRun()) return std::printf("stuck in run %d: %s\n", play.runs + 1, play.Where().c_str()), 1;
        if (wants("stages")) PrintStages(diary);
        const Diary::Page sum = diary.Sum();
        play.Grow();
        const PowerLevelCost next = PowerLevelCost::Of(player.mainCharacterId);
        std::printf(
            "run %2d  chapter %d%s  %s level %2d  %s stage %2d  %4.1f min  %2d hits  %3.0f %% HP"
            "  then %d of %d gold, %d of %d points\n",
            play.runs, sum.chapter, diary.fog ? " fog" : "", leader.c_str(), level, diary.hp > 0 ? "won " : "lost",
            sum.stage, sum.seconds / 60, sum.hits, 100 * sum.lost, CurrencyData::instance().gold, next.price,
            next.havePp, next.needPp);
        std::fflush(stdout);
    }
}
