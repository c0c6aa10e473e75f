/*
 * Sets up a map when its flag starts. OnStart places the monsters unless the save says they are
 * all dead, then the player, then hands the places of the pillar, the well and the scroll to
 * StageManager. Only after that does it tell BattleManager and, while a scene is being built, the
 * scene that waits for it, so both find everything in place.
 */
#include "game/run/spawn_flag.h"

#include "engine/core/scene_object.h"
#include "game/account/client_save_data.h"
#include "game/basics/current_scene.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/drop_in.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"

void SpawnInfo::Describe(Fields& fields) {
    fields.Add<&SpawnInfo::prefab, &SpawnInfo::localPosition, &SpawnInfo::localRotation, &SpawnInfo::localScale>();
}

void SpawnFlag::Describe(Fields& fields) {
    fields.Add<&SpawnFlag::playerStartSpawnTransform, &SpawnFlag::playerClearSpawnTransform,
               &SpawnFlag::gatePillarSpawnTransform>();
    // These two may be absent from a map, which is why ReportPlaces tests them before use; the
    // three above are used without a test.
    fields.AddOptional<&SpawnFlag::powerSourceSpawnTransform, &SpawnFlag::returnScrollSpawnTransform>();
    fields("_listSpawnInfo", &SpawnFlag::_listSpawnInfo);
}

void SpawnFlag::OnStart() {
    if (!ClientSaveData::instance().monsterAllKill()) SpawnObjects();  // else the run was left after the fight
    SpawnPlayer();
    ReportPlaces();
    if (BattleManager::Exists()) BattleManager::instance().OnSpawnFlag();
    if (CurrentScene::IsBuilding()) CurrentScene::instance().waitSpawnFlag = true;
}

void SpawnFlag::SpawnObjects() {
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    battle.OnPreInitializeMonster();
    for (const SpawnInfo& info : _listSpawnInfo)
        battle.GetCachedObject(info.prefab, info.localPosition, Euler(info.localRotation), &object())
            ->transform.SetLocalScale(info.localScale);
}

void SpawnFlag::SpawnPlayer() {
    const ClientSaveData& save = ClientSaveData::instance();
    // Either flag puts the player at the cleared place, but only monsterAllKill keeps the monsters
    // away in OnStart.
    const bool isClear = save.monsterAllKill() || save.gatePillar();
    const Vec3 place = (isClear ? playerClearSpawnTransform : playerStartSpawnTransform)->transform.position();
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    const bool isBuilding = CurrentScene::IsBuilding();
    if (!isBuilding && BattleManager::Exists())
        battle.GetCachedObject(BattleManager::instance().playerSpawnEffectPrefab, place, kNoRotation);
    if (battle.playerActor) {
        Transform& player = battle.playerActor->transform();
        player.SetPosition(place);
        if (!isBuilding && !isClear) {
            // The pillar's height is swapped for the player's own, so he turns without tilting:
            // with the pillar at (4, 3, 10) and the player at height 1 he looks at (4, 1, 10).
            player.LookAt(Flat(gatePillarSpawnTransform->transform.position()) + kUp * place.y);
            RunIn(*battle.playerActor);
        }
    }
    // The player has just jumped to a new place, and the camera should be there at once.
    if (CustomFollowCamera::Exists()) CustomFollowCamera::instance().immediatelyUpdate = true;
}

void SpawnFlag::ReportPlaces() {
    StageManager& stage = StageManager::instance();
    stage.currentGatePillarSpawnPosition = gatePillarSpawnTransform->transform.position();
    // Written on each map, so a map without a well clears what the last one left. The position is
    // only refreshed when this is true and means nothing otherwise.
    stage.spawnPowerSourcePrefab = powerSourceSpawnTransform && powerSourceSpawnTransform->activeInHierarchy();
    if (stage.spawnPowerSourcePrefab)
        stage.currentPowerSourceSpawnPosition = powerSourceSpawnTransform->transform.position();
    if (returnScrollSpawnTransform)
        stage.currentReturnScrollSpawnPosition = returnScrollSpawnTransform->transform.position();
}
