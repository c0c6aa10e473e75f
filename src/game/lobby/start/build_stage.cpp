// How MainSceneBuilder builds what the player then stands in.

#include "engine/content/content.h"
#include "engine/content/read_ahead.h"
#include "engine/core/game_time.h"
#include "engine/device/foreground.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/account/event_manager.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/lobby/events/cumulative_event_data.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/start/loading_canvas.h"
#include "game/lobby/start/lobby_only.h"
#include "game/lobby/start/main_scene_builder.h"
#include "game/looks/hit_blink.h"
#include "game/nodewar/node_war_portal.h"
#include "game/run/battle_mode_processor_base.h"
#include "game/run/chaos/challenge.h"
#include "game/shop/daily_shop/daily_shop_data.h"

namespace {

constexpr float kFillSpeed = 0.3f;
constexpr float kMusicFadeSeconds = 2;
// Longest wait for the spawn flag. When it runs out, BuildStage ends before Settle.
constexpr double kLongestSpawn = 10;

/// Gauge and skill button of the one whom the player guides.
void ShowPlayer() {
    // Without a placed hero there is nothing to show.
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    if (player) player->InitializeCanvas();
}

// Passes over a load that did not succeed, so things the scene can do without may be missing.
void Place(const Load<>& load) {
    if (load.Succeeded()) Instantiate(load.result());
}

// BuildStage begins these loads and LateInitialize places them in this order. It uses the battle
// manager right after its loop.
constexpr const char* kPlacedLate[] = {"DropObjectGroup", "BattleManager"};

/// What players open on the Landing. The last ones are read first.
constexpr const char* kPages[] = {"ExperienceCanvas",      "BalanceCanvas",       "ResearchCanvas",
                                  "EquipListCanvas",       "ChapterCanvas",       "MailCanvas",
                                  "CumulativeEventCanvas", "CharacterInfoCanvas", "CharacterListCanvas",
                                  "CashShopCanvas",        "DotMainMenuCanvas"};

}  // namespace

// Keeps one handle in _loads besides the one it returns, so the load is still held when the caller
// lets go of its own.
Load<> MainSceneBuilder::Begin(const std::string& address) {
    _loads.push_back(Load(address));
    return _loads.back();
}

// Starts the loads without waiting for any of them; BuildStage awaits and places them later.
std::vector<Load<>> MainSceneBuilder::BeginLobbyThings() {
    std::vector<Load<>> things = {Begin("TreasureChest")};
    // While the opening is on standby its own portal is loaded in place of the usual one, so there
    // are never both.
    if (EventManager::instance().IsStandbyClientEvent(EventManager::OpenTimeSpace))
        things.push_back(Begin("OpenTimeSpacePortal"));
    else if (ContentsManager::IsOpen(ContentsManager::TimeSpace))
        things.push_back(Begin("TimeSpacePortal"));
    if (ContentsManager::IsOpen(ContentsManager::NodeWar)) things.push_back(Begin("NodeWarPortal"));
    // The board is left out in the tutorial chapter, while lobbyDownloadState is set and when the
    // event is disabled.
    if (!ContentsManager::IsTutorialChapter() && !PlayerData::instance().lobbyDownloadState &&
        !CumulativeEventData::instance().disableEvent)
        things.push_back(Begin("EventBoard"));
    return things;
}

// Builds in a fixed order: stage manager and hero, then the stage, then what stands on it, then
// the canvases, and Settle at the end. It stops before Settle if the stage manager, the hero or
// the lobby canvas fails to load or the spawn flag does not come in time.
Routine MainSceneBuilder::BuildStage() {
    // Read behind the loading screen, not while it goes; in a frame of its own, since its bar moves.
    for (const char* address : kPlacedLate) Begin(address);
    co_await NextFrame();

    CurrentScene& scene = CurrentScene::instance();
    // The local copy keeps its value through all the waits below, while scene.lobby is cleared by
    // OnExitLobby.
    const bool lobby = scene.lobby = !scene.buildTutorialScene && !NextScene::instance().buildReturnScrollUsedScene;
    const PlayerData& player = PlayerData::instance();
    const ClientSaveData& save = ClientSaveData::instance();
    // After a return scroll he goes on with the hero saved for that battle, who may not be the one
    // who leads now.
    const std::string actorId =
        NextScene::instance().buildReturnScrollUsedScene ? save.battleActor() : player.mainCharacterId;

    // Begun early and awaited late, so that they overlap.
    Load<> lobbyCanvas = Begin("LobbyCanvas");
    NextScene& given = NextScene::instance();
    // Who comes home from his first walk has begun long ago, and who is led somewhere is not held up by it.
    const bool withTitle = std::exchange(given.showsTitle, false) && lobby && !given.firstStep;
    // The exchange above clears showsTitle in any case, so one request shows the title at most
    // once.
    if (withTitle) _handleTitleCanvas = Load("TitleCanvas");
    Load<> stageManager = Begin("StageManager");
    Load<> character = Begin(CharacterData::GetAddressByActorId(actorId));
    LoadingCanvas::instance().SetProgressBarPoint(0.6f, kFillSpeed);
    co_await stageManager;
    co_await character;
    // Both are awaited before either is placed, so a failure of one does not leave the other
    // standing alone.
    if (stageManager.Failed() || character.Failed()) co_return;
    Place(stageManager);
    Place(character);
    LoadingCanvas::instance().SetProgressBarPoint(0.9f, kFillSpeed);
    // These start only when the stage manager and the hero are there, and load while the stage is
    // prepared.
    std::vector<Load<>> things = lobby ? BeginLobbyThings() : std::vector<Load<>>();

    if (lobby && !withTitle) {
        Routine clearing = LiftNeedlessFog();  // the road is planned next
        co_await clearing;
    }
    if (scene.buildTutorialScene)
        StageManager::instance().InitializeStage(0, 1);
    else
        StageManager::instance().InitializeStage(player.selectedChapter, lobby ? 0 : save.lastPowerSourceStage());
    // The stage has to be loaded before he is moved into it.
    co_await Until([] { return StageManager::instance().IsDoneLoadAsyncNextStage(); });
    StageManager::instance().MoveToNextStage(true);
    // Measured in unscaled time, so a slowed or halted game does not lengthen the wait.
    const double latest = Time::unscaledNow() + kLongestSpawn;
    co_await Until([&scene, latest] { return scene.waitSpawnFlag || Time::unscaledNow() > latest; });
    // The wait also ends by the clock, so the flag has to be asked again.
    if (!scene.waitSpawnFlag) co_return;

    if (lobby) {
        SoundManager::instance().PlayLobbyBgm(PlayerData::instance().selectedChapter, kMusicFadeSeconds);
        Routine gatePillar = BuildGatePillar();
        co_await gatePillar;
    } else {
        SoundManager::instance().PlayBattleBgm(actorId, kMusicFadeSeconds);
    }
    // Each of these may be missing without harm.
    for (Load<>& thing : things) {
        // Awaited one after another, but all were begun together: the whole wait is about as long
        // as the slowest load, not the sum.
        co_await thing;
        Place(thing);
    }
    // It rises when its opening is presented.
    if (NodeWarPortal::Exists() && EventManager::instance().IsWaiting(EventManager::node))
        NodeWarPortal::instance().object().SetActive(false);
    StageManager::instance().GetNextStageInfo();
    co_await lobbyCanvas;
    if (lobbyCanvas.Failed()) co_return;
    Place(lobbyCanvas);
    co_await _handleTitleCanvas;
    // True only if the title was loaded. It is set before the title is placed and before Settle
    // fills the bar.
    LoadingCanvas::instance().onlyObjectFade = _handleTitleCanvas.Succeeded();
    Place(_handleTitleCanvas);
    // Comes after the last placement, so that what was just loaded is already in use.
    Assets::UnloadUnused();
    Settle();
}

/// He comes home to clear weather, unless he has still to go on with a walk in the fog.
Routine MainSceneBuilder::LiftNeedlessFog() {
    if (!LiftsFogAtHome() || ClientSaveData::instance().IsCachedInProgressGame()) co_return;
    constexpr double kLongest = 3;
    // The callback is empty, since the outcome is read from chaosMode below. After three seconds
    // building goes on, with the fog or without it.
    PlayFabApiManager::instance().RequestPurifyChaos(0, [] {});
    co_await Until([latest = Time::unscaledNow() + kLongest] {
        return !PlayerData::instance().chaosMode || Time::unscaledNow() > latest;
    });
}

// While the chaos event is on standby its own pillar is loaded and placed. Otherwise the pillar
// comes from the object cache and its rim blinks.
Routine MainSceneBuilder::BuildGatePillar() {
    const Vec3 place = StageManager::instance().currentGatePillarSpawnPosition;
    if (EventManager::instance().IsStandbyServerEvent(EventManager::chaos)) {
        Load<> eventPillar = Begin("OpenChaosGatePillar");
        co_await eventPillar;
        // If this load fails, no pillar is placed and building still goes on.
        if (!eventPillar.Failed()) Instantiate(eventPillar.result(), place, kNoRotation);
        co_return;
    }
    const Ref<SceneObject> pillar =
        BattleInstanceManager::instance().GetCachedObject(GetCurrentGatePillarPrefab(), place, kNoRotation);
    HitRimBlink::ShowHitRimBlink(*pillar, kForward, true);
}

// The pillar of the challenge needs both the challenge mode and the completed chaos event; with
// one of them alone the usual pillar is taken.
Ref<SceneObject> MainSceneBuilder::GetCurrentGatePillarPrefab() const {
    const StageManager& stage = StageManager::instance();
    const bool challenge = PlayerData::instance().currentChallengeMode() &&
                           EventManager::instance().IsCompleteServerEvent(EventManager::chaos);
    return challenge ? stage.challengeGatePillarPrefab : stage.gatePillarPrefab;
}

/// The scene stands. Effects of the player's character are shown once, unseen and unheard, so that their first real use
/// does not stall.
void MainSceneBuilder::Settle() {
    LoadingCanvas::instance().SetProgressBarPoint(1, 0, true);
    SoundManager::instance().SetUiVolume(0);
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    // Without a hero there are no effects to prepare, but the rest still has to be done to end the
    // building.
    if (battle.playerActor)
        for (const Ref<SceneObject>& effect : battle.playerActor->cachingObjectList)
            _listCachingObject.push_back(battle.GetCachedObject(effect, Vec3(1, 0, 0), kNoRotation));
    _waitUpdateRemainCount = 2;
    CurrentScene::instance().waitCachingObject = true;
    // Cleared near the end, when everything is placed and the effects are fetched.
    CurrentScene::instance().mainSceneBuilding = false;
    Content::loadsTakeTurns = true;
}

// Does what the player need not wait for. In the lobby it ends with reading the pages ahead, and
// the fight is started later; anywhere else it goes on to start the fight and to show the hero's
// gauge.
Routine MainSceneBuilder::LateInitialize() {
    CurrentScene& scene = CurrentScene::instance();
    if (scene.lobby) {
        if (LobbyCanvas::Exists()) LobbyCanvas::instance().RefreshAlarmObject();
        PlayerData::instance().LateInitialize();
        DailyShopData::instance().LateInitialize();
        TimeSpaceData::instance().LateInitialize();
        QuestData::instance().LateInitialize();
        CumulativeEventData::instance().LateInitialize();
    }
    SoundManager::instance().LoadInApkSFXContainer();
    // The sprites are not used here: they are asked for so that the manager has dealt with them
    // before a page needs them.
    for (const ActorTableData& row : TableDataManager::instance().actorTable.dataArray)
        AddressableAssetLoadManager::GetAddressableSprite(row.portraitAddress);

    // One group after the other is awaited and placed. The count goes up after each placement, to
    // 1 and then 2, so it never runs ahead of what stands. A failure ends the routine before the
    // battle manager is used.
    for (const char* address : kPlacedLate) {
        Load<> group = Begin(address);
        co_await group;
        if (group.Failed()) co_return PlayFabApiManager::instance().HandleCommonError();
        Place(group);
        ++scene.lateInitialized;
    }
    BattleManager::instance().Initialize(std::make_unique<BattleModeProcessorBase>());
    if (scene.lobby) {
        // Held by the builder, because this routine ends on the next line.
        _pagesAhead = ReadAhead({std::begin(kPages), std::end(kPages)});
        co_return;
    }
    // Reached outside the lobby only, where no OnExitLobby will show the hero's gauge.
    if (BattleManager::Exists()) BattleManager::instance().OnSpawnFlag();
    LoadingCanvas::instance().FadeOutObject();
    ShowPlayer();
}

// Turns the lobby into the field of battle without loading a new scene. The flag is cleared before
// the things of the lobby are hidden, and the hero's gauge, which LateInitialize leaves out in the
// lobby, is shown here.
void MainSceneBuilder::OnExitLobby() {
    UIInstanceManager::instance().CloseAllScreens();
    CurrentScene::instance().lobby = false;
    LobbyOnly::HideAll();
    if (LobbyCanvas::Exists()) LobbyCanvas::instance().OnExitLobby();
    ShowPlayer();
    // If the game is not in the foreground at this moment, the fight is held at once.
    if (!Foreground::Get() && LobbyCanvas::Exists()) LobbyCanvas::instance().HoldFight();
}
