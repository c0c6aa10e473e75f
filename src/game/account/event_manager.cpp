/*
 * Collects what has opened for the player and hands it out one piece at a time. The back end's
 * report and the events of a run fill three queues: server events, client events for the lobby,
 * and introductions for the way out of a result. OnExitBattleResult plays the first introduction
 * and moves the rest to the lobby queue. OnLobby takes server events first, as FindStandby picks
 * them, and turns to client events when none is left to show. The hour of the last news, a bit for
 * each server event that had its turn, and the client events still due are kept in OwnRecords, so
 * they outlast the program.
 */
#include "game/account/event_manager.h"

#include <algorithm>
#include <iterator>

#include "data/json.h"
#include "data/utc_time.h"
#include "game/account/account_news.h"
#include "game/account/contents_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/mail_data.h"
#include "game/account/newest_road.h"
#include "game/account/own_records.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/research_condition.h"
#include "game/account/server_time.h"
#include "game/account/unseen_heroes.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/table_data_manager.h"

namespace {

struct Opening {
    const char* name;
    // Three rows share Reconstruct: reaching that chapter queues all three, while a search by
    // content stops at the first, `reconstruct`.
    OpenContents::eOpenContentsByChapter content;
};

/// In the order of `eServerEvent`.
constexpr Opening kOpenings[] = {
    {"chaos", OpenContents::Chaos},
    {"node", OpenContents::NodeWar},
    {"research", OpenContents::Research},
    {"balance", OpenContents::Balance},
    {"reconstruct", OpenContents::Reconstruct},
    {"powers", OpenContents::EquipOption},
    {"bigChest", OpenContents::SecondDailyBox},
    {"lifelines", OpenContents::Reconstruct},
    {"crowns", OpenContents::Reconstruct},
};
constexpr int kDue = 1;
constexpr int kSeen = 2;

constexpr const char* kHourOfNews = "_HourOfNews";
constexpr const char* kNewsGiven = "_NewsGiven";
constexpr const char* kDueAtHome = "_DueAtHome";  // one for each kind of client event
constexpr int kHoursApart = 12;                   // so that midnight does not cut an evening in two

// Whole hours, the remainder is dropped. News noted late in hour 100 therefore lets the next one
// in at the start of hour 112, after little more than eleven hours.
int HourNow() {
    return int(ServerTime::UtcNow() / (kDay / 24));
}

bool IsTimeForNews() {
    return HourNow() - OwnRecords::Get(kHourOfNews) >= kHoursApart;
}

/// Its turn has come already, and the program has ended since: he may not have opened its page yet.
bool HadItsTurn(EventManager::eServerEvent event) {
    // The shift binds tighter than the `&`: with research as 2, a mask of 4 gives 4 >> 2 & 1,
    // which is 1.
    return OwnRecords::Get(kNewsGiven) >> event & 1;
}

/// Until something has had its turn on another one.
bool IsFirstEvening() {
    // OnNews without a bit in kNewsGiven brings this about, as the first chapter does. It ends
    // with the first bit that OnLobby sets, or after kHoursApart.
    return !IsTimeForNews() && OwnRecords::Get(kNewsGiven) == 0;
}

/// What comes next waits for another evening.
void OnNews() {
    OwnRecords::Set(kHourOfNews, HourNow());
}

// The number of the event is part of the stored key, so a new order of eClientEvent would give
// records already on the device another meaning.
std::string KeyOf(EventManager::eClientEvent event) {
    return kDueAtHome + std::to_string(event);
}

}  // namespace

void EventManager::OnRecvServerEvent(const std::string& json) {
    _queServerEventInfo.clear();
    _listCompleteServerEvent.clear();
    const Json states = Json::ParseOrNull(json);
    for (const auto& [name, state] : states.members()) {
        const Opening* known = std::ranges::find(kOpenings, name, &Opening::name);
        // Names without a row in kOpenings and states that are no integers are passed over, and
        // the others still count.
        if (known == std::end(kOpenings) || !state.IsInteger()) continue;
        const auto event = eServerEvent(known - kOpenings);
        if (state.ToInt() == kSeen) _listCompleteServerEvent.push_back(event);
        if (state.ToInt() == kDue) PushServerEvent(event);
    }
    // A report that arrives while client events are queued must not add them a second time from
    // their records.
    if (_queClientEventInfo.empty()) RecallClientEvents();
}

/// The program may have ended before he came home.
void EventManager::RecallClientEvents() {
    // Zero means that nothing is due, so a value pushed must not be zero. After a restart the
    // events come in the order of this list, not in the order they were pushed. GainNewCharacter
    // has no such record.
    for (const eClientEvent event : {OpenTimeSpace, ClearMaxChapter, NewChapter, SeaLit})
        if (const int value = OwnRecords::Get(KeyOf(event))) _queClientEventInfo.push_back({event, "", value});
}

void EventManager::ForgetAccount() {
    reservedOpenResearchEvent = reservedOpenEquipOptionEvent = false;
    reservedOpenBalanceEvent = reservedOpenReconstructEvent = false;
    // The recall in OnRecvServerEvent runs only when this queue is empty, so it has to be emptied
    // before the next account reports.
    _queClientEventInfo.clear();
    _queClientEventInfoForBattleResult.clear();
}

void EventManager::PushServerEvent(eServerEvent serverEvent) {
    // Only the queue is searched, not the completed events. A caller that can come again after
    // completion has to check that itself.
    if (std::find(_queServerEventInfo.begin(), _queServerEventInfo.end(), serverEvent) == _queServerEventInfo.end())
        _queServerEventInfo.push_back(serverEvent);
}

/// Who has walked past the Landing hears only of his newest chapter there, and that behind what keeps him.
void EventManager::PushClientEvent(eClientEvent clientEvent, int iValue) {
    // One event of each kind at most, as there is one record for each: chapter 4 still unseen when
    // chapter 5 opens leaves only 5, at the end of the queue.
    std::erase_if(_queClientEventInfo, [=](const ClientEventInfo& event) { return event.eventType == clientEvent; });
    _queClientEventInfo.push_back({clientEvent, "", iValue});
    OwnRecords::Set(KeyOf(clientEvent), iValue);
}

/// Who comes with a chapter is shown when the player leaves the result, or there.
void EventManager::GainCharacter(const ActorTableData& actor, const std::string& serverCharacterId) {
    PlayerData& player = PlayerData::instance();
    // Taken before anybody is added, so the newcomer is not counted. Once it is set, others who
    // join leave it as it is.
    if (player.companyOnLeaving == 0) player.companyOnLeaving = player.listCharacterData.size();  // his first walk
    // He may be in the list already, after a login or from RecallCompany. Then only the
    // introduction below is still to be queued.
    if (!player.ContainsActor(actor.actorId)) {
        player.AddNewCharacter(actor.actorId, serverCharacterId, HighestHeroLevel(), false);
        player.GetCharacterData(actor.actorId)->OnJoined();
    }
    if (!UnseenHeroes::IsIntroduced(actor)) return;
    UnseenHeroes::Add(actor.actorId);
    _queClientEventInfoForBattleResult.push_back({GainNewCharacter, actor.actorId});
    AddressableAssetLoadManager::GetAddressableGameObject(actor.prefabAddress);
    for (const std::string& foe : actor.trialFoes) AddressableAssetLoadManager::GetAddressableGameObject(foe);
}

// Calling it again while an introduction is queued adds none. Once that has been played nothing
// here holds it back, so the caller has to know that it is still owed.
void EventManager::RecallCompany(int chapter) {
    const ActorTableData* actor = TableDataManager::instance().FindActorJoiningAt(chapter);
    if (actor && !HasCompany()) GainCharacter(*actor, "");
}

void EventManager::OnEventPlayHighestStage(int chapter, int prevStage, int stage) {
    if (ContentsManager::IsPlayable(ContentsManager::TimeSpace, chapter, prevStage, stage))
        PushClientEvent(OpenTimeSpace);
}

void EventManager::OnEventClearHighestChapter(int chapter, const std::string& newCharacterId) {
    PlayerData& player = PlayerData::instance();
    if (const ActorTableData* actor = TableDataManager::instance().FindActorJoiningAt(chapter))
        GainCharacter(*actor, newCharacterId);
    if (chapter == 1) {
        // Starts the wait without setting a bit in kNewsGiven, which is what makes IsFirstEvening
        // true.
        OnNews();  // all is
        AccountNews::tutorialCleared();
    }
    if (chapter == ContentsManager::SecondDailyBox && player.sharedDailyBoxOpened) ++player.secondDailyBoxFillCount;
    // The value of a content is compared with the chapter itself. Chaos is left out, because
    // OnEventPlayHighestChapter queues it.
    for (const Opening& opening : kOpenings)
        if (opening.content == chapter && opening.content != ContentsManager::Chaos)
            PushServerEvent(eServerEvent(&opening - kOpenings));
    if (chapter >= ContentsManager::Chapter) MailData::instance().RefreshMailListImmediate();  // each brings a letter
    // Pushed ahead of NewChapter, so that it is played first.
    if (!ContentsManager::HasClearRoad(chapter)) PushClientEvent(ClearMaxChapter);
    PushClientEvent(NewChapter, chapter);
}

void EventManager::OnEventPlayHighestChapter(int) {
    // OnLobby takes the fog out of the queue before it is completed. Until CompleteServerEvent has
    // been called for it, the next call here queues it again.
    if (ContentsManager::IsOpen(ContentsManager::Chaos) && !IsCompleteServerEvent(chaos)) PushServerEvent(chaos);
}

void EventManager::OnEventLampsLit(int chapter, const std::string& newCharacterIds) {
    // Several may join at once. The loop goes on until FindWhoWaits finds nobody or somebody the
    // reply does not name, so it relies on GainCharacter making the one just added no longer wait.
    const Json joined = Json::ParseOrNull(newCharacterIds);
    // After a login they may be aboard before the report of the walk is answered.
    for (const ActorTableData* actor = nullptr;
         (actor = PlayerData::instance().FindWhoWaits(chapter)) && joined.Has(actor->actorId);)
        GainCharacter(*actor, joined[actor->actorId].ToText());
}

/// Nobody is told of what he can do nothing with yet.
bool EventManager::IsUseful(eServerEvent serverEvent) const {
    // An event that is refused here stays in the queue and is judged anew at the next visit to the
    // lobby.
    const PlayerData& player = PlayerData::instance();
    switch (serverEvent) {
        case chaos: {  // whoever can buy the level that lifts it does that instead
            const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
            // Outside chaos mode the level needed is 0, and the fog is not told. If 12 is needed,
            // a leader who can reach 10 hears of it, one who can reach 12 does not.
            const int needed = player.currentChaosMode() ? LevelForChallenge() : 0;
            return needed > 0 && leader && LevelsInReach::Of(*leader).last < needed;
        }
        case research:
            // Once it had its turn it stays useful even if the condition no longer holds, so that
            // a restart cannot lose the announcement. The same goes for balance.
            return player.researchLevel == 0 && (HadItsTurn(research) || CheckResearch(1, true));
        case balance:
            return HadItsTurn(balance) || (player.balancePp > 0 && IsPracticeMissing());
        case bigChest:
            return !player.sharedDailyBoxOpened && player.IsChestBig() &&
                   player.sealCount >= TableDataManager::instance().GetGlobalConstantInt("SealMaxCount");
        default:
            return true;
    }
}

/// The fog waits for nobody's turn and takes none: as long as he is not told of it, it lifts, and he falls again.
std::optional<EventManager::eServerEvent> EventManager::FindStandby() const {
    if (IsWaiting(chaos) && !IsFirstEvening() && IsUseful(chaos)) return chaos;
    const bool isTime = IsTimeForNews();
    // After a restart the back end still reports as due what was never completed. Such an event
    // passes without a new wait, as its turn was already counted.
    for (const eServerEvent event : _queServerEventInfo)
        if (event != chaos && (isTime || HadItsTurn(event)) && IsUseful(event)) return event;
    return {};
}

bool EventManager::IsWaiting(eServerEvent serverEvent) const {
    if (serverEvent == research && PlayerData::instance().researchLevel > 0) return false;  // he has read in it
    return std::ranges::find(_queServerEventInfo, serverEvent) != _queServerEventInfo.end();
}

bool EventManager::IsWaiting(OpenContents::eOpenContentsByChapter content) const {
    const Opening* opening = std::ranges::find(kOpenings, content, &Opening::content);
    // A content without a row never waits, and Reconstruct answers for `reconstruct` alone, not
    // for lifelines or crowns.
    return opening != std::end(kOpenings) && IsWaiting(eServerEvent(opening - kOpenings));
}

bool EventManager::IsNamed(eServerEvent lifelinesOrCrowns) const {
    // Before its chapter it is not in the queue either, so the absence alone would not do.
    return ContentsManager::IsOpen(kOpenings[lifelinesOrCrowns].content) && !IsWaiting(lifelinesOrCrowns);
}

bool EventManager::IsStandbyClientEvent(eClientEvent clientEvent) const {
    return !_queClientEventInfo.empty() && _queClientEventInfo.front().eventType == clientEvent;
}

bool EventManager::IsKeepsakeToBePresented() const {
    // Looks through the whole queue, while IsStandbyClientEvent asks only for the front.
    return std::ranges::any_of(_queClientEventInfo, [](const auto& event) {
        return event.eventType == NewChapter || event.eventType == SeaLit;
    });
}

bool EventManager::IsCompleteServerEvent(eServerEvent serverEvent) const {
    return std::find(_listCompleteServerEvent.begin(), _listCompleteServerEvent.end(), serverEvent) !=
           _listCompleteServerEvent.end();
}

bool EventManager::KnowsFog() const {
    const PlayerData& player = PlayerData::instance();
    return (player.chaosModeOpened && IsCompleteServerEvent(chaos)) ||
           !ContentsManager::HasClearRoad(player.highestPlayChapter);
}

void EventManager::CompleteServerEvent(eServerEvent serverEvent) {
    if (!IsCompleteServerEvent(serverEvent)) _listCompleteServerEvent.push_back(serverEvent);
    // The whole state is sent each time, so events that are queued or reserved are saved along
    // with this one.
    PlayFabApiManager::instance().RequestPushServerEvent(CreateServerEventJson(), {});
}

std::string EventManager::CreateServerEventJson() const {
    Json states = Json::Object();
    const auto add = [&](eServerEvent event) {
        // Seen wins over due: a flag may still be set for an event that is complete.
        if (!IsCompleteServerEvent(event)) states[kOpenings[event].name] = kDue;
    };
    for (const eServerEvent event : _queServerEventInfo) add(event);
    // Their own screens announce them, and the player may not have opened these before the program ends.
    if (reservedOpenResearchEvent) add(research);
    if (reservedOpenBalanceEvent) add(balance);
    if (reservedOpenReconstructEvent) add(reconstruct);
    if (reservedOpenEquipOptionEvent) add(powers);
    for (const eServerEvent event : _listCompleteServerEvent) states[kOpenings[event].name] = kSeen;
    return states.Dump();
}

// ---- Presented

void EventManager::OnLobby() {
    const std::optional<eServerEvent> event = FindStandby();
    if (!event) return OnCompleteLobbyEvent();
    // Taken out before it is presented, so it no longer counts as waiting or standing by. For the
    // four with a screen of their own the flag below remembers it.
    std::erase(_queServerEventInfo, *event);
    if (*event != chaos && !HadItsTurn(*event)) {
        OnNews();
        // Adds one bit and keeps the others: node, as 1, turns a mask of 4 into 4 | 2, which is 6.
        OwnRecords::Set(kNewsGiven, OwnRecords::Get(kNewsGiven) | 1 << *event);
    }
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
        case powers:
            reservedOpenEquipOptionEvent = true;
            break;
        case bigChest:
            return AccountNews::secondDailyBoxOpened();
        case lifelines:
        case crowns:  // the next well or choice tells of them
            // Completed at once, since nothing is presented here. From then on IsNamed can be
            // true.
            CompleteServerEvent(*event);
            break;
    }
    // Nothing was shown, so the next one is looked for. This ends because each pass takes one
    // event out of the queue. If OnNews was just called, only the fog or events that had their
    // turn can still follow.
    OnLobby();
}

void EventManager::OnCompleteLobbyEvent() {
    // Plays a single event. The others wait until whoever presented it calls again.
    if (!_queClientEventInfo.empty()) PlayClientEvent(_queClientEventInfo);
}

/// One is introduced on the way home, the others there: each of them leads to the Landing.
bool EventManager::OnExitBattleResult() {
    if (_queClientEventInfoForBattleResult.empty()) return false;
    PlayClientEvent(_queClientEventInfoForBattleResult);
    std::ranges::move(_queClientEventInfoForBattleResult, std::back_inserter(_queClientEventInfo));
    // The moved elements are still in the queue, and HasCompany would go on being true.
    _queClientEventInfoForBattleResult.clear();
    return true;
}

void EventManager::PlayClientEvent(std::deque<ClientEventInfo>& queue) {
    // A copy, because pop_front destroys the element.
    const ClientEventInfo event = queue.front();
    queue.pop_front();
    // Cleared before it is presented, so a restart during the presentation does not bring it back.
    if (event.eventType != GainNewCharacter) OwnRecords::Set(KeyOf(event.eventType), 0);
    switch (event.eventType) {
        case GainNewCharacter:
            return AccountNews::characterGained(event.sValue);
        case NewChapter:
            return AccountNews::chapterOpened(event.iValue);
        case OpenTimeSpace:
            // The next server event has to wait its hours after this one too, though no bit is set
            // for it.
            OnNews();
            return AccountNews::timeSpaceOpened();
        case ClearMaxChapter:
            return AccountNews::allChaptersCleared();
        case SeaLit:
            return AccountNews::seaLit();
    }
}
