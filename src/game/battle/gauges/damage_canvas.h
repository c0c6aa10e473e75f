#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class CanvasGroup;
class Image;

/// Tints the screen for a moment when the player was struck.
class DamageCanvas final : public SceneService<DamageCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Image> damageImage;
    Ref<CanvasGroup> edges;  // the middle stays clear, where the warnings are

    /// Begins anew while it is shown.
    void ShowDamageScreen(float duration);

    void OnUpdate() override;

private:
    static constexpr float kAlpha = 0.15f;

    float _duration = 0;
    float _remainTime = 0;
};
