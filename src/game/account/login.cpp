// How PlayFabApiManager takes over an account, and what it reads of it later.

#include <ctime>

#include "data/record_names.h"
#include "data/text_format.h"
#include "data/utc_time.h"
#include "engine/core/log.h"
#include "game/account/account_news.h"
#include "game/account/account_records.h"
#include "game/account/auth_manager.h"
#include "game/account/connection_dialogs.h"
#include "game/account/currency_data.h"
#include "game/account/mail_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/server_call.h"
#include "game/account/server_time.h"
#include "game/account/support_data.h"
#include "game/account/time_space_data.h"
#include "game/account/version_check.h"
#include "game/basics/table_data_manager.h"

/// An account that is being taken over: the login reply, and what had to be asked for.
struct PlayFabApiManager::AccountReading {
    // Moved here from the manager, so it stays whole while the calls are under way.
    Json payload;
    Json characterStatistics = Json::Object();  // by character id
    Json characterObjects = Json::Object();     // by actor id
    Json serverUtc;
    // Calls without an answer so far. The reading is complete when this is back at 0.
    int outstanding = 0;
};

namespace {

/// Shows whether there is a connection.
const Json kSmallestRead = Json::Object({{"Keys", Json::Array({Record::kMainCharacter})}});

// In the time zone of the device and with two digits each, as in 09:05.
std::string LocalHourAndMinute(std::int64_t moment) {
    const std::time_t seconds = moment / kSecond;
    std::tm local{};
    localtime_r(&seconds, &local);
    return FormatText("{0:00}:{1:00}", {local.tm_hour, local.tm_min});
}

// One failed call is enough to give up, because the account would be known only in part. A service
// that is down gets a message of its own.
void OnRecvPlayerDataFailure(const BackendAnswer& error) {
    Log::Error("{}", error.errorReport);
    RestartWithMessage(error.errorCode == kServiceUnavailable ? "SystemUI_Error503" : "SystemUI_DisconnectServer");
}

/// When the back end is being looked after.
struct Maintenance {
    std::int64_t start = 0, end = 0;

    /// False when none is announced.
    bool Read(const Json& titleData) {
        // The entry is a text that holds JSON itself: "0" switches the announcement on, "1" and
        // "2" are start and end. If either date cannot be read, nothing counts as announced.
        const Json down = Json::ParseOrNull(titleData["down"].ToText());
        return down["0"].ToText() == "1" && ParseUtc(down["1"].ToText(), start) && ParseUtc(down["2"].ToText(), end);
    }
    /// True, and the player knows, while it is going on.
    bool Tell() const {
        const std::int64_t now = ServerTime::UtcNow();
        // Both ends lie outside: at the very moment of start or end the game goes on.
        if (now <= start || now >= end) return false;
        RestartWithMessage("SystemUI_ServerDown", {LocalHourAndMinute(start), LocalHourAndMinute(end)});
        return true;
    }
};

/// What goes by the calendar, and so by the back end's clock.
void ReadDays(const Json& payload) {
    const bool newlyCreated = payload["NewlyCreated"].ToBool();
    const Json& readOnly = payload["UserReadOnlyData"];
    MailData::instance().OnRecvMailData(payload["TitleData"], readOnly, payload["PlayerStatistics"], newlyCreated);
    QuestData::instance().OnRecvQuestData(readOnly);
    AccountNews::login(payload, newlyCreated);
}

}  // namespace

void PlayFabApiManager::OnRecvLoginResult(const Json& loginResult) {
    // Replies to calls made before this login must not reach the account that is read from now on.
    ForgetReplies();
    const std::string& account = loginResult["PlayFabId"].ToText();
    // Whoever signs in again as the same account keeps what is loaded. Anybody else starts with
    // everything cleared, before the new id is noted.
    if (account != playFabId) ForgetAccount();
    playFabId = account;
    // Kept in a member because OnLogin needs it only after the clock and the version check have
    // answered.
    _loginResult = loginResult;

    Maintenance maintenance;
    // Without an announcement the time does not matter here, and the extra call is saved.
    if (!maintenance.Read(loginResult["TitleData"])) return CheckContent();
    // The device's own clock may tell any time.
    Send("ExecuteCloudScript", Json::Object({{"FunctionName", "GetServerUtc"}}),
         [=, this](const BackendAnswer& answer) {
             if (answer.Succeeded()) OnGetServerUtc(answer.result["FunctionResult"]);
             // If the clock could not be read, Tell has to go by the time known so far. When it
             // has told the player, a restart is under way and the login must not go on.
             if (!maintenance.Tell()) CheckContent();
         });
}

/// A new player starts at once. Whoever has come further gets the newest content first.
void PlayFabApiManager::CheckContent() {
    int highestPlayChapter = 0;
    ReadStatistic(_loginResult["PlayerStatistics"], Record::kHighestPlayChapter, highestPlayChapter);
    if (highestPlayChapter == 0) return OnLogin();
    // OnLogin takes whatever _loginResult holds at that moment. A check from an earlier session
    // that ends late would start it with the wrong data or with none.
    CheckVersion(_loginResult["TitleData"], Bind([this, session = _session] {
                     if (session == _session) OnLogin();  // nobody has started over meanwhile
                 }));
}

// The news comes last, so that its listeners find everything emptied already.
void PlayFabApiManager::ForgetAccount() {
    PlayerData::instance().ForgetAccount();
    CurrencyData::instance().ForgetAccount();
    serverEnterKey.clear();
    serverEnterKeyForNodeWar.clear();
    AccountNews::accountChanged();
}

void PlayFabApiManager::ApplyGlobalTable(const Json& titleData) {
    // The constants come as JSON within a text, so they have to be parsed a second time.
    TableDataManager::OverrideGlobalConstants(Json::ParseOrNull(titleData["int"].ToText()));
}

void PlayFabApiManager::OnLogin() {
    // Each pending reply shares the reading, which keeps it alive until the last of them is gone.
    auto reading = std::make_shared<AccountReading>();
    // Leaves the member empty, so one login result is used for one reading only.
    reading->payload = std::exchange(_loginResult, {});
    const Json& payload = reading->payload;
    const Json& titleData = payload["TitleData"];
    const bool newlyCreated = payload["NewlyCreated"].ToBool();

    // Comes before the rest, so that whatever reads a constant from here on gets the back end's
    // value.
    ApplyGlobalTable(titleData);
    AuthManager::instance().OnRecvAccountInfo(payload["AccountInfo"]);
    CurrencyData::instance().OnRecvCurrencyData(payload["UserVirtualCurrency"],
                                                payload["UserVirtualCurrencyRechargeTimes"]);
    SupportData::instance().OnRecvSupportData(payload["UserReadOnlyData"]);

    // Sends one call and counts it; the answer that brings the count back to 0 goes on to OnRead.
    // After a failure the count never gets there, so a half-read account is not taken over.
    const auto read = [&](const char* path, const Json& request, void (*take)(AccountReading&, const Json& result)) {
        // Counting like this relies on answers that come later, not within Send. Otherwise the
        // first one would find the count at 0 and go on before the other calls were made.
        ++reading->outstanding;
        Send(path, request, [this, reading, take](const BackendAnswer& answer) {
            if (!answer.Succeeded()) return OnRecvPlayerDataFailure(answer);
            take(*reading, answer.result);
            if (--reading->outstanding == 0) OnRead(*reading);
        });
    };
    StartTimeRecord("PlayerData");
    if (newlyCreated) {
        ReadDays(payload);  // he does not wait for the clock
        PlayerData::instance().OnNewlyCreatedPlayer();
    } else {
        // Two calls for each character and one for the clock: three characters make seven answers
        // to wait for.
        for (const Json& character : payload["CharacterList"].elements()) {
            const Json& id = character["CharacterId"];
            read("GetCharacterStatistics", Json::Object({{"CharacterId", id}}), [](auto& into, const Json& result) {
                // The answer names its character, so the order in which the answers arrive does
                // not matter.
                into.characterStatistics[result["CharacterId"].ToText()] = result["CharacterStatistics"];
            });
            read("GetObjects", Json::Object({{"Entity", EntityOf(id.ToText())}}), [](auto& into, const Json& result) {
                // The objects of all the characters end up in one list, where each is found by its
                // name.
                for (const auto& [name, object] : result["Objects"].members()) into.characterObjects[name] = object;
            });
        }
    }
    // Asked for in every case, so there is at least one answer to wait for. Without it OnRead
    // would not run for a new player or for an account without characters.
    read("ExecuteCloudScript",
         Json::Object({{"FunctionName", "GetServerUtc"}, {"GeneratePlayStreamEvent", !newlyCreated}}),
         [](auto& into, const Json& result) { into.serverUtc = result["FunctionResult"]; });
}

void PlayFabApiManager::OnRead(const AccountReading& account) {
    EndTimeRecord("PlayerData");
    // Has to come before ReadDays, which goes by this clock.
    OnGetServerUtc(account.serverUtc);
    const Json& payload = account.payload;
    ReadDays(payload);
    // A new player was set up in OnLogin, and the payload has nothing more for him. Only the days
    // are read again, now that the time is known.
    if (payload["NewlyCreated"].ToBool()) return;
    PlayerData& player = PlayerData::instance();
    player.OnRecvPlayerStatistics(payload["PlayerStatistics"]);
    TimeSpaceData::instance().OnRecvEquipInventory(payload["UserInventory"], payload["UserData"],
                                                   payload["UserReadOnlyData"]);
    player.OnRecvPlayerData(payload["UserData"], payload["UserReadOnlyData"], payload["CharacterList"]);
    player.OnRecvCharacterList(payload["CharacterList"], account.characterStatistics, account.characterObjects);
    player.OnRecvLevelPackageResetInfo(payload["TitleData"], payload["UserReadOnlyData"]);
}

// Fetches the list of characters again and hands it to PlayerData, without a new login.
void PlayFabApiManager::RequestSyncCharacterEntity(Action successCallback) {
    Call({.kind = ServerCall::Plain,
          .path = "GetAllUsersCharacters",
          .arguments = Json::Object({{"PlayFabId", playFabId}}),
          .then = std::move(successCallback)},
         [](const Json& result) { PlayerData::instance().OnRecvSyncCharacterEntity(result["Characters"]); });
}

void PlayFabApiManager::RequestSyncEnergyRechargeTime() {
    // Errors are ignored, since this only refreshes numbers that the game already has.
    Call({.kind = ServerCall::Plain, .path = "GetUserInventory", .ignoreErrors = true}, [](const Json& result) {
        // The same reader as at login, though the two fields are called differently there. The
        // news goes out afterwards, so listeners see the new numbers.
        CurrencyData::instance().OnRecvCurrencyData(result["VirtualCurrency"], result["VirtualCurrencyRechargeTimes"]);
        AccountNews::energyChanged();
    });
}

// The answer itself is dropped; that it came at all is what counts. This kind of call can be
// repeated, while RequestNetworkOnce reports a failure to its caller.
void PlayFabApiManager::RequestNetwork(Action successCallback) {
    Call({.kind = ServerCall::Retry,
          .path = "GetUserData",
          .arguments = kSmallestRead,
          .then = std::move(successCallback)});
}

void PlayFabApiManager::RequestNetworkOnce(Action successCallback, Action failureCallback,
                                           bool showWaitingNetworkCanvas) {
    // The flag only chooses the kind of call; what is asked stays the same.
    Call({.kind = showWaitingNetworkCanvas ? ServerCall::Waiting : ServerCall::Plain,
          .path = "GetUserData",
          .arguments = kSmallestRead,
          .then = std::move(successCallback),
          .failed = std::move(failureCallback)});
}

void PlayFabApiManager::RequestGetTitleData(const std::vector<std::string>& keys,
                                            std::function<void(const Json& titleData)> successCallback) {
    Json list = Json::Array();
    for (const std::string& key : keys) list.Add(key);
    // The callback gets just the entries under "Data", not the whole result.
    Call({.kind = ServerCall::Plain, .path = "GetTitleData", .arguments = Json::Object({{"Keys", list}})},
         [successCallback](const Json& result) { successCallback(result["Data"]); });
}
