#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class Slider;
class TweenAnimation;

/// How much a charging boss still withstands before its charge breaks. Hidden by switching it off.
class BossMonsterChargingCanvas final : public SceneInstance<BossMonsterChargingCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Slider> chargingSlider;
    Ref<TweenAnimation> shakeTween;

    void RefreshGauge(float ratio, bool useTween);
};
