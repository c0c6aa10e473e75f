/*
 * Plays a scale animation in two halves on enabling and kills it on disabling, so that its
 * callback, which holds a bare this, does not run on afterwards.
 */
#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/tween.h"

/// Pops up each time it is switched on.
class TransformScale final : public Component {
public:
    static void Describe(Fields& fields);

    float downScale = 0.9f;
    float startScale = 1.1f;
    float startAnimationDuration = 0.2f;
    bool ignoreTimeScale = false;

    void OnEnabled() override;
    void OnDisabled() override { _tween.Kill(); }

private:
    Tween ScaleTo(float scale);

    Tween _tween;
};
