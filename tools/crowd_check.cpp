// How far heroes and foes stand out in crowds, late in walks, with the skills that people have by then; and pictures of
// these moments, in their order.
//
//     build/release/crowd_check FOLDER [CHAPTER/STAGE|HERO...]
//
// Somebody who stands out 1 time is one more speck in what is around him, from 2 on he is found at a glance.
// "loud" says how much each kind of thing changes the picture where it is: danger first, one's own lights last.
// How much of the picture one's own lights cover, and whether red means anything, come last.
#include <algorithm>
#include <array>
#include <cstdio>
#include <numeric>

#include "album.h"
#include "data/stage_rows.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/renderer.h"
#include "engine/render/scene/screen.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/sight_testing.h"
#include "game/drops/drop_object.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

constexpr glm::ivec2 kSize(540, 960);
constexpr int kMoments = 10, kOpenWater = 18;
constexpr std::size_t kCrowd = 4;
constexpr float kStep = 1 / 30.f, kEvery = 0.8f, kLongest = 40;
constexpr float kLost = 1.3f;

/// Of many, from the least on.
struct Figures {
    std::vector<float> values;

    void Add(float value) {
        if (value >= 0) values.push_back(value);
    }
    void Print(const char* name) {
        if (values.empty()) return;
        std::ranges::sort(values);
        const auto lost = std::ranges::lower_bound(values, kLost) - values.begin();
        std::printf("  %s %4.2f, lowest tenth %4.2f, lost %3.0f%%", name, double(values[values.size() / 2]),
                    double(values[values.size() / 10]), 100. * double(lost) / double(values.size()));
    }
};

/// What is to be found first comes first.
struct Kind {
    const char* name;
    std::function<bool(const Renderer&)> which;
};
const Kind kKinds[] = {
    {"danger", &IsDanger},
    {"hero", &IsHero},
    {"foes", &IsAnyFoe},
    {"finds", [](const Renderer& one) { return one.object().GetInParents<DropObject>() != nullptr; }},
    {"own lights", &IsOwnSplendour}};

double Mean(const std::vector<float>& values) {
    return std::accumulate(values.begin(), values.end(), 0.) / double(std::max(values.size(), std::size_t(1)));
}

struct Tally {
    Figures hero, foes;
    std::array<std::vector<float>, std::size(kKinds)> loud;
    std::vector<float> red, covered;

    void Add(const Prominence& moment) {
        hero.Add(moment.hero);
        for (const float foe : moment.foes) foes.Add(foe);
    }
    void Listen(FramePainter& painter) {
        for (std::size_t i = 0; i < loud.size(); ++i)
            if (const float volume = MeasureLoudness(painter, kKinds[i].which); volume >= 0) loud[i].push_back(volume);
        if (const float part = MeasureRed(painter); part >= 0) red.push_back(part);
        covered.push_back(MeasureAppearance(painter, &IsOwnSplendour, 1).part);
    }
    void Print(const std::string& name) {
        std::printf("%-16s", name.c_str());
        hero.Print("hero");
        foes.Print("foes");
        std::printf(" in %zu moments; loud:", hero.values.size());
        for (std::size_t i = 0; i < loud.size(); ++i) std::printf(" %s %.0f", kKinds[i].name, 100 * Mean(loud[i]));
        std::printf("; these cover %.1f%%; of what is red %.0f%% is danger\n", 100 * Mean(covered), 100 * Mean(red));
        std::fflush(stdout);
    }
};

void Fight(Album& album, const std::string& hero, int chapter, int stage, Tally& all) {
    constexpr float kLasts = -0.7f;
    TestScene scene("new");
    Random::global().SetSeed(5);
    Screen::SetSizeWithoutWindow(kSize);
    RoadPlayer player(scene, kPeople.at("typical"));
    EnterRun(scene);
    OpenChapter(scene, chapter, false);
    TakeHero(scene, hero);
    VisitStage(scene, stage);
    LearnSkills(scene, player, *StageManager::instance().currentStageTableData);
    ArmHero(*StageManager::instance().currentStageTableData, 3);
    auto& battle = BattleInstanceManager::instance();
    ChangeActorStatusAffector::Add(*battle.playerActor, eActorStatus::AttackAddRate, kLasts);
    const std::string name = std::to_string(chapter) + "_" + std::to_string(stage);
    Tally tally;
    int moments = 0;
    for (float time = 0; time < kLongest && moments < kMoments; time += kEvery) {
        for (float left = kEvery; left > kStep / 2; left -= kStep) {
            battle.playerActor->actorStatus->SetHpRatio(1);
            player.Play();
            scene.Frames(1, kStep);
        }
        if (battle.GetLiveMonsterList().size() < kCrowd) continue;
        album.Keep(name + "_" + std::to_string(moments++));
        album.painter().Paint();
        const Prominence moment = MeasureProminence(album.painter());
        tally.Add(moment);
        all.Add(moment);
        tally.Listen(album.painter());
    }
    tally.Print(name + " " + hero);
    for (std::size_t i = 0; i < all.loud.size(); ++i)
        all.loud[i].insert(all.loud[i].end(), tally.loud[i].begin(), tally.loud[i].end());
    all.red.insert(all.red.end(), tally.red.begin(), tally.red.end());
    all.covered.insert(all.covered.end(), tally.covered.begin(), tally.covered.end());
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) return std::puts("crowd_check FOLDER [CHAPTER/STAGE|HERO...]"), 1;
    std::vector<std::string> heroes;
    std::vector<std::pair<int, int>> places;
    for (int i = 2; i < count; ++i) {
        std::pair<int, int> place;
        if (std::sscanf(arguments[i], "%d/%d", &place.first, &place.second) == 2)
            places.push_back(place);
        else
            heroes.emplace_back(arguments[i]);
    }
    if (heroes.empty()) heroes = {"Actor0201"};
    if (places.empty())
        places = {{1, 6}, {2, 7}, {3, 7}, {4, 7},           {5, 7},          {6, 7},
                  {7, 7}, {8, 7}, {9, 7}, {kOpenWater, 19}, {kOpenWater, 26}};
    Album album(arguments[1], kSize);
    Tally all;
    for (const std::string& hero : heroes)
        for (const auto& [chapter, stage] : places) Fight(album, hero, chapter, stage, all);
    all.Print("all");
}
