/*
 * Puts rewards into words and pictures. TellReward joins the parts of a sum into one line, while
 * RewardView shows a single reward in one of three ways. Each of these goes through ShowOnly
 * first, which leaves one picture on and the light off, and then sets every text object itself, so
 * a view can be used again for another kind of reward.
 */
#include "game/lobby/reward_view.h"

#include <cstdlib>

#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/currency_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/grade_colors.h"
#include "game/shop/daily_shop/daily_free_item.h"

namespace {

constexpr Color kWhite{1, 1, 1, 1};

}  // namespace

std::string TellReward(const CurrencyReward& reward) {
    std::string sum;
    const auto add = [&sum](int amount, const char* name) {
        // Amounts of 0 or less leave no trace, and the comma appears only once something stands
        // before it.
        if (amount > 0) sum += (sum.empty() ? "" : ", ") + GetString("MailUI_SoMuch", amount, GetString(name));
    };
    add(reward.gold, "ShopUI_GoldReward");
    add(reward.dia, "ShopUI_DiamondReward");
    // The division drops the remainder: if a walk took 5, then 12 would be told as 2 walks, while
    // 9 makes only 1 and is told as the plain amount. The constant must not be 0.
    const int walks = reward.energy / TableDataManager::instance().GetGlobalConstantInt("RequiredEnergyToPlay");
    if (walks > 1)  // a number of drops says nothing
        sum += (sum.empty() ? "" : ", ") + GetString("GameUI_OilForWalks", walks);
    else
        add(reward.energy, "GameUI_Oil");
    add(reward.returnScroll, "ShopUI_ReturnScrollReward");
    return sum;
}

void RewardView::Describe(Fields& fields) {
    using R = RewardView;
    fields.Add<&R::goldIconObject, &R::diaIconObject, &R::countText, &R::energyIconObject, &R::returnScrollIconObject,
               &R::equipBoxObject, &R::equipIconImage, &R::nameText, &R::addObject, &R::addText, &R::lightObject>();
}

void RewardView::ShowOnly(const Ref<SceneObject>& picture) {
    // The image is wrapped as its scene object so that it can be compared with the others.
    for (const Ref<SceneObject>& one : {goldIconObject, diaIconObject, energyIconObject, returnScrollIconObject,
                                        equipBoxObject, Ref<SceneObject>(equipIconImage->object())})
        one->SetActive(one == picture);
    // ShowEquip lights it again afterwards, so this call has to come first there.
    lightObject->SetActive(false);
}

void RewardView::ShowCurrency(const std::string& code, int count) {
    const bool gold = code == CurrencyData::GoldCode(), dia = code == CurrencyData::DiamondCode();
    const bool energy = code == CurrencyData::EnergyCode();
    ShowOnly(gold ? goldIconObject : dia ? diaIconObject : energy ? energyIconObject : returnScrollIconObject);
    countText->object().SetActive(true);
    const std::string amount = FormatText("{0:N0}", {CurrencyReward::AmountOf(code, count)});
    // The purse, where the others have their names and places, doesn't show it.
    SetLocalizedText(countText, energy ? GetString("GameUI_OilCount", amount) : amount);
    countText->color = gold ? DailyFreeItem::GetGoldTextColor() : dia ? DailyFreeItem::GetDiaTextColor() : kWhite;
    nameText->object().SetActive(false);
    addObject->SetActive(false);
}

// The grade serves twice: as text it completes the key of its name, and as a number it picks the
// colour. Text that doesn't begin with a number counts as 0 for the colour.
void RewardView::ShowEquipBox(const std::string& grade) {
    ShowOnly(equipBoxObject);
    countText->object().SetActive(false);
    nameText->object().SetActive(true);
    SetLocalizedText(nameText, GetString("MailUI_Equipment"));
    addObject->SetActive(true);
    SetLocalizedText(addText, GetString("GameUI_EquipGrade" + grade));
    addText->color = GetGradeDropObjectNameColor(std::atoi(grade.c_str()));
}

bool RewardView::ShowEquip(const std::string& equipId) {
    const EquipTableData* row = TableDataManager::instance().FindEquipTableData(equipId);
    ShowOnly(equipIconImage->object());
    countText->object().SetActive(false);
    addObject->SetActive(false);
    // The name is hidden for an unknown tool, so that the name of an earlier reward doesn't
    // remain.
    nameText->object().SetActive(row != nullptr);
    if (!row) return false;
    constexpr int kBestGrade = 4;
    lightObject->SetActive(row->grade == kBestGrade);
    SetLocalizedText(nameText, GetString(row->nameId));
    // The sprite may arrive after the view has moved on to another tool. Remembering the latest
    // address lets the callback ignore it: when A is asked for and then B, a late A no longer
    // matches.
    _iconAddress = row->shotAddress;
    AddressableAssetLoadManager::GetAddressableSprite(
        row->shotAddress, Bind([this, address = row->shotAddress](const Asset<Sprite>& sprite) {
            if (address == _iconAddress) equipIconImage->sprite = sprite;
        }));
    return true;
}
