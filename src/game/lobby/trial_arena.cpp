/*
 * Takes the player out of the lobby to the place of the last boss and starts the trial of a hero
 * there. Show looks up the actor and runs Enter, which loads the pieces named by FindPieces, waits
 * for the scene, fades out, has Build exchange the map, begins the trial and fades in again. The
 * pieces are known by their position in the list, so FindPieces and Build must agree on the order.
 */
#include "game/lobby/trial_arena.h"

#include <algorithm>
#include <vector>

#include "data/actor_rows.h"
#include "data/stage_rows.h"
#include "engine/core/scene.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/account/player_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/fade_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/lobby/hero_trial_canvas.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/recruit_canvas.h"
#include "game/lobby/start/main_scene_builder.h"
#include "game/run/gate_pillar.h"
#include "game/run/spawn_flag.h"

namespace {

constexpr float kFade = 0.2f;

/// Of the light of the road's last lamp, and of what stands there.
std::vector<std::string> FindPieces() {
    const int chapter = PlayerData::instance().selectedChapter;
    const bool isFog = PlayerData::instance().currentChaosMode();
    const MapTableData* map = StageDataManager::instance().FindLastBoss();
    const StageTableData* lamp =
        TableDataManager::instance().FindStageTableData(chapter, StageManager::GetMaxStage(chapter, isFog), isFog);
    // An empty list tells Enter to give up. The settings are tested for being empty before their
    // first entry is read below.
    if (!map || !lamp || lamp->environmentSetting.empty()) return {};
    // Build takes them by index: 0 the flag, 1 the environment, 2 the plane, 3 the ground and 4
    // the wall.
    return {map->spawnFlag, lamp->environmentSetting[0], map->plane, map->ground, map->wall};
}

/// Who would wait there stays away; the flag only says where one stands after a victory.
void Build(const std::vector<Ref<SceneObject>>& pieces) {
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    if (GatePillar::IsShown()) GatePillar::instance().object().SetActive(false);
    MainSceneBuilder::instance().OnExitLobby();
    LobbyCanvas::instance().object().SetActive(false);  // no walk has begun
    StageManager::instance().DeactiveCurrentMap();
    battle.GetCachedObject(pieces[1], nullptr);
    // The plane is kept out of the loop below because battle needs the collider found in this very
    // copy.
    battle.planeCollider = battle.GetCachedObject(pieces[2], Vec3(0), kNoRotation)->GetInChildren<Collider>();
    for (const std::size_t piece : {3, 4}) battle.GetCachedObject(pieces[piece], Vec3(0), kNoRotation);
    // The flag is read from the loaded object itself; unlike the other four pieces it is not
    // passed to GetCachedObject.
    const Ref<SceneObject>& place = pieces[0]->Need<SpawnFlag>().playerClearSpawnTransform;
    battle.playerActor->transform().SetPosition(place->transform.position());
    CustomFollowCamera::instance().immediatelyUpdate = true;
}

/// What cannot be loaded is left out: he can be tried out from his page, too.
Routine Enter(const ActorTableData* actor) {
    std::vector<AsyncOperationGameObjectResult> loads;
    for (const std::string& piece : FindPieces())
        loads.push_back(AddressableAssetLoadManager::GetAddressableGameObject(piece));
    // The loads were started together above, so the time spent waiting for one serves the others
    // too.
    for (const AsyncOperationGameObjectResult& load : loads) co_await load;
    // The empty list needs its own test, since any_of finds nothing in it. One failed piece out of
    // five ends the visit while the lobby is still untouched.
    if (loads.empty() || std::ranges::any_of(loads, &AsyncOperationGameObjectResult::Failed)) co_return;
    co_await Until([] { return CurrentScene::instance().IsDoneLateInitialized(); });
    // Comes after the loading, so the screen does not stay dark for its length; the 0.2 seconds
    // waited next let the fade end before Build changes the map.
    FadeCanvas::instance().FadeOut(kFade);
    co_await Seconds(kFade);
    std::vector<Ref<SceneObject>> pieces;
    pieces.reserve(loads.size());
    for (const AsyncOperationGameObjectResult& load : loads) pieces.push_back(load.Result());
    Build(pieces);
    // The callback holds a copy of the id and so does not depend on the actor pointer when it is
    // called later.
    HeroTrialCanvas::Begin(*actor, [id = actor->actorId] { RecruitCanvas::Introduce(id); });
    FadeCanvas::instance().FadeIn(2 * kFade);
}

}  // namespace

void TrialArena::Show(const std::string& actorId) {
    const ActorTableData* actor = TableDataManager::instance().FindActorTableData(actorId);
    if (actor && HeroTrialCanvas::IsFor(*actor)) Scheduler::Run(Enter(actor));
}
