#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

/// What lies under a sleeping target. Whoever has learnt to wake foes is told how only when he waits in vain.
class SleeperMark final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> help;

    void OnEnabled() override;
    void OnUpdate() override;

private:
    float _waited = 0;
};
