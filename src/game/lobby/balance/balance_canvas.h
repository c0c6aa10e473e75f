#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "engine/core/tween.h"
#include "game/account/character_data.h"
#include "game/account/countdown.h"
#include "game/basics/widgets/count_down_number.h"
#include "game/lobby/stage_screen.h"

class CanvasGroup;
class CurrencySmallInfo;
class PriceButton;
class Rect;
class Slider;
class SwapCanvasListItem;
class Text;
class TweenAnimation;

/// The Scales: practice that belongs to nobody is given to a character who fell behind.
class BalanceCanvas final : public SceneInstance<BalanceCanvas, StageScreen> {
public:
    static void Describe(Fields& fields);

    Ref<CurrencySmallInfo> currencySmallInfo;
    Ref<CanvasGroup> canvasGroup;      ///< everything but the chosen one, faded while he is presented
    Ref<SceneObject> inputLockObject;  ///< keeps all touches away meanwhile
    // The best practised one, whom nobody can be raised above.
    Ref<SwapCanvasListItem> highestCharacterListItem;
    Ref<Text> highestCharacterPpValueText;
    // Who is chosen.
    Ref<SceneObject> emptySlotObject;
    Ref<SwapCanvasListItem> targetCharacterListItem;
    Ref<Rect> targetCardTransform;
    Ref<Text> targetCharacterPpValueText;
    Ref<SceneObject> targetCharacterLevelGroupObject;
    Ref<Text> targetCharacterLevelValueText;
    // What is left to give.
    Ref<Text> myBalancePpValueText, hintText;
    Ref<SceneObject> alarmRootTransform;
    Ref<Text> remainTimeText;
    Ref<TweenAnimation> fadeTweenAnimation;  ///< the time is only seen for a while
    Ref<SceneObject> useCountGroupObject;    ///< only while there is something to give
    Ref<Slider> useCountSlider;
    Ref<Text> useCountValueText;
    Ref<PriceButton> priceButton;
    // The result.
    Ref<SceneObject> resultGroupObject;
    Ref<Text> currentPpText;
    Ref<Text> addPpText;
    Ref<TweenAnimation> ppValueTweenAnimation;
    Ref<SceneObject> messageTextObject;
    Ref<SceneObject> exitObject;

    /// Without an id nobody is chosen yet.
    void RefreshInfo(const std::string& targetActorId);
    void RefreshTargetActor(const std::string& targetActorId);

    void OnClickHighestPpTextButton();
    void OnClickMyBalancePpTextButton();
    void OnClickSelectButton();
    void OnClickMinusButton();
    void OnClickPlusButton();
    void OnValueChangedRepeatCount(float value);
    void OnClickBalancePpPurchaseButton();
    void OnClickPriceButton();
    void OnClickExitResultButton();

    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

protected:
    void OnOpened() override;
    void OnClosed() override;

private:
    static CharacterDataPtr FindHighestPpCharacter();
    void ShowBalancePp();
    const char* WhyNobodyGetsAny() const;
    void RefreshSliderPrice(bool resetUseCount);
    void RefreshSliderCount();
    void RefreshRemainTime();
    void DisableNewBalancePp();

    void Use(int price);
    Routine BalanceProcess(int addValue);
    Routine ExitResultProcess();
    void Fade(float alpha);
    void MoveCard(const Vec2& place);
    static Routine ChangeCanvasProcess(std::string actorId);

    CharacterDataPtr _highestPpCharacter;
    CharacterDataPtr _targetPpCharacter;
    int _sliderCount = 0;
    CountDownNumber _gain;
    Countdown _countdown;
    Vec2 _presented{0}, _inSlot{0};  // where the chosen one's card stands
    Tween _fade;
    Tween _move;
};
