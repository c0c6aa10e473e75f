/*
 * Answers questions about the account's heroes, chapters and packs, and takes in what the server
 * grants. Heroes live in one list, searched by actor id, while gold and level are worked out
 * afresh from the tables and the player's progress. New heroes enter the list through
 * AddNewCharacter, and AccountNews carries the changes to whoever listens. ResetData readies a
 * restart but leaves the hero list as it is.
 */
#include "game/account/player_data.h"

#include <algorithm>

#include "data/chapter_gold.h"
#include "game/account/account_news.h"
#include "game/account/contents_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/open_water.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/server_time.h"
#include "game/account/unseen_heroes.h"
#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"

// Gives null for a hero the account does not have, so callers check before use.
CharacterDataPtr PlayerData::GetCharacterData(const std::string& actorId) const {
    for (const CharacterDataPtr& character : listCharacterData)
        if (character->actorId == actorId) return character;
    return nullptr;
}

bool PlayerData::ContainsActorByGrade(int grade) const {
    for (const CharacterDataPtr& character : listCharacterData) {
        // A hero without a row in the table is passed over and matches no grade.
        const ActorTableData* row = TableDataManager::instance().FindActorTableData(character->actorId);
        if (row && row->grade == grade) return true;
    }
    return false;
}

const ActorTableData* PlayerData::FindWhoWaits(int chapter, int lampsLit) const {
    // The table lookup learns through this predicate whom the account already has.
    return TableDataManager::instance().FindActorAtLamps(chapter, lampsLit,
                                                         [this](const std::string& id) { return ContainsActor(id); });
}

bool PlayerData::currentChallengeMode() const {
    // With 5 as the highest chapter, selecting 5 can be a challenge and selecting 4 cannot. Chaos
    // must be open but not switched on.
    return selectedChapter >= highestPlayChapter && ContentsManager::IsOpen(ContentsManager::Chaos) && !chaosMode;
}

int PlayerData::GoldOfToday(int gold) const {
    return GoldAtChapter(TableDataManager::instance(), gold, highestPlayChapter);
}

int PlayerData::GoldOfPack(int gold) const {
    // The leading colons reach the free function; the member of the same name would hide it.
    return ::GoldOfPack(TableDataManager::instance(), gold, highestPlayChapter, HighestHeroLevel());
}

bool PlayerData::HasOutgrown(int chapter, int powerLevel) const {
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(chapter);
    // Both comparisons are strict: with a suggested maximum of 40, level 40 has not outgrown the
    // chapter and 41 has. The highest chapter itself is not outgrown at any level.
    return row && chapter < highestPlayChapter && powerLevel > row->suggestedMaxPowerLevel;
}

int PlayerData::LevelToWin(int chapter) const {
    // A chapter without a clear road is measured by its goal lamp instead of its table row. A
    // missing row gives 0.
    if (!ContentsManager::HasClearRoad(chapter)) return OpenWater::LevelToWin(OpenWater::GoalLamp());
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(chapter);
    return row ? row->fairPowerLevel : 0;
}

int PlayerData::LevelToGrowTo(int chapter) const {
    const CharacterDataPtr leader = GetCharacterData(mainCharacterId);
    const int level = LevelToWin(chapter);
    // Zero means that there is nothing to grow to, or no leader. A leader at 30 facing 35 gets 35;
    // at 35 the answer is 0.
    return leader && leader->powerLevel < level ? level : 0;
}

bool PlayerData::IsPurchasedLevelPackage(int level) const {
    return std::find(listLevelPackage.begin(), listLevelPackage.end(), level) != listLevelPackage.end();
}

bool PlayerData::IsWaitingRefreshDailyInfo() const {
    // True while an answer is awaited or once the reset time is reached. The time counts only
    // after it has been initialized. Calls bound to the day are turned away meanwhile.
    return _waitServerResponseForUnfixedResetTime ||
           (unfixedResetInitialized && ServerTime::UtcNow() >= unfixedResetTime);
}

const std::vector<int>& PlayerData::AddLevelPackage(int level) {
    // Adding a level twice leaves one entry. The returned reference is the live list, not a copy.
    if (!IsPurchasedLevelPackage(level)) listLevelPackage.push_back(level);
    return listLevelPackage;
}

void PlayerData::ResetData() {
    loginned = false;
    newlyCreated = false;
    checkRestartScene = true;
    lobbyDownloadState = false;
    NextScene& next = NextScene::instance();
    next.buildReturnScrollUsedScene = false;  // what could not be built is not tried for ever
    next.firstStep = {};                      // it may be that of another account
    // Raises the session number, so answers to requests from before the reset are dropped.
    PlayFabApiManager::instance().ForgetReplies();
}

void PlayerData::AddNewCharacter(const std::string& actorId, const std::string& serverCharacterId, int powerLevel,
                                 bool reinitializeActorStatus) {
    auto character = std::make_shared<CharacterData>();
    character->actorId = actorId;
    character->serverCharacterId = serverCharacterId;
    character->powerLevel = powerLevel;
    // Nothing checks for a hero already in the list; a second entry would stay hidden behind the
    // first in GetCharacterData.
    listCharacterData.push_back(character);
    if (reinitializeActorStatus) AccountNews::heroGrown(actorId);
}

void PlayerData::WelcomeFromBox(const std::string& actorId, const std::string& serverCharacterId) {
    // The newcomer starts at the level HighestHeroLevel gives before it joins the list. The news
    // is held back here and sent after OnJoined, so that listeners meet a finished hero.
    AddNewCharacter(actorId, serverCharacterId, HighestHeroLevel(), false);
    listCharacterData.back()->OnJoined();
    AccountNews::heroGrown(actorId);
}

void PlayerData::ReinitializeActorStatus() {
    for (const CharacterDataPtr& character : listCharacterData) AccountNews::heroGrown(character->actorId);
}

void PlayerData::OnRecvUpdateCharacterStatistics(const std::vector<CharacterPpRequest>& listPpInfo,
                                                 const std::vector<CharacterTrpRequest>& listTrpInfo,
                                                 int addBalancePp) {
    // Entries for heroes the account lacks are skipped. Practice goes through the hero's own
    // method, while the transcend points are replaced by the value sent.
    for (const CharacterPpRequest& entry : listPpInfo)
        if (const auto character = GetCharacterData(entry.actorId)) character->OnPractice(entry.pp);
    for (const CharacterTrpRequest& entry : listTrpInfo)
        if (const auto character = GetCharacterData(entry.actorId)) character->transcendPoint = entry.trp;
    balancePp += addBalancePp;
    // Only a gain raises the alarm; the news below goes out even when nothing was added.
    if (addBalancePp > 0) balancePpAlarmState = true;
    AccountNews::balanceChanged();
}

void PlayerData::OnRecvGrantCharacterList(const Json& adChrIdPay) {
    // It comes as an object or as the text of one.
    const Json payload = adChrIdPay.IsText() ? Json::ParseOrNull(adChrIdPay.ToText()) : adChrIdPay;
    // Each key is an actor id and its value the server's id for that character. The hero joins the
    // list before being marked as unseen.
    for (const auto& [actorId, characterId] : payload.members()) {
        WelcomeFromBox(actorId, characterId.ToText());
        UnseenHeroes::Add(actorId);
    }
}
