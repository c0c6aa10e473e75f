// How long nobody fights between two rooms of a walk, part by part, in seconds: from the last foe's fall to the choice
// of a skill, the choice, the way to the post, its opening, until a foe stands in the next room, until one is struck.
//
//     build/release/pauses [ACCOUNT [SECONDS]]
#include <algorithm>
#include <array>
#include <cstdio>

#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/run/gate_pillar.h"
#include "game/run/road_player_testing.h"

namespace {

enum ePart { Fall, Choice, Way, Opening, Arrival, FirstBlow, Fight, kParts };
constexpr const char* kNames[kParts] = {"fall", "choice", "way", "opening", "arrival", "first blow", "fight"};
using Parts = std::array<float, kParts>;

void Print(const char* what, const Parts& parts) {
    std::printf("%-22s", what);
    for (int part = 0; part < kParts; ++part) std::printf(" %s %.2f", kNames[part], parts[std::size_t(part)]);
    std::puts("");
}

bool IsAnybodyStruck(std::size_t came) {
    const auto& foes = BattleInstanceManager::instance().GetLiveMonsterList();
    return foes.size() < came || std::ranges::any_of(foes, [](const Ref<MonsterActor>& foe) {
               return foe && foe->actorStatus->GetHPRatio() < 1;
           });
}

/// What goes on now, after `before` in the same room.
int FindPart(int before, std::size_t& came) {
    const std::size_t foes = BattleInstanceManager::instance().GetLiveMonsterList().size();
    if (GatePillar::IsShown()) return GatePillar::instance().processing() ? Opening : Way;
    if (LevelUpIndicatorCanvas::IsShow())
        return LevelUpIndicatorCanvas::instance().buttonRootObject->activeInHierarchy() ? Choice : Fall;
    if (before == Arrival && foes == 0) return Arrival;
    if (before == Fight || (before == FirstBlow && IsAnybodyStruck(came))) return Fight;
    came = std::max(came, foes);
    return FirstBlow;
}

}  // namespace

int main(int count, char** arguments) {
    TestScene scene(count > 1 ? arguments[1] : "new");
    const float seconds = count > 2 ? std::stof(arguments[2]) : 120;
    RoadPlayer player(scene);
    Parts room{}, sum{};
    int part = Arrival, stage = 0, rooms = 0;
    std::size_t came = 0;
    for (float now = 0; now < seconds; now += Time::kStep) {
        player.Play();
        scene.Frames(1);
        if (!StageManager::Exists() || !BattleInstanceManager::instance().playerActor) continue;
        if (const int here = StageManager::instance().playStage; here != stage) {
            if (stage > 0 && here > stage && room[Fight] > 0) {
                Print(StageDataManager::instance().GetCachedMap(stage).c_str(), room);
                std::ranges::transform(sum, room, sum.begin(), std::plus());
                ++rooms;
            }
            stage = here, part = Arrival, came = 0, room = {};
        }
        if (stage > 0) room[std::size_t(part = FindPart(part, came))] += Time::kStep;
    }
    for (float& each : sum) each /= float(std::max(rooms, 1));
    Print("mean", sum);
}
