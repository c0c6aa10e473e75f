#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

/// What a thing of the Landing has to tell in numbers. Who stands there reads it; from afar it is seen only while it is
/// news, so that the one next thing stands out.
class ToldNearby final : public Component {
public:
    static void Describe(Fields& fields) { fields.AddOptional<&ToldNearby::distance>(); }

    float distance = 2.5f;  ///< from the canvas
    bool isUrgent = false;  ///< worth a walk there

    /// Has just changed.
    void Tell();
    /// Whoever stands there has seen it, and reads it when he comes back.
    void Rest() { _rests = true; }

    void OnEnabled() override;
    void OnUpdate() override;

private:
    bool IsPlayerNear() const;

    float _news = 0;  // seconds for which everybody sees it
    bool _rests = false;
};
