// How long nobody fights between two rooms of a walk, part by part, in seconds: from the last foe's fall to the choice
// of a skill, the choice, the way to the post, its opening, until a foe stands in the next room, until one is struck.
// "leftovers" is the part of the fight in which two foes or fewer are left. At the end: how often a skill is chosen, how
// many choices follow another one at once, and how many skills a hero has when he has won.
//
//     build/release/pauses [ACCOUNT [SECONDS]]
#include <algorithm>
#include <array>
#include <cstdio>
#include <vector>

#include "game/account/own_records.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/run/gate_pillar.h"
#include "game/run/result/battle_result_canvas.h"
#include "game/run/road_player_testing.h"

namespace {

enum ePart { Fall, Choice, Way, Opening, Arrival, FirstBlow, Fight, Leftovers, kParts };
constexpr const char* kNames[kParts] = {"fall", "choice", "way", "opening", "arrival", "first blow", "fight", "leftovers"};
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

/// The last two of a room that had more.
bool AreLeftOver() {
    const auto& foes = BattleInstanceManager::instance().GetLiveMonsterList();
    return std::ranges::any_of(foes, [](const Ref<MonsterActor>& foe) { return foe && MonsterActor::IsLeftOver(*foe); });
}

/// What goes on now, after `before` in the same room.
int FindPart(int before, std::size_t& came) {
    const std::size_t foes = BattleInstanceManager::instance().GetLiveMonsterList().size();
    if (GatePillar::IsShown()) return GatePillar::instance().processing() ? Opening : Way;
    if (LevelUpIndicatorCanvas::IsShow())
        return LevelUpIndicatorCanvas::instance().buttonRootObject->activeInHierarchy() ? Choice : Fall;
    if (before == Arrival && foes == 0) return Arrival;
    if (before >= Fight && AreLeftOver()) return Leftovers;
    if (before >= Fight || (before == FirstBlow && IsAnybodyStruck(came))) return Fight;
    came = std::max(came, foes);
    return FirstBlow;
}

/// When skills are chosen on the road, without the time in which he reads them.
class Choices {
public:
    void Look() {
        const int chosen = OwnRecords::Get(LevelUpIndicatorCanvas::kPerkChoices);
        if (std::exchange(_chosen, chosen) != chosen) {
            if (_count++ > 0) _inARow += _since < kAtOnce;
            _since = 0;
        }
        const bool isOver = BattleResultCanvas::IsShown();
        if (isOver && !_isOver)
            std::printf("walk over at lamp %d with %d skills\n", StageManager::instance().playStage,
                        BattleInstanceManager::instance().playerActor->skillProcessor->CountLevelPacks());
        _isOver = isOver;
        if (!isOver && StageManager::instance().playStage > 0 && !LevelUpIndicatorCanvas::IsShow())
            _since += Time::kStep, _walked += Time::kStep;
    }
    void Print() const {
        std::printf("%d choices in %.0f s, one in %.0f s, %d at once after another one\n", _count, _walked,
                    _walked / float(std::max(_count, 1)), _inARow);
    }

private:
    static constexpr float kAtOnce = 4;

    int _chosen = OwnRecords::Get(LevelUpIndicatorCanvas::kPerkChoices), _count = 0, _inARow = 0;
    bool _isOver = false;
    float _since = 0, _walked = 0;
};

}  // namespace

int main(int count, char** arguments) {
    TestScene scene(count > 1 ? arguments[1] : "new");
    const float seconds = count > 2 ? std::stof(arguments[2]) : 120;
    RoadPlayer player(scene);
    Parts room{}, sum{};
    int part = Arrival, stage = 0, rooms = 0;
    std::size_t came = 0;
    Choices choices;
    std::vector<float> leftovers;
    for (float now = 0; now < seconds; now += Time::kStep) {
        player.Play();
        scene.Frames(1);
        if (!StageManager::Exists() || !BattleInstanceManager::instance().playerActor) continue;
        choices.Look();
        if (const int here = StageManager::instance().playStage; here != stage) {
            if (stage > 0 && here > stage && room[Fight] > 0) {
                Print(StageDataManager::instance().GetCachedMap(stage).c_str(), room);
                std::ranges::transform(sum, room, sum.begin(), std::plus());
                if (room[Leftovers] > 0) leftovers.push_back(room[Leftovers]);
                ++rooms;
            }
            stage = here, part = Arrival, came = 0, room = {};
        }
        if (stage > 0) room[std::size_t(part = FindPart(part, came))] += Time::kStep;
    }
    for (float& each : sum) each /= float(std::max(rooms, 1));
    Print("mean", sum);
    std::ranges::sort(leftovers);
    if (!leftovers.empty())
        std::printf("leftovers of %zu rooms: half within %.1f s, nine of ten within %.1f s\n", leftovers.size(),
                    leftovers[leftovers.size() / 2], leftovers[leftovers.size() * 9 / 10]);
    choices.Print();
}
