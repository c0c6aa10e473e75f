#pragma once
#include "engine/core/component.h"

class Fields;

/// On what comes up by itself, where a finger may just be busy with something else: it is clicked by a tap that begins
/// after the player can have seen it, and never by a swipe. Whoever was tapping already has to pause first.
class ComesUnasked final : public Component {
public:
    static void Describe(Fields& fields);

    /// From its first moment, in real time.
    float seconds = 0.8f;

    /// By a tap that is the last one of a row; `rowBegan` is when the first of them did.
    bool IsMeant(double rowBegan) const;

    void OnEnabled() override;

private:
    double _shownAt = 0;
};
