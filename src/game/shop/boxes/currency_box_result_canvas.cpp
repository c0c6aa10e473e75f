/*
 * Shows the gold, diamonds and return scrolls that a purchase or a claim has brought, each group
 * hidden when its amount is 0. Show opens the canvas by name and fills it through RefreshInfo once
 * it is there; gold and diamonds then count up, and the gold takes the level goal along. Leaving
 * also hides the random box screen.
 */
#include "game/shop/boxes/currency_box_result_canvas.h"

#include "data/text_format.h"
#include "engine/ui/layout/boxes.h"
#include "engine/ui/widgets/text.h"
#include "game/account/currency_data.h"
#include "game/account/player_data.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/hero/level_goal.h"
#include "game/shop/boxes/count_up.h"
#include "game/shop/random_box_screen_canvas.h"

void CurrencyBoxResultCanvas::Describe(Fields& fields) {
    fields.Add<&CurrencyBoxResultCanvas::titleText, &CurrencyBoxResultCanvas::goldGroupRectTransform,
               &CurrencyBoxResultCanvas::goldValueText, &CurrencyBoxResultCanvas::levelGoal,
               &CurrencyBoxResultCanvas::diaGroupRectTransform, &CurrencyBoxResultCanvas::diaValueText,
               &CurrencyBoxResultCanvas::includeTodayRewardText,
               &CurrencyBoxResultCanvas::returnScrollGroupObjectTransform,
               &CurrencyBoxResultCanvas::returnScrollCountText, &CurrencyBoxResultCanvas::OnClickExitButton>();
}

void CurrencyBoxResultCanvas::Show(int addGold, int addDia, int addReturnScroll, bool showIncludeFirstDayReward,
                                   bool claim) {
    UIInstanceManager::instance().ShowCanvasAsync("CurrencyBoxResultCanvas", [=] {
        instance().RefreshInfo(addGold, addDia, addReturnScroll, showIncludeFirstDayReward, claim);
    });
}

void CurrencyBoxResultCanvas::RefreshInfo(int addGold, int addDia, int addReturnScroll, bool showIncludeFirstDayReward,
                                          bool claim) {
    SetLocalizedText(titleText, GetString(claim ? "ShopUI_ClaimComplete" : "ShopUI_PurchaseComplete"));
    // The balance must already hold the new gold. With 1500 held and 500 added, before is 1000 and
    // the goal moves from 1000 to 1500 as the number runs.
    const int before = CurrencyData::instance().gold - addGold;
    CountUp(goldGroupRectTransform, goldValueText, addGold,
            [this, before](int gold) { levelGoal->Show(PlayerData::instance().mainCharacterId, before + gold); });
    CountUp(diaGroupRectTransform, diaValueText, addDia);
    includeTodayRewardText->SetActive(showIncludeFirstDayReward);
    returnScrollGroupObjectTransform->SetActive(addReturnScroll > 0);
    // Each comparison counts as 0 or 1. Gold 500 with nothing else adds up to 1 and gets a single
    // column; two or three kinds get two, and so does none.
    const bool isAlone = (addGold > 0) + (addDia > 0) + (addReturnScroll > 0) == 1;
    goldGroupRectTransform->parent()->Need<Grid>().columns = isAlone ? 1 : 2;
    returnScrollCountText->text = FormatText("+{0}", {addReturnScroll});
}

void CurrencyBoxResultCanvas::OnClickExitButton() {
    object().SetActive(false);
    RandomBoxScreenCanvas::Hide();
}
