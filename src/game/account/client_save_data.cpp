#include "game/account/client_save_data.h"

#include "data/json.h"
#include "data/number_text.h"
#include "data/random_key.h"
#include "engine/core/settings.h"
#include "game/account/character_request.h"
#include "game/account/player_data.h"

namespace {

constexpr const char* kInProgress = "inProgress";
constexpr const char* kPlaying = "play";
constexpr const char* kEnterFlag = "enterFlag";
constexpr const char* kMapData = "mapData";

/// Everything that a resumed run takes along; only the map comes from elsewhere.
constexpr const char* kValues[] = {
    "cachedChapter",
    "cachedWon",
    "cachedStage",
    "cachedEnvironment",
    "cachedMonsterKill",
    "cachedGatePillar",
    "cachedPowerSource",
    "cachedCloseSwap",
    "cachedExp",
    "cachedHp",
    "cachedSp",
    "cachedLevelUp",
    "cachedLevelPack",
    "cachedNoLevelPack",
    "cachedLevelPackData",
    "randomLevelPackData",
    "cachedBattleActorData",
    "cachedBattleActor",
    "cachedDropItemData",
    "cachedDropGold",
    "cachedDropSeal",
    "cachedStagePenalty",
    "cachedEliteMonsterData",
    "cachedClearPoint",
    "cachedRefreshStackCount",
    "cachedLastPowerSource",
    "cachedLastPowerSourceStage",
    "cachedLastPowerSourceActor",
    "cachedReturnScroll",
    "cachedQuestTempAddCount",
    "cachedAllyContinuousKillCount",
};

/// The key of the run stands behind every value; texts have two more bars before it.
std::string Tag(const std::string& enterFlag) {
    return '_' + enterFlag;
}
std::string TextTag(const std::string& enterFlag) {
    return "___" + enterFlag;
}

/// What was saved under that tag; empty when the value belongs to another run.
std::string Untagged(const std::string& key, const std::string& tag) {
    std::string text = Settings::GetText(key);
    if (!text.ends_with(tag)) return "";
    text.resize(text.size() - tag.size());
    return text;
}

}  // namespace

void ClientSaveData::SetCachedInt(const std::string& key, int value) {
    Settings::Set(key, std::to_string(value) + Tag(_cachedEnterFlag));
}

void ClientSaveData::SetCachedFloat(const std::string& key, float value) {
    Settings::Set(key, NumberText(value) + Tag(_cachedEnterFlag));
}

void ClientSaveData::SetCachedString(const std::string& key, const std::string& value) {
    Settings::Set(key, value + TextTag(_cachedEnterFlag));
}

int ClientSaveData::GetCachedInt(const std::string& key) const {
    int value = 0;
    if (!_cachedEnterFlag.empty()) ParseNumber(Untagged(key, Tag(_cachedEnterFlag)), value);
    return value;
}

float ClientSaveData::GetCachedFloat(const std::string& key) const {
    float value = 0;
    if (!_cachedEnterFlag.empty()) ParseNumber(Untagged(key, Tag(_cachedEnterFlag)), value);
    return value;
}

std::string ClientSaveData::GetCachedString(const std::string& key) const {
    return _cachedEnterFlag.empty() ? "" : Untagged(key, TextTag(_cachedEnterFlag));
}

std::string ClientSaveData::GetCachedEnterFlag() const {
    return Settings::GetText(kEnterFlag);
}

void ClientSaveData::OnAddedDropItemId(const std::string& equipId) {
    _listDropEquipId.push_back(equipId);
    OnChangedDropItemData(ToJson(_listDropEquipId).Dump());
}

void ClientSaveData::ClearDropItemList() {
    _listDropEquipId.clear();
    OnChangedDropItemData("[]");
}

const std::vector<std::string>& ClientSaveData::GetCachedDropItemList() {
    _listDropEquipId.clear();
    const Json saved = Json::ParseOrNull(GetCachedString("cachedDropItemData"));
    for (const Json& equipId : saved.elements()) _listDropEquipId.push_back(equipId.ToText());
    return _listDropEquipId;
}

void ClientSaveData::OnAddedEliteMonsterIndex(int index) {
    _listEliteMonsterIndex.push_back(index);
    OnChangedEliteMonsterData(ToJson(_listEliteMonsterIndex).Dump());
}

void ClientSaveData::ClearEliteMonsterIndexList() {
    _listEliteMonsterIndex.clear();
    OnChangedEliteMonsterData("[]");
}

const std::vector<int>& ClientSaveData::GetCachedEliteMonsterIndexList() {
    _listEliteMonsterIndex.clear();
    const Json saved = Json::ParseOrNull(GetCachedString("cachedEliteMonsterData"));
    for (const Json& index : saved.elements()) _listEliteMonsterIndex.push_back(index.ToInt());
    return _listEliteMonsterIndex;
}

std::string ClientSaveData::OnAskForGame() {
    const std::string key = RandomKey(16);
    OnEnterGame(false, key);
    Settings::Save();  // the next moment may be the last
    return key;
}

void ClientSaveData::OnEnterGame(bool inProgressEnterGame, const std::string& enterFlag) {
    const std::string lastEnterFlag = std::exchange(_cachedEnterFlag, enterFlag);
    Settings::Set(kEnterFlag, enterFlag);
    SetCachedString(kMapData, MapDataOfRun());
    if (inProgressEnterGame) {
        ResaveEnterFlagValues(lastEnterFlag);
        _loadingInProgressGame = true;
        return;
    }
    standbySwapBattleActor = false;
    // What is not set here belongs to another run and reads as 0 or empty.
    Settings::Set(kInProgress, std::string(kPlaying));
    SetCachedInt("cachedChapter", PlayerData::instance().selectedChapter);
    OnChangedStage(1);
    OnChangedHpRatio(1);
    ClearDropItemList();
    ClearEliteMonsterIndexList();
}

void ClientSaveData::ResaveEnterFlagValues(const std::string& lastEnterFlag) {
    for (const char* key : kValues)
        if (Settings::GetText(key).ends_with(Tag(lastEnterFlag)))
            Settings::Set(key, Untagged(key, Tag(lastEnterFlag)) + Tag(_cachedEnterFlag));
}

bool ClientSaveData::IsCachedInProgressGame() {
    _cachedEnterFlag = Settings::GetText(kInProgress) == kPlaying ? GetCachedEnterFlag() : "";
    if (GetCachedMapData().empty() || GetCachedStage() == 0) _cachedEnterFlag.clear();
    return !_cachedEnterFlag.empty();
}

bool ClientSaveData::IsCachedGameOver() {
    if (IsCachedInProgressGame() && (IsWon() || GetCachedHpRatio() == 0)) return true;
    _cachedEnterFlag.clear();  // the lobby shall be built without it
    return false;
}

void ClientSaveData::ReturnToLastPowerSource() {
    const std::string actorId = GetCachedLastPowerSourceActorId();
    OnChangedStage(GetCachedLastPowerSourceStage());
    OnChangedEnvironmentSetting("");  // that of another stage
    OnChangedWon(false);              // he may have fallen after his victory
    OnChangedBattleActor(actorId);
    OnChangedBattleActorData(Json::Array({actorId}).Dump());
    OnChangedHpRatio(1);
    OnChangedSpRatio(1);
    OnChangedGatePillar(true);
    OnChangedPowerSource(true);
    OnChangedCloseSwap(false);
    OnChangedReturnScroll(true);
}

void ClientSaveData::OnFinishLoadGame() {
    _loadingInProgressGame = false;
    inProgressGame = true;
}

void ClientSaveData::OnEndGame() {
    _cachedEnterFlag.clear();
    inProgressGame = _loadingInProgressGame = false;
    for (const char* key : {kInProgress, kEnterFlag, kMapData, "cachedStage", "cachedEnvironment"})
        Settings::Delete(key);
    _listDropEquipId.clear();
    _listEliteMonsterIndex.clear();
}
