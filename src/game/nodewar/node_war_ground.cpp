/*
 * Provides the floor of the Far Flats and the prefabs that are used on it. The plane and the light
 * are drawn at random from the levels open to the player, before the ground exists. Once built,
 * the floor is a grid of three by three pieces that moves in whole chunks with the player, so that
 * it seems endless. The middle piece comes at once and the others over the next frames. The
 * updates also put away a monster made in advance and show the opening message after a short
 * delay.
 */
#include "game/nodewar/node_war_ground.h"

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/remaining_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/lobby_exp_gauge.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/player_actor.h"

namespace {

// Open are the cleared levels and the one after: with 4 cleared, level 5 is open and 6 is not.
bool IsOpen(const NodeWarTableData& row) {
    return row.level <= PlayerData::instance().nodeWarClearLevel + 1;
}

std::string DrawOne(const std::vector<std::string>& addresses) {
    // An empty list gives an empty address instead of a draw from nothing.
    return addresses.empty() ? "" : addresses[std::size_t(Random::global().Below(0, int(addresses.size())))];
}

Ref<SceneObject> FindByName(const std::vector<Ref<SceneObject>>& prefabs, const std::string& name) {
    const auto found = std::find_if(prefabs.begin(), prefabs.end(),
                                    [&](const Ref<SceneObject>& prefab) { return prefab->name == name; });
    return found == prefabs.end() ? Ref<SceneObject>() : *found;
}

}  // namespace

void NodeWarGround::Describe(Fields& fields) {
    using N = NodeWarGround;
    fields.Add<&N::planeSize, &N::monsterPrefabList, &N::trapPrefabList, &N::soulPrefab, &N::soulGetEffectPrefab,
               &N::healOrbPrefab, &N::healOrbGetEffectPrefab, &N::spHealOrbPrefab, &N::spHealOrbGetEffectPrefab,
               &N::boostOrbPrefab, &N::boostOrbGetEffectPrefab, &N::invincibleOrbPrefab,
               &N::invincibleOrbGetEffectPrefab, &N::invincibleBuffEffectPrefab, &N::nodeWarExitPortalPrefab,
               &N::nodeWarEndPortalEffectPrefab, &N::nodeWarEndSafeAreaPrefab>();
}

// ---- Templates

std::string NodeWarGround::GetRandomPlaneAddress() {
    std::vector<std::string> addresses;
    for (const NodeWarTableData& row : TableDataManager::instance().nodeWarTable.dataArray)
        if (IsOpen(row)) addresses.insert(addresses.end(), row.addPlane.begin(), row.addPlane.end());
    return DrawOne(addresses);
}

/// Of the highest level that has a light of its own.
std::string NodeWarGround::GetRandomEnvAddress() {
    const auto rows = TableDataManager::instance().nodeWarTable.dataArray;
    // Searches from the end, so the highest level is found first only as long as the table is
    // sorted by rising level.
    const auto found = std::find_if(rows.rbegin(), rows.rend(), [](const NodeWarTableData& row) {
        return IsOpen(row) && !row.environmentSetting.empty();
    });
    return found == rows.rend() ? "" : DrawOne(found->environmentSetting);
}

Ref<SceneObject> NodeWarGround::GetMonsterPrefab(const std::string& monsterId) const {
    const Ref<SceneObject> prefab = FindByName(monsterPrefabList, monsterId);
    // The empty reference is returned after the message, so the caller has to test it.
    if (!prefab) Log::Error("Not found NodeWar Monster Prefab. monsterId = {}", monsterId);
    return prefab;
}

Ref<SceneObject> NodeWarGround::GetTrapPrefab(const std::string& trapName) const {
    const Ref<SceneObject> prefab = FindByName(trapPrefabList, trapName);
    if (!prefab) Log::Error("Not found NodeWar Trap Prefab. trapName = {}", trapName);
    return prefab;
}

// ---- The floor

void NodeWarGround::InitializeGround(const Ref<SceneObject>& planePrefab,
                                     const Ref<SceneObject>& environmentSettingObject) {
    // Kept for the pieces that follow, and needed by PlacePiece below.
    _planePrefab = planePrefab;
    BattleInstanceManager::instance().GetCachedObject(environmentSettingObject, nullptr);
    // The middle piece cannot wait for the updates, as the player stands on it from the start.
    _listCurrentPlaneCollider[kMiddle] = PlacePiece(Vec3(0));
}

Ref<Collider> NodeWarGround::PlacePiece(const Vec3& place) const {
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    const Ref<SceneObject> piece = battle.GetCachedObject(_planePrefab, place, kNoRotation);
    // The battle gets the collider too, so its list of pieces holds every piece placed here.
    return battle.planePieces.emplace_back(piece->GetInChildren<Collider>());
}

Vec3 NodeWarGround::PlaceOf(std::size_t piece) const {
    // Counts the pieces row by row around the current chunk. Piece 4 is the middle, with 4 % 3 - 1
    // = 0 and 4 / 3 - 1 = 0; piece 5 lies one chunk further in x, piece 7 one further in z.
    return Vec3(_lastChunkX + int(piece % 3) - 1, 0, _lastChunkZ + int(piece / 3) - 1) * float(planeSize);
}

/// The others follow one by one, so that no frame takes long.
void NodeWarGround::UpdateLateInitialize() {
    // After a piece was placed, one update is left out, so at most every second frame has to
    // create one.
    if (std::exchange(_skipFrame, false)) return;
    for (std::size_t i = 0; i < _listCurrentPlaneCollider.size(); ++i) {
        if (_listCurrentPlaneCollider[i]) continue;
        _listCurrentPlaneCollider[i] = PlacePiece(PlaceOf(i));
        _skipFrame = true;
        return;
    }
}

int NodeWarGround::ChunkOf(float coordinate) const {
    // Half a size is added because chunk 0 has its middle at the origin. With a size of 10, 4
    // gives 0.9 and chunk 0, while 6 gives 1.1 and chunk 1.
    const float size = float(planeSize), chunk = (coordinate + size / 2) / size;
    // The cast cuts towards zero, so negative values are moved down by one first: at a size of 10,
    // -6 gives -0.1, then -1.1, and chunk -1. Without this, chunk 0 would reach too far to the
    // left.
    return int(chunk < 0 ? chunk - 1 : chunk);
}

void NodeWarGround::UpdateSeamlessGround() {
    const Vec3 player = BattleInstanceManager::instance().playerActor->transform().position();
    const int chunkX = ChunkOf(player.x), chunkZ = ChunkOf(player.z);
    // As long as the player stays in his chunk, nothing has to be moved.
    if (chunkX == _lastChunkX && chunkZ == _lastChunkZ) return;
    _lastChunkX = chunkX;
    _lastChunkZ = chunkZ;
    // The pieces come from the same prefab, so a shift by whole chunks leaves the same floor under
    // the player. Pieces still missing are skipped; UpdateLateInitialize places them by the new
    // chunk.
    for (std::size_t i = 0; i < _listCurrentPlaneCollider.size(); ++i)
        if (_listCurrentPlaneCollider[i]) _listCurrentPlaneCollider[i]->transform().SetPosition(PlaceOf(i));
}

// ---- The opening

void NodeWarGround::OnStart() {
    _levelUpEffectDelayTime = 0.1f;
    if (monsterPrefabList.empty()) return;
    // One of the first monsters is made before the fight, where nobody looks.
    _firstCachingMonsterActor = BattleInstanceManager::instance()
                                    .GetCachedObject(monsterPrefabList.front(), {100, 0, 100}, kNoRotation)
                                    ->Get<MonsterActor>();
    // Without its AI the monster does not act while it waits out there.
    _firstCachingMonsterActor->monsterAI->SetEnabled(false);
    _waitUpdateRemainCount = 2;
}

void NodeWarGround::OnUpdate() {
    UpdateLateInitialize();
    UpdateSeamlessGround();
    UpdateMonsterCaching();
    UpdateLevelUp();
}

void NodeWarGround::UpdateMonsterCaching() {
    // Counts two updates down: the first leaves 1 and returns, the second reaches 0 and goes on,
    // and from then on the first test ends the call.
    if (_waitUpdateRemainCount == 0 || --_waitUpdateRemainCount > 0 || !_firstCachingMonsterActor) return;
    // Switched on again before the monster goes back to the cache, or whoever fetches it next
    // would get one that does not act.
    _firstCachingMonsterActor->monsterAI->SetEnabled(true);
    _firstCachingMonsterActor->DisableForNodeWar();
    _firstCachingMonsterActor->object().SetActive(false);
    _firstCachingMonsterActor = nullptr;
}

void NodeWarGround::UpdateLevelUp() {
    // The delay set in OnStart has to pass first; then the effect, hung on the player, the gauge
    // and the message appear together.
    if (!IsDue(_levelUpEffectDelayTime)) return;
    const PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    BattleInstanceManager::instance().GetCachedObject(BattleManager::instance().playerLevelUpEffectPrefab,
                                                      player.transform().position(), kNoRotation, &player.object());
    LobbyExpGauge::instance().RefreshExpPercent(1, 8);
    LobbyExpGauge::instance().RefreshLevelText(StageManager::GetMaxStageLevel());
    BattleToastCanvas::instance().ShowToast(GetString("GameUI_NodeWarInitialMind"), 2.5f);
}
