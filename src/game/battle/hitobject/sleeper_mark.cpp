#include "game/battle/hitobject/sleeper_mark.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/account/player_data.h"
#include "game/battle/action_controller.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/control_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"

void SleeperMark::Describe(Fields& fields) {
    fields.Add<&SleeperMark::help, &SleeperMark::word>();
}

void SleeperMark::OnEnabled() {
    constexpr int kLearnt = 3;  // chapters
    _waited = 0;
    help->SetActive(PlayerData::instance().highestPlayChapter < kLearnt);
}

void SleeperMark::OnUpdate() {
    constexpr float kSeen = 0.5f, kAsks = 1, kPatience = 2.5f;
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    if (!player || !player->playerAI) return;
    const Vec3 hero = player->transform().position();
    LeaveHeroFree(hero);
    const MecanimState& state = *player->actionController->mecanimState;
    const bool isBeside = player->playerAI->IsInAttackRange(Flat(transform().position() - hero));
    if (isBeside && state.IsState(eMecanimState::Idle)) _waited += Time::delta();
    if (_waited >= kAsks) help->SetActive(true);
    const bool walksOn = _waited >= kSeen && state.IsState(eMecanimState::Move);
    if (_waited >= kPatience || walksOn) WakeAll();
}

void SleeperMark::WakeAll() {
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        if (monster) MonsterSleepingAffector::EndSleep(*monster->affectorProcessor);
}

/// The word stands over the sleeper, and before him while the hero is behind him.
void SleeperMark::LeaveHeroFree(const Vec3& hero) const {
    constexpr Vec3 kBefore{0, 0, -2.9f};
    constexpr float kBehind = 0.5f;
    const bool isBehind = hero.z > transform().position().z + kBehind;
    word->transform.SetLocalPosition(isBehind ? kBefore : _over);
}
