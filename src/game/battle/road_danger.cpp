#include "game/battle/road_danger.h"

#include "data/stage_rows.h"
#include "game/account/open_water.h"
#include "game/battle/field/stage_manager.h"

namespace {

/// 0 elsewhere.
int Road() {
    constexpr int kFirst = 3;
    const StageTableData* lamp = StageManager::Exists() ? StageManager::instance().currentStageTableData : nullptr;
    return lamp && !lamp->chaos && lamp->stage > 0 && lamp->chapter >= kFirst ? lamp->chapter : 0;
}

/// There foes fall so soon that they have to hurry; later ones last longer and strike harder.
bool IsInHurry() {
    constexpr int kLast = 14;
    return RoadDanger::IsHere() && Road() <= kLast;
}

}  // namespace

bool RoadDanger::IsHere() {
    return Road() > 0;
}

float RoadDanger::Breath() {
    constexpr int kHardest = 16;  // from there on its folk is enough as it is
    return IsInHurry() ? 0.4f : IsHere() && Road() < kHardest ? 0.75f : 1;
}

float RoadDanger::BreathOfBoss() {
    constexpr float kOnRoad = 0.1f, kBeyondReach = 0.6f;
    if (IsHere() || (StageManager::IsOnOpenWater() && OpenWater::MatchesWalker())) return kOnRoad;
    return StageManager::IsOnOpenWater() && StageManager::instance().LampsBeyondReach() > 0 ? kBeyondReach : 1;
}

float RoadDanger::Patience() {
    return IsInHurry() ? 0.25f : 0.8f;
}
