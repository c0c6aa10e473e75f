/*
 * Shows one offer of the daily shop as a shelf, and answers for other screens whether an offer is
 * visible or for sale. RefreshInfo first decides on visibility from the unlock level and from what
 * the player owns, then keeps a copy of the offer, from which ShowLook and RefreshPrice fill the
 * shelf. A press on it reads back the state that RefreshPrice left and opens the confirm window
 * for a tool or for anything else. The static checks work on an offer alone and need no shelf.
 */
#include "game/shop/daily_shop/daily_shop_list_item.h"

#include <algorithm>

#include "data/worth_practising.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "game/account/contents_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/account/wallet/price_button.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/equip/equip_sell_canvas.h"
#include "game/hero/points_gain.h"
#include "game/shop/daily_shop/daily_shop_character_confirm_canvas.h"
#include "game/shop/daily_shop/daily_shop_equip_confirm_canvas.h"
#include "game/shop/daily_shop/equip_offer_mark.h"

namespace {

// Slots 5, 6 and 7 have to be bought. Those below and above are open to everyone.
constexpr int kFirstExtraSlot = 5;
constexpr int kExtraSlots = 3;

/// Its page opens when the first hero is met again, or on the second evening: then whoever leads has something to save
/// for besides levels. Before, nobody would know what is sold.
bool IsMasteryKnown() {
    constexpr int kFirstChapter = 8;
    if (PlayerData::instance().highestPlayChapter >= kFirstChapter) return true;
    const auto& heroes = PlayerData::instance().listCharacterData;
    return std::any_of(heroes.begin(), heroes.end(), [](const CharacterDataPtr& hero) { return hero->transcendPoint; });
}

}  // namespace

void DailyShopListItem::Describe(Fields& fields) {
    using D = DailyShopListItem;
    fields.Add<&D::iconImage, &D::characterBoxObject, &D::legendObject, &D::countText, &D::nameText, &D::addText,
               &D::priceButton, &D::prevPriceText, &D::purchasedObject, &D::cannotPurchaseObject, &D::ppSlider>();
    // A prefab may do without these three, so each use tests them first, and the same facts then
    // go into countText or addText.
    fields.AddOptional<&D::ppText, &D::toolMark, &D::stepsText>();
    fields.Add<&D::OnClickButton>();
}

bool DailyShopListItem::RefreshInfo(const DailyShopSlotInfo* dailyShopSlotInfo) {
    const bool visible =
        dailyShopSlotInfo && CheckVisibleByUnlock(*dailyShopSlotInfo) && CheckVisible(*dailyShopSlotInfo);
    object().SetActive(visible);
    if (!visible) return false;
    // Copied, since the shop's pointer is good only until the offers are read anew, while the
    // shelf is still looked at and pressed afterwards.
    _slotInfo = *dailyShopSlotInfo;
    ShowLook();
    RefreshPrice();
    return true;
}

// ---- For whom it is

std::string DailyShopListItem::GetSelectedCharacterId(const DailyShopSlotInfo& offer) {
    if (offer.IsBox() || offer.tp == "fe") return "";
    // For the types that begin with "u" the offer's vl is the seed of the draw and no id, so the
    // character comes from the shop's draw for that slot. It is empty if nobody was drawn.
    return offer.tp.starts_with("u") ? DailyShopData::instance().GetUnfixedResult(offer.sl) : offer.vl;
}

bool DailyShopListItem::CheckVisibleByUnlock(const DailyShopSlotInfo& offer) {
    const int extra = offer.sl - kFirstExtraSlot;
    // Slot 6 gives extra = 1 and needs an unlock level of at least 2. Slot 4 gives -1 and slot 8
    // gives 3, and both pass without any.
    return extra < 0 || extra >= kExtraSlots || DailyShopData::instance().unlockLevel > extra;
}

bool DailyShopListItem::CheckVisible(const DailyShopSlotInfo& offer) {
    // Has to come before the questions of ownership: a character just bought is owned, and his
    // shelf would vanish instead of showing that it was sold.
    if (DailyShopData::instance().IsPurchasedTodayShopData(offer.sl)) return true;
    if (offer.IsBox()) return true;
    if (offer.tp == "fe") return ContentsManager::IsOpen(ContentsManager::TimeSpace);
    const std::string actorId = GetSelectedCharacterId(offer);
    if (actorId.empty()) return false;
    const CharacterDataPtr owned = PlayerData::instance().GetCharacterData(actorId);
    if (offer.tp == "fc" || offer.tp == "uch") return !owned;
    // The digit names the point that is sold, and only the one after those he has will do: "fl3"
    // gives '3' - '1' = 2, so it is shown to a hero with exactly 2 points.
    if (offer.IsTranscendPoint()) return owned && owned->transcendPoint == offer.tp[2] - '1' && IsMasteryKnown();
    return owned && offer.IsPowerPoint();
}

// CheckVisible says yes to what has been bought, so that case is ruled out separately here.
bool DailyShopListItem::IsForSale(const DailyShopSlotInfo& offer) {
    return !DailyShopData::instance().IsPurchasedTodayShopData(offer.sl) && CheckVisibleByUnlock(offer) &&
           CheckVisible(offer);
}

// Goes through the slots in ascending order, and the first match wins. Boxes and tools have an
// empty character id, so they never match a real one. The result points into the shop's own list
// and must not be kept beyond the next reading of the offers.
const DailyShopSlotInfo* DailyShopListItem::Find(const std::string& actorId,
                                                 bool (*condition)(const DailyShopSlotInfo& offer)) {
    DailyShopData& shop = DailyShopData::instance();
    for (int slot = 0; slot <= DailyShopData::ShopSlotMax; ++slot) {
        const DailyShopSlotInfo* offer = shop.GetTodayShopData(slot);
        if (offer && condition(*offer) && GetSelectedCharacterId(*offer) == actorId && IsForSale(*offer)) return offer;
    }
    return nullptr;
}

// Only steps priced in gold count; the same step for diamonds is passed over.
const DailyShopSlotInfo* DailyShopListItem::FindMeeting(const std::string& actorId) {
    return Find(actorId, [](const DailyShopSlotInfo& offer) {
        return offer.IsTranscendPoint() && offer.currencyType() == CurrencyData::Gold;
    });
}

const DailyShopSlotInfo* DailyShopListItem::FindPractice(const std::string& actorId) {
    return Find(actorId, [](const DailyShopSlotInfo& offer) { return offer.IsPowerPoint(); });
}

// True for a box from which nobody new could come. Rows of another grade and characters that are
// in no box count as settled, so a single missing character of the right grade is enough to keep
// the box on sale.
bool DailyShopListItem::IsCannotPurchase() const {
    if (!_slotInfo.IsBox()) return false;
    const int grade = _slotInfo.tp == "bn" ? 0 : 1;
    const auto& actors = TableDataManager::instance().actorTable.dataArray;
    return std::all_of(actors.begin(), actors.end(), [&](const ActorTableData& row) {
        return row.grade != grade || !row.IsInBoxes() || PlayerData::instance().ContainsActor(row.actorId);
    });
}

bool DailyShopListItem::IsOnlyAStep() const {
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(GetSelectedCharacterId(_slotInfo));
    // TellStepsLeft is empty when this step completes the Mastery. It is asked of the hero as he
    // would be with every Mastery he is ready for, the same reckoning as in ShowMeeting.
    return _slotInfo.IsTranscendPoint() && hero && !PointsGain::TellStepsLeft(hero->WithReadyMastery()).empty();
}

// ---- What it looks like

void DailyShopListItem::ShowLook() {
    const TableDataManager& tables = TableDataManager::instance();
    const bool box = _slotInfo.IsBox(), powerPoint = _slotInfo.IsPowerPoint();
    // A shelf is filled again and again with different offers, so every part is switched on or off
    // here first. The branches below only turn on what their kind needs in addition.
    characterBoxObject->SetActive(box);
    iconImage->object().SetActive(!box);
    countText->object().SetActive(powerPoint);
    addText->object().SetActive(box || _slotInfo.IsTranscendPoint());
    ppSlider->object().SetActive(powerPoint);
    legendObject->SetActive(false);
    if (toolMark) toolMark->Hide();
    if (stepsText) stepsText->object().SetActive(false);
    if (box) {
        SetLocalizedText(nameText, GetString("ShopUIName_CharacterBox"));
        SetLocalizedText(addText,
                         GetString(_slotInfo.tp == "bn" ? "ShopUI_OnlyGradeNormal" : "ShopUI_OnlyGradeHeroic"));
    } else if (_slotInfo.tp == "fe") {
        const EquipTableData* row = tables.FindEquipTableData(_slotInfo.vl);
        // An id without a row in the table has neither name nor picture, so the shelf is hidden.
        if (!row) return object().SetActive(false);
        legendObject->SetActive(EquipData::IsUseLegendKey(*row));
        SetLocalizedText(nameText, GetString(row->nameId));
        ShowIcon(row->shotAddress);
        ShowTool(*row);
    } else {
        const std::string actorId = GetSelectedCharacterId(_slotInfo);
        const ActorTableData* row = tables.FindActorTableData(actorId);
        if (!row) return object().SetActive(false);
        legendObject->SetActive(CharacterData::IsUseLegendWeight(*row));
        const std::string name = CharacterData::GetLowNameByActorId(actorId);  // he may stand on two shelves
        SetLocalizedText(nameText, powerPoint                     ? GetString("ShopUI_PracticeOf", name)
                                   : _slotInfo.IsTranscendPoint() ? GetString("ShopUI_MasteryOf", name)
                                                                  : name);
        ShowIcon(row->portraitAddress);
        if (powerPoint) ShowPowerPoint(actorId);
        if (_slotInfo.IsTranscendPoint()) ShowMeeting(actorId);
    }
}

void DailyShopListItem::ShowIcon(const std::string& address) {
    // The old picture goes at once, so that it does not stand beside the new name while the next
    // one loads.
    iconImage->sprite = nullptr;
    AddressableAssetLoadManager::GetAddressableSprite(address,
                                                      Bind([this, offer = _slotInfo](const Asset<Sprite>& sprite) {
                                                          // Loading can end after the shelf has been given
                                                          // another offer. A picture that comes late for the
                                                          // earlier one is dropped.
                                                          if (_slotInfo == offer) iconImage->sprite = sprite;
                                                      }));
}

/// How near his next Mastery is with it. What that brings has a price of its own.
void DailyShopListItem::ShowMeeting(const std::string& actorId) {
    const CharacterDataPtr known = PlayerData::instance().GetCharacterData(actorId);
    const CharacterData hero = known ? known->WithReadyMastery() : CharacterData();
    // With nobody known under this id, or with the last Mastery reached, there is no next one to
    // count towards.
    if (!known || hero.transcendLevel >= CharacterData::TranscendLevelMax)
        return SetLocalizedText(addText, GetString("ShopUI_KnownCharacter"));
    const int next = hero.transcendLevel + 1, need = CharacterData::GetTranscendDenominatorPoint(next);
    // Counts this purchase within the way to the next Mastery. A hero at level 1, which took 1
    // point, who holds 1 point gets 1 + 1 - 1 = 1, the first step; with 2 points it is the second.
    const int step = hero.transcendPoint + 1 - CharacterData::GetTranscendPoint(next - 1);
    const std::string gain = PointsGain::TellMastery(hero);
    // With a line of its own for the steps, the gain moves to countText and addText is hidden.
    // Otherwise both go into addText, one below the other.
    if (stepsText) {
        addText->object().SetActive(false);
        countText->object().SetActive(true);
        stepsText->object().SetActive(step < need);
        SetLocalizedText(countText, gain);
        return SetLocalizedText(stepsText, PointsGain::TellStepsLeft(hero));
    }
    SetLocalizedText(
        addText,
        GetString(step < need ? "ShopUIMore_MeetAgain" : "ShopUIMore_MeetForMastery", step, need, next) + '\n' + gain);
}

void DailyShopListItem::ShowTool(const EquipTableData& row) {
    if (!toolMark) return;
    const HeroGrowth growth = toolMark->Show(row);
    const bool isBetter = growth.HitsHarder() > 0;
    // ShowLook has switched both lines off for a tool, so only the one chosen here appears: the
    // gain in attack, or the word that it is no better.
    const Ref<Text>& verdict = isBetter ? countText : addText;
    verdict->object().SetActive(true);
    SetLocalizedText(verdict, isBetter ? growth.TellAttack() : GetString("ShopUI_NoBetterTool"));
}

void DailyShopListItem::ShowPowerPoint(const std::string& actorId) {
    SetLocalizedText(countText, TellPractice(actorId, _slotInfo.cn, false));
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
    ppSlider->object().SetActive(character != nullptr);
    if (!character) return;
    const TableDataManager& tables = TableDataManager::instance();
    const PowerLevelTableData* wanted =
        tables.FindPowerLevelTableData(WorthPractisingTo(character->powerLevel, HighestHeroLevel()));
    // Without a line for the points, the amount gives way to a note that he has plenty. That holds
    // when no further level is worth practising for, or when his points already reach the one that
    // is.
    if (!ppText && (!wanted || character->pp >= wanted->requiredAccumulatedPowerPoint)) {
        countText->object().SetActive(false);
        addText->object().SetActive(true);
        SetLocalizedText(addText, GetString("ShopUI_PracticePlenty"));
    }
    const PowerLevelTableData* next = tables.FindPowerLevelTableData(character->powerLevel + 1);
    if (next && character->powerLevel < BattleInstanceManager::instance().GetCachedGlobalConstantInt("MaxPowerLevel")) {
        // The character's pp counts from the very beginning, so what his present level took is
        // subtracted. With 50 points in all, 30 of them for the present level and 40 needed for
        // the next, the bar stands at 20 of 40, which is 0.5.
        const int points =
            character->pp - tables.FindPowerLevelTableData(character->powerLevel)->requiredAccumulatedPowerPoint;
        if (ppText)
            SetLocalizedText(ppText, points < next->requiredPowerPoint
                                         ? GetString("GameUI_SpacedFraction", points, next->requiredPowerPoint)
                                         : GetString("ShopUI_LevelReady", next->powerLevel));
        ppSlider->SetValue(float(points) / float(next->requiredPowerPoint));
    } else {
        // At the highest level there is nothing left to fill: the bar is full and the text gives
        // the points beyond the maximum.
        if (ppText) ppText->text = GetString("GameUI_OverPp", character->pp - character->maxPp());
        ppSlider->SetValue(1);
    }
}

void DailyShopListItem::RefreshPrice() {
    const bool purchased = DailyShopData::instance().IsPurchasedTodayShopData(_slotInfo.sl);
    // What was bought counts as bought even if the box could hold nobody now, so the two marks
    // never show together. The price appears only when neither does.
    const bool cannotPurchase = !purchased && IsCannotPurchase();
    purchasedObject->SetActive(purchased);
    cannotPurchaseObject->SetActive(cannotPurchase);
    const bool forSale = !purchased && !cannotPurchase;
    prevPriceText->object().SetActive(forSale && _slotInfo.pp > 0);
    prevPriceText->text = FormatText("{0:N0}", {_slotInfo.pp});
    if (forSale)
        priceButton->Show(_slotInfo.currencyType(), _slotInfo.pr);
    else
        priceButton->object().SetActive(false);
}

// ---- Its window

void DailyShopListItem::OnClickButton() {
    // The marks set by RefreshPrice serve as the state here, so a press answers to what the player
    // sees on the shelf.
    if (cannotPurchaseObject->activeSelf()) return ShowToast("ShopUI_CannotBuyItem");
    if (purchasedObject->activeSelf()) return ShowToast("ShopUI_AlreadyThatItem");
    // While the day's data is still awaited nothing can be bought, as the offer could belong to
    // the day that is ending.
    if (PlayerData::instance().IsWaitingRefreshDailyInfo()) return ShowToast("ShopUI_CannotBuyCalculating");
    UIInstanceManager& screens = UIInstanceManager::instance();
    if (_slotInfo.tp != "fe")
        return screens.ShowCanvasAsync("DailyShopCharacterConfirmCanvas", [offer = _slotInfo] {
            // The offer is captured by value, since the shelf may hold another one by the time the
            // window is there.
            DailyShopCharacterConfirmCanvas::instance().ShowCanvas(offer);
        });
    // Asked before the confirm window opens, so nobody pays for a tool that has no place; the
    // player is led to making room instead.
    if (TimeSpaceData::instance().IsInventoryVisualMax()) return EquipSellCanvas::MakeRoom();
    screens.ShowCanvasAsync("DailyShopEquipConfirmCanvas",
                            [offer = _slotInfo] { DailyShopEquipConfirmCanvas::instance().ShowCanvas(offer); });
}
