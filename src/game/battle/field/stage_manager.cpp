#include "game/battle/field/stage_manager.h"

#include <cmath>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/account/lost_tries.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/damage_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/power_source.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/growth_lately.h"
#include "game/battle/player_actor.h"

// From map to map. The player's level and the lifeline have files of their own.

namespace {

constexpr int kFirstEvenRoad = 2;  // on those before, what somebody has found may show

/// Times as little as a blow does to foes of that chapter when its striker lacks levels.
float GapRate(int chapter, int level) {
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(chapter);
    const float gap = row ? row->standardPowerLevel - float(level) : 0;
    return gap > 0 ? BaseDamageAffector::AdjustAttackByStandardPowerLevel_Player(gap) : 1;
}

/// Whoever is behind a road fights a little longer there, but not as many times as it is stronger: it is blows that
/// send him home.
float NoLongerThan(float most, float hp, float gapRate) {
    constexpr float kLonger = 0.25f;
    const float times = hp * gapRate / most;
    return most > 0 && times > 1 ? most * std::pow(times, kLonger) / gapRate : hp;
}

/// Bosses last neither many times as long for whoever is behind, nor no time at all for whoever is ahead, but each
/// level and each tool is felt at them: with twice the attack he needs two thirds as long. `least` is what is left of
/// the match for whoever has outgrown them.
float HpOfBoss(float own, float match, float gapRate, float least) {
    constexpr float kFarBehind = 100;
    if (match <= 0) return own;
    const float times = own * gapRate / match;
    if (times < 1 && least == 0) return own;
    const float felt =
        times < 1 ? std::pow(times, 0.75f) : std::min(std::sqrt(times), std::pow(times * kFarBehind, 0.25f));
    return match * std::max(felt, least) / gapRate;
}

}  // namespace

void StageManager::Describe(Fields& fields) {
    fields.Add<&StageManager::gatePillarPrefab, &StageManager::bossGatePillarPrefab,
               &StageManager::challengeGatePillarPrefab>();
}

// ---- Preparing

void StageManager::InitializeStage(int chapter, int stage) {
    playChapter = chapter;
    playStage = stage;
    // Whatever the chapter has may still have to be downloaded; this map came with the program.
    if (PlayerData::instance().lobbyDownloadState) return GetStageInfo(0, 0);
    if (NextScene::instance().buildReturnScrollUsedScene)
        StageDataManager::instance().SetCachedMapData(ClientSaveData::instance().GetCachedMapData());
    GetStageInfo(chapter, stage);
}

void StageManager::GetStageInfo(int chapter, int stage) {
    StageDataManager& plan = StageDataManager::instance();
    const PlayerData& player = PlayerData::instance();
    if (!plan.CalcNextStageInfo(chapter, stage, player.highestPlayChapter, player.highestClearStage) ||
        !plan.existNextStageInfo())
        return;
    nextMapTableData = BattleInstanceManager::instance().GetCachedMapTableData(plan.reservedNextMap);
    if (nextMapTableData) PrepareNextMap(*nextMapTableData, plan.nextStageTableData->environmentSetting);
}

void StageManager::GetNextStageInfo() {
    if (playStage != GetCurrentMaxStage() && !PlayerData::instance().lobbyDownloadState)
        GetStageInfo(playChapter, NextStage());
}

void StageManager::PrepareNextMap(const MapTableData& map, const std::vector<std::string>& environmentSettingList) {
    const std::string* const addresses[] = {&map.plane, &map.ground, &map.wall, &map.spawnFlag, &map.portalFlag};
    for (int piece = 0; piece < kPieceCount; ++piece)
        _handleNextMapPrefab[std::size_t(piece)] =
            AddressableAssetLoadManager::GetAddressableGameObject(*addresses[piece]);
    _environmentSettingAddress = ChooseEnvironment(environmentSettingList);
    _handleEnvironmentSettingPrefab = {};
    if (!_environmentSettingAddress.empty())
        _handleEnvironmentSettingPrefab =
            AddressableAssetLoadManager::GetAddressableGameObject(_environmentSettingAddress);
}

/// A stage that is entered again has the light that it had.
std::string StageManager::ChooseEnvironment(const std::vector<std::string>& environmentSettingList) const {
    std::string before;
    if (_reloadInProgressGame)
        before = ClientSaveData::instance().environmentSetting();
    else if (NextScene::instance().buildReturnScrollUsedScene && !currentStageTableData)
        before = NextScene::instance().environmentSettingAddress;
    if (!before.empty() || environmentSettingList.empty()) return before;
    return environmentSettingList[std::size_t(Random::global().Below(0, int(environmentSettingList.size())))];
}

bool StageManager::IsDoneLoadAsyncNextStage() const {
    // The first map of a scene waits for the character, whose element decides about the well.
    return _handlePowerSourcePrefab.handle.IsValid() && _handlePowerSourcePrefab.IsDone() &&
           _handleEnvironmentSettingPrefab.IsDone() &&
           std::all_of(_handleNextMapPrefab.begin(), _handleNextMapPrefab.end(),
                       [](const AsyncOperationGameObjectResult& handle) { return handle.IsDone(); });
}

bool StageManager::IsFailedLoadNextStage() const {
    const auto isBroken = [](const AsyncOperationGameObjectResult& handle) {
        return handle.handle.IsValid() && handle.Failed();
    };
    return isBroken(_handlePowerSourcePrefab) || isBroken(_handleEnvironmentSettingPrefab) ||
           std::any_of(_handleNextMapPrefab.begin(), _handleNextMapPrefab.end(), isBroken);
}

void StageManager::ForgetNextMap() {
    _handleNextMapPrefab = {};
    _handleEnvironmentSettingPrefab = {};
}

void StageManager::ReloadStage(int targetStage) {
    ForgetNextMap();
    _reloadInProgressGame = true;
    playStage = targetStage - 1;
    GetNextStageInfo();
    _reloadInProgressGame = false;
}

void StageManager::ChangeChallengeMode() {
    StageDataManager::DestroyInstance();
    ForgetNextMap();
    GetStageInfo(playChapter, playStage + 1);
}

// ---- Showing

void StageManager::MoveToNextStage(bool ignorePlus) {
    StageDataManager& plan = StageDataManager::instance();
    if (!plan.existNextStageInfo()) return;
    if (!ignorePlus) playStage = NextStage();
    currentStageTableData = std::exchange(plan.nextStageTableData, nullptr);
    const MapTableData* map =
        BattleInstanceManager::instance().GetCachedMapTableData(std::exchange(plan.reservedNextMap, ""));
    if (map && !IsFailedLoadNextStage()) {
        addDropExp = map->dropExpAdd;
        if (!map->bossName.empty()) StageDataManager::MeetBoss(map->bossName);
        if (!map->bossName.empty() && IsOpenWater(playChapter)) OpenWater::MeetBoss(map->bossName, playStage);
        if (BattleManager::Exists()) BattleManager::instance().OnPreInstantiateMap();
        InstantiateMap();
    }
    GetNextStageInfo();
}

void StageManager::InstantiateMap() {
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    for (int piece = 0; piece < kPieceCount; ++piece) {
        Ref<SceneObject>& current = _currentMapObject[std::size_t(piece)];
        const Ref<SceneObject> prefab = _handleNextMapPrefab[std::size_t(piece)].Result();
        if (current) current->SetActive(false);
        // A spawn flag begins its map, so every visit needs a new one.
        current = piece == SpawnFlag ? Instantiate(prefab, Vec3(0), kNoRotation)
                                     : battle.GetCachedObject(prefab, Vec3(0), kNoRotation);
        if (piece == Plane) battle.planeCollider = current->GetInChildren<Collider>();
    }
    if (!_environmentSettingAddress.empty()) ShowEnvironment();
    if (BattleManager::Exists()) BattleManager::instance().OnLoadedMap();
}

void StageManager::ShowEnvironment() {
    if (const Ref<SceneObject> current = std::exchange(_currentEnvironmentSettingObject, nullptr))
        current->SetActive(false);
    _currentEnvironmentSettingObject =
        BattleInstanceManager::instance().GetCachedObject(_handleEnvironmentSettingPrefab.Result(), nullptr);
    _lastEnvironmentSettingAddress = _environmentSettingAddress;
    if (!CurrentScene::IsInLobby()) ClientSaveData::instance().environmentSetting = _environmentSettingAddress;
}

void StageManager::DeactiveCurrentMap() {
    for (const Ref<SceneObject>& piece : _currentMapObject)
        if (piece) piece->SetActive(false);
    if (const Ref<SceneObject> light = std::exchange(_currentEnvironmentSettingObject, nullptr))
        light->SetActive(false);
}

// ---- Questions

int StageManager::GetMaxStage(int chapter, bool chaos) {
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(chapter);
    if (!row) return 0;
    return chaos ? row->maxChaosStage : row->maxStage;
}

bool StageManager::IsOpenWater(int chapter) {
    return !BattleManager::IsNodeWar() && !ContentsManager::HasClearRoad(chapter);
}

int StageManager::RoomOf(int chapter, int stage) {
    return IsOpenWater(chapter) ? OpenWater::RoomOf(stage) : stage;
}

int StageManager::NextStage() const {
    if (IsOpenWater(playChapter)) return OpenWater::RoomAfter(playStage);
    constexpr int kAfterFirstSteps = 2;  // whoever has fallen there can walk
    if (playStage == 0 && ContentsManager::IsTutorialChapter() && LostTries::Count() > 0) return kAfterFirstSteps;
    return playStage + 1;
}

int StageManager::GetCurrentMaxStage() const {
    return GetMaxStage(playChapter, PlayerData::instance().currentChaosMode());
}

float StageManager::currentMonstrStandardHp() const {
    if (!currentStageTableData) return 0;
    const Ref<PlayerActor>& guest = BattleInstanceManager::instance().playerActor;
    if (!guest) return currentStageTableData->standardHp;
    const ActorStatus& status = *guest->actorStatus;
    const float fromHome = status.GetCachedValue(eActorStatus::Attack);
    const float known = AttackKnownAt(*currentStageTableData, fromHome, status.GetValue(eActorStatus::Attack));
    const float hp = HpFor(*currentStageTableData, guest->actorId, known, status.powerLevel);
    const bool isBossOutThere = bossStage() && IsOpenWater(playChapter);
    return FoesLast() / ShowsGrowth(*currentStageTableData, fromHome) *
           (isBossOutThere ? OpenWater::HpAsLastTime(guest->actorId, playStage, hp) : hp);
}

float StageManager::ReadyAttackAt(const StageTableData& lamp) {
    return lamp.standardAtk * TableDataManager::instance().GetGlobalConstantFloat("OpenWaterReadyAttack");
}

float StageManager::FoesLast() const {
    const Ref<PlayerActor>& guest = BattleInstanceManager::instance().playerActor;
    if (!guest || !currentStageTableData) return 1;
    const float attack = guest->actorStatus->GetCachedValue(eActorStatus::Attack);
    return FoesLastAt(*currentStageTableData, guest->actorId, attack, LampsBeyondReach());
}

float StageManager::FoesLastAt(const StageTableData& lamp, const std::string& actorId, float attack, int lampsBeyond) {
    constexpr float kGrows = 0.8f;
    constexpr float kNearer = 0.8f;  // with each lamp before the last of his best walk
    constexpr int kMostNearer = 4;   // that may have been luck
    struct Most {
        float within, next, beyond;
    };
    // Whoever is far too weak for a boss falls with half of that one's bar gone, not before a bar that stands still.
    const auto [within, next, beyond] = IsBossAt(lamp) ? Most{1.4f, 1.9f, 2.3f} : Most{1.5f, 3, 8};
    const float guest = OwnAttack(actorId, attack);
    if (!IsOpenWater(lamp.chapter) || IsLeftBehind(lamp) || guest <= 0 || OpenWater::MatchesWalker()) return 1;
    const float behind = ReadyAttackAt(lamp) / guest;  // times as strong as he is
    const float most = lampsBeyond <= 0 ? within : lampsBeyond == 1 ? next : beyond;
    const float longer = std::clamp(std::pow(behind, kGrows), 1.f, most);
    return lampsBeyond < 0 && !IsBossAt(lamp) ? longer * std::pow(kNearer, float(std::min(-lampsBeyond, kMostNearer)))
                                              : longer;
}

/// In rooms, and in fog, which is for who has just lost, what somebody has chosen on the way is all his own.
bool StageManager::MatchesSkills(const StageTableData& lamp) {
    return !lamp.chaos && IsBossAt(lamp);
}

/// Without what his kind has more of than others.
float StageManager::OwnAttack(const std::string& actorId, float attack) {
    const ActorTableData* hero = TableDataManager::instance().FindActorTableData(actorId);
    return attack / (hero ? hero->multiAtk : 1);
}

float StageManager::HpFor(const StageTableData& lamp, const std::string& actorId, float attack, int level) {
    const TableDataManager& tables = TableDataManager::instance();
    const float guest = OwnAttack(actorId, attack);
    const float gapRate = GapRate(lamp.chapter, level);
    if (IsOpenWater(lamp.chapter)) {
        const float known = IsBossAt(lamp) ? OpenWater::ShareKnown(actorId, attack)
                                           : OpenWater::ShareKnownInRoom(actorId, attack, lamp.stage);
        return HpOnOpenWater(lamp, guest * known, lamp.stage <= OpenWater::LampsOutgrown(actorId, attack)) /
               (OpenWater::MatchesWalker() ? gapRate : 1);
    }
    if (!IsBossAt(lamp)) {
        const float skills = std::pow(tables.GetGlobalConstantFloat("RoomHpGrows"), float(lamp.stage - 1));
        return NoLongerThan(tables.GetGlobalConstantFloat("LongestRoom") * skills * guest, lamp.standardHp, gapRate);
    }
    return HpOfBossAt(lamp, guest, gapRate);
}

float StageManager::HpOfBossAt(const StageTableData& lamp, float guest, float gapRate) {
    constexpr float kLeastOnRoad = 0.4f, kLeastInMiddle = 0.1f;  // the fog is walked again and again
    constexpr float kInMiddle = 0.52f;                           // of what he would have at the end of the road
    const TableDataManager& tables = TableDataManager::instance();
    const bool isInMiddle = IsBossInMiddle(lamp);
    const float leastOnRoad = isInMiddle ? kLeastInMiddle : kLeastOnRoad;
    const float least = !MatchesGuest(lamp) ? 0 : lamp.chaos ? 1 : leastOnRoad;
    // The further somebody has come, the more skills strike with him.
    const float skills = 1 + tables.GetGlobalConstantFloat("BossHpPerLamp") * float(lamp.stage);
    // Whoever has fallen on this road is known as he was then.
    const float grown = MatchesGuest(lamp) && !lamp.chaos ? GrowthSinceFall() : 1;
    const float match = tables.GetGlobalConstantFloat("BossHpForAttack") * skills * guest / grown;
    const float hp = HpOfBoss(lamp.standardHp, match, gapRate, least);
    return isInMiddle ? kInMiddle * hp * grown / FallsSooner(lamp, grown) : hp;
}

/// On Open Water a room lasts a little longer for whoever is not ready for it, but not as many times as it is stronger:
/// it is blows that send him home. A boss stands longer, but his bar always moves. Who is ready is told by how hard its
/// foes strike.
float StageManager::HpOnOpenWater(const StageTableData& lamp, float guest, bool isOutgrown) {
    constexpr float kInPassing = 0.3f;     // in blows of the guest: one fells even the large ones
    constexpr float kBossOutgrown = 0.6f;  // times as long as for others
    struct Longer {
        float grows, least, most;  // with each time that the lamp is as strong as the guest; times
    };
    const auto [grows, least, most] = IsBossAt(lamp) ? Longer{0.25f, 0.5f, 1.4f} : Longer{0.15f, 0, 4.5f};
    const float own = lamp.standardHp;
    if (IsLeftBehind(lamp) || (isOutgrown && !IsBossAt(lamp))) return std::min(own, kInPassing * guest);
    const float ready = ReadyAttackAt(lamp);
    if (guest <= 0 || ready <= 0) return own;
    if (OpenWater::MatchesWalker()) return own * guest / ready * (isOutgrown ? kBossOutgrown : 1);
    const float behind = ready / guest;  // times as strong as he is
    return behind > 1 || IsBossAt(lamp) ? own / behind * std::clamp(std::pow(behind, grows), least, most) : own;
}

/// That falls in passing, so that each walk soon brings him back to where he turned.
bool StageManager::IsLeftBehind(const StageTableData& lamp) {
    return IsOpenWater(lamp.chapter) && lamp.stage <= OpenWater::LampsInPassing();
}

bool StageManager::IsLeftBehind() const {
    return currentStageTableData && IsLeftBehind(*currentStageTableData);
}

int StageManager::LampsBeyondReach() const {
    const Ref<PlayerActor>& guest = BattleInstanceManager::instance().playerActor;
    if (!guest) return 0;
    const ActorStatus& status = *guest->actorStatus;
    const int reach = OpenWater::Reach(guest->actorId, status.GetCachedValue(eActorStatus::Attack),
                                       status.GetCachedValue(eActorStatus::MaxHp));
    return playStage - reach;
}

float StageManager::AttackFor(const StageTableData& lamp, float hp) {
    constexpr float kOfMatch = 4;  // in times his HP: of that a blow takes less than a third
    return IsOpenWater(lamp.chapter) && OpenWater::MatchesWalker() && hp > 0 ? kOfMatch * hp : lamp.standardAtk;
}

float StageManager::currentMonstrStandardAtk() const {
    if (!currentStageTableData) return 0;
    const float own = AttackFor(*currentStageTableData, OwnOfGuest(eActorStatus::MaxHp));
    if (!bossesMatchGuest()) return own;
    const float share = TableDataManager::instance().GetGlobalConstantFloat("BossAttackForHp");
    const float least = share * OwnOfGuest(eActorStatus::MaxHp);
    // Whoever lacks levels for a road is struck up to three times as hard anyway.
    const int level = least > 0 ? BattleInstanceManager::instance().playerActor->actorStatus->powerLevel : 0;
    const ChapterTableData* road = TableDataManager::instance().FindChapterTableData(playChapter);
    const float gap = road && !currentStageTableData->chaos ? road->standardPowerLevel - float(level) : 0;
    return std::max(own, gap > 0 ? least / BaseDamageAffector::AdjustAttackByStandardPowerLevel_Monster(gap) : least);
}

/// Without what his kind has more of than others.
float StageManager::OwnOfGuest(eActorStatus strength) const {
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    if (!battle.playerActor) return 0;
    const PlayerActor& guest = *battle.playerActor;
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(guest.actorId);
    const bool isAttack = strength == eActorStatus::Attack;
    const float usual = !row ? 1 : isAttack ? row->multiAtk : row->multiHp;
    const float fromHome = guest.actorStatus->GetCachedValue(strength);
    return (currentStageTableData->chaos || !isAttack ? fromHome : guest.actorStatus->GetValue(strength)) / usual;
}

float StageManager::currentBossHpPer1Line() const {
    return bossStage() ? currentMonstrStandardHp() * currentStageTableData->bossHpRatioPer1Line : 0;
}

bool StageManager::IsBossAt(const StageTableData& lamp) {
    return lamp.bossHpRatioPer1Line * lamp.standardHp != 0;
}

bool StageManager::IsBossInMiddle(const StageTableData& lamp) {
    return IsBossAt(lamp) && !lamp.chaos && lamp.chapter >= kFirstEvenRoad &&
           lamp.stage < GetMaxStage(lamp.chapter, false);
}

bool StageManager::IsEndOfRoad(const StageTableData& lamp) {
    return IsBossAt(lamp) && !lamp.chaos && lamp.chapter > kFirstEvenRoad &&
           lamp.stage == GetMaxStage(lamp.chapter, false);
}

/// As many times as he strikes harder. The boss in the middle is met first, and shows more of it.
float StageManager::FallsSooner(const StageTableData& lamp, float grown) {
    constexpr float kMostInMiddle = 2.5f;
    return IsBossInMiddle(lamp) ? std::min(grown * grown, kMostInMiddle) : grown;
}

/// The fog is walked again and again, also by those who have long outgrown its first lamps, and one lucky find makes
/// somebody stronger than the next three roads ask. So bosses there grow with who comes: each has time for what he can
/// do, and can hurt. Roads that are won stay as they were.
bool StageManager::MatchesGuest(const StageTableData& lamp) {
    const bool isNewRoad = lamp.chapter >= std::max(PlayerData::instance().highestPlayChapter, kFirstEvenRoad);
    return IsBossAt(lamp) && (lamp.chaos || isNewRoad);
}

bool StageManager::bossStage() const {
    return currentStageTableData && IsBossAt(*currentStageTableData);
}

bool StageManager::isBossInMiddle() const {
    return currentStageTableData && IsBossInMiddle(*currentStageTableData);
}

/// Each of them lasted 22 seconds, whatever had been bought before.
float StageManager::ShowsGrowth(const StageTableData& lamp, float attack) {
    constexpr float kFelt = 0.5f;
    constexpr float kMost = 1.4f;  // twice the attack, two thirds of the time: he still shows what he can do
    if (!IsBossInMiddle(lamp) || !MatchesGuest(lamp) || IsOpenWater(lamp.chapter)) return 1;
    const float sooner = std::min(std::pow(GrowthSinceVictory(attack), kFelt), kMost);
    return std::max(sooner / FallsSooner(lamp, GrowthSinceFall()), 1.f);
}

float StageManager::bossFallsSooner() const {
    const Ref<PlayerActor>& guest = BattleInstanceManager::instance().playerActor;
    if (!currentStageTableData || !guest) return 1;
    const float fromHome = guest->actorStatus->GetCachedValue(eActorStatus::Attack);
    return FallsSooner(*currentStageTableData, GrowthSinceFall()) * ShowsGrowth(*currentStageTableData, fromHome);
}

bool StageManager::bossesMatchGuest() const {
    return currentStageTableData && MatchesGuest(*currentStageTableData);
}

const MapTableData* StageManager::nextBossMapTableData() const {
    const StageDataManager& plan = StageDataManager::instance();
    for (int stage = playStage + 1; stage <= GetCurrentMaxStage(); ++stage) {
        const MapTableData* map = BattleInstanceManager::instance().GetCachedMapTableData(plan.GetCachedMap(stage));
        if (map && !map->bossName.empty()) return map;
    }
    return nullptr;
}

bool StageManager::IsBeforeBoss() const {
    return nextMapTableData && !nextMapTableData->bossName.empty();
}

std::string StageManager::GetCurrentSpawnFlagName() const {
    const Ref<SceneObject>& flag = _currentMapObject[SpawnFlag];
    return flag ? flag->name : "";
}

// ---- Well and light

void StageManager::PreparePowerSource() {
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    if (!player || player->actorId == _lastPlayerActorId) return;
    _lastPlayerActorId = player->actorId;
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(player->actorId);
    if (!row || row->powerSource == _lastPlayerPowerSource) return;
    _lastPlayerPowerSource = row->powerSource;
    _handlePowerSourcePrefab =
        AddressableAssetLoadManager::GetAddressableGameObject(PowerSource::Index2Address(row->powerSource));
}

void StageManager::OnEnableEnvironmentSetting(SceneObject& newObject) {
    if (_currentEnvironmentSettingObject && _currentEnvironmentSettingObject != &newObject)
        _currentEnvironmentSettingObjectForCanvas = newObject;
}

Ref<SceneObject> StageManager::DisableCurrentEnvironmentSetting() {
    const bool covered =
        _currentEnvironmentSettingObjectForCanvas && _currentEnvironmentSettingObjectForCanvas->activeInHierarchy();
    const Ref<SceneObject> shown =
        covered ? _currentEnvironmentSettingObjectForCanvas : _currentEnvironmentSettingObject;
    if (shown) shown->SetActive(false);
    return shown;
}
