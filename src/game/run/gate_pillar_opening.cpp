#include "engine/core/scene.h"
#include "game/account/character_data.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/delayed_loading_canvas.h"
#include "game/basics/dialogs/fade_canvas.h"
#include "game/basics/scene_news.h"
#include "game/basics/sound/sound_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/player_actor.h"
#include "game/run/energy_gauge_canvas.h"
#include "game/run/gate_pillar.h"
#include "game/run/lens_dirt.h"

// How the post opens.

namespace {

/// Seconds from the blow to its light, then until the picture fades, and how long that takes; then until the next place
/// is seen as a whole. `covers` is how thick the mist is in between: one always sees a little through it. The Landing
/// goes down in the dusk: its lights would lie over the first foes.
struct Opening {
    float strikes, shines, fades, arrives, covers;
};
constexpr Opening kFromLanding{0.2f, 0.5f, 0.2f, 0.4f, 0.9f};
/// The next room has been ready for long, and nothing is to be decided.
constexpr Opening kOnRoad{0, 0.15f, 0.15f, 0.25f, 0.8f};

}  // namespace

void GatePillar::SetOut() {
    if (Exists() && instance().CheckNextMap()) instance().Open(false);
}

void GatePillar::EnterInProgressGame() {
    Open(true);
}

void GatePillar::Open(bool inProgressGame) {
    if (_processing) return;
    _processing = true;
    Scheduler::Run(NextMapProcess(this, inProgressGame));
}

Routine GatePillar::NextMapProcess(Ref<GatePillar> self, bool inProgressGame) {
    const bool lobby = CurrentScene::IsInLobby();
    const Opening opening = lobby ? kFromLanding : kOnRoad;
    if (lobby) self->SendEnterGame(inProgressGame);
    co_await Seconds(opening.strikes);
    if (!self) co_return;
    self->changeEffectParticleRootObject->SetActive(true);
    SoundManager::instance().PlaySFX("GatePillar");
    ShowLensDirt(true);
    co_await Seconds(opening.shines);
    FadeCanvas::instance().FadeOut(opening.fades, opening.covers, lobby);
    if (!lobby) FadeCanvas::instance().DrawInLight();
    co_await Seconds(opening.fades);
    if (lobby) {
        Routine enterGame = EnterGame(self, inProgressGame);
        co_await enterGame;
    }
    if (!self || !self->_processing) co_return;
    co_await Until([] { return StageManager::instance().IsDoneLoadAsyncNextStage(); });
    if (!self) co_return;
    if (StageManager::instance().IsFailedLoadNextStage()) {
        PlayFabApiManager::instance().HandleCommonError();
        co_return;
    }
    ShowLensDirt(false);
    // What was said in a room stays there. On the Landing it was about the walk that begins.
    if (!lobby && BattleToastCanvas::Exists()) BattleToastCanvas::instance().object().SetActive(false);
    StageManager::instance().MoveToNextStage();
    self->_processing = false;
    self->object().SetActive(false);
    FadeCanvas::instance().FadeIn(opening.arrives);
}

/// From the lobby into the run; `_processing` has ended when the back end does not let the player in.
Routine GatePillar::EnterGame(Ref<GatePillar> self, bool inProgressGame) {
    co_await Until([self] { return !self || self->_enterGameAnswer != eAnswer::Waiting; });
    if (!self) co_return;
    if (self->_enterGameAnswer == eAnswer::Refused || self->_enterGameAnswer == eAnswer::Failed) {
        self->ResetFlag();
        self->changeEffectParticleRootObject->SetActive(false);
        ShowLensDirt(false);
        FadeCanvas::instance().FadeIn(0.4f);
        self->OnRefused(inProgressGame);
        co_await Seconds(0.2f);
        if (self) self->_processing = false;
        co_return;
    }
    ClientSaveData& save = ClientSaveData::instance();
    if (save.standbySwapBattleActor) {
        auto character = AddressableAssetLoadManager::GetAddressableGameObject(
            CharacterData::GetAddressByActorId(save.battleActor()));
        co_await character;
        if (character.Failed()) {
            PlayFabApiManager::instance().HandleCommonError();
            if (self) self->_processing = false;
            co_return;
        }
        ClientSaveData::instance().ChangeBattleActor();
        co_await NextFrame();
    }
    co_await Until([] { return CurrentScene::instance().IsDoneLateInitialized(); });
    LeaveLobby();
}

void GatePillar::LeaveLobby() {
    if (!PlayerData::instance().clientOnly) Scheduler::Run(CurrencyData::DelayedSyncEnergyRechargeTime(5));
    SceneNews::lobbyLeft();
    BattleManager::instance().OnStartBattle();
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    battle.AddBattlePlayer(battle.playerActor->actorId);
    SoundManager::instance().PlayBattleBgm(battle.playerActor->actorId, 2);
}

// ---- The back end

void GatePillar::SendEnterGame(bool inProgressGame) {
    _enterGameAnswer = eAnswer::None;
    if (PlayerData::instance().clientOnly) return;
    if (!inProgressGame && !ContentsManager::IsTutorialChapter()) {
        CurrencyData::instance().UseEnergy(RequiredEnergy());
        if (EnergyGaugeCanvas::Exists()) EnergyGaugeCanvas::instance().RefreshEnergy();
    }
    _enterGameAnswer = eAnswer::Waiting;
    const auto answer = [this, inProgressGame](eAnswer what) {
        if (inProgressGame) DelayedLoadingCanvas::Show(false);
        _enterGameAnswer = what;
    };
    PlayFabApiManager::instance().RequestEnterGame(
        inProgressGame, inProgressGame ? ClientSaveData::instance().GetCachedEnterFlag() : "",
        Bind([answer](bool serverFailure) { answer(serverFailure ? eAnswer::Refused : eAnswer::Accepted); }),
        Bind([answer] { answer(eAnswer::Failed); }));
}

void GatePillar::OnRefused(bool inProgressGame) {
    if (inProgressGame) {
        // The stage and its maps are those of the saved run already. After a new login it is offered again.
        if (_enterGameAnswer == eAnswer::Failed) return PlayFabApiManager::instance().HandleCommonError();
        Scene::Load();
    } else if (_enterGameAnswer == eAnswer::Refused) {
        ShowRefillEnergyCanvas();
        PlayFabApiManager::instance().RequestSyncEnergyRechargeTime();  // it counts otherwise than the device
    } else if (!ContentsManager::IsTutorialChapter()) {
        CurrencyData::instance().OnRecvRefillEnergy(RequiredEnergy());
    }
}
