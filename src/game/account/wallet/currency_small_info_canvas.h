#pragma once
#include "engine/core/instances.h"
#include "engine/core/routine.h"

class CurrencySmallInfo;
class TweenAnimation;

/// The wallet over all screens. It is there as long as somebody wants it.
class CurrencySmallInfoCanvas final : public SceneInstance<CurrencySmallInfoCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<CurrencySmallInfo> currencySmallInfo;
    Ref<TweenAnimation> moveTweenAnimation;

    /// True: one more wants it; false: one lets go.
    static void Show(bool show);
    static bool IsShow();
    static void RefreshInfo();

    void OnEnabled() override;

private:
    void HideWithTween();
    static Routine SwitchOff(Ref<CurrencySmallInfoCanvas> self);
};
