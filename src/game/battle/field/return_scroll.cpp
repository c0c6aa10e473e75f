/*
 * Remembers the well where a line was tied and brings a fallen player back to it.
 * SaveReturnScrollPoint keeps stage and actor in fields and in the save, and
 * SetReturnScrollForInProgressGame reads them back when a run is resumed.
 * ReturnLastPowerSourcePoint turns the save back, marks the line as used and starts
 * NextMapProcess, which shows the pull and then loads the scene anew.
 */
#include "engine/core/game_time.h"
#include "engine/core/scene.h"
#include "engine/core/scene_object.h"
#include "game/account/character_data.h"
#include "game/account/client_save_data.h"
#include "game/account/currency_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/fade_canvas.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/hitobject/range_indicator.h"
#include "game/battle/player_actor.h"
#include "game/looks/unscaled_time_effect.h"

// The place to which a lifeline pulls a fallen player back.

namespace {

constexpr float kPulls = 3.4f;  // seconds

/// Out of the picture, ever faster.
Routine PullUp(Ref<PlayerActor> player) {
    constexpr float kHangs = 0.9f, kHeight = 16;
    const Vec3 place = player->transform().position();
    if (RangeIndicator::Exists()) RangeIndicator::instance().object().SetActive(false);
    // The player is tested in each round, as the actor may go while the routine waits for a frame.
    for (float time = 0; player && time < kPulls; time += Time::unscaledDelta()) {
        // Zero for the first 0.9 seconds, then up to 1. At 2.15 seconds way is 0.5, its cube 0.125
        // and the height 2 of 16.
        const float way = Clamp01((time - kHangs) / (kPulls - kHangs));
        player->transform().SetPosition(place + kUp * (kHeight * way * way * way));
        co_await NextFrame();
    }
}

}  // namespace

bool StageManager::IsUsableReturnScroll() const {
    return CurrencyData::instance().returnScroll > 0 && !returnScrollUsed;
}

void StageManager::SaveReturnScrollPoint() {
    ClientSaveData& save = ClientSaveData::instance();
    _lastPowerSourceSaved = true;
    _lastPowerSourceStage = playStage;
    // The actor standing here now, which need not be the one who falls, since the player can swap
    // characters later.
    _lastPowerSourceActorId = BattleInstanceManager::instance().playerActor->actorId;
    save.lastPowerSourceSaved = true;
    save.lastPowerSourceStage = _lastPowerSourceStage;
    save.lastPowerSourceActorId = _lastPowerSourceActorId;
    save.lastPowerSourceIsWon = save.monsterAllKill();
    NextScene::instance().environmentSettingAddress = _lastEnvironmentSettingAddress;
}

void StageManager::SetReturnScrollForInProgressGame() {
    const ClientSaveData& save = ClientSaveData::instance();
    _lastPowerSourceSaved = save.lastPowerSourceSaved();
    _lastPowerSourceStage = save.lastPowerSourceStage();
    _lastPowerSourceActorId = save.lastPowerSourceActorId();
    returnScrollUsed = save.returnScroll();
}

/// So that nothing has to be loaded while the player lies there.
void StageManager::PrepareReturnScroll() {
    _returnScrollEffectPrefab = AddressableAssetLoadManager::GetAddressableGameObject("ReturnScrollEffect");
    // Whoever tied the line may not have been built in this scene, for instance after a restart,
    // and is then loaded ahead.
    if (!BattleInstanceManager::instance().GetCachedPlayerActor(_lastPowerSourceActorId))
        AddressableAssetLoadManager::GetAddressableGameObject(
            CharacterData::GetAddressByActorId(_lastPowerSourceActorId));
}

void StageManager::ReturnLastPowerSourcePoint() {
    ClientSaveData::instance().ReturnToLastPowerSource();
    // Set along with the save before the first wait, so a second fall in this run finds
    // IsUsableReturnScroll false.
    returnScrollUsed = true;
    Run(NextMapProcess(this));
}

// In real time: the fight stands still.
Routine StageManager::NextMapProcess(Ref<StageManager> self) {
    co_await self->_returnScrollEffectPrefab;
    const Ref<PlayerActor> player = BattleInstanceManager::instance().playerActor;
    // Without effect or player just the spectacle is left out; the wait and the loading below
    // still happen, so the return does not depend on them.
    if (!self->_returnScrollEffectPrefab.Failed() && player) {
        SceneObject& effect = *BattleInstanceManager::instance().GetCachedObject(
            self->_returnScrollEffectPrefab.Result(), player->transform().position(), kNoRotation);
        UnscaledTimeEffect::Unscaled(effect);
        self->Run(PullUp(player));
    }
    co_await RealSeconds(kPulls);
    FadeCanvas::instance().FadeOut(0.2f, 1, false, true);
    FadeCanvas::instance().LightLantern();  // the next scene has one too: nothing is ever empty
    co_await RealSeconds(0.3f);
    Time::SetScale(1);
    // Has to stand before the loading: PowerSource reads it when enabled and then counts the well
    // as used.
    NextScene::instance().buildReturnScrollUsedScene = true;
    Scene::Load();
}
