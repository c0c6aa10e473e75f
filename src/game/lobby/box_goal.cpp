/*
 * Counts the Pearls saved toward the next character box and leads a touch to where more can be
 * had. Refresh tells by its result whether the sign has anything to say, and then fills one place
 * with either the gauge or a line of words. OnClick asks FreePearls anew, so it follows what lies
 * ready at the touch and not what was last drawn.
 */
#include "game/lobby/box_goal.h"

#include "data/shop_rows.h"
#include "engine/core/scene_object.h"
#include "engine/device/purchases.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/basics/holds_player.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/sure_hero.h"
#include "game/lobby/introductions.h"
#include "game/lobby/mail_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/free_pearls.h"

void BoxGoal::Describe(Fields& fields) {
    fields.Add<&BoxGoal::wordsText, &BoxGoal::gauge, &BoxGoal::alsoText, &BoxGoal::OnClick>();
}

bool BoxGoal::Refresh() {
    const int have = CurrencyData::instance().dia, price = CashShopCanvas::CharacterBox().requiredDiamond;
    if (!ContentsManager::IsOpen(ContentsManager::Chapter) || have >= price || !SureHero::IsInBox()) return false;
    SetLocalizedText(wordsText, GetString("GameUI_BoxGoal", have, price));
    // The return above leaves have below price, so the share stays under 1: 30 of 120 gives 0.25.
    gauge->SetValue(float(have) / float(price));
    const FreePearls pearls = FreePearls::Find();
    const bool tellsOfPearls = Introductions::IsNew(Introductions::HeroBox) && !Purchases::IsOpen();
    // The first-time words go before Pearls that lie ready; with neither, also is null and the
    // gauge stays.
    const char* also = tellsOfPearls ? "GameUI_PearlsEarned" : pearls.isAtHand ? pearls.words : nullptr;
    gauge->object().SetActive(!also);
    alsoText->object().SetActive(also);
    if (also) SetLocalizedText(alsoText, GetString(also));
    return true;
}

void BoxGoal::OnClick() {
    if (HoldsPlayer::IsAny()) return;
    if (const FreePearls pearls = FreePearls::Find(); pearls.isAtHand) return pearls.Show(&MailCanvas::TakeIfShown);
    CashShopCanvas::ShowForCharacterBox();
}
