// How PlayerData takes over an account.

#include "data/record_names.h"
#include "data/utc_time.h"
#include "game/account/account_news.h"
#include "game/account/account_records.h"
#include "game/account/experience_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/server_time.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"

namespace {

// Each new account starts with this one, and it stands in when the recorded main character is not
// among the owned ones.
constexpr const char* kFirstCharacter = "Actor0201";
constexpr const char* kSecondCharacter = "Actor1002";

/// Whole numbers; 0 when there is no such record.
struct NumberRecord {
    // Ties a record to its field by member pointer, so that one loop in OnRecvPlayerData reads
    // them all and a further counter needs just a row in the table.
    const char* key;
    int PlayerProgress::*field;
};
constexpr NumberRecord kNumbers[] = {
    {Record::kSecondDailyBoxFill, &PlayerProgress::secondDailyBoxFillCount},
    {Record::kBalancePoints, &PlayerProgress::balancePp},
    {Record::kBalancePointsBought, &PlayerProgress::balancePpBuyCount},
    {Record::kItemsWithoutLegend, &PlayerProgress::notStreakCount},
    {Record::kChancesWithoutCharacter, &PlayerProgress::notStreakCharCount},
    {Record::kCharactersWithoutLegend, &PlayerProgress::notStreakLegendCharCount},
    {Record::kDailyBoxesOpened, &PlayerProgress::originOpenCount},
    {Record::kCharacterBoxesOpened, &PlayerProgress::characterBoxOpenCount},
    {Record::kPowerPointsBought, &PlayerProgress::ppBuyCount},
    {Record::kResearchLevel, &PlayerProgress::researchLevel},
    {Record::kNodeWarLevel, &PlayerProgress::nodeWarCurrentLevel},
    {Record::kNodeWarBoosts, &PlayerProgress::nodeWarBoostRemainCount},
};

// Empty when the text is no date, which CheckLevelPackageResetInfo takes as "never".
std::optional<std::int64_t> ReadMoment(const std::string& text) {
    std::int64_t moment = 0;
    return ParseUtc(text, moment) ? std::optional(moment) : std::nullopt;
}

}  // namespace

void PlayerData::ForgetAccount() {
    // Comes first, so that a delayed request started for the old account does not go out in the
    // name of the next one.
    StopRoutines();
    // Replaces just the PlayerProgress part. The flags of PlayerData itself, such as loginned and
    // newPlayerAddKeep, survive, and whoever calls this has to set those that change.
    static_cast<PlayerProgress&>(*this) = {};
}

// Has to run before OnRecvPlayerData, which limits the selected chapter by the highest one read
// here.
void PlayerData::OnRecvPlayerStatistics(const Json& playerStatistics) {
    nodeWarClearLevel = 0;
    ReadStatistic(playerStatistics, Record::kHighestPlayChapter, highestPlayChapter);
    ReadStatistic(playerStatistics, Record::kHighestClearStage, highestClearStage);
    ReadStatistic(playerStatistics, Record::kNodeWarClearLevel, nodeWarClearLevel);
}

void PlayerData::OnRecvPlayerData(const Json& userData, const Json& userReadOnlyData, const Json& characterList) {
    if (const std::string& main = RecordText(userData, Record::kMainCharacter); !main.empty()) {
        // A recorded main character counts only if it is in the character list; otherwise the
        // first character leads. Without any record the present one stays.
        mainCharacterId = kFirstCharacter;
        for (const Json& character : characterList.elements())
            if (character["CharacterName"].ToText() == main) mainCharacterId = main;
    }
    ReadRecord(userData, Record::kSelectedChapter, selectedChapter);
    // A record of chapter 7 with a frontier of 5 gives 5, so the gate does not lead beyond what
    // has been reached.
    selectedChapter = std::min(selectedChapter, highestPlayChapter);
    chaosMode = RecordText(userData, Record::kChaos) == "1";
    chaosModeOpened = RecordText(userData, Record::kChaosOpened) == "1";
    purifyCount = 0;
    ReadRecord(userData, Record::kPurifyCount, purifyCount);
    ReadRecord(userData, Record::kSeals, sealCount);
    const Json packages = Json::ParseOrNull(RecordText(userData, Record::kLevelPackages));
    listLevelPackage.clear();
    // A record of "[1,3]" means that the packages of levels 1 and 3 were bought.
    for (const Json& level : packages.elements()) listLevelPackage.push_back(level.ToInt());
    AccountNews::serverEvents(RecordText(userData, Record::kServerEvents));

    for (const NumberRecord& number : kNumbers) {
        // Set to 0 first, so that a missing record does not keep the number of the account before.
        this->*number.field = 0;
        ReadRecord(userReadOnlyData, number.key, this->*number.field);
    }
    // The Almanac had more pages once.
    researchLevel = std::min(researchLevel, TableDataManager::instance().GetGlobalConstantInt("MaxResearchLevel"));
    balancePpAlarmState = false;
    termsConfirmed = !RecordText(userReadOnlyData, Record::kTermsConfirmed).empty();
    ExperienceData::instance().OnRecvData(RecordText(userReadOnlyData, Record::kTriedCharacters));

    // Lowered before the dates are read, because Record does not touch a flag when its date is
    // missing. An account that never used an allowance would otherwise inherit it as used.
    todayFreePurifyApplied = sharedDailyBoxOpened = balancePpPurchased = sharedDailyPackageOpened = false;
    dailyTrainingGoldCompleted = dailyTrainingDiaCompleted = nodeWarCleared = nodeWarAgainOpened = false;
    OnRecvFreePurifyInfo(RecordText(userReadOnlyData, Record::kLastFreePurify));
    // False, since this is no opening: true would empty the seals and advance the fill count that
    // were just read.
    OnRecvDailyBoxInfo(RecordText(userReadOnlyData, Record::kLastDailyBox), false);
    OnRecvPurchaseBalance(RecordText(userReadOnlyData, Record::kLastBalancePurchase));
    OnRecvDailyPackageInfo(RecordText(userReadOnlyData, Record::kLastDailyPackage));
    OnRecvDailyTrainingGoldInfo(RecordText(userReadOnlyData, Record::kLastGoldTraining));
    OnRecvDailyTrainingDiaInfo(RecordText(userReadOnlyData, Record::kLastDiamondTraining));
    OnRecvNodeWarInfo(RecordText(userReadOnlyData, Record::kLastNodeWar));
    OnRecvNodeWarOpenAgainInfo(RecordText(userReadOnlyData, Record::kLastNodeWarAgain));
    // Both stay text for now; CheckUnfixedNodeWarInfo reads them once the lobby stands.
    _lastUnfixedDateTimeString = RecordText(userReadOnlyData, Record::kLastNodeWarBonus);
    _nodeWarBonusString = RecordText(userReadOnlyData, Record::kNodeWarBonus);

    // The midnight after this login. If it passes before the lobby stands, the first updates there
    // find it overdue and begin the day.
    unfixedResetTime = ServerTime::NextMidnight();
    loginned = true;
    newlyCreated = false;
}

void PlayerData::OnRecvCharacterList(const Json& characterList, const Json& dicCharacterStatistics,
                                     const Json& characterEntityObjectList) {
    // The list is built anew with new objects, so a CharacterDataPtr taken earlier no longer
    // belongs to it.
    listCharacterData.clear();
    for (const Json& entry : characterList.elements()) {
        const Json& statistics = dicCharacterStatistics[entry["CharacterId"].ToText()];
        // A character without statistics is left out and does not count as owned.
        if (statistics.empty()) continue;
        auto character = std::make_shared<CharacterData>();
        character->actorId = entry["CharacterName"].ToText();
        character->serverCharacterId = entry["CharacterId"].ToText();
        character->Initialize(statistics, characterEntityObjectList[character->actorId]["DataObject"]);
        listCharacterData.push_back(std::move(character));
    }
}

// Fills in ids by actor name and leaves the characters' progress alone; names that are not owned
// are passed over. Once no id is empty, IsLinked turns true and the repeated request ends.
void PlayerData::OnRecvSyncCharacterEntity(const Json& characterList) {
    for (const Json& entry : characterList.elements())
        if (const auto character = GetCharacterData(entry["CharacterName"].ToText()))
            character->serverCharacterId = entry["CharacterId"].ToText();
}

void PlayerData::OnNewlyCreatedPlayer() {
    // Has to come before the characters are added and the routines started, since it empties the
    // list and stops whatever is running.
    ForgetAccount();
    AccountNews::serverEvents("");
    ExperienceData::instance().OnRecvData("");
    TimeSpaceData::instance().ClearInventory();
    // The character id is still empty, so the account counts as not linked until
    // OnRecvSyncCharacterEntity brings one.
    AddNewCharacter(kFirstCharacter, "", 1, false);
    GetCharacterData(kFirstCharacter)->OnJoined();
    if (newPlayerAddKeep) {
        AddNewCharacter(kSecondCharacter, "", 1, false);
        mainCharacterId = kSecondCharacter;
    }
    // The tutorial begins at once; the back end hears of it a little later.
    Run(DelayedEnterGame(4));
    Run(DelayedSyncCharacterEntity(this, 30));
    unfixedResetTime = ServerTime::NextMidnight();
    loginned = true;
    newlyCreated = true;
}

Routine PlayerData::DelayedEnterGame(float delay) {
    co_await Seconds(delay);
    PlayFabApiManager::instance().RequestEnterGame(false, "", {});
}

bool PlayerData::IsLinked() const {
    // An empty list counts as linked as well.
    return std::none_of(listCharacterData.begin(), listCharacterData.end(),
                        [](const CharacterDataPtr& character) { return character->serverCharacterId.empty(); });
}

Routine PlayerData::DelayedSyncCharacterEntity(Ref<PlayerData> self, float delay) {
    // Asks again after each delay, here every 30 seconds, for as long as an id is missing.
    while (!self->IsLinked()) {
        co_await Seconds(delay);
        // Checked again because the ids may have arrived during the wait.
        if (!self->IsLinked()) PlayFabApiManager::instance().RequestSyncCharacterEntity();
    }
}

void PlayerData::OnRecvPlayerInfoForClient() {
    highestPlayChapter = 2;
    highestClearStage = 0;
    // One below the frontier, so currentChaosMode is false here whatever the chaos flag says.
    selectedChapter = 1;
    chaosMode = chaosModeOpened = false;
    loginned = true;
    newlyCreated = false;
    clientOnly = true;
}

void PlayerData::OnRecvCharacterListForClient() {
    // No ids are given, as no back end would know them; IsLinked therefore stays false in this
    // mode.
    for (const ActorTableData& row : TableDataManager::instance().actorTable.dataArray)
        AddNewCharacter(row.actorId, "", 1, false);
}

// Both moments have to be in before the check, which compares them: with the last reset still
// unread, a reset already done would be asked for again.
void PlayerData::OnRecvLevelPackageResetInfo(const Json& titleData, const Json& userReadOnlyData) {
    OnRecvLevelPackageResetInfo(titleData);
    OnRecvLastLevelPackageResetInfo(RecordText(userReadOnlyData, Record::kLastPackageReset));
    CheckLevelPackageResetInfo();
}

void PlayerData::OnRecvLevelPackageResetInfo(const Json& titleData) {
    _serverLevelPackageResetTime = ReadMoment(titleData["lvRst"].ToText());
}

void PlayerData::OnRecvLastLevelPackageResetInfo(const std::string& text) {
    _lastLevelPackageResetTime = ReadMoment(text);
}

// If the offer was renewed on Wednesday and the account last reset on Monday, a check on Friday
// asks for a reset. A last reset on Wednesday or later asks for nothing, and a renewal still to
// come is left to a later check, which StartNewDay makes on each new day.
void PlayerData::CheckLevelPackageResetInfo() {
    const std::int64_t now = ServerTime::UtcNow();
    if (!_serverLevelPackageResetTime || *_serverLevelPackageResetTime > now) return;
    if (_lastLevelPackageResetTime && *_lastLevelPackageResetTime >= *_serverLevelPackageResetTime) return;
    PlayFabApiManager::instance().RequestResetLevelPackage(Bind([this] {
        // The list is emptied only in the answer. The moment noted beside it is later than the
        // renewal, so the next check of this session stops before asking again.
        listLevelPackage.clear();
        _lastLevelPackageResetTime = ServerTime::UtcNow();
    }));
}
