#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class CanvasGroup;
class Image;

/// Darkens the screen for a moment when the player was struck: red is for what is about to hurt.
class DamageCanvas final : public SceneService<DamageCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Image> damageImage;
    Ref<CanvasGroup> edges;  // the middle stays clear, where the warnings are

    /// Begins anew while it is shown. `lost` is the share of all health: a scratch is hardly seen.
    void ShowDamageScreen(float duration, float lost);

    void OnUpdate() override;

private:
    static constexpr float kAlpha = 0.15f;

    float _duration = 0;
    float _weight = 0;  // of the edges
    float _remainTime = 0;
};
