#pragma once
#include "engine/core/component.h"

/// What a blow took out of a gauge: it flashes where it was, and goes out there. Anywhere else it would be a stray box.
class GaugeBite final : public Component {
public:
    /// In parts of the gauge. While a piece falls, the small ones of a hail gather for the next; a larger one comes at
    /// once.
    void Take(float before, float now);
    /// Nothing was lost: the gauge belongs to somebody else now, or he was healed.
    void Forget();

    void OnLateUpdate() override;

private:
    void Begin();

    float _from = 0, _to = 0;  // of the next piece
    float _size = 0;           // of the one that is seen
    float _time = 0;
};
