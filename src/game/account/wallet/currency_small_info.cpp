#include "game/account/wallet/currency_small_info.h"

#include "engine/ui/widgets/text.h"
#include "game/account/currency_data.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/text/ui_string.h"

void CurrencySmallInfo::Describe(Fields& fields) {
    using C = CurrencySmallInfo;
    fields.Add<&C::diamondText, &C::goldText, &C::diamondIconTransform, &C::goldIconTransform, &C::OnClickDiamondButton,
               &C::OnClickGoldButton>();
}

void CurrencySmallInfo::RefreshInfo() {
    diamondText->text = FormatText("{0:N0}", {CurrencyData::instance().dia});
    goldText->text = FormatText("{0:N0}", {CurrencyData::instance().gold});
}

void CurrencySmallInfo::OnClickDiamondButton() {
    TooltipCanvas::Show(true, TooltipCanvas::LeftBottom, GetString("GameUI_DiamondDesc"), 300, diamondIconTransform,
                        kBelowIcon);
}

void CurrencySmallInfo::OnClickGoldButton() {
    TooltipCanvas::Show(true, TooltipCanvas::LeftBottom, GetString("GameUI_GoldDesc"), 300, goldIconTransform,
                        kBelowIcon);
}
