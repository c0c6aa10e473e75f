// How practice is handed over, and what is seen of it.

#include "engine/core/game_time.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/account_news.h"
#include "game/account/hero_levels.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/account/wallet/spending.h"
#include "game/basics/dialogs/fade_canvas.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/basics/widgets/hurry_button.h"
#include "game/battle/battle_instance_manager.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_list_canvas.h"
#include "game/lobby/balance/balance_canvas.h"

void BalanceCanvas::OnClickPriceButton() {
    // The reasons are checked from the general to the particular, so the toast names the first
    // thing that is in the way. Past these checks there is a target and a count above 0.
    if (PlayerData::instance().balancePp == 0) return ShowToast("BalanceUI_NotEnoughBalancePP");
    if (!_targetPpCharacter) return ShowToast("BalanceUI_SelectCharToast");
    // A count of 0 has two causes: he is level with the best and can't get more, or the slider
    // just wasn't moved.
    if (_sliderCount == 0)
        return ShowToast(_targetPpCharacter->pp == _highestPpCharacter->pp ? "BalanceUI_SameAsBest"
                                                                           : "BalanceUI_SetSliderValue");
    const int price = BattleInstanceManager::instance().GetCachedGlobalConstantInt("BalanceGoldOnce") * _sliderCount;
    AskToSpendFor("GameUI_BalanceName", GetString("BalanceUI_UseConfirm", _sliderCount), "BalanceUI_Give",
                  CurrencyData::Gold, price, Bind([this, price] { Use(price); }));
}

void BalanceCanvas::Use(int price) {
    // The count is copied when the request is made, since the callback needs the number that was
    // sent, whatever the slider shows by then.
    PlayFabApiManager::instance().RequestUseBalancePp(_targetPpCharacter, _sliderCount, price,
                                                      Bind([this, addValue = _sliderCount] {
                                                          CloseSpendQuestion();
                                                          currencySmallInfo->RefreshInfo();
                                                          DisableNewBalancePp();
                                                          Run(BalanceProcess(addValue));
                                                      }));
}

void BalanceCanvas::Fade(float alpha) {
    // A fade still running is ended first, or two would write the alpha in turn. The new one
    // starts from the present alpha, so there is no jump.
    _fade.Kill();
    _fade = Tween::To<float>(canvasGroup, canvasGroup->alpha, alpha, 0.3f, [this](const float& value) {
                canvasGroup->alpha = value;
            }).SetEase(eEase::Linear);
}

void BalanceCanvas::MoveCard(const Vec2& to) {
    _move.Kill();
    _move = Tween::To<Vec2>(targetCardTransform, targetCardTransform->anchoredPosition(), to, 0.6f,
                            [this](const Vec2& place) { targetCardTransform->SetAnchoredPosition(place); });
}

// Presents the gift after it has been granted: it locks input, fades the sheet, moves the card out
// and counts the points up. The lock outlasts this routine and is released by ExitResultProcess.
Routine BalanceCanvas::BalanceProcess(int addValue) {
    constexpr float ppChangeTime = 0.6f;
    inputLockObject->SetActive(true);
    targetCharacterLevelGroupObject->SetActive(false);
    // The gift is already in his points, so it is taken off to start from the old value: 130 - 30
    // = 100.
    currentPpText->text = FormatText("{0:N0}", {_targetPpCharacter->pp - addValue});
    addPpText->text = FormatText("+{0:N0}", {addValue});
    Fade(0);
    co_await Seconds(0.15f);
    // The lock set above has stopped OnLateUpdate from moving the card, so this is its place over
    // the slot, kept for the way back.
    _inSlot = targetCardTransform->anchoredPosition();
    MoveCard(_presented);
    // As long as the movement of the card takes; the result appears once it has arrived.
    co_await Seconds(0.6f);
    messageTextObject->SetActive(false);
    exitObject->SetActive(false);
    resultGroupObject->SetActive(true);
    co_await Seconds(0.5f);
    // From here OnUpdate changes both numbers in each frame; the wait below lasts just as long.
    _gain.Start(float(addValue), ppChangeTime);
    co_await Seconds(ppChangeTime);
    ppValueTweenAnimation->Restart();
    co_await Seconds(0.5f);
    messageTextObject->SetActive(true);
    co_await Seconds(0.5f);
    exitObject->SetActive(true);
    // No wait follows from here on, so the screen behind the result is up to date before the
    // routine ends. The slider goes back to 0 with limits from the new points, gold and stock.
    HurryButton::Hurry(false);
    ShowBalancePp();
    RefreshSliderPrice(true);
    AccountNews::heroesChanged();
}

void BalanceCanvas::OnClickExitResultButton() {
    resultGroupObject->SetActive(false);
    Run(ExitResultProcess());
}

Routine BalanceCanvas::ExitResultProcess() {
    MoveCard(_inSlot);
    // The card needs 0.6 seconds to return. The sheet starts to fade in after 0.4, and the lock
    // goes after 0.4 + 0.2 = 0.6, when OnLateUpdate can take the card over without a jump.
    co_await Seconds(0.4f);
    Fade(1);
    co_await Seconds(0.2f);
    inputLockObject->SetActive(false);
    // The gift adds points but no level, so the way to the level-up is offered if the points
    // suffice. The routine runs on the Scheduler with a copied id, as it switches off this very
    // screen.
    if (GetReachablePowerLevel(_targetPpCharacter->pp) > _targetPpCharacter->powerLevel)
        AskYesNo("HeroUI_LevelUp", "BalanceUI_LevelUpPossible", "GameUI_ToLevel",
                 [actorId = _targetPpCharacter->actorId] { Scheduler::Run(ChangeCanvasProcess(actorId)); });
}

/// To the page on which the character can grow, behind a black screen.
Routine BalanceCanvas::ChangeCanvasProcess(std::string actorId) {
    // The id is taken by value, because a reference could dangle after the first wait.
    constexpr float kFadeOutSeconds = 0.3f, kFadeInSeconds = 0.2f, kPatience = 3;
    FadeCanvas::instance().FadeOut(kFadeOutSeconds);
    co_await Seconds(kFadeOutSeconds);
    if (IsShown()) instance().object().SetActive(false);
    // The next screen is asked for only after this one has really gone.
    co_await Until([] { return !IsShown(); });
    UIInstanceManager::instance().ShowCanvasAsync("CharacterListCanvas", [actorId] {
        CharacterListCanvas::instance().OnClickListItem(actorId);
        CharacterListCanvas::instance().OnClickYesButton();
    });
    // He may have to be loaded first; if he cannot be, the list is there.
    co_await Until([latest = Time::unscaledNow() + kPatience] {
        return CharacterInfoCanvas::IsShown() || Time::unscaledNow() > latest;
    });
    // The button exists only if the page came in time; the black screen is lifted in either case.
    if (CharacterInfoCanvas::IsShown()) CharacterInfoCanvas::instance().OnClickMenuButton1();
    FadeCanvas::instance().FadeIn(kFadeInSeconds);
}
