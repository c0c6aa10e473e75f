#pragma once
#include "engine/core/component.h"

class Fields;

/// Switches its object off some time after it was switched on.
class DisableObject final : public Component {
public:
    static void Describe(Fields& fields);

    float delayTime = 0;

    void OnEnabled() override { _remainTime = delayTime; }
    void OnUpdate() override;

private:
    float _remainTime = 0;
};

/// Destroys its object some time after it has appeared.
class DestroyObject final : public Component {
public:
    static void Describe(Fields& fields);

    float delayTime = 0;

    void OnStart() override;
};
