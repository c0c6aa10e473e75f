/*
 * Keeps a running battle in Settings as text, with the key of its run behind each value, so that
 * leftovers of another run are not taken for this one. Values are written and read through the key
 * in _cachedEnterFlag, which therefore has to be set first. A run begins in OnAskForGame or
 * OnEnterGame and is deleted in OnEndGame. After a restart IsCachedInProgressGame or
 * IsCachedGameOver looks for a saved one, and OnEnterGame can carry its values over to a new key.
 */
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

template <class T>
RunValue<T>::RunValue(ClientSaveData& save, const char* key) : _save(save), _key(key) {
    // The list of keys has to exist before any RunValue member is built, so _keys must stay
    // declared ahead of them.
    save._keys.push_back(key);
}

template <class T>
T RunValue<T>::operator()() const {
    const std::string& run = _save._cachedEnterFlag;
    if (run.empty()) return T();
    if constexpr (std::is_same_v<T, std::string>) {
        return Untagged(_key, TextTag(run));
    } else {
        // A bool is stored as 0 or 1 and so is parsed as an int. The number starts at 0 for a
        // value of another run, which comes back as empty text.
        std::conditional_t<std::is_same_v<T, bool>, int, T> number = 0;
        ParseNumber(Untagged(_key, Tag(run)), number);
        return T(number);
    }
}

template <class T>
void RunValue<T>::operator=(const T& value) {
    const std::string& run = _save._cachedEnterFlag;
    if constexpr (std::is_same_v<T, std::string>)
        Settings::Set(_key, value + TextTag(run));
    else if constexpr (std::is_same_v<T, float>)
        Settings::Set(_key, NumberText(value) + Tag(run));
    else
        Settings::Set(_key, std::to_string(value) + Tag(run));
}

// The template bodies are in this file, so a RunValue of a further type needs its own line here to
// link.
template class RunValue<bool>;
template class RunValue<int>;
template class RunValue<float>;
template class RunValue<std::string>;

std::string ClientSaveData::GetCachedMapData() const {
    return _cachedEnterFlag.empty() ? "" : Untagged(kMapData, TextTag(_cachedEnterFlag));
}

std::string ClientSaveData::GetCachedEnterFlag() const {
    return Settings::GetText(kEnterFlag);
}

// Saves the whole list anew from memory. After a restart GetCachedDropItemList has to fill that
// list first, or the saved items would be replaced by the new one alone. The elite monsters below
// work the same way.
void ClientSaveData::OnAddedDropItemId(const std::string& equipId) {
    _listDropEquipId.push_back(equipId);
    _dropItemData = ToJson(_listDropEquipId).Dump();
}

void ClientSaveData::ClearDropItemList() {
    _listDropEquipId.clear();
    _dropItemData = "[]";
}

const std::vector<std::string>& ClientSaveData::GetCachedDropItemList() {
    _listDropEquipId.clear();
    const Json saved = Json::ParseOrNull(_dropItemData());
    for (const Json& equipId : saved.elements()) _listDropEquipId.push_back(equipId.ToText());
    return _listDropEquipId;
}

void ClientSaveData::OnAddedEliteMonsterIndex(int index) {
    _listEliteMonsterIndex.push_back(index);
    _eliteMonsterData = ToJson(_listEliteMonsterIndex).Dump();
}

void ClientSaveData::ClearEliteMonsterIndexList() {
    _listEliteMonsterIndex.clear();
    _eliteMonsterData = "[]";
}

const std::vector<int>& ClientSaveData::GetCachedEliteMonsterIndexList() {
    _listEliteMonsterIndex.clear();
    const Json saved = Json::ParseOrNull(_eliteMonsterData());
    for (const Json& index : saved.elements()) _listEliteMonsterIndex.push_back(index.ToInt());
    return _listEliteMonsterIndex;
}

// Writes a complete new run under a random key before the back end has answered.
std::string ClientSaveData::OnAskForGame() {
    const std::string key = RandomKey(16);
    OnEnterGame(false, key);
    Settings::Save();  // the next moment may be the last
    return key;
}

void ClientSaveData::OnEnterGame(bool inProgressEnterGame, const std::string& enterFlag) {
    // The new key must be in place before any value is assigned below, since each assignment adds
    // it. The old one is kept for finding the values of a resumed run.
    const std::string lastEnterFlag = std::exchange(_cachedEnterFlag, enterFlag);
    Settings::Set(kEnterFlag, enterFlag);
    Settings::Set(kMapData, MapDataOfRun() + TextTag(enterFlag));
    if (inProgressEnterGame) {
        ResaveEnterFlagValues(lastEnterFlag);
        _loadingInProgressGame = true;
        return;
    }
    standbySwapBattleActor = false;
    // What is not set here belongs to another run and reads as 0 or empty.
    Settings::Set(kInProgress, std::string(kPlaying));
    chapter = PlayerData::instance().selectedChapter;
    stage = 1;
    // A ratio of 0 would make IsCachedGameOver take the run for a lost one, just as stage 0 would
    // make it count as none.
    hpRatio = 1;
    ClearDropItemList();
    ClearEliteMonsterIndexList();
}

// Serves numbers and texts alike, because the tag of a text ends with that of a number. Going from
// key A to B, 5_A becomes 5_B, and x___A loses _A and becomes x___B. Values of other runs are
// passed over.
void ClientSaveData::ResaveEnterFlagValues(const std::string& lastEnterFlag) {
    for (const char* key : _keys)
        if (Settings::GetText(key).ends_with(Tag(lastEnterFlag)))
            Settings::Set(key, Untagged(key, Tag(lastEnterFlag)) + Tag(_cachedEnterFlag));
}

bool ClientSaveData::IsCachedInProgressGame() {
    // Set before the checks, because the map data and the stage can only be read through it.
    _cachedEnterFlag = Settings::GetText(kInProgress) == kPlaying ? GetCachedEnterFlag() : "";
    if (GetCachedMapData().empty() || stage() == 0) _cachedEnterFlag.clear();
    return !_cachedEnterFlag.empty();
}

bool ClientSaveData::IsCachedGameOver() {
    // On true the key stays set, so that the values can still be read for the report.
    if (IsCachedInProgressGame() && (won() || hpRatio() == 0)) return true;
    _cachedEnterFlag.clear();  // the lobby shall be built without it
    return false;
}

void ClientSaveData::ReturnToLastPowerSource() {
    const std::string actorId = lastPowerSourceActorId();
    stage = lastPowerSourceStage();
    monsterAllKill = lastPowerSourceIsWon();
    // Nothing that was won behind it and not yet chosen.
    remainLevelUpCount = 0;
    remainLevelPackCount = 0;
    remainNoHitLevelPackCount = 0;
    // Those of another stage.
    environmentSetting = "";
    stagePenalty = "";
    ClearEliteMonsterIndexList();
    won = false;  // he may have fallen after his victory
    battleActor = actorId;
    battleActorData = Json::Array({actorId}).Dump();
    hpRatio = 1;
    spRatio = 1;
    gatePillar = true;
    powerSource = true;
    closeSwap = false;
    // Together with the restored hpRatio this makes IsPulledBack false, so the same fall does not
    // pull him back again.
    returnScroll = true;
}

// From here on IsLoadingInProgressGame is false, and values may be written again.
void ClientSaveData::OnFinishLoadGame() {
    _loadingInProgressGame = false;
    inProgressGame = true;
}

void ClientSaveData::OnEndGame() {
    _cachedEnterFlag.clear();
    inProgressGame = _loadingInProgressGame = false;
    // These three are not RunValues and so are missing from _keys; they have to be deleted by
    // name.
    for (const char* key : {kInProgress, kEnterFlag, kMapData}) Settings::Delete(key);
    for (const char* key : _keys) Settings::Delete(key);
    _listDropEquipId.clear();
    _listEliteMonsterIndex.clear();
}
