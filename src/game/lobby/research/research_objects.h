#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class TweenAnimation;

/// The book that lies on the stage of the Almanac.
class ResearchObjects final : public SceneInstance<ResearchObjects> {
public:
    static void Describe(Fields& fields);

    Ref<TweenAnimation> objectTweenAnimation;
    Ref<SceneObject> effectRootTransform;

    /// Lies still while a level is being gained.
    void Pause(bool pause);
};
