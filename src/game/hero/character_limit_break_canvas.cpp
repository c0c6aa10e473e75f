/*
 * Sells a limit break and shows the rise of the maximum power level. ShowCanvas must supply the
 * character and the price before a button is pressed. The answer to the request starts
 * LimitBreakProcess, and the back button then tells CharacterInfoCanvas whether the offer was
 * refused or used.
 */
#include "game/hero/character_limit_break_canvas.h"

#include "engine/core/scene_object.h"
#include "game/account/account_news.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/account/wallet/price_button.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/level_step.h"
#include "game/showcase/confirm_frame.h"

void CharacterLimitBreakCanvas::Describe(Fields& fields) {
    DetailShowCanvasBase::Describe(fields);
    using C = CharacterLimitBreakCanvas;
    fields.Add<&C::effectPrefab, &C::priceButton, &C::maxPowerLevel, &C::OnClickOkButton, &C::OnClickBackButton>();
}

void CharacterLimitBreakCanvas::OnCreated() {
    _frame = Get<ConfirmFrame>();
}

void CharacterLimitBreakCanvas::ShowCanvas(bool show, const CharacterDataPtr& characterData, int price) {
    object().SetActive(show);
    if (!show) return;
    _characterData = characterData;
    _price = price;
    priceButton->Show(CurrencyData::Diamond, price);
    // The maximum of the current limit break and that of one step further.
    maxPowerLevel->Show(characterData->maxPowerLevelOfCurrentLimitBreak(),
                        characterData->maxPowerLevelOfCurrentLimitBreak(1));
}

void CharacterLimitBreakCanvas::OnClickOkButton() {
    priceButton->object().SetActive(false);  // one request is enough
    PlayFabApiManager::instance().RequestCharacterLimitBreak(
        _characterData, _price, Bind([this] {
            CharacterInfoCanvas::instance().currencySmallInfo->RefreshInfo();
            Run(LimitBreakProcess());
        }));
}

Routine CharacterLimitBreakCanvas::LimitBreakProcess() {
    constexpr float kEffectSeconds = 3.5f;
    CenterOn();
    // Effect, cheer and level step follow one another, each wait holding back the next; the
    // frame's process ends after them.
    Routine effect = _frame->Present(effectPrefab, kEffectSeconds);
    co_await effect;
    CharacterListCanvas::instance().Cheer();
    Routine step = maxPowerLevel->Take();
    co_await step;
    _frame->EndProcess();
    // Redraws the list with the character data it already holds, as the rise may change order and
    // alarms.
    CharacterListCanvas::instance().RefreshGrid(false);
    AccountNews::heroesChanged();
}

void CharacterLimitBreakCanvas::OnClickBackButton() {
    // Asked once before the frame closes, as it decides both the hiding and the call at the end.
    const bool isRefused = !_frame->isProcessed();
    if (!isRefused) Hide(0);
    _frame->Close({});
    isRefused ? CharacterInfoCanvas::instance().RefuseLevel() : CharacterInfoCanvas::instance().GoOnAfterLevel();
}
