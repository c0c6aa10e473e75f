// Lets a character fight a whole map of monsters, played with care, and says what it has cost: for balance.
//
//     build/release/skirmish Actor0201 1/1 Kettlecrab+Kettlecrab+Puddle+Puddle+Spitreed+Spitreed [Pierce]
//
// Monsters are as strong as in that chapter and stage, the character as at the beginning, with a perk if one is named.
#include <algorithm>
#include <cstdio>

#include "engine/core/game_time.h"
#include "engine/core/main_loop.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/core/settings.h"
#include "engine/render/scene/camera.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/arena_testing.h"
#include "game/battle/careful_player_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"

namespace {

constexpr int kFights = 20;
constexpr Vec3 kSlots[] = {{-3.5f, 0, 2}, {3.5f, 0, 2},  {0, 0, 3},    {-2, 0, 6},
                           {2, 0, 6},     {-4.5f, 0, 8}, {4.5f, 0, 8}, {0, 0, 8.5f}};

struct Result {
    float seconds = 0, lost = 0, heap = 0;
};

constexpr float kHeap = 1.8f;  // metres around one of them

/// The share of those who are left that stands on one spot.
float Heap() {
    const auto& monsters = BattleInstanceManager::instance().GetLiveMonsterList();
    std::size_t most = 0;
    for (const Ref<MonsterActor>& one : monsters)
        most = std::max(most, std::size_t(std::ranges::count_if(monsters, [&](const Ref<MonsterActor>& other) {
                            return Length(other->transform().position() - one->transform().position()) < kHeap;
                        })));
    return monsters.size() < 3 ? 0 : float(most) / float(monsters.size());
}

Result Fight(const std::string& character, int chapter, int stage, const std::string& monsters, const char* perk,
             float reaction) {
    BuildArena();
    StageManager::instance().currentStageTableData =
        TableDataManager::instance().FindStageTableData(chapter, stage, false);
    SceneObject::Create("Camera")->Add<Camera>();
    PlayerActor& hero = *Instantiate(LoadNow(character), Vec3(0, 0, -8), kNoRotation)->Get<PlayerActor>();
    for (std::size_t begin = 0, slot = 0; begin < monsters.size(); ++slot) {
        const std::size_t end = std::min(monsters.find('+', begin), monsters.size());
        Instantiate(LoadNow(monsters.substr(begin, end - begin)), kSlots[slot % std::size(kSlots)],
                    AngleAxis(180, kUp));
        begin = end + 1;
    }
    MainLoop::Frame(Time::kStep);
    if (perk) {
        hero.skillProcessor->AddLevelPack(perk, false, 0);
        for (int i = 0; i < 10; ++i) MainLoop::Frame(Time::kStep);  // what it shows is loaded then
        CallAffectorValueAffector::OnEvent(*hero.affectorProcessor, CallAffectorValueAffector::OnStartStage);
    }
    CarefulPlayer player(hero, {reaction});
    Result result;
    float crowded = 0;
    while (!BattleInstanceManager::instance().GetLiveMonsterList().empty() && result.seconds < 200) {
        player.Steer();
        MainLoop::Frame(Time::kStep);
        result.seconds += Time::kStep;
        result.lost += 1 - hero.actorStatus->GetHPRatio();
        hero.actorStatus->SetHpRatio(1);
        const float heap = Heap();
        result.heap += heap;
        crowded += heap > 0;
    }
    result.heap /= std::max(crowded, 1.f);
    Scene::EndAll();
    return result;
}

}  // namespace

int main(int count, char** arguments) {
    int chapter = 1, stage = 1;
    if (count < 4 || std::sscanf(arguments[2], "%d/%d", &chapter, &stage) != 2)
        return std::puts("skirmish CHARACTER CHAPTER/STAGE MONSTER+MONSTER... [PERK]"), 1;
    Settings::OpenInMemory();
    for (const float reaction : {0.2f, 0.35f, 0.5f, 100.f}) {
        Result sum;
        for (int i = 0; i < kFights; ++i) {
            Random::global().SetSeed(std::uint64_t(i + 1));
            const Result result = Fight(arguments[1], chapter, stage, arguments[3], arguments[4], reaction);
            sum.seconds += result.seconds / kFights;
            sum.lost += result.lost / kFights;
            sum.heap += result.heap / kFights;
        }
        std::printf("sees after %5.2f s: won in %4.1f s, %5.1f %% HP lost, %2.0f %% of them on one spot\n", reaction,
                    sum.seconds, 100 * sum.lost, 100 * sum.heap);
    }
}
