// PlayFabApiManager: equipment.

#include "data/equip_rows.h"
#include "data/record_names.h"
#include "game/account/currency_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/server_call.h"
#include "game/account/time_space_data.h"

namespace {

TimeSpaceData& Inventory() {
    return TimeSpaceData::instance();
}

// One key per equipType, so storing another item there replaces the one before. The row is used
// without a check, so the item has to be equipment.
std::string SlotKey(const EquipData& equipData) {
    return Record::kEquippedAt + std::to_string(equipData.cachedEquipTableData()->equipType);
}

/// What a request says about the items that it spends.
void AddSpent(Json& arguments, const std::vector<EquipDataPtr>& items, int price, const std::string& summed) {
    // The sum covers price and `summed` too, so the price sent below has to be the one passed
    // here, and `summed` has to match the value the caller sends under its own key.
    const SummedList spent = Inventory().GenerateRevokeInfo(items, price, summed);
    arguments["Lst"] = spent.list;
    arguments["Pri"] = price;
    arguments["LstCs"] = spent.checkSum;
}

// Called from the replies, so gold and items go only once the request has been answered. A
// negative amount adds gold.
void Spend(const std::vector<EquipDataPtr>& items, int gold) {
    CurrencyData::instance().gold -= gold;
    Inventory().OnRevokeInventory(items);
}

}  // namespace

void PlayFabApiManager::RequestEquip(const EquipDataPtr& equipData, Action successCallback) {
    // The lambda holds its own shared pointer, so the item lives until the answer arrives, even if
    // the inventory drops it meanwhile.
    UpdateUserData(Json::Object({{SlotKey(*equipData), equipData->uniqueId}}), {.then = std::move(successCallback)},
                   [=](const Json&) { Inventory().OnEquip(equipData, true); });
}

void PlayFabApiManager::RequestUnequip(const EquipDataPtr& equipData, Action successCallback) {
    UpdateUserData(Json::Object({{SlotKey(*equipData), ""}}), {.then = std::move(successCallback)},
                   [=](const Json&) { Inventory().OnUnequip(*equipData); });
}

void PlayFabApiManager::RequestEquipList(const std::vector<EquipDataPtr>& listEquipData, Action successCallback) {
    Json slots = Json::Object();
    // All slots go out in one update. Two items of the same equipType would share a key and the
    // later one would win, so the list should hold one item per slot.
    for (const EquipDataPtr& item : listEquipData) slots[SlotKey(*item)] = item->uniqueId;
    UpdateUserData(slots, {.then = std::move(successCallback)}, [=](const Json&) {
        for (const EquipDataPtr& item : listEquipData) Inventory().OnEquip(item, false);
    });
}

void PlayFabApiManager::RequestLockEquip(const EquipDataPtr& equipData, bool lockState, Action successCallback) {
    // The lock is sent as 1 or 0, the form that EquipData::Initialize reads back, and the item
    // itself changes only in the reply.
    Call({.kind = ServerCall::Retry,
          .function = "LockEquip",
          .arguments = Json::Object({{"EqpId", equipData->uniqueId}, {"Lck", lockState ? 1 : 0}}),
          .then = std::move(successCallback),
          .canRefuse = false},
         [=](const Json&) { equipData->SetLock(lockState); });
}

void PlayFabApiManager::RequestEnhance(const EquipDataPtr& equipData, int targetEnhanceLevel,
                                       const std::vector<EquipDataPtr>& listMaterialEquipData, int price,
                                       Action successCallback) {
    // Plain enhancing names no slot, so the reply leaves what is worn alone apart from the
    // materials.
    SendEnhance(equipData, targetEnhanceLevel, listMaterialEquipData, price, "", std::move(successCallback));
}

void PlayFabApiManager::RequestTransfer(const EquipDataPtr& equipData, int targetEnhanceLevel,
                                        const EquipDataPtr& materialEquipData, int price, bool needEquip,
                                        Action successCallback) {
    // The slot key is taken from the material now, while it is still in the inventory; the reply
    // removes it.
    SendEnhance(equipData, targetEnhanceLevel, {materialEquipData}, price, needEquip ? SlotKey(*materialEquipData) : "",
                std::move(successCallback));
}

/// `slotKey` names the slot that the item takes over from what it consumes.
void PlayFabApiManager::SendEnhance(const EquipDataPtr& equipData, int targetEnhanceLevel,
                                    const std::vector<EquipDataPtr>& materials, int price, const std::string& slotKey,
                                    Action successCallback) {
    Json arguments = Json::Object({{"EqpId", equipData->uniqueId}, {"T", targetEnhanceLevel}});
    // The target level goes into the sum as text and must equal "T" above.
    AddSpent(arguments, materials, price, std::to_string(targetEnhanceLevel));
    arguments["EqpPos"] = slotKey;
    // The screens wait for the reply in the middle of their show, so every failure has to end somewhere.
    Call({.kind = ServerCall::Plain,
          .function = "Enhance",
          .arguments = std::move(arguments),
          .then = std::move(successCallback),
          .ignoreErrors = true,
          .failed = [this] { HandleCommonError(); }},
         [=](const Json&) {
             // The materials go first, so that a consumed item is out of the inventory before this
             // one takes over its slot.
             Spend(materials, price);
             // An item already at the target level needs no refresh of its values.
             if (equipData->enhanceLevel != targetEnhanceLevel) equipData->OnEnhance(targetEnhanceLevel);
             if (!slotKey.empty()) Inventory().OnEquip(equipData, false);
         });
}

void PlayFabApiManager::RequestAmplifyMain(const EquipDataPtr& equipData, const std::string& mainOptionString,
                                           const std::vector<EquipDataPtr>& listMaterialEquipData, int price,
                                           Action successCallback) {
    // The new roll is decided by the caller and travels as text. The same text goes into the sum
    // and is applied in the reply, so the result itself is not read.
    Json arguments = Json::Object({{"EqpId", equipData->uniqueId}, {"Op", mainOptionString}});
    AddSpent(arguments, listMaterialEquipData, price, mainOptionString);
    Call({.function = "AmplifyMain", .arguments = std::move(arguments), .then = std::move(successCallback)},
         [=](const Json&) {
             Spend(listMaterialEquipData, price);
             // The text passes through ReadMainOption once more, so a value outside the item's
             // limits would become the minimum.
             equipData->OnAmplifyMain(mainOptionString);
         });
}

void PlayFabApiManager::RequestAmplifyRandom(const EquipDataPtr& equipData, int randomIndex,
                                             const std::string& randomOptionString,
                                             const std::vector<EquipDataPtr>& listMaterialEquipData, int price,
                                             Action successCallback) {
    // Amplifying and transmuting share one request; false here means that the item's transmute
    // count is not used up.
    SendTransmute(equipData, randomIndex, randomOptionString, listMaterialEquipData, price, false,
                  std::move(successCallback));
}

void PlayFabApiManager::RequestTransmute(const EquipDataPtr& equipData, int randomIndex,
                                         const std::string& randomOptionString, const EquipDataPtr& materialEquipData,
                                         int price, Action successCallback) {
    // Takes a single material and uses up one of the item's remaining transmutes.
    SendTransmute(equipData, randomIndex, randomOptionString, {materialEquipData}, price, true,
                  std::move(successCallback));
}

// `randomIndex` counts within listRandomOptionInfo and must lie inside it, because OnTransmute
// throws otherwise, and by then the materials are already spent.
void PlayFabApiManager::SendTransmute(const EquipDataPtr& equipData, int randomIndex,
                                      const std::string& randomOptionString, const std::vector<EquipDataPtr>& materials,
                                      int price, bool useCount, Action successCallback) {
    Json arguments = Json::Object(
        {{"EqpId", equipData->uniqueId}, {"Pos", std::to_string(randomIndex)}, {"Op", randomOptionString}});
    // The use of the count is part of the sum: for a price of 200 and "Attack:3.5" it ends in
    // "_200_Attack:3.5_1", without the count in "_200_Attack:3.5". The suffix and "UsC" have to
    // change together.
    AddSpent(arguments, materials, price, useCount ? randomOptionString + "_1" : randomOptionString);
    if (useCount) arguments["UsC"] = 1;
    Call({.function = "Transmute", .arguments = std::move(arguments), .then = std::move(successCallback)},
         [=](const Json&) {
             Spend(materials, price);
             // The flag is turned round, since OnTransmute asks whether to ignore the count and
             // not whether to use it.
             equipData->OnTransmute(randomIndex, randomOptionString, !useCount);
         });
}

void PlayFabApiManager::RequestSellEquip(const std::vector<EquipDataPtr>& listMaterialEquipData, int price,
                                         Action successCallback) {
    Json arguments = Json::Object();
    AddSpent(arguments, listMaterialEquipData, price, "");
    // The price is sent as a positive number but spent as a negative one: selling for 300
    // subtracts -300 and so adds 300 gold.
    Call({.function = "SellEquip", .arguments = std::move(arguments), .then = std::move(successCallback)},
         [=](const Json&) { Spend(listMaterialEquipData, -price); });
}

void PlayFabApiManager::RequestDeconstructEquip(const std::vector<EquipDataPtr>& listMaterialEquipData, int addPoint,
                                                Action successCallback) {
    // Here the points take the place of the extra text and the price is 0, so 25 points end in
    // "_0_25". The "Pri" and "Add" sent below have to be these same two numbers.
    const SummedList items = Inventory().GenerateRevokeInfo(listMaterialEquipData, 0, std::to_string(addPoint));
    Call({.function = "DeconstructEquip",
          .arguments = Json::Object({{"Lst", items.list}, {"Pri", 0}, {"Add", addPoint}, {"LstCs", items.checkSum}}),
          .then = std::move(successCallback)},
         [=](const Json&) {
             // Pays in points and not in gold, which is why Spend is not used here.
             Inventory().reconstructPoint += addPoint;
             Inventory().OnRevokeInventory(listMaterialEquipData);
         });
}

void PlayFabApiManager::RequestReconstructEquip(const std::vector<std::string>& listEquipId, int addDia,
                                                ItemsCallback successCallback) {
    Json arguments;
    // A positive addDia trades the points for dia, and listEquipId is then ignored. Otherwise the
    // items are rolled here and sent along.
    if (addDia > 0) {
        arguments =
            Json::Object({{"Re", 0}, {"Di", addDia}, {"Cs", CheckSum(std::to_string(addDia), "ReconstructEquip")}});
    } else {
        const SummedList items = Inventory().GenerateGrantRequestInfo(listEquipId);
        arguments = Json::Object({{"Re", 1}, {"EqpLst", items.list}, {"EqpLstCs", items.checkSum}});
    }
    Call({.function = "ReconstructEquip", .arguments = std::move(arguments)}, [=](const Json& result) {
        // One reply serves both choices: with an addDia of 0 this changes nothing.
        CurrencyData::instance().dia += addDia;
        // The points are used up whole, whichever way was chosen.
        Inventory().reconstructPoint = 0;
        // The items are not added to the inventory here; the callback gets the grant text and has
        // to see to that.
        Tell(successCallback, false, result["itmRet"].ToText());
    });
}

void PlayFabApiManager::RequestEquipBox(const std::vector<std::string>& listDropItemId, int price, int equipBoxKeyCount,
                                        int legendEquipKeyCount, const std::string& jsonLevelPackageList,
                                        ItemsCallback successCallback) {
    // The items are rolled before the request goes out, and the reply brings them back as grants
    // with their own ids.
    const SummedList items = Inventory().GenerateGrantRequestInfo(listDropItemId);
    const bool withKeys = equipBoxKeyCount > 0 || legendEquipKeyCount > 0;
    // Keys of either kind select a Plain call, and without keys it is a Waiting one. If both
    // counts are above 0, the legend box is opened.
    Call({.kind = withKeys ? ServerCall::Plain : ServerCall::Waiting,
          .function = legendEquipKeyCount > 0 ? "OpenLEquipBox" : "OpenEquipBox",
          .arguments = Json::Object({{"Lst", items.list}, {"LstCs", items.checkSum}, {"LvPck", jsonLevelPackageList}})},
         [=](const Json& result) {
             CurrencyData& wallet = CurrencyData::instance();
             wallet.dia -= price;
             // A negative count is treated as 0, so that it cannot add keys to the wallet.
             wallet.equipBoxKey -= std::max(equipBoxKeyCount, 0);
             wallet.legendEquipKey -= std::max(legendEquipKeyCount, 0);
             const std::string& itmRet = result["itmRet"].ToText();
             // False means that no legendKey is charged and the items count towards the streak.
             // The legendEquipKey taken above is a separate balance.
             Inventory().OnRecvItemGrantResult(itmRet, false);
             // Told last, so that the callback finds the wallet and the inventory already up to
             // date.
             Tell(successCallback, false, itmRet);
         });
}
