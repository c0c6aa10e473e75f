#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// A place that lights up when the player enters it, and shows hidden monsters for a while.
class OnOffColliderArea final : public SceneInstance<OnOffColliderArea> {
public:
    static void Describe(Fields& fields);

    float activeDuration = 0;
    float cooltimeDuration = 0;
    float activeRemainTime = 0;  // 0 while it is dark
};
