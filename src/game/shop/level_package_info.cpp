/*
 * Offers one row of the level package table for real money and opens what was bought. RefreshInfo
 * first looks for keys left in the wallet, then picks a row the player qualifies for and has not
 * bought yet, and fills the texts from it. A click leads through BuyWithMoney to DropLevelPackage,
 * which notes the purchase, makes the reward and sends the request; Reveal then plays the box and
 * ends in a result window. A package that was paid for earlier enters at DropLevelPackage too, so
 * both ways end alike.
 */
#include "game/shop/level_package_info.h"

#include "data/text_format.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_request.h"
#include "game/account/currency_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/dialogs/ok_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/drop_manager.h"
#include "game/equip/equip_sell_canvas.h"
#include "game/shop/boxes/currency_box_result_canvas.h"
#include "game/shop/boxes/equip_box_result_canvas.h"
#include "game/shop/currency_reveal.h"
#include "game/shop/real_money.h"

namespace {

// Switches the parent of the text, so what sits beside the number disappears with it at 0 or less.
void ShowAmount(const Ref<Text>& text, int amount) {
    text->object().parent()->SetActive(amount > 0);
    text->text = FormatText("{0:N0}", {amount});
}

void ShowNotice(const char* messageId, Action okAction = {}) {
    OkCanvas::instance().ShowCanvas(true, GetString("SystemUI_Info"), GetString(messageId), std::move(okAction));
}

bool HasKeys(const ShopLevelPackageTableData& package) {
    return package.buyingEquipKey > 0 || package.buyingLegendEquipKey > 0;
}

}  // namespace

void LevelPackageInfo::Describe(Fields& fields) {
    fields.Add<&LevelPackageInfo::pictureImage, &LevelPackageInfo::nameText, &LevelPackageInfo::valueXText,
               &LevelPackageInfo::priceText, &LevelPackageInfo::prevPriceText, &LevelPackageInfo::goldText,
               &LevelPackageInfo::diaText, &LevelPackageInfo::energyText, &LevelPackageInfo::equipBoxKeyText,
               &LevelPackageInfo::OnClickButton>();
}

void LevelPackageInfo::RefreshInfo() {
    // Comes before the choice of a row, because the return below for "nothing left to offer" would
    // otherwise skip it.
    CheckUnprocessed();
    const PlayerData& player = PlayerData::instance();
    const auto& packages = TableDataManager::instance().shopLevelPackageTable.dataArray;
    // The first match in table order wins. With rows for levels 6 and 10, a research level of 12
    // and 6 already bought, 10 is offered.
    const auto offered = std::find_if(packages.begin(), packages.end(), [&](const ShopLevelPackageTableData& package) {
        return package.level <= player.researchLevel && !player.IsPurchasedLevelPackage(package.level);
    });
    object().SetActive(offered != packages.end());
    if (offered == packages.end()) return;
    _shopLevelPackageTableData = &*offered;
    AddressableAssetLoadManager::GetAddressableSprite(offered->imagePrefab,
                                                      Bind([this, offered](const Asset<Sprite>& sprite) {
                                                          // The sprite may arrive after a later refresh has
                                                          // chosen another row. It is dropped then, or an old
                                                          // picture would stand beside new texts.
                                                          if (_shopLevelPackageTableData == &*offered)
                                                              pictureImage->sprite = sprite;
                                                      }));
    SetLocalizedText(nameText, GetString(offered->boxName));
    valueXText->text = FormatText("{0}x", {offered->times});
    priceText->text = MoneyText(offered->eng, offered->kor);
    prevPriceText->object().SetActive(offered->beforEng > 0);
    prevPriceText->text = MoneyText(offered->beforEng, offered->beforeKor);
    ShowAmount(goldText, offered->buyingGold);
    ShowAmount(diaText, offered->buyingGems);
    ShowAmount(energyText, offered->buyingEnergy);
    // Both kinds of keys share one number: 3 and 1 are shown as 4.
    ShowAmount(equipBoxKeyText, offered->buyingEquipKey + offered->buyingLegendEquipKey);
}

void LevelPackageInfo::OnClickButton() {
    // Further keys would change the counts by which FindPaidPackage recognises the waiting
    // package, so nothing new is sold until that one is opened.
    if (_standbyUnprocessed) return ShowNotice("ShopUI_NotDoneBuyingInventory");
    // Room is needed only where keys turn into equipment, and it is asked for before the player
    // pays.
    if (HasKeys(*_shopLevelPackageTableData) && TimeSpaceData::instance().IsInventoryVisualMax())
        return EquipSellCanvas::MakeRoom();
    // The row is captured instead of `this`, so a late credit opens the package that was paid for,
    // even if RefreshInfo has moved on to another row.
    BuyWithMoney(_shopLevelPackageTableData->serverItemId,
                 [package = _shopLevelPackageTableData] { DropLevelPackage(*package); });
}

// ---- What was paid for and not opened

const ShopLevelPackageTableData* LevelPackageInfo::FindPaidPackage() {
    const CurrencyData& wallet = CurrencyData::instance();
    // Without this, an empty wallet would match any package that has no keys.
    if (wallet.equipBoxKey == 0 && wallet.legendEquipKey == 0) return nullptr;
    const ShopLevelPackageTableData* found = nullptr;
    for (const ShopLevelPackageTableData& package : TableDataManager::instance().shopLevelPackageTable.dataArray) {
        // Both counts must be equal: a wallet of 3 and 1 fits a row of 3 and 1, but not one of 3
        // and 0.
        if (package.buyingEquipKey != wallet.equipBoxKey || package.buyingLegendEquipKey != wallet.legendEquipKey)
            continue;
        if (!PlayerData::instance().IsPurchasedLevelPackage(package.level)) return &package;
        // A row already noted as bought is only the second choice. It covers keys that are still
        // in the wallet although the level is on the list.
        if (!found) found = &package;
    }
    return found;
}

void LevelPackageInfo::CheckUnprocessed() {
    const ShopLevelPackageTableData* paid = FindPaidPackage();
    _standbyUnprocessed = paid && TimeSpaceData::instance().IsInventoryVisualMax();
    if (_standbyUnprocessed)
        ShowNotice("ShopUI_NotDoneBuyingInventory");
    else if (paid)
        ShowNotice("ShopUI_NotDoneBuyingProgress", [paid] { DropLevelPackage(*paid); });
}

// ---- Opening it

void LevelPackageInfo::DropLevelPackage(const ShopLevelPackageTableData& package) {
    const std::string bought = ToJson(PlayerData::instance().AddLevelPackage(package.level)).Dump();
    // The reward is made before the request and shown after it: the request for equipment takes
    // along the drop info that DropManager holds, and Reveal clears it at the end.
    const Ref<DropProcessor> reward = DropProcessor::DropReward(package.showingDrop, DropProcessor::kBoxRange,
                                                                HasKeys(package) ? package.equipKeyDrop : "");
    // Without keys there is no equipment to book, so only the list of bought packages is sent.
    if (!HasKeys(package))
        return PlayFabApiManager::instance().RequestUpdateLevelPackageList(
            bought, [&package, reward] { Reveal(package, reward, ""); });
    PlayFabApiManager::instance().RequestEquipBox(
        DropManager::instance().GetLobbyDropItemInfo(), 0, package.buyingEquipKey, package.buyingLegendEquipKey, bought,
        [&package, reward](bool, const std::string& itmRet) { Reveal(package, reward, itmRet); });
}

void LevelPackageInfo::Reveal(const ShopLevelPackageTableData& package, const Ref<DropProcessor>& reward,
                              const std::string& itmRet) {
    const std::vector<EquipDataPtr> items = TimeSpaceData::DeserializeItemGrantResult(itmRet);
    RandomBoxScreenCanvas::Reveal(RandomBoxScreenCanvas::Dia4_6, reward, [&package, items] {
        // Runs when the box is done, so the wallet on screen does not rise before the reward has
        // been seen.
        DropManager::instance().ClearLobbyDropInfo();
        RefreshShopWallet();
        if (items.empty())
            CurrencyBoxResultCanvas::Show(package.buyingGold, package.buyingGems);
        else
            EquipBoxResultCanvas::Show(items, package.buyingGold, package.buyingGems);
    });
}
