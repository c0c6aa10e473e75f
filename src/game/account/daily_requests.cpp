// PlayFabApiManager: daily box, shop, packages, research, terms, login events, quests, mail and letters.

#include <fmt/format.h>

#include "data/record_names.h"
#include "engine/core/log.h"
#include "game/account/account_news.h"
#include "game/account/currency_data.h"
#include "game/account/lobby_drop_info.h"
#include "game/account/mail_data.h"
#include "game/account/open_receipts.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/retry_send_manager.h"
#include "game/account/server_call.h"
#include "game/account/support_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/table_data_manager.h"

namespace {

// Books amounts as they are, without converting gold again; a price is passed as a negative
// amount. Energy goes through the refill, which also counts what is due and tells others, and is
// left out unless it is positive.
void Earn(const CurrencyReward& sum) {
    CurrencyData& wallet = CurrencyData::instance();
    wallet.gold += sum.gold;
    wallet.dia += sum.dia;
    wallet.returnScroll += sum.returnScroll;
    if (sum.energy > 0) wallet.OnRecvRefillEnergy(sum.energy);
}

/// Items that are granted beside other things travel under names of their own.
void AddItems(Json& arguments, const std::vector<std::string>& listEquipId) {
    // List and check sum come from one call, so they belong together. An item added to the list
    // afterwards would not be in the sum.
    const SummedList items = TimeSpaceData::instance().GenerateForeseenInfo(listEquipId);
    arguments["EqpLst"] = items.list;
    arguments["EqpLstCs"] = items.checkSum;
}

}  // namespace

void PlayFabApiManager::RequestOpenDailyBox(const LobbyDropInfo& reward, FlagCallback successCallback) {
    // Worked out once, so the gold that is sent, summed and later booked is the same number.
    const int gold = reward.GetLobbyGoldAmount();
    const Json listPp = ToJson(reward.listCharacterPpRequest);
    const Json listGrant = ToJson(reward.listGrantCharacterRequest);
    const Json listTrp = ToJson(reward.listCharacterTrpRequest);
    // The joined text has an order of its own, not that of the arguments: the three lists come
    // first, then gold, diamonds and balance points. With 100, 5 and 2 it ends in "_100_5_2". A
    // value changed in the arguments has to change here too.
    const std::string summed = fmt::format("{}_{}_{}_{}_{}_{}", listPp.Dump(), listGrant.Dump(), listTrp.Dump(), gold,
                                           reward.lobbyDiaAmount, reward.lobbyBalancePpAmount);
    Call({.function = "OpenDailyBox",
          .arguments = Json::Object({{"Go", gold},
                                     {"Di", reward.lobbyDiaAmount},
                                     {"LstPp", listPp},
                                     {"Bpp", reward.lobbyBalancePpAmount},
                                     {"LstGr", listGrant},
                                     {"LstTrp", listTrp},
                                     {"LstCs", CheckSum(summed)}}),
          .ofToday = true},
         [=](const Json& result) {
             // Nothing is booked before the answer is here. The handler holds its own copy of the
             // reward, so the caller's may be gone by then.
             Earn({.gold = gold, .dia = reward.lobbyDiaAmount});
             PlayerData& player = PlayerData::instance();
             ++player.originOpenCount;
             const bool anyCharacter = !listGrant.empty() || !listTrp.empty();
             // Counts the boxes in a row without a character: 3 becomes 4, and one granted hero or
             // one entry in the third list sets it back to 0.
             player.notStreakCharCount = anyCharacter ? 0 : player.notStreakCharCount + 1;
             player.OnRecvDailyBoxInfo(result["date"].ToText(), true);
             player.OnRecvUpdateCharacterStatistics(reward.listCharacterPpRequest, reward.listCharacterTrpRequest,
                                                    reward.lobbyBalancePpAmount);
             // The characters come from the answer, not from the list that was sent.
             player.OnRecvGrantCharacterList(result["adChrIdPay"]);
             Tell(successCallback, false);
         });
}

void PlayFabApiManager::RequestRefreshDailyInfo(FlagCallback successCallback) {
    // Both ends reach the callback, true for a refusal and false for success. Nothing of the
    // answer is used here.
    Call({.kind = ServerCall::Plain,
          .function = "RefreshDailyInfo",
          .arguments = Json::Object({{"Test", 0}}),
          .refused = [=](const Json&) { Tell(successCallback, true); }},
         [=](const Json&) { Tell(successCallback, false); });
}

void PlayFabApiManager::RequestBuyGoldBox(const std::string& serverItemId, int price, int buyingGold,
                                          Action successCallback) {
    // The price is handed to Purchase; this step books only the gold that was bought.
    Purchase(serverItemId, price, {.then = std::move(successCallback)}, [=] { Earn({.gold = buyingGold}); });
}

void PlayFabApiManager::RequestCreditProduct(const std::string& productId, const std::string& receipt,
                                             Action successCallback) {
    // Kept before the call goes out and forgotten only when an answer has come, whether credited
    // or refused. If the program ends in between, the receipt is still listed as open and
    // RequestOpenReceipts can send it again.
    OpenReceipts::Keep({playFabId, productId, receipt});
    Call({.kind = ServerCall::RetryFirmly,
          .path = "CreditProduct",
          .arguments = Json::Object({{"ProductId", productId}, {"Receipt", receipt}}),
          .refused =
              [=](const Json&) {
                  Log::Error("the back end does not credit {}", productId);
                  OpenReceipts::Forget(receipt);
                  // A refusal is final too, so the retry manager is told that this call is done.
                  RetrySendManager::instance().OnSuccess();
                  ShowToast("ShopUI_PurchaseFailed");
              }},
         [=](const Json& result) {
             // The same receipt may be answered twice, for instance when RequestOpenReceipts has
             // sent it again. Only the answer that still finds it open goes on, so the package is
             // added and the callback told once.
             if (!OpenReceipts::Forget(receipt)) return;
             // These are whole balances, not amounts to add, so no price or gain is booked beside
             // them.
             CurrencyData::instance().OnRecvCurrencyData(result["VirtualCurrency"],
                                                         result["VirtualCurrencyRechargeTimes"]);
             AccountNews::energyChanged();
             // Only a product that is a level package has an entry here; for others the new
             // balances are all there is to book.
             for (const ShopLevelPackageTableData& package :
                  TableDataManager::instance().shopLevelPackageTable.dataArray)
                 if (package.serverItemId == productId) PlayerData::instance().AddLevelPackage(package.level);
             Tell(successCallback);
         });
}

void PlayFabApiManager::RequestOpenReceipts() {
    // Whoever started the purchase is no longer waiting, so news takes the place of the callback,
    // once for each receipt that is credited.
    for (const OpenReceipts::Receipt& open : OpenReceipts::Of(playFabId))
        RequestCreditProduct(open.product, open.receipt, [] { AccountNews::paidProductArrived(); });
}

void PlayFabApiManager::RequestUpdateLevelPackageList(const std::string& jsonLevelPackageList, Action successCallback) {
    // The list travels as text under a single key, so it replaces the stored one as a whole. The
    // caller has to pass the full list, not just what is new.
    UpdateUserData(Json::Object({{Record::kLevelPackages, jsonLevelPackageList}}),
                   {.then = std::move(successCallback)});
}

void PlayFabApiManager::RequestReceiveDailyPackage(int addDia, FlagCallback successCallback) {
    Call({.function = "ReceiveDailyPackage", .arguments = Json::Object({{"Di", addDia}}), .ofToday = true},
         [=](const Json& result) {
             // Counted down here because the answer is read only for its date; the next balances
             // from the back end overwrite the count.
             --CurrencyData::instance().dailyDiaRemainCount;
             Earn({.dia = addDia});
             PlayerData::instance().OnRecvDailyPackageInfo(result["date"].ToText());
             Tell(successCallback, false);
         });
}

void PlayFabApiManager::RequestGetFreeItem(const CurrencyReward& reward, FlagCallback successCallback) {
    Call({.function = "GetFreeItem", .arguments = Json::Object({{"Go", reward.gold}}), .ofToday = true},
         [=](const Json& result) {
             Earn(reward);
             AccountNews::dailyFreeItemTaken(result["date"].ToText());
             Tell(successCallback, false);
         });
}

void PlayFabApiManager::RequestPurchaseDailyShopItem(
    int slotId, const std::string& type, const std::string& equipId, const std::string& actorId, int priceDia,
    int priceGold,
    std::function<void(bool serverFailure, const std::string& adChrId, const std::string& itmRet)> successCallback) {
    Json arguments = Json::Object({{"Sl", slotId}, {"Tp", type}});
    // An equipment id wins over an actor id: `actorId` is sent only when `equipId` is empty, so
    // the caller fills the one that is meant.
    if (equipId.empty())
        arguments["Id"] = actorId;
    else
        AddItems(arguments, {equipId});
    Call({.function = "BuyDailyShop", .arguments = std::move(arguments), .ofToday = true}, [=](const Json& result) {
        // Both prices are taken off, so the one that does not apply has to be 0: 30 diamonds and 0
        // gold change only the diamonds.
        Earn({.gold = -priceGold, .dia = -priceDia});
        AccountNews::dailyShopBought(result["date"].ToText(), slotId);
        Tell(successCallback, false, result["adChrId"].ToText(), result["itmRet"].ToText());
    });
}

void PlayFabApiManager::RequestRegisterDailyShopUnfixedInfo(const std::string& jsonUnfixedData) {
    RegisterForToday({.function = "SetUnfixed", .arguments = Json::Object({{"Inf", jsonUnfixedData}})});
}

void PlayFabApiManager::RequestPurchaseDailyShopSlot(int price, Action successCallback) {
    // The callback is handed over as `then`, so the handler must not tell it as well, or it would
    // run twice.
    Call({.function = "BuyShopSlot", .arguments = Json::Object({{"Lv", 1}}), .then = std::move(successCallback)},
         [=](const Json&) {
             Earn({.dia = -price});
             AccountNews::dailyShopSlotUnlocked();
         });
}

void PlayFabApiManager::RequestResetLevelPackage(Action successCallback) {
    // The empty handler lets a refusal pass without a word, and success changes nothing here
    // beyond running the callback.
    Call({.kind = ServerCall::Plain,
          .function = "ResetLevelPackage",
          .arguments = Json::Object({{"Lv", 1}}),
          .then = std::move(successCallback),
          .refused = [](const Json&) {}});
}

void PlayFabApiManager::RequestResearchLevelUp(int targetLevel, int price, int addDia, Action successCallback) {
    Call({.function = "Research",
          .arguments = Json::Object({{"Ta", targetLevel}, {"Cs", CheckSum(std::to_string(targetLevel), "Research")}}),
          .then = std::move(successCallback)},
         [=](const Json&) {
             Earn({.gold = -price, .dia = addDia});
             // The level rises by one and is not set to `targetLevel`, so the caller must ask for
             // the next one: at level 4 that is 5. The status is rebuilt afterwards, so that it
             // can count the new level.
             ++PlayerData::instance().researchLevel;
             PlayerData::instance().ReinitializeActorStatus();
         });
}

void PlayFabApiManager::RequestConfirmTerms(Action successCallback) {
    // The flag is set only when the answer has come, so terms whose request got no answer still
    // count as unconfirmed on this device.
    Call({.kind = ServerCall::Retry,
          .function = "Terms",
          .arguments = Json::Object({{"Terms", 1}}),
          .then = std::move(successCallback),
          .canRefuse = false},
         [](const Json&) { PlayerData::instance().termsConfirmed = true; });
}

void PlayFabApiManager::RequestReceiveEventReward(const std::string& eventId, const std::string& rewardType,
                                                  const CurrencyReward& reward,
                                                  const std::vector<std::string>& listDropItemId,
                                                  std::function<bool(const std::string& date)> recordClaim,
                                                  ItemsCallback successCallback) {
    Json arguments = Json::Object({{"Id", eventId}, {"Tp", rewardType}});
    // A reward without items sends neither list nor check sum.
    if (!listDropItemId.empty()) AddItems(arguments, listDropItemId);
    Call({.function = "GetRewardEvent", .arguments = std::move(arguments), .ofToday = true},
         [=, this](const Json& result) {
             // The claim is recorded before anything is booked. If `recordClaim` returns false,
             // the common error takes over: the wallet stays as it was and the callback is not
             // told.
             if (!recordClaim(result["date"].ToText())) return HandleCommonError();
             Earn(reward);
             Tell(successCallback, false, result["itmRet"].ToText());
         });
}

void PlayFabApiManager::RequestRegisterQuestList(const std::vector<QuestData::QuestInfo>& listQuestInfoForSend,
                                                 Action successCallback) {
    // The list is turned into JSON once, and the check sum is taken over the text of that same
    // value, so the two cannot differ.
    const Json list = QuestData::ToJson(listQuestInfoForSend);
    RegisterForToday({.function = "SetQuestList",
                      .arguments = Json::Object({{"Lst", list}, {"LstCs", CheckSum(list.Dump(), "SetQuestList")}}),
                      .then = std::move(successCallback)});
}

void PlayFabApiManager::RequestSelectQuest(int questIdx, Action successCallback) {
    // The choice is made on the device only with the answer, using the index that was sent.
    Call({.function = "SelectQuest",
          .arguments = Json::Object({{"QstIdx", questIdx}}),
          .ofToday = true,
          .then = std::move(successCallback)},
         [=](const Json&) { QuestData::instance().OnSelectQuest(questIdx); });
}

void PlayFabApiManager::RequestCompleteQuest(bool doubleClaim, int diaCount, int addGold, Action successCallback) {
    Call({.function = "CompleteQuest",
          .arguments = Json::Object({{"Dbl", doubleClaim ? 1 : 0}}),
          .ofToday = true,
          .then = std::move(successCallback)},
         [=](const Json&) {
             QuestData::instance().OnCompleteQuest();
             // Nothing is doubled here: `addGold` must already be the full amount. With 200 gold
             // and a price of 10 diamonds, a double claim books 200 and -10, a single one leaves
             // the diamonds alone.
             Earn({.gold = addGold, .dia = doubleClaim ? -diaCount : 0});
         });
}

void PlayFabApiManager::RequestRefreshMailList(
    int mailTableDataCount,
    std::function<void(bool deleted, bool added, bool modified, const std::string& dat, const std::string& mtd)>
        successCallback) {
    // The callback is called directly, not through Tell, so it must not be empty: an empty
    // std::function throws when called.
    Call({.kind = ServerCall::Plain,
          .function = "RefreshMail",
          .arguments = Json::Object({{"Mtc", mailTableDataCount}}),
          .canRefuse = false,
          .ignoreErrors = true},
         [=](const Json& result) {
             // Only the text "1" counts as yes; any other text means no.
             const auto is = [&](const char* key) { return result[key].ToText() == "1"; };
             successCallback(is("del"), is("add"), is("mod"), result["dat"].ToText(), result["mtd"].ToText());
         });
}

void PlayFabApiManager::RequestReceiveMailPresent(const std::string& id, int receiveDay, const std::string& type,
                                                  const CurrencyReward& reward, const std::string& equipId,
                                                  ItemsCallback successCallback) {
    Json arguments = Json::Object({{"Id", id}, {"Dy", receiveDay}, {"Tp", type}});
    if (!equipId.empty()) AddItems(arguments, {equipId});
    Call({.function = "GetMail", .arguments = std::move(arguments)}, [=, this](const Json& result) {
        // The mail is marked as received first. If that fails, the present is not booked and the
        // common error takes over, as with event rewards.
        if (!MailData::instance().OnRecvGetMail(id, receiveDay, type)) return HandleCommonError();
        Earn(reward);
        Tell(successCallback, false, result["itmRet"].ToText());
    });
}

void PlayFabApiManager::RequestRefreshInquiryList(
    std::function<void(const std::string& jsonInquiryData)> successCallback) {
    // Here too the callback is called directly and has to be set. It gets the letters as JSON
    // text, which is not read here.
    Call({.kind = ServerCall::Plain,
          .function = "RefreshInquiry",
          .arguments = Json::Object({{"Inq", 1}}),
          .canRefuse = false,
          .ignoreErrors = true},
         [=](const Json& result) { successCallback(result["dat"].ToText()); });
}

void PlayFabApiManager::ReqeustWriteInquiry(const std::string& body, Action successCallback) {
    // The device adds the letter from the text it has sent, once the back end has accepted it;
    // nothing is taken from the answer.
    Call({.function = "Inquiry", .arguments = Json::Object({{"Body", body}}), .then = std::move(successCallback)},
         [=](const Json&) { SupportData::instance().OnRecvWriteInquiry(body); });
}
