#pragma once
#include "engine/core/component.h"

class Animator;

/// Leads a model back to "Idle" shortly before an animation ends. Switched off where the end has to stay, as in death.
class IdleAnimator final : public Component {
public:
    void OnCreated() override;
    void OnUpdate() override;

private:
    static constexpr float _defaultFadeDuration = 0.15f;

    Ref<Animator> _animator;
};
