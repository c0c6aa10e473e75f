#pragma once
#include "engine/core/instances.h"

class Image;

/// Covers the screen with the dark or with the mist of the place, which dazzles nobody, and takes it away again.
class FadeCanvas final : public SceneService<FadeCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Image> fadeImage;
    Ref<Image> night;    ///< around the light that draws in
    Ref<Image> lantern;  ///< so that a long wait is no empty screen

    /// Comes and stays.
    void FadeOut(float duration, float endValue = 1, bool blackFadeColor = true, bool useUnscaledTime = false);
    /// From one room to the next: instead of covering everything the light draws in around whoever walks there.
    void DrawInLight();
    /// Whoever fades out knows that it will take long.
    void LightLantern() { _longAfter = 0; }
    /// Goes.
    void FadeIn(float duration);
    /// Is there at once and goes.
    void FadeInOnly(float duration, float startValue = 1, bool blackFadeColor = true);

    void OnCreated() override;
    void OnUpdate() override;

private:
    void Fade(float to, float duration, bool useUnscaledTime);
    void Show(float alpha, bool black);
    void ShowLantern();
    void ShowNight();

    float _duration = 0;
    float _covered = 0;    ///< seconds
    float _longAfter = 0;  ///< of them a wait is long
};
