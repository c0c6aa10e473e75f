/*
 * Lets the player tie a lifeline at a well and shows how many he has. Both canvases read the count
 * anew whenever they are enabled. Confirming saves the point through StageManager and records that
 * later ones are to be tied without asking.
 */
#include "game/run/return_scroll_canvases.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/currency_data.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/field/stage_manager.h"
#include "game/run/return_scroll_point.h"

void ReturnScrollConfirmCanvas::Describe(Fields& fields) {
    using R = ReturnScrollConfirmCanvas;
    fields.Add<&R::subTitleTransform, &R::messageText, &R::OnClickMoreButton, &R::OnClickButton>();
}

void ReturnScrollConfirmCanvas::OnEnabled() {
    SetLocalizedText(messageText, GetString("GameUI_SaveDesc", CurrencyData::instance().returnScroll));
}

void ReturnScrollConfirmCanvas::OnClickMoreButton() {
    TooltipCanvas::Show(true, TooltipCanvas::Bottom, GetString("GameUI_SaveMore"), 300, subTitleTransform, {0, -35});
}

void ReturnScrollConfirmCanvas::OnClickButton() {
    StageManager& stage = StageManager::instance();
    // Both refusals come before anything is saved and leave the dialog open. Without a scroll he
    // is told why; after one was used on this walk nothing is said.
    if (CurrencyData::instance().returnScroll == 0) return ShowToast("GameUI_NotBuyReturnScroll");
    if (stage.returnScrollUsed) return;
    stage.SaveReturnScrollPoint();
    ReturnScrollPoint::TieFromNowOn();
    // The callout that offered to tie the line has done its work once the point is saved.
    if (ReturnScrollPointIndicatorCanvas::Exists())
        ReturnScrollPointIndicatorCanvas::instance().object().SetActive(false);
    if (ReturnScrollPoint::Exists()) ReturnScrollPoint::instance().SetTextIndicatorShowRemainTime(2);
    ShowToast("GameUI_SavePointSet");
    object().SetActive(false);
}

void ReturnScrollInfoCanvas::Describe(Fields& fields) {
    fields.Add<&ReturnScrollInfoCanvas::countText>();
}

void ReturnScrollInfoCanvas::OnEnabled() {
    SetLocalizedText(countText, GetString("GameUI_ReturnScrollCount", CurrencyData::instance().returnScroll));
}
