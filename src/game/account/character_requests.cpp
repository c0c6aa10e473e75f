// PlayFabApiManager: how characters grow.

#include <fmt/format.h>

#include "data/drops.h"
#include "data/record_names.h"
#include "engine/core/log.h"
#include "game/account/currency_data.h"
#include "game/account/lobby_drop_info.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/server_call.h"
#include "game/basics/table_data_manager.h"

namespace {

// Lowers only the balance kept on the device. The handlers below call it once the back end has
// accepted, so a refused request costs nothing here.
void PayGold(int price) {
    CurrencyData::instance().gold -= price;
}
void PayDia(int price) {
    CurrencyData::instance().dia -= price;
}

// An actorId without a row in the table counts as no legend.
bool IsLegend(const std::string& actorId) {
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    return row && CharacterData::IsUseLegendWeight(*row);
}

// Looks at characters drawn again and at new ones. Power points for a legend that is already owned
// do not count, so listCharacterPpRequest is left out.
bool HasLegend(const LobbyDropInfo& reward) {
    for (const CharacterTrpRequest& entry : reward.listCharacterTrpRequest)
        if (IsLegend(entry.actorId)) return true;
    for (const std::string& actorId : reward.listGrantCharacterRequest)
        if (IsLegend(actorId)) return true;
    return false;
}

}  // namespace

// Sends a call that concerns one character, with its back end id added to the arguments. While
// that id is still empty, the characters are synchronised first and the call starts over from the
// callback. The lambda holds its own copies of the pointer, the call and the handler, because this
// method has returned by then.
void PlayFabApiManager::CallFor(const CharacterDataPtr& characterData, ServerCall call, Accepted accepted) {
    if (characterData->serverCharacterId.empty()) {
        // The first character of a new account gets its id some time after the login.
        RequestSyncCharacterEntity([=, this] {
            // An id that is still empty after the synchronisation ends in the common error instead
            // of another round, so this cannot loop.
            characterData->serverCharacterId.empty() ? HandleCommonError() : CallFor(characterData, call, accepted);
        });
        return;
    }
    Json arguments = Json::Object({{"ChrId", characterData->serverCharacterId}});
    // The call's own arguments are put in after the id, so one that was also named ChrId would
    // replace it.
    for (const auto& [key, value] : call.arguments.members()) arguments[key] = value;
    call.arguments = std::move(arguments);
    Call(std::move(call), std::move(accepted));
}

// The choice is a record of the account and not a call for a character, so it needs no
// CharacterData. The local mainCharacterId changes only in the handler.
void PlayFabApiManager::RequestSelectMainCharacter(const std::string& mainCharacterId, Action successCallback) {
    UpdateUserData(Json::Object({{Record::kMainCharacter, mainCharacterId}}), {.then = std::move(successCallback)},
                   [=](const Json&) { PlayerData::instance().mainCharacterId = mainCharacterId; });
}

// The price is not among the arguments; it only lowers the local gold in the handler. The caller
// therefore has to pass what the back end charges, or the two balances drift apart.
void PlayFabApiManager::RequestCharacterPowerLevelUp(const CharacterDataPtr& characterData, int price,
                                                     Action successCallback) {
    CallFor(characterData, {.function = "PowerLevelUp", .then = std::move(successCallback)}, [=](const Json&) {
        PayGold(price);
        characterData->OnPowerLevelUp();
    });
}

// Works like the power level up, but is paid in dia. The raised limitBreakLevel is what the
// character's limits are then reckoned from.
void PlayFabApiManager::RequestCharacterLimitBreak(const CharacterDataPtr& characterData, int price,
                                                   Action successCallback) {
    CallFor(characterData, {.function = "LimitBreak", .then = std::move(successCallback)}, [=](const Json&) {
        PayDia(price);
        characterData->OnLimitBreak();
    });
}

// Raises transcendLevel by one, which also raises maxStatPoint by kStatPointsOfLevel. The
// transcend points stay as they are, since they count what was ever received.
void PlayFabApiManager::RequestCharacterTranscend(const CharacterDataPtr& characterData, int price,
                                                  Action successCallback) {
    CallFor(characterData, {.function = "Transcend", .then = std::move(successCallback)}, [=](const Json&) {
        PayGold(price);
        characterData->OnTranscend();
    });
}

// The four numbers are what is added, not the new totals. The same four go to the back end and to
// OnApplyStats, so both sides add up alike.
void PlayFabApiManager::RequestApplyCharacterStats(const CharacterDataPtr& characterData, int strAddPoint,
                                                   int dexAddPoint, int intAddPoint, int vitAddPoint,
                                                   Action successCallback) {
    CallFor(characterData,
            {.function = "ApplyStats",
             .arguments =
                 Json::Object({{"Str", strAddPoint}, {"Dex", dexAddPoint}, {"Int", intAddPoint}, {"Vit", vitAddPoint}}),
             .then = std::move(successCallback)},
            [=](const Json&) { characterData->OnApplyStats(strAddPoint, dexAddPoint, intAddPoint, vitAddPoint); });
}

void PlayFabApiManager::RequestResetCharacterStats(const CharacterDataPtr& characterData, int price,
                                                   Action successCallback) {
    CallFor(characterData, {.function = "ResetStats", .then = std::move(successCallback)}, [=](const Json&) {
        PayDia(price);
        characterData->OnResetStats();
    });
}

// Training can be paid in gold or in dia; the caller passes 0 for the one that is not used, and
// paying 0 changes nothing.
void PlayFabApiManager::RequestCharacterTraining(const CharacterDataPtr& characterData, int addTrainingPoint,
                                                 int priceGold, int priceDia, Action successCallback) {
    CallFor(characterData,
            {.function = "Training",
             .arguments = Json::Object({{"Add", addTrainingPoint}}),
             .ofToday = true,
             .then = std::move(successCallback)},
            [=](const Json& result) {
                PayGold(priceGold);
                PayDia(priceDia);
                characterData->OnTraining(addTrainingPoint);
                PlayerData& player = PlayerData::instance();
                // The date in the answer marks the day's training for the currency that was used.
                // With both prices at 0 no day is marked; with both above 0 only the gold one
                // would be.
                if (priceGold > 0)
                    player.OnRecvDailyTrainingGoldInfo(result["date"].ToText());
                else if (priceDia > 0)
                    player.OnRecvDailyTrainingDiaInfo(result["date"].ToText());
            });
}

// The look and all four grades are sent whatever changeType says; OnChangeWing gets the same
// values and the same changeType to pick from.
void PlayFabApiManager::RequestChangeWing(const CharacterDataPtr& characterData, int changeType, int wingLookId,
                                          int gradeIndex0, int gradeIndex1, int gradeIndex2, int gradeIndex3, int price,
                                          Action successCallback) {
    // The order and the underscores are part of what is summed, so they must not change on this
    // side alone. Character A7 with type 1, look 3 and four grades of 0 gives A7_1_3_0_0_0_0.
    const std::string summed = fmt::format("{}_{}_{}_{}_{}_{}_{}", characterData->serverCharacterId, changeType,
                                           wingLookId, gradeIndex0, gradeIndex1, gradeIndex2, gradeIndex3);
    CallFor(characterData,
            {.function = "ChangeWing",
             .arguments = Json::Object({{"ChTp", changeType},
                                        {"Look", wingLookId},
                                        {"Gr0", gradeIndex0},
                                        {"Gr1", gradeIndex1},
                                        {"Gr2", gradeIndex2},
                                        {"Gr3", gradeIndex3},
                                        {"InCs", CheckSum(summed)}}),
             .then = std::move(successCallback)},
            [=](const Json&) {
                PayDia(price);
                characterData->OnChangeWing(changeType, wingLookId, gradeIndex0, gradeIndex1, gradeIndex2, gradeIndex3);
            });
}

// Costs nothing, and the call is marked as one that cannot be refused. The flag travels as 1 or 0,
// while the character keeps it as a bool.
void PlayFabApiManager::RequestHideWing(const CharacterDataPtr& characterData, bool hideState, Action successCallback) {
    CallFor(characterData,
            {.kind = ServerCall::Retry,
             .function = "HideWing",
             .arguments = Json::Object({{"Hid", hideState ? 1 : 0}}),
             .then = std::move(successCallback),
             .canRefuse = false},
            [=](const Json&) { characterData->HideWing(hideState); });
}

// Moves points from the account's common store to one character, for gold.
void PlayFabApiManager::RequestUseBalancePp(const CharacterDataPtr& characterData, int useBalancePp, int price,
                                            Action successCallback) {
    CallFor(
        characterData,
        {.function = "Balance", .arguments = Json::Object({{"Bpp", useBalancePp}}), .then = std::move(successCallback)},
        [=](const Json&) {
            PayGold(price);
            PlayerData::instance().balancePp -= useBalancePp;
            // OnPractice takes the new total and not the gain: with 500 points and 200 used it
            // gets 700, while a store of 1000 falls to 800.
            characterData->OnPractice(characterData->pp + useBalancePp);
        });
}

// Fills the common store that RequestUseBalancePp draws from. It belongs to the account, so it
// goes through Call without a character's id.
void PlayFabApiManager::RequestPurchaseBalancePp(int addBalancePp, int price, Action successCallback) {
    Call({.function = "PurchaseBalance",
          .arguments = Json::Object({{"Bpp", addBalancePp}}),
          .ofToday = true,
          .then = std::move(successCallback)},
         [=](const Json& result) {
             PayDia(price);
             PlayerData& player = PlayerData::instance();
             player.balancePp += addBalancePp;
             // Counts points, not purchases: buying 300 twice makes it 600 higher. The date passed
             // on below tells which day the purchase belongs to.
             player.balancePpBuyCount += addBalancePp;
             player.OnRecvPurchaseBalance(result["date"].ToText());
         });
}

// Writes the character's own object by a path instead of a function. It does not go through
// CallFor, so serverCharacterId must be filled in beforehand.
void PlayFabApiManager::RequestCharacterObjectData(const CharacterDataPtr& characterData, int potential,
                                                   Action successCallback) {
    // DataObject holds the inner object as dumped text, not as nested JSON; the object is named
    // after the actorId.
    const Json object = Json::Object(
        {{"ObjectName", characterData->actorId}, {"DataObject", Json::Object({{"poten", potential}}).Dump()}});
    Call({.kind = ServerCall::Plain,
          .path = "SetObjects",
          .arguments = Json::Object(
              {{"Entity", EntityOf(characterData->serverCharacterId)}, {"Objects", Json::Array({object})}}),
          .then = std::move(successCallback)},
         [=](const Json& result) {
             Log::Debug("Profile Version : {}", result["ProfileVersion"].ToInt());
             characterData->potential = potential;
         });
}

// Reports what a box gave, which was drawn before this call, and books it once accepted. The
// handler captures the whole reward by value, so the caller's object need not outlive the request.
void PlayFabApiManager::RequestCharacterBox(const LobbyDropInfo& reward, int price, FlagCallback successCallback,
                                            Action failureCallback) {
    const Json listPp = ToJson(reward.listCharacterPpRequest);
    const Json listGrant = ToJson(reward.listGrantCharacterRequest);
    const Json listTrp = ToJson(reward.listCharacterTrpRequest);
    const bool legend = HasLegend(reward);
    // The sum covers the dumped text of the very lists that are sent, then the balance points and
    // the legend flag. With 50 points and a legend the text ends in _50_1. A change to a list
    // after this line would no longer match it.
    const std::string summed = fmt::format("{}_{}_{}_{}_{}", listPp.Dump(), listGrant.Dump(), listTrp.Dump(),
                                           reward.lobbyBalancePpAmount, legend ? 1 : 0);
    Call({.function = "OpenCharBox",
          .arguments = Json::Object({{"LstPp", listPp},
                                     {"Bpp", reward.lobbyBalancePpAmount},
                                     {"LstGr", listGrant},
                                     {"LstTrp", listTrp},
                                     {"LeCh", legend ? 1 : 0},
                                     {"LstCs", CheckSum(summed)}}),
          .failed = std::move(failureCallback)},
         [=](const Json& result) {
             PayDia(price);
             PlayerData& player = PlayerData::instance();
             ++player.characterBoxOpenCount;
             // A character drawn again ends the streak just as a new one does; a box with nothing
             // but power points lengthens it.
             const bool anyCharacter = !listGrant.empty() || !listTrp.empty();
             player.notStreakCharCount = anyCharacter ? 0 : player.notStreakCharCount + kMissesOfCharacterBox;
             // A legend always comes from one of the two lists above, so it resets both counters.
             // An ordinary character resets only the first: a legend count of 6 then becomes 8.
             player.notStreakLegendCharCount = legend ? 0 : player.notStreakLegendCharCount + 2;
             player.OnRecvUpdateCharacterStatistics(reward.listCharacterPpRequest, reward.listCharacterTrpRequest,
                                                    reward.lobbyBalancePpAmount);
             // New characters are taken from the answer, whereas the points above come from the
             // lists of the request.
             player.OnRecvGrantCharacterList(result["adChrIdPay"]);
             // The callback takes a flag, so it is told from here instead of being handed over as
             // .then.
             Tell(successCallback, false);
         });
}

// Names the character by actorId and not by a back end id, so it works without a CharacterData.
void PlayFabApiManager::RequestExperience(const std::string& actorId, bool onlyRecordPlay, bool addDia,
                                          bool showWaitingNetworkCanvas, Action successCallback) {
    ServerCall call{.function = "Experience",
                    .arguments = Json::Object({{"Id", actorId}, {"Ply", onlyRecordPlay ? 1 : 0}}),
                    .then = std::move(successCallback)};
    // Without the waiting canvas the call runs in the background: it becomes a plain one, and the
    // empty handler lets a refusal pass without notice.
    if (!showWaitingNetworkCanvas) {
        call.kind = ServerCall::Plain;
        call.refused = [](const Json&) {};
    }
    Call(std::move(call), [=](const Json&) {
        // The gain is always a single dia, added only after the back end has accepted.
        if (addDia) ++CurrencyData::instance().dia;
    });
}
