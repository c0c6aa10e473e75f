#pragma once
#include "engine/core/instances.h"

/// In the first chapters a boss leaves room for a mistake, also with those who are too weak for the place: one blow of
/// his takes a third of a hero's HP at most, and blows that follow each other closely take half of them together.
class GentleBosses final : public SceneService<GentleBosses> {
public:
    /// What is left of a blow; both are shares of the hero's HP.
    float Soften(float share);

private:
    float _lost = 0;
    double _calmFrom = 0;
};
