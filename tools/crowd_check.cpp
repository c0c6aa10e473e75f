// How far heroes and foes stand out in crowds, late in walks, with the skills that people have by then; and pictures of
// these moments, in their order.
//
//     build/release/crowd_check FOLDER [CHAPTER/STAGE|HERO...]
//
// Somebody who stands out 1 time is one more speck in what is around him, from 2 on he is found at a glance.
// "loud" says how much each kind of thing changes the picture where it is: danger first, one's own lights last.
// How much of the picture one's own lights cover, and whether red means anything, come last.
//
//     build/release/crowd_check FOLDER heap [CHAPTER|CHAPTER/STAGE|HERO...]
//
// In every fight of the first eight roads and of Open Water, or of those that are named, from its first moment on: how
// much is seen of the hero and of red ground on which others stand, how much his own lights change the picture
// meanwhile, for how much of the time he is one heap with a foe (more than a third of him lies on that one or behind),
// how many foes are one with another, and how many stand within two metres of him. Pictures of the worst moments.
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
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/sight_testing.h"
#include "game/drops/drop_object.h"
#include "game/player_view_testing.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

constexpr glm::ivec2 kSize(540, 960), kSmall(270, 480);
constexpr int kMoments = 10, kOpenWater = 18;
constexpr std::size_t kCrowd = 4;
constexpr float kStep = 1 / 30.f, kEvery = 0.8f, kLongest = 40;
constexpr float kLost = 1.3f;

struct Place {
    int chapter = 0, stage = 0;  // 0 all of them
    std::string Name() const { return std::to_string(chapter) + "_" + std::to_string(stage); }
};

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

/// Somebody who is as strong as people are there, but slow to win.
class Visit {
public:
    Visit(const std::string& hero, const Place& place, const glm::ivec2& size = kSize) {
        constexpr float kLasts = -0.7f;
        Random::global().SetSeed(5);
        Screen::SetSizeWithoutWindow(size);
        EnterRun(_scene);
        OpenChapter(_scene, place.chapter, false);
        TakeHero(_scene, hero);
        VisitStage(_scene, place.stage);
        LearnSkills(_scene, _player, *StageManager::instance().currentStageTableData);
        ArmHero(*StageManager::instance().currentStageTableData, 3);
        ChangeActorStatusAffector::Add(*BattleInstanceManager::instance().playerActor, eActorStatus::AttackAddRate,
                                       kLasts);
    }
    void Play() {
        for (float left = kEvery; left > kStep / 2; left -= kStep) {
            BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(1);
            _player.Play();
            _scene.Frames(1, kStep);
        }
    }

private:
    TestScene _scene{"new"};
    RoadPlayer _player{_scene, kPeople.at("typical")};
};

void Fight(Album& album, const std::string& hero, const Place& place, Tally& all) {
    Visit visit(hero, place);
    const auto& battle = BattleInstanceManager::instance();
    const std::string name = place.Name();
    Tally tally;
    int moments = 0;
    for (float time = 0; time < kLongest && moments < kMoments; time += kEvery) {
        visit.Play();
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

/// How far hero, foes and red ground are one heap.
struct Heap {
    std::vector<float> hero, red, loud, isHeap, foes, near;

    /// The worst of this moment, from 0 on.
    float Look(FramePainter& painter) {
        constexpr float kOne = 1 / 3.f, kNear = 2;
        const auto& battle = BattleInstanceManager::instance();
        const float seen = std::max(MeasureHero(painter), 0.f), ground = MeasureRedGround(painter);
        hero.push_back(seen);
        if (ground >= 0) {
            red.push_back(ground);
            const float part = MeasureAppearance(painter, &IsOwnSplendour, 1).part;  // where it changes anything
            loud.push_back(1000 * std::max(MeasureLoudness(painter, &IsOwnSplendour), 0.f) * part);
        }
        float onHero = 0;
        int clumped = 0, close = 0;
        for (const Ref<MonsterActor>& foe : battle.GetLiveMonsterList()) {
            close += Length(foe->transform().position() - battle.playerActor->transform().position()) < kNear;
            onHero = std::max(onHero, ShareOn(battle.playerActor->object(), foe->object()));
            clumped += std::ranges::any_of(battle.GetLiveMonsterList(), [&](const Ref<MonsterActor>& other) {
                return other != foe && ShareOn(foe->object(), other->object()) > kOne;
            });
        }
        isHeap.push_back(onHero > kOne);
        near.push_back(float(close));
        foes.push_back(float(clumped) / float(battle.GetLiveMonsterList().size()));
        return 1 - seen + onHero + (ground >= 0 ? 1 - ground : 0) + foes.back();
    }
    void Add(const Heap& other) {
        for (auto part : {&Heap::hero, &Heap::red, &Heap::loud, &Heap::isHeap, &Heap::foes, &Heap::near})
            (this->*part).insert((this->*part).end(), (other.*part).begin(), (other.*part).end());
    }
    void Print(const std::string& name) const {
        std::printf("%-16s seen: hero %3.0f%%, red ground %3.0f%%; own lights there %4.1f", name.c_str(),
                    100 * Mean(hero), 100 * Mean(red), Mean(loud));
        std::printf("; one heap: hero and a foe %3.0f%% of %zu moments, foes %3.0f%%; near him %.2f\n",
                    100 * Mean(isHeap), hero.size(), 100 * Mean(foes), Mean(near));
        std::fflush(stdout);
    }
};

bool IsStage(const Place& place) {
    TestScene scene("new");
    return TableDataManager::instance().FindStageTableData(place.chapter, place.stage, place.chapter == kOpenWater) !=
           nullptr;
}

Heap WatchHeap(Album& album, const std::string& hero, const Place& place) {
    constexpr float kArrives = 6, kFight = 12;
    Visit visit(hero, place, kSmall);
    const auto& battle = BattleInstanceManager::instance();
    Heap heap;
    float worst = 0;
    for (float time = 0; time < (heap.hero.empty() ? kArrives : kFight); time += kEvery) {
        visit.Play();
        if (battle.GetLiveMonsterList().empty()) continue;
        const float bad = heap.Look(album.painter());
        if (bad <= worst) continue;
        worst = bad;
        album.Keep(place.Name() + "_" + hero);
        album.painter().Paint();
    }
    return heap;
}

void CheckHeaps(Album& album, const std::vector<std::string>& heroes, std::vector<Place> places) {
    constexpr int kRoads = 8, kStages = 18;
    if (places.empty()) {
        for (int chapter = 1; chapter <= kRoads; ++chapter) places.push_back({chapter, 0});
        places.push_back({kOpenWater, 0});
    }
    Heap all;
    for (const Place& place : places)
        for (int stage = std::max(place.stage, 1); stage <= (place.stage ? place.stage : kStages); ++stage)
            for (const std::string& hero : heroes) {
                if (!IsStage({place.chapter, stage})) continue;
                const Heap heap = WatchHeap(album, hero, {place.chapter, stage});
                if (heap.hero.empty()) continue;  // a well
                heap.Print(Place{place.chapter, stage}.Name() + " " + hero);
                all.Add(heap);
            }
    all.Print("all");
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) return std::puts("crowd_check FOLDER [heap] [CHAPTER/STAGE|HERO...]"), 1;
    std::vector<std::string> heroes;
    std::vector<Place> places;
    const bool isHeap = count > 2 && std::string(arguments[2]) == "heap";
    for (int i = isHeap ? 3 : 2; i < count; ++i) {
        Place place;
        if (std::sscanf(arguments[i], "%d/%d", &place.chapter, &place.stage) > 0)
            places.push_back(place);
        else
            heroes.emplace_back(arguments[i]);
    }
    if (heroes.empty()) heroes = {"Actor0201"};
    Album album(arguments[1], isHeap ? kSmall : kSize);
    if (isHeap) return CheckHeaps(album, heroes, places), 0;
    if (places.empty())
        places = {{1, 6}, {2, 7}, {3, 7}, {4, 7},           {5, 7},          {6, 7},
                  {7, 7}, {8, 7}, {9, 7}, {kOpenWater, 19}, {kOpenWater, 26}};
    Tally all;
    for (const std::string& hero : heroes)
        for (const Place& place : places) Fight(album, hero, place, all);
    all.Print("all");
}
