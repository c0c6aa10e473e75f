#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"

class Image;
class Rect;
class Slider;
class Text;
class TweenAnimation;

/// The player's level in a run, and how far the next one is. Whenever it grows the bar swells, runs there and becomes
/// slim again. The gauge of a boss takes its place.
class LobbyExpGauge final : public SceneInstance<LobbyExpGauge> {
public:
    static void Describe(Fields& fields);

    Ref<Text> levelText;
    Ref<Slider> expGaugeSlider;
    Ref<Rect> expGaugeRectTransform;
    Ref<Image> expGaugeImage;
    Ref<TweenAnimation> expGaugeColorTween;
    Ref<Image> expGaugeEndPointImage;

    void RefreshLevelText(int level);
    void RefreshExpPercent(float targetPercent, int levelUpCount);
    /// At once.
    void SetLevelExp(int level, float percent);

    void OnStart() override;
    void OnUpdate() override;

private:
    void LeavePlaceToBoss();
    void UpdateFill();
    void UpdateHeight();
    void SetHeight(float height);

    float _defaultExpGaugeHeight = 0;
    Color _defaultExpGaugeColor;
    float _fillRemainTime = 0;
    float _fillSpeed = 0;
    float _targetPercent = 0;
    int _levelUpCount = 0;
    float _lerpHeightDelayRemainTime = 0;
    float _lerpHeightRemainTime = 0;
    float _currentExpGaugeHeight = 0;
};
