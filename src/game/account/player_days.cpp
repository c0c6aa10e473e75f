// PlayerData: what is allowed once a day, and the new day.

#include "data/number_text.h"
#include "data/utc_time.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "game/account/account_news.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/account/server_time.h"
#include "game/basics/table_data_manager.h"

namespace {

// The shortest delay before the back end is asked again; thirty of them bridge about 15 seconds.
constexpr std::int64_t kHalfSecond = kSecond / 2;
constexpr int kPowerSources = 4;

/// The allowance is used up for the day of its last use.
void Record(const std::string& date, bool& used, std::int64_t& resetTime) {
    std::int64_t lastUse = 0;
    // An empty or unreadable date leaves flag and reset time as they were, so OnRecvPlayerData
    // lowers the flags before it reads the records.
    if (!ParseUtc(date, lastUse)) return;
    used = ServerTime::IsToday(lastUse);
    if (used) resetTime = ServerTime::NextMidnight(lastUse);
}

// True only at the moment of lapsing, so a caller can react once; a flag that is already down
// gives false.
bool Lapse(std::int64_t now, bool& used, std::int64_t& resetTime) {
    if (!used || now < resetTime) return false;
    used = false;
    resetTime += kDay;
    return true;
}

}  // namespace

void PlayerData::OnRecvFreePurifyInfo(const std::string& date) {
    Record(date, todayFreePurifyApplied, todayFreePurifyResetTime);
}
void PlayerData::OnRecvDailyPackageInfo(const std::string& date) {
    Record(date, sharedDailyPackageOpened, dailyPackageResetTime);
}
void PlayerData::OnRecvDailyTrainingGoldInfo(const std::string& date) {
    Record(date, dailyTrainingGoldCompleted, dailyTrainingGoldResetTime);
}
void PlayerData::OnRecvDailyTrainingDiaInfo(const std::string& date) {
    Record(date, dailyTrainingDiaCompleted, dailyTrainingDiaResetTime);
}
void PlayerData::OnRecvNodeWarInfo(const std::string& date) {
    const std::int64_t before = nodeWarResetTime;
    Record(date, nodeWarCleared, nodeWarResetTime);
    // If a second entry was bought on Monday and Tuesday's first result arrives before OnUpdate
    // has lapsed the flags, the reset time jumps from Tuesday's midnight to Wednesday's. Without
    // this line Monday's entry would hold for Tuesday. Another result on the same day leaves the
    // time equal and the entry stays.
    if (nodeWarResetTime > before) nodeWarAgainOpened = false;  // that was yesterday
}
void PlayerData::OnRecvNodeWarOpenAgainInfo(const std::string& date) {
    Record(date, nodeWarAgainOpened, nodeWarResetTime);
}
void PlayerData::OnRecvPurchaseBalance(const std::string& date) {
    Record(date, balancePpPurchased, balancePpResetTime);
}

bool PlayerData::IsChestBig() const {
    // With a SealBigCount of 3 the fill count runs 0, 1, 2, and the chest opened at 2 is the big
    // one.
    return secondDailyBoxFillCount + 1 == TableDataManager::instance().GetGlobalConstantInt("SealBigCount");
}

void PlayerData::OnRecvDailyBoxInfo(const std::string& date, bool openResult) {
    Record(date, sharedDailyBoxOpened, dailyBoxResetTime);
    // At login only the date counts: the seals and the fill count have just been read from the
    // records and must stay.
    if (!openResult) return;
    sealCount = 0;
    if (!ContentsManager::IsOpen(ContentsManager::SecondDailyBox)) return;
    // Has to come before the fill count moves, because IsChestBig reads that count.
    if (IsChestBig()) ++originOpenCount;
    secondDailyBoxFillCount = IsChestBig() ? 0 : secondDailyBoxFillCount + 1;
}

void PlayerData::OnUpdate() {
    const std::int64_t now = ServerTime::UtcNow();
    LapseDailyFlags(now);
    // While a scene is being built there is nothing that a new day could be begun with.
    if (loginned && unfixedResetInitialized && TableDataManager::Exists()) UpdateNewDay(now);
}

// The daily box is not lapsed by this clock; its flag falls in StartNewDay, once the back end has
// confirmed the day.
void PlayerData::LapseDailyFlags(std::int64_t now) {
    if (Lapse(now, todayFreePurifyApplied, todayFreePurifyResetTime)) AccountNews::freePurifyLapsed();
    Lapse(now, sharedDailyPackageOpened, dailyPackageResetTime);
    Lapse(now, dailyTrainingGoldCompleted, dailyTrainingGoldResetTime);
    Lapse(now, dailyTrainingDiaCompleted, dailyTrainingDiaResetTime);
    Lapse(now, balancePpPurchased, balancePpResetTime);
    // Both flags share one reset time. Two calls of Lapse would not do: the first would move the
    // time on by a day, and the second would then find it in the future and leave its flag up.
    bool nodeWarUsed = nodeWarCleared || nodeWarAgainOpened;
    if (Lapse(now, nodeWarUsed, nodeWarResetTime)) nodeWarCleared = nodeWarAgainOpened = false;
}

/// The day is that of the login: midnight may have passed while the scene was being built.
void PlayerData::LateInitialize() {
    unfixedResetInitialized = true;
    _unfixedRefreshRetryRemainCount = kNewDayAttempts;
    CheckUnfixedNodeWarInfo();
    PlayFabApiManager::instance().RequestOpenReceipts();
    CurrencyData::instance().RenewNotification();
}

/// The day turns when the back end says so. Its clock may be some seconds behind.
void PlayerData::UpdateNewDay(std::int64_t now) {
    // One request is out at a time. If no answer comes within a second of unscaled time, that
    // costs an attempt and a later update asks again.
    if (_waitServerResponseForUnfixedResetTime) {
        _retryRefreshRemainTime -= Time::unscaledDelta();
        if (_retryRefreshRemainTime > 0) return;
        _waitServerResponseForUnfixedResetTime = false;
        UseUpNewDayAttempt();
        return;
    }
    if (_unfixedRefreshRetryRemainCount <= 0 || now < unfixedResetTime) return;
    _waitServerResponseForUnfixedResetTime = true;
    _retryRefreshRemainTime = 1;
    PlayFabApiManager::instance().RequestServerUtc(Bind([this](const std::string& date) { OnRecvServerTime(date); }));
}

void PlayerData::OnRecvServerTime(const std::string& date) {
    _waitServerResponseForUnfixedResetTime = false;
    // Costs no attempt: UpdateNewDay asks again as soon as the tables are back.
    if (!TableDataManager::Exists()) return;
    std::int64_t serverTime = 0;
    if (!ParseUtc(date, serverTime)) return PostponeNewDay(kHalfSecond);
    const std::int64_t day = UtcMidnight(UtcDateOf(serverTime));
    // An answer may come after its second has run out, beside that of the repeated request. The
    // same day must not begin twice.
    if (day == _lastRefreshedDay) return;
    // Several days may have gone by while the device slept.
    if (day >= UtcMidnight(UtcDateOf(unfixedResetTime))) return StartNewDay(serverTime);

    // If the back end says 23:59:50 at our midnight, it is 10 seconds behind, and the next
    // question waits 10 - 3 = 7 seconds. Up to 3 seconds behind, it is asked every half second.
    const std::int64_t early = unfixedResetTime - serverTime - 3 * kSecond;
    if (early > 0) Log::Info("Too different : {} seconds", float(early) / kSecond);
    PostponeNewDay(early > 0 ? early : kHalfSecond);
}

void PlayerData::PostponeNewDay(std::int64_t milliseconds) {
    unfixedResetTime += milliseconds;
    UseUpNewDayAttempt();
}

void PlayerData::UseUpNewDayAttempt() {
    // After the last attempt UpdateNewDay stays quiet until StartNewDay or LateInitialize fills
    // the count again.
    if (--_unfixedRefreshRetryRemainCount <= 0) PlayFabApiManager::instance().HandleCommonError();
}

void PlayerData::StartNewDay(std::int64_t serverTime) {
    Log::Info("Daily Unfixed Refreshed Start");
    _lastRefreshedDay = UtcMidnight(UtcDateOf(serverTime));
    // Counted from the back end's time, not from the old reset time, so that four days of sleep
    // make one new day and not four.
    unfixedResetTime = ServerTime::NextMidnight(serverTime);
    _unfixedRefreshRetryRemainCount = kNewDayAttempts;
    sharedDailyBoxOpened = false;
    todayFreePurifyApplied = false;
    AccountNews::newDay();
    RegisterNodeWarBonusPowerSource();
    QuestData::instance().ResetQuestStepInfo();
    CheckLevelPackageResetInfo();
}

void PlayerData::CheckUnfixedNodeWarInfo() {
    // The tutorial returns before the mark is set, so a later lobby still gets its check.
    if (_checkedUnfixedNodeWarInfo || ContentsManager::IsTutorialChapter()) return;
    _checkedUnfixedNodeWarInfo = true;
    if (!_lastUnfixedDateTimeString.empty()) {
        std::int64_t registered = 0;
        if (!ParseUtc(_lastUnfixedDateTimeString, registered)) return;
        // A bonus registered today is taken over, so that signing in again does not draw another.
        if (ServerTime::IsToday(registered)) {
            nodeWarBonusPowerSource = 0;
            ParseNumber(_nodeWarBonusString, nodeWarBonusPowerSource);
            return;
        }
    }
    RegisterNodeWarBonusPowerSource();
}

void PlayerData::RegisterNodeWarBonusPowerSource() {
    const bool open = ContentsManager::IsOpen(ContentsManager::NodeWar);
    // While NodeWar is closed, 0 is registered all the same.
    nodeWarBonusPowerSource = open ? Random::global().Below(0, kPowerSources) : 0;
    PlayFabApiManager::instance().RequestRegisterNodeWarBonusPowerSource(nodeWarBonusPowerSource);
}
