// Lets a character fight a whole map of monsters, played with care, and says what it has cost: for balance.
//
//     build/release/skirmish Actor0201 1/1 Kettlecrab+Kettlecrab+Puddle+Puddle+Spitreed+Spitreed [Pierce]
//     build/release/skirmish Actor0201+Actor2103 1/1 Kettlecrab+Kettlecrab+Puddle+Puddle Strike SpareLid+Diagonal
//
// Monsters are as strong as in that chapter and stage, the character as at the beginning, with a perk if one is named.
// For several characters or perks it says by how much each of them shortens the fight, how much more of his HP it
// costs, and what its card says: all perks of a kind, or some that were taken together ("AtkBest+AtkBest": twice).
#include <algorithm>
#include <cstdio>
#include <map>

#include "engine/core/game_time.h"
#include "engine/core/main_loop.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/core/settings.h"
#include "engine/render/scene/camera.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/arena_testing.h"
#include "game/battle/careful_player_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_pack_numbers.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/battle/skill_processor.h"

namespace {

constexpr int kFights = 20;
constexpr Vec3 kSlots[] = {{-3.5f, 0, 2}, {3.5f, 0, 2},  {0, 0, 3},    {-2, 0, 6},
                           {2, 0, 6},     {-4.5f, 0, 8}, {4.5f, 0, 8}, {0, 0, 8.5f}};

struct Result {
    float seconds = 0, lost = 0, heap = 0;
    float sp = 0;  // that is left for the next fight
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

std::vector<std::string> Split(const std::string& names) {
    std::vector<std::string> parts;
    for (std::size_t begin = 0; begin < names.size(); begin += parts.back().size() + 1)
        parts.push_back(names.substr(begin, names.find('+', begin) - begin));
    return parts;
}

/// Somewhere and against whom.
struct Place {
    int chapter = 1, stage = 1;
    std::vector<std::string> monsters;
};

/// As soon as it is ready, among several foes.
void UseUltimate(PlayerActor& hero) {
    if (hero.actorStatus->GetSPRatio() < 1 || BattleInstanceManager::instance().GetLiveMonsterList().size() < 3) return;
    const Vec3 place = hero.transform().position();
    const bool isNear =
        std::ranges::any_of(BattleInstanceManager::instance().GetLiveMonsterList(), [&](const Ref<MonsterActor>& one) {
            return Length(one->transform().position() - place) < hero.playerAI->currentAttackRange();
        });
    if (isNear) hero.actionController->PlayActionByControl(eControllerType::UltimateSkillSlot, eInputType::Tab);
}

Result Fight(const std::string& character, const Place& place, const std::string& perks, float reaction, float sp) {
    BuildArena();
    StageManager::instance().currentStageTableData =
        TableDataManager::instance().FindStageTableData(place.chapter, place.stage, false);
    SceneObject::Create("Camera")->Add<Camera>();
    PlayerActor& hero = *Instantiate(LoadNow(character), Vec3(0, 0, -8), kNoRotation)->Get<PlayerActor>();
    for (std::size_t i = 0; i < place.monsters.size(); ++i)
        Instantiate(LoadNow(place.monsters[i]), kSlots[i % std::size(kSlots)], AngleAxis(180, kUp));
    MainLoop::Frame(Time::kStep);
    for (const std::string& perk : Split(perks)) hero.skillProcessor->AddLevelPack(perk, false, 0);
    if (!perks.empty()) {
        for (int i = 0; i < 10; ++i) MainLoop::Frame(Time::kStep);  // what it shows is loaded then
        CallAffectorValueAffector::OnEvent(*hero.affectorProcessor, CallAffectorValueAffector::OnStartStage);
    }
    hero.actorStatus->SetSpRatio(sp);
    CarefulPlayer player(hero, {reaction});
    Result result;
    float crowded = 0;
    while (!BattleInstanceManager::instance().GetLiveMonsterList().empty() && result.seconds < 200) {
        player.Steer();
        UseUltimate(hero);
        MainLoop::Frame(Time::kStep);
        result.seconds += Time::kStep;
        result.lost += 1 - hero.actorStatus->GetHPRatio();
        hero.actorStatus->SetHpRatio(1);
        const float heap = Heap();
        result.heap += heap;
        crowded += heap > 0;
    }
    result.heap /= std::max(crowded, 1.f);
    result.sp = hero.actorStatus->GetSPRatio();
    Scene::EndAll();
    return result;
}

Result FightAll(const std::string& character, const Place& place, const std::string& perks, float reaction,
                int fights = kFights) {
    Result sum;
    float sp = 0.5f;
    for (int i = 0; i < fights; ++i) {
        Random::global().SetSeed(std::uint64_t(i) + 1);
        const Result result = Fight(character, place, perks, reaction, sp);
        sp = result.sp;
        sum.seconds += result.seconds / float(fights);
        sum.lost += result.lost / float(fights);
        sum.heap += result.heap / float(fights);
    }
    return sum;
}

void Tell(const std::string& character, const Place& place, const std::string& perk) {
    for (const float reaction : {0.2f, 0.35f, 0.5f, 100.f}) {
        const Result sum = FightAll(character, place, perk, reaction);
        std::printf("sees after %5.2f s: won in %4.1f s, %5.1f %% HP lost, %2.0f %% of them on one spot\n", reaction,
                    sum.seconds, 100 * sum.lost, 100 * sum.heap);
    }
}

/// Empty for several together.
std::string TextOf(const LevelPackTableData& perk) {
    if (perk.descriptionId.empty()) return "";
    BuildArena();
    UIString::instance().Initialize("ENG");
    const std::string text = DescribeLevelPack(perk);
    Scene::EndAll();
    return text;
}

/// How much more he gets done, and how much more of his HP he loses, perk by perk.
void Compare(const std::vector<std::string>& characters, const Place& place,
             const std::vector<LevelPackTableData>& perks) {
    constexpr float kTypical = 0.38f;
    constexpr int kMany = 3 * kFights;  // everything is compared with these
    std::map<std::string, Result> alone;
    for (const std::string& character : characters) {
        alone[character] = FightAll(character, place, "", kTypical, kMany);
        std::printf("%14s", character.c_str());
        std::fflush(stdout);
    }
    std::puts("");
    for (const std::string& character : characters) std::printf("%12.1f s", alone[character].seconds);
    std::puts("  without any");
    for (const LevelPackTableData& perk : perks) {
        for (const std::string& character : characters) {
            if (std::ranges::count(perk.uselessFor, character) > 0) {
                std::printf("%14s", "-");
                continue;
            }
            const Result result = FightAll(character, place, perk.levelPackId, kTypical);
            std::printf("%+8.0f%% %+4.0f", 100 * (alone[character].seconds / result.seconds - 1),
                        100 * (result.lost - alone[character].lost));
            std::fflush(stdout);
        }
        std::printf("  %s: %s\n", perk.levelPackId.c_str(), TextOf(perk).c_str());
    }
}

/// A name may also be a kind of perks, or stand for several that he has together.
std::vector<LevelPackTableData> Wanted(const std::vector<std::string>& names) {
    BuildArena();
    std::vector<LevelPackTableData> perks;
    for (const std::string& name : names) {
        const std::size_t before = perks.size();
        for (const LevelPackTableData& row : TableDataManager::instance().levelPackTable.dataArray)
            if (row.levelPackId == name || (row.kind == name && row.dropWeight > 0)) perks.push_back(row);
        if (perks.size() == before) perks.emplace_back().levelPackId = name;
    }
    Scene::EndAll();
    return perks;
}

}  // namespace

int main(int count, char** arguments) {
    Place place;
    if (count < 4 || std::sscanf(arguments[2], "%d/%d", &place.chapter, &place.stage) != 2)
        return std::puts("skirmish CHARACTER[+CHARACTER...] CHAPTER/STAGE MONSTER+MONSTER... [PERK...]"), 1;
    Settings::OpenInMemory();
    place.monsters = Split(arguments[3]);
    const std::vector<std::string> characters = Split(arguments[1]);
    const std::vector<LevelPackTableData> perks = Wanted({arguments + 4, arguments + count});
    if (characters.size() > 1 || perks.size() > 1) return Compare(characters, place, perks), 0;
    Tell(characters[0], place, perks.empty() ? "" : perks[0].levelPackId);
}
