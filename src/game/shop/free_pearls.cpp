/*
 * Looks for free diamonds in a fixed order, and the first source found wins: the shop's free item
 * of the day, then presents in letters, then heroes whose trial is not yet rewarded. With no
 * source the result has null words and a null screen, so callers test it before they use Show.
 */
#include "game/shop/free_pearls.h"

#include <algorithm>
#include <utility>

#include "game/account/character_data.h"
#include "game/account/contents_manager.h"
#include "game/account/experience_data.h"
#include "game/account/mail_data.h"
#include "game/account/player_data.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/daily_shop/daily_shop_data.h"

FreePearls FreePearls::Find() {
    if (ContentsManager::IsTutorialChapter()) return {};
    const DailyShopData& shop = DailyShopData::instance();
    // The free item may be of another currency, so its code is compared too, and only once an item
    // is known to wait.
    if (shop.IsFreeItemWaiting() && shop.GetTodayFreeItemData()->cd == CurrencyData::DiamondCode())
        return {"ShopUI_PearlsInShop", "CashShopCanvas", true};
    if (MailData::instance().GetReceivableMailPresentCount(CurrencyData::DiamondCode()) > 0)
        return {"ShopUI_PearlsInLetters", "MailCanvas", true};
    const auto& heroes = PlayerData::instance().listCharacterData;
    // all_of is true for an empty list, so without heroes this step is passed over. isAtHand keeps
    // its default of false here.
    if (!std::ranges::all_of(
            heroes, [](const CharacterDataPtr& hero) { return ExperienceData::instance().IsRewarded(hero->actorId); }))
        return {"ShopUI_PearlsForTryOut", "CharacterListCanvas"};
    return {};
}

void FreePearls::Show(Action there) const {
    // The callback owns the action and does not capture this, so a temporary FreePearls may be
    // gone when the screen opens. The gift is taken before the caller's action runs.
    UIInstanceManager::instance().ShowCanvasAsync(screen, [there = std::move(there)] {
        CashShopCanvas::TakeGiftIfShown();
        there();
    });
}
