/*
 * Runs the shop page with its boxes, the offers of the day and the packs for money. The static
 * methods that open it wait until the canvas is there and then choose a tab or open a confirmation
 * on top. RefreshInfo fills the page from the tables and the player's state, while OnUpdate
 * arranges it for narrow or wide screens. _learner and _isForOneBox remember why somebody came.
 * OnOpened clears both, so they are set in the callbacks and not before the page is requested.
 */
#include "game/shop/cash_shop_canvas.h"

#include "data/drops.h"
#include "engine/device/purchases.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/toggle.h"
#include "game/account/contents_manager.h"
#include "game/account/event_manager.h"
#include "game/account/lost_tries.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/account/wallet/price_button.h"
#include "game/basics/option_manager.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/terms_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/drop_processor.h"
#include "game/equip/equip_sell_canvas.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/practice_offer.h"
#include "game/shop/boxes/character_box_confirm_canvas.h"
#include "game/shop/boxes/character_box_result_canvas.h"
#include "game/shop/daily_package_info.h"
#include "game/shop/daily_shop/daily_free_item.h"
#include "game/shop/daily_shop/daily_shop_character_confirm_canvas.h"
#include "game/shop/daily_shop/daily_shop_data.h"
#include "game/shop/daily_shop/daily_shop_list_item.h"
#include "game/shop/daily_shop/daily_shop_main_info.h"
#include "game/shop/daily_shop/daily_shop_major_info.h"
#include "game/shop/daily_shop/daily_shop_minor_info.h"
#include "game/shop/dia_list_item.h"
#include "game/shop/equip_box_confirm_canvas.h"
#include "game/shop/gold_list_item.h"
#include "game/shop/level_package_info.h"
#include "game/shop/return_scroll_item.h"

namespace {

/// As many as the screen has places for.
template <class Item, class Row>
void Fill(const std::vector<Ref<Item>>& items, const Table<Row>& table) {
    // Places without a row are hidden and rows without a place are left out: with 6 places and 4
    // rows the last two places go dark, with 8 rows the last two rows do not appear.
    for (std::size_t i = 0; i < items.size(); ++i) {
        items[i]->object().SetActive(i < table.dataArray.size());
        if (i < table.dataArray.size()) items[i]->SetInfo(table.dataArray[i]);
    }
}

void ShowBox(const ShopBoxTableData& box, const Ref<Text>& name, const Ref<Text>& add, const Ref<PriceButton>& price) {
    SetLocalizedText(name, GetString(box.boxName));
    SetLocalizedText(add, GetString(box.addText));
    price->Show(CurrencyData::Diamond, box.requiredDiamond);
}

const ShopBoxTableData& FindBox(const char* boxPack) {
    const ShopBoxTableData* box = TableDataManager::instance().FindShopBoxTableData(boxPack);
    // A box that the table lacks ends in an exception, so callers get a reference and need no
    // check for null.
    if (!box) throw Missing(std::string("the shop has no ") + boxPack);
    return *box;
}

bool IsBeginner() {
    constexpr int kLastChapter = 4;
    // Chapter 4 still counts and chapter 5 no longer does. The tutorial is left out as well.
    return !ContentsManager::IsTutorialChapter() && PlayerData::instance().highestPlayChapter <= kLastChapter;
}

}  // namespace

void CashShopCanvas::Describe(Fields& fields) {
    LobbyScreen::Describe(fields);
    using C = CashShopCanvas;
    fields.Add<&C::currencySmallInfo, &C::levelPackageInfo, &C::dailyPackageInfo, &C::dailyShopMainInfo,
               &C::dailyShopMajorInfo, &C::dailyShopMinorInfo, &C::characterBoxNameText, &C::characterBoxAddText,
               &C::characterBoxChanceText, &C::characterBoxPrice, &C::equipBoxRectObject, &C::equipBox1NameText,
               &C::equipBox1AddText, &C::equipBox1Price, &C::equipBox8NameText, &C::equipBox8AddText,
               &C::equipBox8Price, &C::diaListItemList, &C::goldListItemList, &C::returnScrollItemList,
               &C::returnScrollRectObject, &C::diaPacksObject, &C::boxesObject, &C::todayObject, &C::boxesTab,
               &C::todayTab, &C::moneyTabObject, &C::goldHomeObject, &C::pearlSourceObject, &C::termsGroupObject,
               &C::OnClickTermsButton, &C::OnClickCharacterBox, &C::OnClickEquipBox1, &C::OnClickEquipBox8>();
}

const ShopBoxTableData& CashShopCanvas::CharacterBox() {
    return FindBox("CharacterBox");
}

bool CashShopCanvas::CanPayCharacterBox() {
    return CurrencyData::instance().dia >= CharacterBox().requiredDiamond;
}

// A beginner counts as served once the canvas with the results of a box exists. Later players are
// not held back by this.
bool CashShopCanvas::HasBeginnerHadHisGift() {
    return IsBeginner() && CharacterBoxResultCanvas::Exists();
}

bool CashShopCanvas::IsCharacterBoxDue() {
    return CanPayCharacterBox() && !HasBeginnerHadHisGift();
}

/// Not while somebody who has just joined waits for his first walk.
bool CashShopCanvas::IsBoxForBeginner() {
    if (!IsBeginner()) return false;  // the Landing asks in each frame
    const PlayerData& player = PlayerData::instance();
    if (player.sharedDailyBoxOpened && EventManager::instance().KnowsFog())
        return false;  // the chest, which calls for it, has errands
    // May be null when the main character is not among the player's heroes, in which case he
    // cannot grow and the box remains the help.
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    const bool canGrow = leader && leader->pp > 0;  // else a box is what helps him
    // A lost try counts as a walk too, so whoever has failed his first stage is no longer treated
    // as somebody who has yet to set out.
    const bool hasWalked = player.highestClearStage > 0 || LostTries::Count() > 0;
    // Before the first walk it is enough that somebody will join at the present chapter.
    // Afterwards somebody must really have joined.
    const bool hasCompany = player.HasSomebodyJoined() ||
                            (!hasWalked && TableDataManager::instance().FindActorJoiningAt(player.highestPlayChapter));
    // A leader with practice to use and company needs no box. If either is missing, the box is
    // offered as long as it can be paid and a beginner has not had his.
    return !(canGrow && hasCompany) && IsCharacterBoxDue();
}

bool CashShopCanvas::LeadsHome() {
    // IsShown comes first, so that the instance is asked only while the page is there.
    return IsShown() && (instance()._isForOneBox || IsEmptyForHim());
}

bool CashShopCanvas::IsEmptyForHim() {
    // Nothing is left to do here when the store is closed, no box is due and no free item waits.
    return !Purchases::IsOpen() && !IsCharacterBoxDue() && !DailyShopData::instance().IsFreeItemWaiting();
}

const ShopBoxTableData& CashShopCanvas::EquipBox(bool miniBox) {
    return FindBox(miniBox ? "EquipmentBox1" : "EquipmentBox8");
}

void CashShopCanvas::OnEnabled() {
    // The base class goes first, then the page is filled anew each time it is enabled, so prices
    // and odds follow whatever happened elsewhere.
    LobbyScreen::OnEnabled();
    termsGroupObject->SetActive(OptionManager::instance().language == "KOR");
    RefreshInfo();
}

/// Where the page has room for both, what there is today stands beside the boxes.
void CashShopCanvas::OnUpdate() {
    constexpr float kMargin = 24, kAboveTabs = 150, kBesideBoxes = 720;
    const bool isSpread = Need<Canvas>().isSpread();
    todayObject->SetActive(isSpread || todayTab->isOn);
    Rect& today = todayObject->Need<Rect>();
    // Only the lower left corner moves, and the upper offsets stay as they are. On a wide page it
    // starts at 720, level with the lower edge of the boxes, otherwise at the margin and above the
    // tabs.
    const Vec2 low = isSpread ? Vec2(kBesideBoxes, boxesObject->Need<Rect>().offsetMin().y) : Vec2(kMargin, kAboveTabs);
    today.SetOffsets(low, today.offsetMax());
    // On a wide page the tab of the day shows the boxes too. With the money tab open the boxes
    // make room, while the offers of the day stay.
    boxesObject->SetActive(boxesTab->isOn || (isSpread && todayTab->isOn));
    // Without the money tab a wide page shows both remaining parts at once, so there is nothing to
    // choose and the row of tabs is hidden.
    boxesTab->object().parent()->SetActive(!isSpread || moneyTabObject->activeSelf());
}

void CashShopCanvas::ShowForBox() {
    UIInstanceManager::instance().ShowCanvasAsync("CashShopCanvas", [] {
        // Asked only when the page has opened, so the answer fits that moment. If no box is due by
        // then, the page just stays open.
        if (IsBoxForBeginner()) instance().OnClickCharacterBox();
    });
}

std::string CashShopCanvas::TellOddsOfCharacterBox() {
    const DropProcessor::CharacterOdds odds = DropProcessor::GetOriginProbability(DropIds::kCharacterBox);
    // The order decides: a chance of somebody new comes first, then a certain step to Mastery,
    // then a possible one, and the text is empty when neither exists. A chance of 0.35 is told as
    // 35.
    return odds.anybodyNew() > 0 ? GetString("ShopUI_CharacterChance", 100 * odds.anybodyNew())
           : odds.known >= 1     ? CharacterBoxConfirmCanvas::TellNextMastery()
           : odds.known > 0      ? GetString("ShopUI_MasteryChance", 100 * odds.known)
                                 : "";
}

void CashShopCanvas::ShowForCharacterBox() {
    UIInstanceManager::instance().ShowCanvasAsync("CashShopCanvas", [] {
        // Makes LeadsHome true for as long as this visit lasts, even if the shop has more to
        // offer.
        instance()._isForOneBox = true;
        instance().boxesTab->SetOn(true);
        instance().OnClickCharacterBox();
    });
}

void CashShopCanvas::ShowForMeeting(const std::string& actorId) {
    // The id is captured by value, because the callback may run after the caller's string is gone.
    UIInstanceManager::instance().ShowCanvasAsync("CashShopCanvas", [actorId] {
        instance()._learner = actorId;
        ShowOffer(DailyShopListItem::FindMeeting(actorId));
    });
}

void CashShopCanvas::ShowForPractice(const std::string& actorId) {
    // A box lands before the hero on the Landing, which is not seen while the heroes' stage is open.
    if (!DailyShopListItem::FindPractice(actorId)) StackCanvas::Home();
    UIInstanceManager::instance().ShowCanvasAsync("CashShopCanvas", [actorId] {
        instance()._learner = actorId;
        // Searched for again instead of keeping the pointer from above, since the offers may have
        // changed until the page is open.
        if (const DailyShopSlotInfo* offer = DailyShopListItem::FindPractice(actorId)) return ShowOffer(offer);
        instance().boxesTab->SetOn(true);
        // Without an offer the way leads to the character box, but the confirmation opens only if
        // the diamonds suffice. Otherwise the tab with the boxes is all there is to see.
        if (CanPayCharacterBox()) instance().OnClickCharacterBox();
    });
}

void CashShopCanvas::ShowOffer(const DailyShopSlotInfo* offer) {
    instance().todayTab->SetOn(true);
    // The tab has been switched already, so without an offer the player still sees what there is
    // today.
    if (!offer) return;
    // Takes a copy of the offer into the callback, so it does not matter what becomes of the
    // pointer in the meantime.
    UIInstanceManager::instance().ShowCanvasAsync("DailyShopCharacterConfirmCanvas", [offer = *offer] {
        DailyShopCharacterConfirmCanvas::instance().ShowCanvas(offer);
    });
}

PracticeOffer CashShopCanvas::FindPractice(const std::string& actorId) {
    if (const DailyShopSlotInfo* offer = DailyShopListItem::FindPractice(actorId))
        return {offer->currencyType(), offer->pr, offer->cn};
    // Without an offer of the day only the leader is pointed to the character box and its price in
    // diamonds. For anybody else the result is empty.
    if (actorId != PlayerData::instance().mainCharacterId) return {};
    return {CurrencyData::Diamond, CharacterBox().requiredDiamond, 0};
}

bool CashShopCanvas::OnTaught(const std::string& actorId) {
    // The mark is used up by the first call, whoever was taught: if Actor0201 was awaited and
    // Actor1108 comes, the answer is false and a later call for Actor0201 finds nothing either.
    if (std::exchange(_learner, "") != actorId) return false;
    // Leaves the shop first, so that the check below sees the screen to which the player returns.
    OnClickBackButton();
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(actorId);
    const bool isReady = hero && hero->IsTranscendAlarmState();
    // If the hero's page is not open, the list of heroes is shown, with Mastery in view when he is
    // ready for it. If it is open, it stays, and Mastery is offered only when he is ready.
    if (!CharacterInfoCanvas::IsShown())
        isReady ? CharacterListCanvas::ShowLeaderForMastery() : CharacterListCanvas::ShowLeader();
    else if (isReady)
        CharacterInfoCanvas::instance().OfferMastery();
    return true;
}

/// Whoever comes is led to his first boxes, else to what the badge has promised. After a purchase he is where he was.
void CashShopCanvas::OnOpened() {
    // An earlier visit may have ended without using these marks, and they must not steer this one.
    _learner.clear();
    _isForOneBox = false;
    (IsGiftNext() ? todayTab : boxesTab)->SetOn(true);
}

bool CashShopCanvas::IsGiftNext() {
    // A beginner's box goes before the free item, so the two never claim the player at the same
    // time.
    return DailyShopData::instance().IsFreeItemWaiting() && !IsBoxForBeginner();
}

void CashShopCanvas::TakeGiftIfShown() {
    // Acts as if the button had been pressed, but only while the page is shown and the gift really
    // is the next thing to do.
    if (IsShown() && IsGiftNext()) instance().dailyShopMinorInfo->dailyFreeItem->OnClickButton();
}

void CashShopCanvas::RefreshInfo() {
    const TableDataManager& tables = TableDataManager::instance();
    const bool hasStore = Purchases::IsOpen();
    // Without a store the tab remains as long as there are daily diamonds left to fetch.
    moneyTabObject->SetActive(hasStore || CurrencyData::instance().dailyDiaRemainCount > 0);
    pearlSourceObject->SetActive(!hasStore);
    goldHomeObject->SetActive(IsEmptyForHim());
    diaPacksObject->SetActive(hasStore);
    levelPackageInfo->RefreshInfo();
    // Comes after the package's own refresh, so that the refresh cannot have the last word on
    // whether it is seen.
    if (!hasStore) levelPackageInfo->object().SetActive(false);
    currencySmallInfo->RefreshInfo();
    dailyPackageInfo->RefreshInfo();
    RefreshDailyShopInfo();

    ShowBox(CharacterBox(), characterBoxNameText, characterBoxAddText, characterBoxPrice);
    // Replaces the additional text that ShowBox has just taken from the table, so it has to come
    // after that call.
    SetLocalizedText(characterBoxAddText, CharacterBoxConfirmCanvas::TellOfContents(CharacterBox()));
    SetLocalizedText(characterBoxChanceText, TellOddsOfCharacterBox());
    const bool hasLoft = ContentsManager::IsOpen(ContentsManager::TimeSpace);
    // The boxes with tools appear only once the time space is open, and their texts are not filled
    // in before.
    equipBoxRectObject->SetActive(hasLoft);
    if (hasLoft) {
        ShowBox(EquipBox(true), equipBox1NameText, equipBox1AddText, equipBox1Price);
        // Only the single box gets its contents told here. The box with eight keeps the text from
        // the table.
        SetLocalizedText(equipBox1AddText, EquipBoxConfirmCanvas::TellOfContents(EquipBox(true)));
        ShowBox(EquipBox(false), equipBox8NameText, equipBox8AddText, equipBox8Price);
    }
    Fill(diaListItemList, tables.shopDiamondTable);
    Fill(goldListItemList, tables.shopGoldTable);
    Fill(returnScrollItemList, tables.shopReturnScrollTable);
    // Scrolls need both an open store and a player to whom the lifelines have been named.
    returnScrollRectObject->SetActive(hasStore && EventManager::instance().IsNamed(EventManager::lifelines));
}

void CashShopCanvas::RefreshDailyShopInfo() {
    dailyShopMainInfo->RefreshInfo();
    dailyShopMajorInfo->RefreshInfo();
    dailyShopMinorInfo->RefreshInfo();
}

void CashShopCanvas::OfferCharacterBox() {
    UIInstanceManager::instance().ShowCanvasAsync(
        "CharacterBoxConfirmCanvas", [] { CharacterBoxConfirmCanvas::instance().RefreshInfo(CharacterBox()); });
}

void CashShopCanvas::OpenEquipBox(bool miniBox) {
    // With a full inventory the way leads to selling, and no box is offered until there is room.
    if (TimeSpaceData::instance().IsInventoryVisualMax()) return EquipSellCanvas::MakeRoom();
    UIInstanceManager::instance().ShowCanvasAsync("EquipBoxConfirmCanvas", [miniBox] {
        EquipBoxConfirmCanvas::instance().ShowCanvas(EquipBox(miniBox), miniBox);
    });
}

void CashShopCanvas::OnClickTermsButton() {
    UIInstanceManager::instance().ShowCanvasAsync("TermsCanvas",
                                                  [] { TermsCanvas::instance().RefreshInfo(true, false); });
}
