#pragma once
#include "engine/core/instances.h"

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
    void HideWithTween();

    void OnEnabled() override;

private:
    bool _reserveHide = false;
};
