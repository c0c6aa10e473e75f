/*
 * Two callouts of the Far Flats: one sells a second walk on the same day, the other leads to the
 * boosts and warns when few are left. A click on the first brings up the shared spend dialog with
 * the price, and agreeing there leads to Pay, which checks the currency and sends the request.
 * When the answer comes, the currency display and the portal are brought up to date and the
 * callout goes. The callout remembers whether it put up the dialog, so that both go together.
 */
#include "game/nodewar/node_war_indicator_canvases.h"

#include "engine/core/scene_object.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/wallet/confirm_spend_canvas.h"
#include "game/account/wallet/currency_small_info_canvas.h"
#include "game/account/wallet/spending.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/nodewar/node_war_portal.h"

// ---- Once more today

void NodeWarEnterAgainIndicatorCanvas::Describe(Fields& fields) {
    CalloutCanvas::Describe(fields);
    fields.Add<&NodeWarEnterAgainIndicatorCanvas::OnClickButton>();
}

void NodeWarEnterAgainIndicatorCanvas::OnLateUpdate() {
    CalloutCanvas::OnLateUpdate();
    // The dialog is shared and may be closed from elsewhere. Without this the flag would stay set,
    // and OnDisabled could close a dialog that somebody else opened later.
    if (!ConfirmSpendCanvas::IsShown()) _isShowConfirmSpendCanvas = false;
}

void NodeWarEnterAgainIndicatorCanvas::OnDisabled() {
    CalloutCanvas::OnDisabled();
    if (std::exchange(_isShowConfirmSpendCanvas, false)) ConfirmSpendCanvas::instance().ShowCanvas(false);
}

void NodeWarEnterAgainIndicatorCanvas::OnClickButton() {
    // The canvas arrives later, and by then the callout may be gone or the lobby left. Then the
    // dialog is closed again instead of asking for a price.
    UIInstanceManager::instance().ShowCanvasAsync("ConfirmSpendCanvas", [self = Ref(this)] {
        if (self && CurrentScene::IsInLobby())
            self->ShowPrice();
        else
            ConfirmSpendCanvas::instance().ShowCanvas(false);
    });
}

void NodeWarEnterAgainIndicatorCanvas::ShowPrice() {
    _isShowConfirmSpendCanvas = true;
    // Read once and handed on to Pay, so that the price shown is also the price requested.
    const int price = BattleInstanceManager::instance().GetCachedGlobalConstantInt("NodeWarAgainDiamond");
    ConfirmSpendCanvas::instance().ShowCanvas(true, GetString("GameUI_OpenNodeWarName"),
                                              GetString("GameUI_NodeWarAgainEnter"), GetString("SystemUI_GoAgain"),
                                              CurrencyData::Diamond, price, true, Bind([=, this] { Pay(price); }));
}

void NodeWarEnterAgainIndicatorCanvas::Pay(int price) {
    // A new day has begun over the question, and the first walk costs nothing.
    if (!PlayerData::instance().nodeWarCleared) return ConfirmSpendCanvas::instance().ShowCanvas(false);
    if (!CheckCurrency(CurrencyData::Diamond, price)) return;
    PlayFabApiManager::instance().RequestOpenAgainNodeWar(price, Bind([this] {
                                                              CurrencySmallInfoCanvas::RefreshInfo();
                                                              // The portal may have gone with its scene while the
                                                              // request was under way.
                                                              if (NodeWarPortal::Exists()) {
                                                                  NodeWarPortal::instance().RefreshRemainTime();
                                                                  NodeWarPortal::instance().HideIndicator();
                                                              }
                                                              object().SetActive(false);
                                                          }));
}

// ---- Boosts

void NodeWarBoostIndicatorCanvas::Describe(Fields& fields) {
    using N = NodeWarBoostIndicatorCanvas;
    CalloutCanvas::Describe(fields);
    fields.Add<&N::alarmRootTransform, &N::OnClickBoostButton>();
}

void NodeWarBoostIndicatorCanvas::OnEnabled() {
    CalloutCanvas::OnEnabled();
    RefreshAlarmObject();
}

/// Few are left.
void NodeWarBoostIndicatorCanvas::RefreshAlarmObject() {
    constexpr int kFew = 3;
    const int left = PlayerData::instance().nodeWarBoostRemainCount;
    // Hidden first, so that a repeated call does not add a second alarm, and an old one goes when
    // the count leaves the range: 3 left shows it, 4 or 0 does not.
    AlarmObject::Hide(alarmRootTransform);
    if (left >= 1 && left <= kFew) AlarmObject::Show(alarmRootTransform);
}

void NodeWarBoostIndicatorCanvas::OnClickBoostButton() {
    UIInstanceManager::instance().ShowCanvasAsync("NodeWarBoostInfoCanvas");
}
