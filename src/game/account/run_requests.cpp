// PlayFabApiManager: runs, the chaos of the frontier, and NodeWar.

#include <fmt/format.h>

#include "data/record_names.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/lobby_drop_info.h"
#include "game/account/open_water.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/retry_send_manager.h"
#include "game/account/server_call.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"

namespace {

/// A given-up challenge leaves the frontier in its chaos.
void LeaveChallenge() {
    // Before the chaos is open to the player, giving up a challenge changes nothing here.
    PlayerData& player = PlayerData::instance();
    if (player.currentChallengeMode() && ContentsManager::IsOpen(ContentsManager::Chaos)) player.chaosMode = true;
}

}  // namespace

// Asks the back end for a run. The flag callback gets true after a refusal and false after an
// accepted call, while a call that failed on its way ends in `failureCallback` and leaves the
// enter key as it was.
void PlayFabApiManager::RequestEnterGame(bool retryByCrash, const std::string& entFlgByCrash,
                                         FlagCallback successCallback, Action failureCallback) {
    // After a crash the key of the interrupted run is sent again; otherwise ClientSaveData
    // supplies the one to send.
    const std::string key = retryByCrash ? entFlgByCrash : ClientSaveData::instance().OnAskForGame();
    Call({.kind = ServerCall::Plain,
          .function = "EnterGame",
          .arguments = Json::Object({{"ByCrash", retryByCrash ? 1 : 0}, {"Flg", key}}),
          .refused =
              [=, this](const Json&) {
                  // Without a run there must be neither a key nor a saved run to resume, and both
                  // are gone before the caller hears of it.
                  serverEnterKey.clear();
                  ClientSaveData::instance().OnEndGame();
                  Tell(successCallback, true);
              },
          .failed = std::move(failureCallback)},
         [=, this](const Json& result) {
             // The whole answer is the key. RequestEndGame and RequestUseReturnScroll send it back
             // as "Flg" to name this run.
             serverEnterKey = result.ToText();
             // With no key there is nothing to resume, so the saved run is closed, yet the caller
             // still gets false, since the call was not refused.
             if (serverEnterKey.empty())
                 ClientSaveData::instance().OnEndGame();
             else
                 ClientSaveData::instance().OnEnterGame(retryByCrash, serverEnterKey);
             Tell(successCallback, false);
         });
}

void PlayFabApiManager::RequestEndGame(
    bool clear, bool currentChaos, int playChapter, int stage, int addGold, int addSeal,
    const std::vector<std::string>& listDropItemId,
    std::function<void(bool clear, const std::string& adChrId, const std::string& itmRet)> callback) {
    // Summed up once before the call, so a request that is sent again carries the same list and
    // the same checksum.
    const SummedList items = TimeSpaceData::instance().GenerateGrantRequestInfo(listDropItemId);
    // Both outcomes close the run in the same way, except that the quests learn whether it
    // counted. They get true for a refused run, as for a cancelled one in RequestCancelGame.
    const auto end = [this](bool accepted) {
        serverEnterKey.clear();
        ClientSaveData::instance().OnEndGame();
        QuestData::instance().OnEndGame(!accepted);
    };
    // A lost result would cost the player the whole run, so the request can be repeated, and a
    // stray tap beside the question does not throw it away. The quest progress goes along as it
    // stands now, before OnEndGame is called.
    Call({.kind = ServerCall::RetryFirmly,
          .function = "EndGame",
          .arguments = Json::Object({{"Flg", serverEnterKey},
                                     {"Cl", clear ? 1 : 0},
                                     {"Cha", currentChaos ? "1" : "0"},
                                     {"Plch", playChapter},
                                     {"Best", OpenWater::Furthest()},
                                     {"St", stage},
                                     {"Go", addGold},
                                     {"Se", addSeal},
                                     {"Qst", QuestData::instance().temporaryAddCount()},
                                     {"Lst", items.list},
                                     {"LstCs", items.checkSum}}),
          .refused =
              [=, this](const Json&) {
                  // The run is closed before the error handling that leads to the restart, so it
                  // is not offered again afterwards.
                  end(false);
                  HandleCommonError();
              }},
         [=](const Json& result) {
             // The callback comes first, while the key, the saved run and the quest progress are
             // still in place; `end` then clears them.
             Tell(callback, clear, result["adChrId"].ToText(), result["itmRet"].ToText());
             end(true);
         });
}

void PlayFabApiManager::RequestCancelGame() {
    // A client without a back end leaves everything as it is here, including the saved run.
    if (PlayerData::instance().clientOnly) return;
    // Nobody waits for this answer and its errors are ignored: the two calls below end the run on
    // the client at once.
    Call({.kind = ServerCall::Plain, .function = "CancelGame", .canRefuse = false, .ignoreErrors = true});
    ClientSaveData::instance().OnEndGame();
    QuestData::instance().OnEndGame(true);
}

void PlayFabApiManager::RequestCancelChallenge(Action successCallback) {
    // Without a back end the change is made directly and the caller is told at once.
    if (PlayerData::instance().clientOnly) {
        LeaveChallenge();
        return Tell(successCallback);
    }
    // `then` comes after the handler below, so the caller already sees the chaos that follows the
    // challenge.
    Call({.kind = ServerCall::RetryFirmly,
          .function = "CancelChallenge",
          .then = std::move(successCallback),
          .canRefuse = false},
         [](const Json&) {
             LeaveChallenge();
             ClientSaveData::instance().OnEndGame();
         });
}

void PlayFabApiManager::RequestUseReturnScroll(Action successCallback, Action refused) {
    Call({.kind = ServerCall::RetryFirmly,
          .function = "UseReturnScroll",
          .arguments = Json::Object({{"Ret", 1}, {"Flg", serverEnterKey}}),
          .then = std::move(successCallback),
          .refused =
              [refused = std::move(refused)](const Json&) {
                  // This handler replaces the usual message and restart, and the game goes on. The
                  // queue must therefore be told that the request is done, or every later one
                  // would wait behind it.
                  RetrySendManager::instance().OnSuccess();
                  // Called without a check, so the caller has to pass a function.
                  refused();
              }},
         [](const Json&) { --CurrencyData::instance().returnScroll; });
}

void PlayFabApiManager::RequestRefillEnergy(int price, int refillAmount, Action successCallback) {
    // The price goes to Purchase, and the function passed along only adds the energy.
    Purchase("RefillEnergy", price, {.then = std::move(successCallback)},
             [=] { CurrencyData::instance().OnRecvRefillEnergy(refillAmount); });
}

void PlayFabApiManager::RequestChangeChapter(int chapter, Action successCallback, Action failureCallback) {
    // The chapter travels as text in the user data. `selectedChapter` changes only after that has
    // been stored, so after a failure the old choice still stands.
    UpdateUserData(Json::Object({{Record::kSelectedChapter, std::to_string(chapter)}}),
                   {.then = std::move(successCallback), .failed = std::move(failureCallback)},
                   [=](const Json&) { PlayerData::instance().selectedChapter = chapter; });
}

void PlayFabApiManager::RequestPushServerEvent(const std::string& jsonServerEvent, Action successCallback,
                                               Action failureCallback) {
    // There is nothing to apply on the client here, so only the callbacks are passed on.
    UpdateUserData(Json::Object({{Record::kServerEvents, jsonServerEvent}}),
                   {.then = std::move(successCallback), .failed = std::move(failureCallback)});
}

void PlayFabApiManager::RequestSelectFullChaos(Action successCallback) {
    // Choosing the full chaos ends the current one and starts the count of purifications again
    // from 0.
    Call({.function = "SelectFullChaos", .arguments = Json::Object({{"Chl", 1}}), .then = std::move(successCallback)},
         [](const Json&) {
             PlayerData::instance().chaosMode = false;
             PlayerData::instance().purifyCount = 0;
         });
}

void PlayFabApiManager::RequestSelectFullChaosRevert(const LobbyDropInfo& reward,
                                                     std::function<void(const std::string& itmRet)> successCallback) {
    // Amounts are read once, so what is sent, what the checksum covers and what is added later are
    // the same numbers.
    const int gold = reward.GetLobbyGoldAmount();
    const int dia = reward.lobbyDiaAmount;
    const SummedList items = TimeSpaceData::instance().GenerateGrantRequestInfo(reward.listEquipIdRequest);
    // The checksum covers both amounts as one text, so 500 gold and 20 diamonds are joined to
    // "500_20". The format has to stay as it is, or the checksum no longer fits the amounts.
    Call({.function = "SelectFullChaosRevert",
          .arguments = Json::Object({{"Go", gold},
                                     {"Di", dia},
                                     {"CrcyCs", CheckSum(fmt::format("{}_{}", gold, dia), "SelectFullChaosRevert")},
                                     {"Lst", items.list},
                                     {"LstCs", items.checkSum}})},
         [=](const Json& result) {
             CurrencyData::instance().gold += gold;
             CurrencyData::instance().dia += dia;
             // Only the count starts again; unlike RequestSelectFullChaos, this leaves `chaosMode`
             // alone.
             PlayerData::instance().purifyCount = 0;
             const std::string& itmRet = result["itmRet"].ToText();
             // A reward may hold no equipment, and then there is nothing to grant. The caller is
             // told either way.
             if (!itmRet.empty()) TimeSpaceData::instance().OnRecvGrantEquip(itmRet);
             Tell(successCallback, itmRet);
         });
}

// The price is not part of the request but is taken off here after the answer, so the caller must
// pass 0 when the purification is free. As this depends on the day, the call is marked `ofToday`.
void PlayFabApiManager::RequestPurifyChaos(int priceGold, Action successCallback) {
    Call({.function = "PurifyChaos",
          .arguments = Json::Object({{"Puri", 0}}),
          .ofToday = true,
          .then = std::move(successCallback)},
         [=](const Json& result) {
             PlayerData& player = PlayerData::instance();
             player.chaosMode = false;
             CurrencyData::instance().gold -= priceGold;
             // The answer says whether this was the free one, and its date, not the device's,
             // marks the day on which it was used.
             if (result["retFre"].ToText() == "1") player.OnRecvFreePurifyInfo(result["date"].ToText());
         });
}

// Works like RequestEnterGame, with true for a refusal, but keeps a key of its own, so a NodeWar
// and a chapter run do not overwrite each other's. Nothing is saved here for resuming after a
// crash.
void PlayFabApiManager::RequestEnterNodeWar(FlagCallback successCallback, Action failureCallback) {
    Call({.kind = ServerCall::Plain,
          .function = "EnterNodeWar",
          .arguments = Json::Object({{"Enter", 1}}),
          .refused =
              [=, this](const Json&) {
                  serverEnterKeyForNodeWar.clear();
                  Tell(successCallback, true);
              },
          .failed = std::move(failureCallback)},
         [=, this](const Json& result) {
             serverEnterKeyForNodeWar = result.ToText();
             Tell(successCallback, false);
         });
}

// Reports a finished NodeWar under the key from RequestEnterNodeWar. The key is cleared after
// acceptance as well as refusal, while a request that is repeated still carries it in its
// arguments.
void PlayFabApiManager::RequestEndNodeWar(bool clear, int playLevel, const std::vector<std::string>& listDropItemId,
                                          std::function<void(bool clear, const std::string& itmRet)> successCallback) {
    const SummedList items = TimeSpaceData::instance().GenerateGrantRequestInfo(listDropItemId);
    Call({.kind = ServerCall::RetryFirmly,
          .function = "EndNodeWar",
          .arguments = Json::Object({{"Flg", serverEnterKeyForNodeWar},
                                     {"Cl", clear ? 1 : 0},
                                     {"PlLv", playLevel},
                                     {"Lst", items.list},
                                     {"LstCs", items.checkSum}}),
          .refused =
              [this](const Json&) {
                  serverEnterKeyForNodeWar.clear();
                  HandleCommonError();
              }},
         [=, this](const Json& result) {
             serverEnterKeyForNodeWar.clear();
             // The date is taken over before the callback, so the caller works with the player's
             // updated NodeWar state.
             PlayerData::instance().OnRecvNodeWarInfo(result["date"].ToText());
             Tell(successCallback, clear, result["itmRet"].ToText());
         });
}

void PlayFabApiManager::RequestCancelNodeWar() {
    // Sent without waiting: neither a refusal nor an error has any effect on the player.
    Call({.kind = ServerCall::Plain, .function = "CancelNodeWar", .canRefuse = false, .ignoreErrors = true});
}

void PlayFabApiManager::RequestDownNodeWarLevel(Action successCallback) {
    // No level is changed on the client here; the caller has to do it in its callback.
    Call({.function = "DownNodeWar", .arguments = Json::Object({{"Down", 1}}), .then = std::move(successCallback)});
}

void PlayFabApiManager::RequestPurchaseNodeWarBoost(int price, Action successCallback) {
    Call({.function = "BuyNodeBoost", .arguments = Json::Object({{"Buy", 1}}), .then = std::move(successCallback)},
         [=](const Json&) {
             // Price and boosts are booked together, after acceptance. New boosts add to those
             // left over, so 2 left and a constant of 3 make 5.
             CurrencyData::instance().dia -= price;
             PlayerData::instance().nodeWarBoostRemainCount +=
                 TableDataManager::instance().GetGlobalConstantInt("RefillBoostCount");
         });
}

void PlayFabApiManager::RequestRegisterNodeWarBonusPowerSource(int powerSource) {
    RegisterForToday({.function = "SetNodeWarBonus", .arguments = Json::Object({{"Inf", powerSource}})});
}

void PlayFabApiManager::RequestOpenAgainNodeWar(int price, Action successCallback) {
    // Another entry holds only for the current day, so if the day turns on the way, neither the
    // price nor the cleared mark is touched.
    Call({.function = "OpenAgainNodeWar",
          .arguments = Json::Object({{"Ent", 1}}),
          .ofToday = true,
          .then = std::move(successCallback)},
         [=](const Json& result) {
             CurrencyData::instance().dia -= price;
             PlayerData::instance().nodeWarCleared = false;
             PlayerData::instance().OnRecvNodeWarOpenAgainInfo(result["date"].ToText());
         });
}
