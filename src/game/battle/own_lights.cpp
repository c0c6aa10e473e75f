/*
 * Turns the state of the battle, frame by frame, into the shared Environment settings by which
 * effects on the hero's side shine or give way. OnUpdate moves private values between 0 and 1
 * towards what it finds, so that changes fade rather than jump, and then mixes them. As the
 * settings are static and outlive the component, OnDisabled puts the layer masks and the yielding
 * values back to 0.
 */
#include "game/battle/own_lights.h"

#include <algorithm>

#include "engine/core/game_time.h"
#include "engine/render/scene/environment.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/hitobject/hurting_ground.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/battle/team.h"

namespace {

/// Several foes within reach of each other and of him.
bool IsPressed(const Vec3& place) {
    constexpr float kReach = 3;
    constexpr int kSeveral = 3;
    const auto isNear = [&](const Ref<MonsterActor>& foe) {
        return foe && SquaredLength(Flat(foe->transform().position() - place)) < kReach * kReach;
    };
    return std::ranges::count_if(BattleInstanceManager::instance().GetLiveMonsterList(), isNear) >= kSeveral;
}

bool IsBossThere() {
    return std::ranges::any_of(BattleInstanceManager::instance().GetLiveMonsterList(),
                               [](const Ref<MonsterActor>& foe) { return foe && foe->bossMonster; });
}

}  // namespace

void OwnLights::OnUpdate() {
    constexpr float kUsual = 0.28f, kInCrowd = 0.09f, kGreat = 1.8f, kSeconds = 1.2f, kCrowdSeconds = 0.8f, kCrowd = 4;
    constexpr float kWithAll = 0.8f, kWithAllInCrowd = 0.4f, kFirst = 3, kAll = 13;  // skills
    const PlayerActor& hero = Need<PlayerActor>();
    const ActionController* actions = hero.actionController.Get();
    const bool isGreat = actions && actions->mecanimState->IsState(eMecanimState::Ultimate);
    // The ultimate counts in full from its first frame and fades over 1.2 seconds when it is over.
    _great = isGreat ? 1 : MoveTowards(_great, 0, Time::delta() / kSeconds);
    // Written anew each frame, which also brings the masks back after OnDisabled has cleared them.
    Environment::yieldingLayers =
        1u << Team::LayerNumber(Team::TEAM0_HITOBJECT_LAYER) | 1u << Team::LayerNumber(Team::TEAM0_ACTOR_LAYER);
    Environment::layersBehind = 1u << Team::LayerNumber(Team::TEAM0_HITOBJECT_LAYER);
    Environment::clearLayers = 1u << Team::LayerNumber(Team::TEAM1_HITOBJECT_LAYER);
    const auto foes = float(BattleInstanceManager::instance().GetLiveMonsterList().size());
    // One foe is no crowd: 1 gives 0, 3 give 0.5, and from 5 on it is 1. An empty list gives a
    // negative value, hence the clamp.
    _crowd = MoveTowards(_crowd, Clamp01((foes - 1) / kCrowd), Time::delta() / kCrowdSeconds);
    Environment::quiet = _crowd;
    constexpr float kDanger = 0.65f, kAmidFoes = 0.5f, kPressed = 0.75f, kDangerSeconds = 0.2f, kBeside = 0.8f;
    const Vec3 place = transform().position();
    const bool isDanger = WarnedGround::instance().IsNear(place, kBeside) || HurtingGround::IsAt(place);
    _danger = MoveTowards(_danger, isDanger ? 1 : 0, Time::delta() / kDangerSeconds);
    _pressed = MoveTowards(_pressed, IsPressed(place) ? 1 : 0, Time::delta() / kDangerSeconds);
    constexpr float kFarAway = 4, kOfLights = 0.4f, kBeforeBoss = 0.55f;
    _boss = MoveTowards(_boss, IsBossThere() ? 1 : 0, Time::delta() / kCrowdSeconds);
    _warned =
        MoveTowards(_warned, WarnedGround::instance().IsNear(place, kFarAway) ? 1 : 0, Time::delta() / kDangerSeconds);
    const float crowd = std::max(_crowd, _pressed);
    Environment::amidCrowd = std::max(crowd, _warned) * (1 - _great);
    Environment::paleLights = std::max({crowd, _warned, kBeforeBoss * _boss});
    // Danger holds even during the ultimate, the crowd's part does not. A full crowd at a distance
    // gives 0.5, one right around him 0.75.
    Environment::yieldsAround = std::max(kDanger * _danger, Lerp(kAmidFoes, kPressed, _pressed) * crowd * (1 - _great));
    const int skills = hero.skillProcessor ? hero.skillProcessor->CountLevelPacks() : 0;
    // Up to 3 level packs give 0, 8 give 0.5, 13 or more give 1.
    const float built = Clamp01((float(skills) - kFirst) / (kAll - kFirst));
    const float few = Lerp(kUsual, kInCrowd, _crowd), all = Lerp(kWithAll, kWithAllInCrowd, _crowd);
    // The stronger of the two dimmings counts, not their product. With 8 packs, no crowd and a
    // boss it is 0.54 * 0.55, about 0.3; red ground near makes it 0.54 * 0.4, about 0.22. The
    // ultimate comes last, so at its height it is 1.8 whatever the rest says.
    Environment::lightBudget = Lerp(
        Lerp(few, all, built) * std::min(Lerp(1.f, kOfLights, _warned), Lerp(1.f, kBeforeBoss, _boss)), kGreat, _great);
}

void OwnLights::OnDisabled() {
    Environment::yieldingLayers = Environment::layersBehind = Environment::clearLayers = 0;
    Environment::quiet = Environment::yieldsAround = Environment::amidCrowd = Environment::paleLights = 0;
}
