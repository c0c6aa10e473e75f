#include "game/account/event_manager.h"

#include <algorithm>
#include <array>

#include "data/json.h"
#include "game/account/account_news.h"
#include "game/account/contents_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/mail_data.h"
#include "game/account/newest_road.h"
#include "game/account/own_records.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/table_data_manager.h"

namespace {

constexpr std::array<const char*, 5> kServerEventNames{"chaos", "node", "research", "balance", "reconstruct"};
constexpr int kDue = 1;
constexpr int kSeen = 2;

constexpr const char* kWalksSinceNews = "_WalksSinceNews";
constexpr int kWalksApart = 2;

bool IsTimeForNews() {
    return OwnRecords::Get(kWalksSinceNews, kWalksApart) >= kWalksApart;
}

void OnNews() {
    OwnRecords::Set(kWalksSinceNews, 0);
}

}  // namespace

void EventManager::OnRecvServerEvent(const std::string& json) {
    _queServerEventInfo.clear();
    _listCompleteServerEvent.clear();
    const Json states = Json::ParseOrNull(json);
    for (const auto& [name, state] : states.members()) {
        const auto known = std::find(kServerEventNames.begin(), kServerEventNames.end(), name);
        if (known == kServerEventNames.end() || !state.IsInteger()) continue;
        const auto event = eServerEvent(known - kServerEventNames.begin());
        if (state.ToInt() == kSeen) _listCompleteServerEvent.push_back(event);
        if (state.ToInt() == kDue) PushServerEvent(event);
    }
}

void EventManager::ForgetAccount() {
    reservedOpenResearchEvent = reservedOpenEquipOptionEvent = false;
    reservedOpenBalanceEvent = reservedOpenReconstructEvent = false;
    _queClientEventInfo.clear();
    _queClientEventInfoForBattleResult.clear();
}

void EventManager::PushServerEvent(eServerEvent serverEvent) {
    if (std::find(_queServerEventInfo.begin(), _queServerEventInfo.end(), serverEvent) == _queServerEventInfo.end())
        _queServerEventInfo.push_back(serverEvent);
}

void EventManager::PushClientEvent(eClientEvent clientEvent, const std::string& sValue, int iValue) {
    _queClientEventInfo.push_back({clientEvent, sValue, iValue});
}

/// Who comes with a chapter is shown when the player leaves the result.
void EventManager::GainCharacter(const ActorTableData& actor, const std::string& serverCharacterId) {
    PlayerData& player = PlayerData::instance();
    if (!player.ContainsActor(actor.actorId)) {
        player.AddNewCharacter(actor.actorId, serverCharacterId, std::min(actor.joinsAtLevel, HighestHeroLevel()),
                               false);
        player.GetCharacterData(actor.actorId)->OnJoined();
    }
    if (actor.LeadsWhenJoining()) player.mainCharacterId = actor.actorId;
    _queClientEventInfoForBattleResult.push_back({GainNewCharacter, actor.actorId});
    AddressableAssetLoadManager::GetAddressableGameObject(actor.prefabAddress);
}

void EventManager::OnEventPlayHighestStage(int chapter, int prevStage, int stage) {
    if (ContentsManager::IsPlayable(ContentsManager::TimeSpace, chapter, prevStage, stage))
        PushClientEvent(OpenTimeSpace);
}

void EventManager::OnEventClearHighestChapter(int chapter, const std::string& newCharacterId) {
    PlayerData& player = PlayerData::instance();
    if (const ActorTableData* actor = TableDataManager::instance().FindActorJoiningAt(chapter))
        GainCharacter(*actor, newCharacterId);
    switch (chapter) {
        case 1:
            AccountNews::tutorialCleared();
            break;
        case ContentsManager::Research:
            PushServerEvent(research);
            break;
        case ContentsManager::NodeWar:
            PushServerEvent(node);
            break;
        case ContentsManager::EquipOption:
            reservedOpenEquipOptionEvent = true;
            break;
        case ContentsManager::Balance:
            PushServerEvent(balance);
            break;
        case ContentsManager::SecondDailyBox:
            if (player.sharedDailyBoxOpened) ++player.secondDailyBoxFillCount;  // today's counts as the first
            PushClientEvent(OpenSecondDailyBox);
            break;
        case ContentsManager::Reconstruct:
            PushServerEvent(reconstruct);
            break;
    }
    if (chapter >= ContentsManager::Chapter) MailData::instance().RefreshMailListImmediate();  // each brings a letter
    if (!ContentsManager::HasClearRoad(chapter)) PushClientEvent(ClearMaxChapter);
    PushClientEvent(NewChapter, "", chapter);
}

void EventManager::OnEventPlayHighestChapter(int) {
    if (ContentsManager::IsOpen(ContentsManager::Chaos) && !IsCompleteServerEvent(chaos)) PushServerEvent(chaos);
}

void EventManager::OnEventLampsLit(int chapter, int lamps, const std::string& newCharacterId) {
    const PlayerData& player = PlayerData::instance();
    // After a login he may be aboard before the report of the walk is answered.
    const bool isAboard = std::ranges::any_of(player.listCharacterData, [&](const CharacterDataPtr& hero) {
        return hero->serverCharacterId == newCharacterId;
    });
    if (newCharacterId.empty() || isAboard) return;
    if (const ActorTableData* actor = player.FindWhoWaits(chapter, lamps)) GainCharacter(*actor, newCharacterId);
}

void EventManager::OnWalked() {
    OwnRecords::Set(kWalksSinceNews, OwnRecords::Get(kWalksSinceNews, kWalksApart) + 1);
}

/// The Far Flats and the fog are told of on the Landing, all others on their own screens. The fog has to concern him:
/// whoever can buy the level that lifts it does that instead.
std::optional<EventManager::eServerEvent> EventManager::FindStandby() const {
    const bool isTime = IsTimeForNews();
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    const int needed = player.currentChaosMode() ? LevelForChallenge() : 0;
    const bool isFogAhead = needed > 0 && leader && LevelsInReach::Of(*leader).last < needed;
    for (const eServerEvent event : _queServerEventInfo)
        if ((event != node && event != chaos) || (isTime && (event == node || isFogAhead))) return event;
    return {};
}

bool EventManager::IsWaiting(eServerEvent serverEvent) const {
    return std::ranges::find(_queServerEventInfo, serverEvent) != _queServerEventInfo.end();
}

bool EventManager::MayCall(eServerEvent serverEvent) const {
    return IsCompleteServerEvent(serverEvent) || IsTimeForNews();
}

bool EventManager::IsStandbyClientEvent(eClientEvent clientEvent) const {
    return !_queClientEventInfo.empty() && _queClientEventInfo.front().eventType == clientEvent;
}

bool EventManager::IsChapterToBePresented() const {
    return std::ranges::any_of(_queClientEventInfo, [](const auto& event) { return event.eventType == NewChapter; });
}

bool EventManager::IsCompleteServerEvent(eServerEvent serverEvent) const {
    return std::find(_listCompleteServerEvent.begin(), _listCompleteServerEvent.end(), serverEvent) !=
           _listCompleteServerEvent.end();
}

bool EventManager::KnowsFog() const {
    return PlayerData::instance().chaosModeOpened && IsCompleteServerEvent(chaos);
}

void EventManager::CompleteServerEvent(eServerEvent serverEvent) {
    if (!IsCompleteServerEvent(serverEvent)) _listCompleteServerEvent.push_back(serverEvent);
    OnNews();
    PlayFabApiManager::instance().RequestPushServerEvent(CreateServerEventJson(), {});
}

std::string EventManager::CreateServerEventJson() const {
    Json states = Json::Object();
    const auto add = [&](eServerEvent event) {
        if (!IsCompleteServerEvent(event)) states[kServerEventNames[event]] = kDue;
    };
    for (const eServerEvent event : _queServerEventInfo) add(event);
    // Their own screens announce them, and the player may not have opened these before the program ends.
    if (reservedOpenResearchEvent) add(research);
    if (reservedOpenBalanceEvent) add(balance);
    if (reservedOpenReconstructEvent) add(reconstruct);
    for (const eServerEvent event : _listCompleteServerEvent) states[kServerEventNames[event]] = kSeen;
    return states.Dump();
}

// ---- Presented

void EventManager::OnLobby() {
    const std::optional<eServerEvent> event = FindStandby();
    if (!event) return OnCompleteLobbyEvent();
    std::erase(_queServerEventInfo, *event);
    switch (*event) {
        case chaos:
            return AccountNews::chaosOpened();
        case node:
            return AccountNews::nodeWarOpened();
        case research:
            reservedOpenResearchEvent = true;
            break;
        case balance:
            reservedOpenBalanceEvent = true;
            break;
        case reconstruct:
            reservedOpenReconstructEvent = true;
            break;
    }
    OnLobby();
}

void EventManager::OnCompleteLobbyEvent() {
    if (!_queClientEventInfo.empty()) PlayClientEvent(_queClientEventInfo);
}

bool EventManager::OnExitBattleResult() {
    if (_queClientEventInfoForBattleResult.empty()) return false;
    PlayClientEvent(_queClientEventInfoForBattleResult);
    return true;
}

void EventManager::PlayClientEvent(std::deque<ClientEventInfo>& queue) {
    const ClientEventInfo event = queue.front();
    queue.pop_front();
    switch (event.eventType) {
        case GainNewCharacter:
            return AccountNews::characterGained(event.sValue);
        case NewChapter:
            return AccountNews::chapterOpened(event.iValue);
        case OpenTimeSpace:
            OnNews();
            return AccountNews::timeSpaceOpened();
        case ClearMaxChapter:
            return AccountNews::allChaptersCleared();
        case OpenSecondDailyBox:
            OnNews();
            return AccountNews::secondDailyBoxOpened();
    }
}
