#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/battle/gauges/head_place.h"
#include "game/looks/late_fill.h"

class CanvasGroup;
class EnergyBar;
class GaugeBite;
class MonsterActor;
class Rect;
class Slider;

/// The health of one monster, above it. Pooled.
class MonsterHPGauge final : public Component {
public:
    static constexpr int kMostParts = 8;  ///< more can't be counted

    static void Describe(Fields& fields);

    Ref<Rect> widthRectTransform;
    Ref<Slider> hpRatioSlider;
    Ref<Rect> lateFillRectTransform;  // what was just lost, below the fill
    Ref<EnergyBar> hits;              // a part for each that he takes, as long as they can be counted
    Ref<GaugeBite> bite;
    Ref<CanvasGroup> look;

    void InitializeGauge(MonsterActor& monsterActor);
    void OnChangedHP(float hpRatio);

    void OnCreated() override;
    void OnLateUpdate() override;

private:
    float FindAlpha() const;
    void ShowHits();

    Ref<MonsterActor> _monster;
    float _defaultWidth = 0;
    float _jump = 0;  // larger for a moment by what a blow took
    HeadPlace _place;
    LateFill _lateFill;
};
