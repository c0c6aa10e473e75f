// A whole frame of a fight without drawing: monsters with brains and paths, their models, shots, hits and damage;
// beside the load of so many bodies and shots on Bullet alone, by turns. Then what the frame costs without one part
// after the other.
//     bench_fight --monsters 100 --shots 200 [--spread METRES]
//
// With a spread of 0 all monsters begin on one spot.
#include <algorithm>
#include <array>
#include <cstdio>
#include <cstdlib>
#include <string_view>

#include "allocations.h"
#include "battle_load.h"
#include "engine/animation/animator.h"
#include "engine/animation/figure.h"
#include "engine/core/log.h"
#include "engine/core/main_loop.h"
#include "engine/core/random.h"
#include "engine/core/settings.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/arena_testing.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/path_finder_controller.h"
#include "game/battle/player_actor.h"

namespace {

// The rows in main fill these fields by position, so their order matters; fields left out there
// stay true.
struct Parts {
    bool shots = true;
    bool brains = true;
    bool models = true;
};

struct Frame {
    double microseconds = 0;
    double calm = 0;  // share of the frames in which nothing was allocated
};

// Raises the maximum first and then the HP, so that nobody dies and the number of fighters stays
// the same while it is measured.
void MakeInvincible(Actor& actor) {
    ChangeActorStatusAffector::Add(actor, eActorStatus::MaxHp, 1e9f);
    actor.actorStatus->AddHP(1e9f);
}

// Settings, random numbers and scenes belong to the whole process: the constructor sets them up
// and the destructor ends all scenes, so only one Fight may exist at a time.
class Fight {
public:
    Fight(int monsters, int shots, float spread, const Parts& parts) : _shots(parts.shots ? shots : 0) {
        Settings::OpenInMemory();
        // The same seed for each Fight, so that the rows of the table are compared on equal terms.
        Random::global().SetSeed(1);
        BuildArena();
        _hero = Instantiate(LoadNow("Actor0201"))->Get<PlayerActor>();
        constexpr std::array kKinds = {"Puddle", "Kettlecrab", "Spitreed"};
        for (int i = 0; i < monsters; ++i) {
            const Vec3 place(Random::global().Range(-spread, spread), 0, Random::global().Range(-spread, spread));
            // The kinds take turns: 100 monsters make 34 of the first and 33 of each other.
            Instantiate(LoadNow(kKinds[std::size_t(i) % kKinds.size()]), place, kNoRotation);
        }
        // One frame passes before the list of live monsters is read and the actors are changed.
        MainLoop::Frame(BattleLoad::kStep);
        MakeInvincible(*_hero);
        for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
            MakeInvincible(*monster);
            if (!parts.brains) {
                // Brain and path finder are switched off together, as the row in main counts them
                // as one part.
                monster->EnableAI(false);
                monster->pathFinderController->SetEnabled(false);
            }
            if (!parts.models) monster->object().GetInChildren<Animator>()->object().SetActive(false);
        }
        DescribeShot();
    }
    ~Fight() { Scene::EndAll(); }

    Frame Measure() {
        int calm = 0, frame = 0;
        // An empty load that only lends its Measure, so that the frames here and the steps on
        // Bullet are timed in the same way.
        BattleLoad load(0, 0);
        Frame measured;
        measured.microseconds = load.Measure([&] {
            // Fires in frames 0, 6, 12 and so on. Without shots the counter stands still and Fire
            // is never called.
            if (_shots && frame++ % kFramesBetweenShots == 0) Fire();
            // Taken after Fire, so what the firing itself allocates does not count against the
            // frame.
            const long before = s_allocations;
            MainLoop::Frame(BattleLoad::kStep);
            calm += s_allocations == before;
        });
        // The step also runs during the warm-up, so the calm frames are a share of 60 + 600 = 660.
        measured.calm = double(calm) / (BattleLoad::kWarmUp + BattleLoad::kMeasured);
        return measured;
    }

private:
    static constexpr int kFramesBetweenShots = 6;
    static constexpr float kLifeTime = 1;

    /// Flies through everybody, so that as many are in the air at any time as are wanted.
    void DescribeShot() {
        _shot = std::make_shared<MeHitObject>();
        _shot->targetDetectType = eTargetDetectType::Collider;
        _shot->hitObjectPrefab = LoadNow("ShotSpark");
        // Together with the interval between shots this decides how many are in the air; Fire
        // reckons with both.
        _shot->lifeTime = kLifeTime;
        _shot->movable = true;
        _shot->speed = BattleLoad::kFly;
        _shot->offset = {0, 0.75f, 0};
        _shot->monsterThroughCount = -1;
        _shot->leftRightRandomAngle = 180;
        _shot->affectorValueIdList = {"Actor0201Attack"};
    }
    void Fire() {
        // For 200 wanted shots 200 / 60 * 6 / 1 = 20 are fired at once. Ten such volleys a second,
        // each living one second, keep 200 in the air. Fractions are cut off, so 205 also gives
        // 20.
        const int count = int(float(_shots) * BattleLoad::kStep * kFramesBetweenShots / kLifeTime);
        for (int i = 0; i < count; ++i)
            HitObject::InitializeHit(_hero->transform(), *_shot, *_hero, _hero->transform());
    }

    int _shots;
    Ref<PlayerActor> _hero;
    std::shared_ptr<MeHitObject> _shot;
};

// Sorts its own copy, so the caller's times keep their order. They must not be empty; of an even
// number it takes the upper middle one.
double Median(std::vector<double> times) {
    std::sort(times.begin(), times.end());
    return times[times.size() / 2];
}

}  // namespace

int main(int count, char** options) {
    int monsters = 100, shots = 200;
    float spread = 10;
    for (int i = 1; i + 1 < count; i += 2) {
        const std::string_view option = options[i];
        if (option == "--monsters")
            monsters = std::atoi(options[i + 1]);
        else if (option == "--shots")
            shots = std::atoi(options[i + 1]);
        else if (option == "--spread")
            spread = float(std::atof(options[i + 1]));
        else
            return std::printf("options: --monsters N --shots N --spread METRES\n"), 2;
    }
    Log::SetLevel(eLogLevel::Error);
    // Each row leaves out one part more than the row before, so the difference between neighbours
    // is the cost of that part. {false} takes away the shots only.
    const std::pair<const char*, Parts> rows[] = {{"everything", {}},
                                                  {"without shots", {false}},
                                                  {"and without brains and paths", {false, false}},
                                                  {"and without models", {false, false, false}}};
    constexpr int kRounds = 5;
    std::array<std::vector<double>, std::size(rows)> times;
    std::vector<double> bullet;
    double calm = 0;
    for (int round = 0; round < kRounds; ++round) {
        BattleLoad load(monsters, shots);
        // Bullet runs in every round beside the four rows, so a machine that grows slower during
        // the program affects both sides of the ratio.
        bullet.push_back(RunOnBullet(load));
        for (std::size_t i = 0; i < std::size(rows); ++i) {
            // The Fight is a temporary that ends with this statement, so its scenes are gone
            // before the next one is built.
            const Frame frame = Fight(monsters, shots, spread, rows[i].second).Measure();
            times[i].push_back(frame.microseconds);
            // Row 1 is the one without shots, which the text printed below speaks of; the share of
            // the last round remains.
            if (i == 1) calm = frame.calm;
        }
    }
    std::printf("%-30s %7.0f us a step\n", "bare Bullet", Median(bullet));
    for (std::size_t i = 0; i < std::size(rows); ++i)
        std::printf("%-30s %7.0f us a frame\n", rows[i].first, Median(times[i]));
    std::printf("without the hero's shots nothing was allocated in %.0f %% of the frames: those without attacks\n",
                calm * 100);
    // Compares the whole frame with the bare physics; both medians are taken from the same rounds.
    std::printf("ratio=%.2f\n", Median(times[0]) / Median(bullet));
}
