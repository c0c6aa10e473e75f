/*
 * Shows what a boost does, how many are left and what a refill costs, and carries out the
 * purchase. Opening the screen reads the count and the price afresh; a click checks both money and
 * count before the request goes out. The answer closes the screen and updates the indicator, if
 * there is one. The price shown is kept, so the check, the request and the button use the same
 * number.
 */
#include "game/nodewar/node_war_boost_info_canvas.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/wallet/currency_small_info_canvas.h"
#include "game/account/wallet/price_button.h"
#include "game/account/wallet/spending.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/nodewar/node_war_indicator_canvases.h"

namespace {

/// Only who has few left may buy more.
bool IsAvailable() {
    // The limit itself still allows a purchase: with 3 left the button is open, with 4 it is not.
    constexpr int kMostLeft = 3;
    return PlayerData::instance().nodeWarBoostRemainCount <= kMostLeft;
}

int Constant(const char* id) {
    return BattleInstanceManager::instance().GetCachedGlobalConstantInt(id);
}

}  // namespace

void NodeWarBoostInfoCanvas::Describe(Fields& fields) {
    using N = NodeWarBoostInfoCanvas;
    fields.Add<&N::subTitleTransform, &N::messageText, &N::priceButton, &N::OnClickMoreButton, &N::OnClickButton>();
}

void NodeWarBoostInfoCanvas::OnEnabled() {
    CurrencySmallInfoCanvas::Show(true);
    RefreshInfo();
}

void NodeWarBoostInfoCanvas::OnDisabled() {
    CurrencySmallInfoCanvas::Show(false);
}

// Builds the text from the description, the line with the count and the offer. With none left the
// middle line is dropped, while the blank line before the offer stays.
void NodeWarBoostInfoCanvas::RefreshInfo() {
    const int left = PlayerData::instance().nodeWarBoostRemainCount;
    const std::string offer = GetString("GameUI_NodeWarBoostDesc3", Constant("RefillBoostCount"));
    std::string message = GetString("GameUI_NodeWarBoostDesc1") + "\n\n";
    if (left > 0) message += GetString("GameUI_NodeWarBoostLeft", left) + "\n";
    SetLocalizedText(messageText, message + offer);
    _price = Constant("RefillBoostDiamond");
    priceButton->Show(CurrencyData::Diamond, _price, !IsAvailable());
}

void NodeWarBoostInfoCanvas::OnClickMoreButton() {
    TooltipCanvas::Show(true, TooltipCanvas::Bottom,
                        GetString("GameUI_NodeWarBoostMore", Constant("NodeWarRepeatBoost")), 300, subTitleTransform,
                        {0, -35});
}

void NodeWarBoostInfoCanvas::OnClickButton() {
    // Money is checked before the count, so who lacks both is stopped here and does not see the
    // toast about availability.
    if (!CheckCurrency(CurrencyData::Diamond, _price)) return;
    if (!IsAvailable()) return ShowToast("GameUI_NodeWarBoostNotAvailable");
    // Hidden before the request is sent, so that a second tap cannot buy twice while the answer is
    // on its way.
    priceButton->object().SetActive(false);  // until the screen is opened again
    PlayFabApiManager::instance().RequestPurchaseNodeWarBoost(_price, Bind([this] { OnRecvPurchase(); }));
}

void NodeWarBoostInfoCanvas::OnRecvPurchase() {
    CurrencySmallInfoCanvas::RefreshInfo();
    object().SetActive(false);
    ShowToast("GameUI_NodeWarBoostPurchased");
    // The indicator is a separate canvas that need not be in the scene, hence the question before
    // the call.
    if (NodeWarBoostIndicatorCanvas::Exists()) NodeWarBoostIndicatorCanvas::instance().RefreshAlarmObject();
}
