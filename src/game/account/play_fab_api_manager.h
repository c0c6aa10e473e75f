#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/account/character_data.h"
#include "game/account/equip_data.h"
#include "game/account/quest_data.h"
#include "game/account/transport.h"

struct CurrencyReward;
struct LobbyDropInfo;
struct ServerCall;

/// The only way to the back end. Every change of the player's state is one request here: it is sent, and once the back
/// end has accepted, wallet and models change in the same way and the caller is called back. A refusal changes nothing
/// and ends in a message and a restart, without a callback.
///
/// The `bool` of a callback tells of a refusal, for the few requests that pass it on.
class PlayFabApiManager final : public ProcessInstance<PlayFabApiManager> {
public:
    using FlagCallback = std::function<void(bool serverFailure)>;
    using ItemsCallback = std::function<void(bool serverFailure, const std::string& itmRet)>;

    /// Which way calls take; to be set before the first one.
    static void SetTransport(std::unique_ptr<Transport> transport);

    std::string playFabId;
    std::string serverEnterKey;            ///< of the open run
    std::string serverEnterKeyForNodeWar;  ///< of the open NodeWar run

    // ---- Core
    /// A plain call, without any handling of errors. An answer that comes after the player has signed in anew is
    /// dropped.
    void Send(const std::string& path, const Json& request, Transport::Reply reply);
    void HandleCommonError(const BackendAnswer& error);
    /// For a refusal: says that the connection is lost, and starts over.
    void HandleCommonError();
    /// What the back end compares with its own sum.
    static std::string CheckSum(std::string_view text);
    /// The same over the text and the secret word of that request.
    static std::string CheckSum(std::string_view text, const std::string& request);
    /// From now on answers to what has been sent count for nothing.
    void ForgetReplies() { ++_session; }
    void StartTimeRecord(const std::string& recordId);
    void EndTimeRecord(const std::string& recordId);
    std::int64_t GetServerUtcTime() const;

    // ---- Login and plain reads
    void OnRecvLoginResult(const Json& loginResult);
    void OnLogin();
    /// The whole numbers that the back end wants in place of the tables' own.
    static void ApplyGlobalTable(const Json& titleData);
    void OnGetServerUtc(const Json& answer);
    void RequestSyncCharacterEntity(Action successCallback = {});
    void RequestSyncEnergyRechargeTime();
    void RequestNetwork(Action successCallback);
    void RequestNetworkOnce(Action successCallback, Action failureCallback, bool showWaitingNetworkCanvas);
    void RequestGetTitleData(const std::vector<std::string>& keys,
                             std::function<void(const Json& titleData)> successCallback);
    /// Asks for the time of the back end; the text is empty when the call failed.
    void RequestServerUtc(std::function<void(const std::string& date)> callback);

    // ---- Runs
    void RequestEnterGame(bool retryByCrash, const std::string& entFlgByCrash, FlagCallback successCallback,
                          Action failureCallback = {});
    void RequestEndGame(
        bool clear, bool currentChaos, int playChapter, int stage, int addGold, int addSeal,
        const std::vector<std::string>& listDropItemId,
        std::function<void(bool clear, const std::string& adChrId, const std::string& itmRet)> callback);
    void RequestCancelGame();
    void RequestCancelChallenge(Action successCallback);
    /// One of the two is called, and the message of a refusal left to the caller.
    void RequestUseReturnScroll(Action successCallback, Action refused);
    void RequestRefillEnergy(int price, int refillAmount, Action successCallback);
    void RequestChangeChapter(int chapter, Action successCallback, Action failureCallback = {});
    void RequestPushServerEvent(const std::string& jsonServerEvent, Action successCallback,
                                Action failureCallback = {});
    void RequestSelectFullChaos(Action successCallback);
    void RequestSelectFullChaosRevert(const LobbyDropInfo& reward,
                                      std::function<void(const std::string& itmRet)> successCallback);
    void RequestPurifyChaos(int priceGold, Action successCallback);

    // ---- NodeWar
    void RequestEnterNodeWar(FlagCallback successCallback, Action failureCallback = {});
    void RequestEndNodeWar(bool clear, int playLevel, const std::vector<std::string>& listDropItemId,
                           std::function<void(bool clear, const std::string& itmRet)> successCallback);
    void RequestCancelNodeWar();
    void RequestDownNodeWarLevel(Action successCallback);
    void RequestPurchaseNodeWarBoost(int price, Action successCallback);
    void RequestRegisterNodeWarBonusPowerSource(int powerSource);
    void RequestOpenAgainNodeWar(int price, Action successCallback);

    // ---- Days, shop, account
    void RequestOpenDailyBox(const LobbyDropInfo& reward, FlagCallback successCallback);
    void RequestRefreshDailyInfo(FlagCallback successCallback);
    void RequestBuyGoldBox(const std::string& serverItemId, int price, int buyingGold, Action successCallback);
    /// Turns the receipt of something paid for with real money into what was bought.
    void RequestCreditProduct(const std::string& productId, const std::string& receipt, Action successCallback);
    /// Sends again what was paid for and never answered.
    void RequestOpenReceipts();
    void RequestUpdateLevelPackageList(const std::string& jsonLevelPackageList, Action successCallback);
    void RequestReceiveDailyPackage(int addDia, FlagCallback successCallback);
    void RequestGetFreeItem(const CurrencyReward& reward, FlagCallback successCallback);
    /// With an item's id, or with the id of a character.
    void RequestPurchaseDailyShopItem(
        int slotId, const std::string& type, const std::string& equipId, const std::string& actorId, int priceDia,
        int priceGold,
        std::function<void(bool serverFailure, const std::string& adChrId, const std::string& itmRet)> successCallback);
    void RequestRegisterDailyShopUnfixedInfo(const std::string& jsonUnfixedData);
    void RequestPurchaseDailyShopSlot(int price, Action successCallback);
    void RequestResetLevelPackage(Action successCallback);
    void RequestResearchLevelUp(int targetLevel, int price, int addDia, Action successCallback);
    void RequestConfirmTerms(Action successCallback);
    /// `recordClaim` gets the date of the claim. False means that the event has paid everything already.
    void RequestReceiveEventReward(const std::string& eventId, const std::string& rewardType,
                                   const CurrencyReward& reward, const std::vector<std::string>& listDropItemId,
                                   std::function<bool(const std::string& date)> recordClaim,
                                   ItemsCallback successCallback);

    // ---- Characters
    void RequestSelectMainCharacter(const std::string& mainCharacterId, Action successCallback);
    void RequestCharacterPowerLevelUp(const CharacterDataPtr& characterData, int price, Action successCallback);
    void RequestCharacterLimitBreak(const CharacterDataPtr& characterData, int price, Action successCallback);
    void RequestCharacterTranscend(const CharacterDataPtr& characterData, int price, Action successCallback);
    void RequestApplyCharacterStats(const CharacterDataPtr& characterData, int strAddPoint, int dexAddPoint,
                                    int intAddPoint, int vitAddPoint, Action successCallback);
    void RequestResetCharacterStats(const CharacterDataPtr& characterData, int price, Action successCallback);
    void RequestCharacterTraining(const CharacterDataPtr& characterData, int addTrainingPoint, int priceGold,
                                  int priceDia, Action successCallback);
    void RequestChangeWing(const CharacterDataPtr& characterData, int changeType, int wingLookId, int gradeIndex0,
                           int gradeIndex1, int gradeIndex2, int gradeIndex3, int price, Action successCallback);
    void RequestHideWing(const CharacterDataPtr& characterData, bool hideState, Action successCallback);
    void RequestUseBalancePp(const CharacterDataPtr& characterData, int useBalancePp, int price,
                             Action successCallback);
    void RequestPurchaseBalancePp(int addBalancePp, int price, Action successCallback);
    void RequestCharacterObjectData(const CharacterDataPtr& characterData, int potential, Action successCallback);
    void RequestCharacterBox(const LobbyDropInfo& reward, int price, FlagCallback successCallback,
                             Action failureCallback = {});
    void RequestExperience(const std::string& actorId, bool onlyRecordPlay, bool addDia, bool showWaitingNetworkCanvas,
                           Action successCallback);

    // ---- Equipment
    void RequestEquip(const EquipDataPtr& equipData, Action successCallback);
    void RequestUnequip(const EquipDataPtr& equipData, Action successCallback);
    void RequestEquipList(const std::vector<EquipDataPtr>& listEquipData, Action successCallback);
    void RequestLockEquip(const EquipDataPtr& equipData, bool lockState, Action successCallback);
    void RequestEnhance(const EquipDataPtr& equipData, int targetEnhanceLevel,
                        const std::vector<EquipDataPtr>& listMaterialEquipData, int price, Action successCallback);
    void RequestTransfer(const EquipDataPtr& equipData, int targetEnhanceLevel, const EquipDataPtr& materialEquipData,
                         int price, bool needEquip, Action successCallback);
    void RequestAmplifyMain(const EquipDataPtr& equipData, const std::string& mainOptionString,
                            const std::vector<EquipDataPtr>& listMaterialEquipData, int price, Action successCallback);
    void RequestAmplifyRandom(const EquipDataPtr& equipData, int randomIndex, const std::string& randomOptionString,
                              const std::vector<EquipDataPtr>& listMaterialEquipData, int price,
                              Action successCallback);
    void RequestTransmute(const EquipDataPtr& equipData, int randomIndex, const std::string& randomOptionString,
                          const EquipDataPtr& materialEquipData, int price, Action successCallback);
    void RequestSellEquip(const std::vector<EquipDataPtr>& listMaterialEquipData, int price, Action successCallback);
    void RequestDeconstructEquip(const std::vector<EquipDataPtr>& listMaterialEquipData, int addPoint,
                                 Action successCallback);
    /// Points become rolled items, or with `addDia` diamonds.
    void RequestReconstructEquip(const std::vector<std::string>& listEquipId, int addDia,
                                 ItemsCallback successCallback);
    void RequestEquipBox(const std::vector<std::string>& listDropItemId, int price, int equipBoxKeyCount,
                         int legendEquipKeyCount, const std::string& jsonLevelPackageList,
                         ItemsCallback successCallback);

    // ---- Quests, mail, support
    void RequestRegisterQuestList(const std::vector<QuestData::QuestInfo>& listQuestInfoForSend,
                                  Action successCallback);
    void RequestSelectQuest(int questIdx, Action successCallback);
    void RequestCompleteQuest(bool doubleClaim, int diaCount, int addGold, Action successCallback);
    void RequestRefreshMailList(
        int mailTableDataCount,
        std::function<void(bool deleted, bool added, bool modified, const std::string& dat, const std::string& mtd)>
            successCallback);
    /// With money, or with a tool.
    void RequestReceiveMailPresent(const std::string& id, int receiveDay, const std::string& type,
                                   const CurrencyReward& reward, const std::string& equipId,
                                   ItemsCallback successCallback);
    void RequestRefreshInquiryList(std::function<void(const std::string& jsonInquiryData)> successCallback);
    void ReqeustWriteInquiry(const std::string& body, Action successCallback);

    void OnUpdate() override;

private:
    using Accepted = std::function<void(const Json& result)>;
    /// Sends a request. `accepted` applies what the back end has accepted, before the caller is told.
    void Call(ServerCall call, Accepted accepted = {});
    /// The same about a character of the account.
    void CallFor(const CharacterDataPtr& characterData, ServerCall call, Accepted accepted);
    void OnAnswer(const ServerCall& call, const Accepted& accepted, const BackendAnswer& answer);
    /// What the device has drawn for this day. It is sent until it arrives: without it the back end keeps yesterday's.
    void RegisterForToday(const ServerCall& call);
    static Routine RegisterAgain(Ref<PlayFabApiManager> self, ServerCall call, int session, int day);
    /// Texts by key, sent so that they do not get lost.
    void UpdateUserData(const Json& data, ServerCall call, Accepted accepted = {});
    /// Something that the back end sells for diamonds.
    void Purchase(const std::string& itemId, int price, ServerCall call, Action accepted);

    void SendEnhance(const EquipDataPtr& equipData, int targetEnhanceLevel, const std::vector<EquipDataPtr>& materials,
                     int price, const std::string& slotKey, Action successCallback);
    void SendTransmute(const EquipDataPtr& equipData, int randomIndex, const std::string& randomOptionString,
                       const std::vector<EquipDataPtr>& materials, int price, bool useCount, Action successCallback);

    void CheckContent();
    struct AccountReading;
    void ForgetAccount();
    void OnRead(const AccountReading& account);

    void UpdateServerUtc();

    std::unordered_map<std::string, double> _dicTimeRecord;
    int _session = 0;
    Json _loginResult;  // until its content has been checked

    std::int64_t _timeSpanForServerUtc = 0;  // device minus server, in milliseconds
    double _serverUtcRefreshTime = 0;        // by the engine's clock, which nobody can set back
    int _serverUtcRefreshFastRemainCount = 10;
};
