/*
 * Takes the player from the lobby to the Far Flats behind a faded screen. Loading the templates
 * and asking the server start together, and the routine goes on only when the answer and the
 * templates are there. A refused or failed request fades back into the lobby; a failed load after
 * an accepted request cancels the entry. Otherwise the lobby is put away, the battle gets its new
 * processor and the ground is built before the screen clears. The routine holds the portal by a
 * reference and tests it after waiting.
 */
#include "engine/core/scene.h"
#include "game/account/play_fab_api_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/fade_canvas.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/option_manager.h"
#include "game/basics/scene_news.h"
#include "game/basics/sound/sound_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/nodewar/node_war_ground.h"
#include "game/nodewar/node_war_portal.h"
#include "game/nodewar/node_war_processor.h"
#include "game/run/gate_pillar.h"
#include "game/run/lens_dirt.h"

// From the lobby to the Far Flats, in the same scene.

Routine NodeWarPortal::MoveProcess(Ref<NodeWarPortal> self) {
    // A second touch during a running entry ends here, as does one while the gate pillar is busy
    // with its own.
    if (self->processing || (GatePillar::IsShown() && GatePillar::instance().processing())) co_return;
    self->processing = true;
    // Both are only begun here, so the 0.7 seconds of effects below already count towards loading
    // and answer.
    self->LoadTemplates();
    self->PrepareNodeWar();
    ShowLensDirt(true);
    co_await Seconds(0.5f);
    FadeCanvas::instance().FadeOut(0.2f);
    co_await Seconds(0.2f);
    // There is no time limit here: the wait ends with an answer, or when the portal itself is
    // gone. The reference is tested first, because the answer is read through it.
    co_await Until([self] { return !self || self->_answer != eAnswer::Waiting; });
    if (!self) co_return;
    ShowLensDirt(false);
    if (self->_answer != eAnswer::Accepted) {
        self->StayInLobby();
        co_await Seconds(0.2f);
        // Until here another touch is ignored; from now on the player can try again.
        if (self) self->processing = false;
        co_return;
    }
    // The scene must have finished its own late setup too, because the next steps take its lobby
    // apart.
    co_await Until([self] { return CurrentScene::instance().IsDoneLateInitialized() && (!self || self->IsLoaded()); });
    if (!self) co_return;
    if (self->IsLoadFailed()) {
        // The server has already counted the player as entered, so that is taken back before the
        // error is reported.
        PlayFabApiManager::instance().RequestCancelNodeWar();
        PlayFabApiManager::instance().HandleCommonError();
        co_return;
    }
    LeaveLobby();
    self->BuildGround();
    // Silences what the effect below may play while it is shown behind the fade. The volume from
    // the options returns once the effect is hidden.
    SoundManager::instance().SetUiVolume(0);
    self->object().SetActive(false);
    co_await NextFrame();

    // Shown once behind the white, so that it does not stall later.
    const Ref<SceneObject> effect = BattleInstanceManager::instance().GetCachedObject(
        NodeWarGround::instance().invincibleBuffEffectPrefab,
        BattleInstanceManager::instance().playerActor->transform().position(), kNoRotation);
    co_await NextFrame();
    co_await NextFrame();
    effect->SetActive(false);
    SoundManager::instance().SetUiVolume(OptionManager::instance().systemVolume());
    FadeCanvas::instance().FadeIn(1.8f);
    if (self) self->processing = false;
}

// ---- What it needs

void NodeWarPortal::LoadTemplates() {
    const auto load = [](AsyncOperationGameObjectResult& result, const std::string& address) {
        // A template that has arrived is kept, so a new attempt after a refusal uses the same
        // plane and light although new addresses are drawn. One without a result is requested
        // again.
        if (!result.Result()) result = AddressableAssetLoadManager::GetAddressableGameObject(address);
    };
    load(_nodeWarGroundPrefab, "NodeWarGround");
    load(_randomNodeWarPlanePrefab, NodeWarGround::GetRandomPlaneAddress());
    load(_randomNodeWarEnvPrefab, NodeWarGround::GetRandomEnvAddress());
}

bool NodeWarPortal::IsLoaded() const {
    return _nodeWarGroundPrefab.IsDone() && _randomNodeWarPlanePrefab.IsDone() && _randomNodeWarEnvPrefab.IsDone();
}

// Means something only once IsLoaded holds: a load still under way has no result either and would
// look failed.
bool NodeWarPortal::IsLoadFailed() const {
    return !_nodeWarGroundPrefab.Result() || !_randomNodeWarPlanePrefab.Result() || !_randomNodeWarEnvPrefab.Result();
}

void NodeWarPortal::PrepareNodeWar() {
    // Reset before the request, or the answer of an earlier attempt would end the wait at once.
    _answer = eAnswer::Waiting;
    PlayFabApiManager::instance().RequestEnterNodeWar(
        Bind([this](bool serverFailure) { _answer = serverFailure ? eAnswer::Refused : eAnswer::Accepted; }),
        Bind([this] { _answer = eAnswer::Failed; }));
}

// ---- There or not

/// What failed on the way has been reported already.
void NodeWarPortal::StayInLobby() {
    FadeCanvas::instance().FadeIn(0.4f);
    if (_answer == eAnswer::Refused) ShowToast("GameUI_NodeWarDone");
}

void NodeWarPortal::LeaveLobby() {
    if (GatePillar::IsShown()) GatePillar::instance().object().SetActive(false);
    SceneNews::lobbyLeft();
    // The processor has to be in place before the battle is started on the next line.
    BattleManager::instance().Initialize(std::make_unique<NodeWarProcessor>());
    BattleManager::instance().OnStartBattle();
    StageManager::instance().DeactiveCurrentMap();
}

void NodeWarPortal::BuildGround() {
    // Creates the instance that the next line asks for; the order cannot be swapped.
    Instantiate(_nodeWarGroundPrefab.Result(), Vec3(0), kNoRotation);
    NodeWarGround::instance().InitializeGround(_randomNodeWarPlanePrefab.Result(), _randomNodeWarEnvPrefab.Result());
}
