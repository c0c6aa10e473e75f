#include "game/battle/hitobject/sleeper_mark.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/account/player_data.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/player_actor.h"

void SleeperMark::Describe(Fields& fields) {
    fields.Add<&SleeperMark::help, &SleeperMark::word>();
}

void SleeperMark::OnEnabled() {
    constexpr int kLearnt = 3;  // chapters
    _waited = 0;
    help->SetActive(PlayerData::instance().highestPlayChapter < kLearnt);
}

void SleeperMark::OnUpdate() {
    constexpr float kPatience = 3;
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    const bool waits = player && player->actionController->mecanimState->IsState(eMecanimState::Idle);
    _waited = waits ? _waited + Time::delta() : 0;
    if (_waited >= kPatience) help->SetActive(true);
    if (player) LeaveHeroFree(player->transform().position());
}

/// The word stands over the sleeper, and before him while the hero is behind him.
void SleeperMark::LeaveHeroFree(const Vec3& hero) const {
    constexpr Vec3 kBefore{0, 0, -2.9f};
    constexpr float kBehind = 0.5f;
    const bool isBehind = hero.z > transform().position().z + kBehind;
    word->transform.SetLocalPosition(isBehind ? kBefore : _over);
}
