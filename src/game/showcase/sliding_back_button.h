#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

class Rect;

/// The back button of a close view. It slides away when nobody touches the screen for a while.
class SlidingBackButton final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Rect> backButtonRectTransform;
    Ref<Rect> backButtonHideRectTransform;  ///< where it goes
    float noInputTime = 3;

    /// Somebody touches the screen.
    void OnInput();
    /// For its click. False: it was away, and only comes back.
    bool Press();

    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;

private:
    Vec2 _defaultBackButtonPosition{0};
    float _noInputRemainTime = 0;
    bool _buttonHideState = false;
};
