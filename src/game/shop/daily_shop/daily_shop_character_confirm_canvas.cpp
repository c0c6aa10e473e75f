/*
 * Confirms and carries out the purchase of a character, of points for one, or of a box with one
 * inside. ShowCanvas keeps the offer, OnClickOkButton checks it, settles who is bought and asks
 * the back end, and OnRecvPurchaseDailyShopItem branches by the kind of offer to update the local
 * account and show the result. A box is rolled before the request, and the same roll is revealed
 * afterwards. The detail button leads to the page of the character and back.
 */
#include "game/shop/daily_shop/daily_shop_character_confirm_canvas.h"

#include "data/drops.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/account/account_news.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/wallet/spending.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/dialogs/fade_canvas.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/drop_manager.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_list_canvas.h"
#include "game/shop/boxes/character_box_confirm_canvas.h"
#include "game/shop/boxes/character_box_show_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/currency_reveal.h"
#include "game/shop/daily_shop/daily_shop_list_item.h"
#include "game/shop/random_box_screen_canvas.h"

void DailyShopCharacterConfirmCanvas::Describe(Fields& fields) {
    fields.Add<&DailyShopCharacterConfirmCanvas::dailyListItem, &DailyShopCharacterConfirmCanvas::detailButton,
               &DailyShopCharacterConfirmCanvas::OnClickDetailButton,
               &DailyShopCharacterConfirmCanvas::OnClickOkButton>();
}

void DailyShopCharacterConfirmCanvas::ShowCanvas(const DailyShopSlotInfo& dailyShopSlotInfo) {
    // A copy is kept because the shop may replace its list of offers while this window is open.
    // IsOfferedNow later compares the copy with what is on sale.
    _slotInfo = dailyShopSlotInfo;
    dailyListItem->RefreshInfo(&dailyShopSlotInfo);
    // Who may be presented soon.
    const std::string address =
        CharacterData::GetAddressByActorId(DailyShopListItem::GetSelectedCharacterId(dailyShopSlotInfo));
    if (!address.empty()) AddressableAssetLoadManager::GetAddressableGameObject(address);
}

// ---- To the pages of the character, and back

void DailyShopCharacterConfirmCanvas::OnClickDetailButton() {
    // Points of power and boxes get a short explanation beside the button. Only the remaining
    // kinds lead to the page of a character.
    if (_slotInfo.IsPowerPoint())
        ShowExplanation(GetString("ShopUIMore_PowerPoints"), detailButton);
    else if (_slotInfo.IsBox())
        ShowExplanation(GetString(_slotInfo.tp == "bn" ? "ShopUIMore_OnlyNormal" : "ShopUIMore_OnlyHeroic"),
                        detailButton);
    else
        Scheduler::Run(ChangeCanvasProcess(this));
}

// A static routine that holds the window by Ref, since the window may be destroyed during a wait.
// That is why `self` is tested again after each wait before it is used.
Routine DailyShopCharacterConfirmCanvas::ChangeCanvasProcess(Ref<DailyShopCharacterConfirmCanvas> self) {
    constexpr double kLongestLoad = 10;
    FadeCanvas::instance().FadeOut(0.2f);
    co_await Seconds(0.2f);
    if (!self) co_return;
    // The id is taken out of the offer now, so the callback needs nothing from this window when
    // the list has loaded.
    UIInstanceManager::instance().ShowCanvasAsync(
        "CharacterListCanvas", [actorId = DailyShopListItem::GetSelectedCharacterId(self->_slotInfo)] {
            CharacterListCanvas::instance().OnClickListItem(actorId);
            CharacterListCanvas::instance().OnClickYesButton();
        });
    // The wait ends after 10 seconds even if the page never appears, otherwise the screen would
    // stay dark. Unscaled time keeps the limit independent of the game's time scale.
    const double end = Time::unscaledNow() + kLongestLoad;
    co_await Until([end] { return CharacterInfoCanvas::IsShown() || Time::unscaledNow() > end; });
    // Fades in before the test below, so that the screen becomes visible again on failure as well.
    FadeCanvas::instance().FadeIn(0.4f);
    if (!self || !CharacterInfoCanvas::IsShown()) co_return;
    self->object().SetActive(false);
    // This window was only hidden, so going back can show it again. If the day has changed
    // meanwhile the offer is no longer valid, and it stays hidden.
    CharacterInfoCanvas::instance().ReserveBackButton([self] {
        CharacterListCanvas::instance().OnClickBackButton();
        if (DailyShopData::instance().IsOfferedNow(self->_slotInfo)) self->object().SetActive(true);
    });
}

// ---- Buying

std::string DailyShopCharacterConfirmCanvas::PrepareDropProcessor() {
    // The roll leaves its result in DropManager, from where the id is read. The processor is kept
    // for RevealBox, so that the box shows the very roll that was paid for.
    _cachedDropProcessor =
        DropProcessor::DropReward(_slotInfo.tp == "bn" ? DropIds::kNormalCharacterBox : DropIds::kHeroicCharacterBox);
    // Anything but exactly one character gives an empty id, and OnClickOkButton then refuses
    // before anything is paid.
    const std::vector<std::string>& drawn = DropManager::instance().GetGrantCharacterInfo();
    return drawn.size() == 1 ? drawn[0] : "";
}

void DailyShopCharacterConfirmCanvas::OnClickOkButton() {
    // The window may have been open across midnight, so the offer is checked before money or
    // chance comes into play.
    if (!DailyShopData::instance().IsOfferedNow(_slotInfo)) {
        object().SetActive(false);
        return ShowToast("GameUI_NewDay");
    }
    const CurrencyData::eCurrencyType currency = _slotInfo.currencyType();
    // Asked before the roll below, so that a player who cannot pay does not roll a box.
    if (!CheckCurrency(currency, _slotInfo.pr)) return;
    _selectedCharacterId =
        _slotInfo.IsBox() ? PrepareDropProcessor() : DailyShopListItem::GetSelectedCharacterId(_slotInfo);
    if (_selectedCharacterId.empty()) return ShowToast("ShopUI_CannotBuyItem");
    // The price goes into one of two places according to the currency, and the other gets 0. An
    // offer of 150 gold sends 0 Pearls and 150 gold.
    PlayFabApiManager::instance().RequestPurchaseDailyShopItem(
        _slotInfo.sl, _slotInfo.tp, "", _selectedCharacterId, currency == CurrencyData::Diamond ? _slotInfo.pr : 0,
        currency == CurrencyData::Gold ? _slotInfo.pr : 0,
        Bind([this](bool, const std::string& newCharacterId, const std::string&) {
            OnRecvPurchaseDailyShopItem(newCharacterId);
        }));
}

void DailyShopCharacterConfirmCanvas::OnRecvPurchaseDailyShopItem(const std::string& newCharacterId) {
    RefreshShopWallet();
    // The order of the branches matters. Points of power bring nobody new and end here. A new
    // character joins the account before he is shown. A box has its own reveal, while a point of
    // transcendence is counted first and then shown like a character.
    if (_slotInfo.IsPowerPoint()) return AddPowerPoint();
    if (!newCharacterId.empty()) PlayerData::instance().WelcomeFromBox(_selectedCharacterId, newCharacterId);
    if (_slotInfo.IsBox()) return RevealBox();
    if (_slotInfo.IsTranscendPoint()) AddTranscendPoint();
    RevealCharacter();
}

void DailyShopCharacterConfirmCanvas::AddPowerPoint() {
    PlayerData& player = PlayerData::instance();
    // Brings the local character in line with the purchase: 40 points and an offer of 15 make 55.
    // A character that is not found is passed over, but the count of bought points below still
    // grows.
    if (const CharacterDataPtr character = player.GetCharacterData(_selectedCharacterId))
        character->OnPractice(character->pp + _slotInfo.cn);
    player.ppBuyCount += _slotInfo.cn;
    CashShopCanvas::instance().RefreshDailyShopInfo();
    AccountNews::heroesRewarded(false);
    object().SetActive(false);
    // Whoever came for it sees it on the hero's page.
    if (!CashShopCanvas::instance().OnTaught(_selectedCharacterId)) ShowToast("ShopUI_PurchasedPowerPoint");
}

void DailyShopCharacterConfirmCanvas::AddTranscendPoint() {
    if (const CharacterDataPtr character = PlayerData::instance().GetCharacterData(_selectedCharacterId))
        ++character->transcendPoint;
    AccountNews::heroesRewarded(true);
}

void DailyShopCharacterConfirmCanvas::RevealBox() {
    // The drops of the roll are cleared once the box has opened, and then the character is shown.
    // Leaving him closes both his window and the box screen, which is still there behind it. This
    // window closes through the last argument.
    RandomBoxScreenCanvas::Reveal(
        RandomBoxScreenCanvas::Character, _cachedDropProcessor,
        [actorId = _selectedCharacterId] {
            DropManager::instance().ClearLobbyDropInfo();
            CharacterBoxConfirmCanvas::OnCompleteRandomBoxScreen({actorId}, {}, [] {
                CharacterBoxShowCanvas::instance().object().SetActive(false);
                RandomBoxScreenCanvas::Hide();
            });
        },
        Bind([this] { object().SetActive(false); }));
}

void DailyShopCharacterConfirmCanvas::RevealCharacter() {
    // Hidden first, since both ways on from here show something else. Without a box there is no
    // box screen to hide at the end.
    object().SetActive(false);
    if (CashShopCanvas::instance().OnTaught(_selectedCharacterId)) return;  // his Mastery is shown right after it
    CharacterBoxConfirmCanvas::OnCompleteRandomBoxScreen(
        {_selectedCharacterId}, {}, [] { CharacterBoxShowCanvas::instance().object().SetActive(false); });
}
