/*
 * Stops and resumes the book's animation, and holds the place where the level-up effect of
 * ResearchInfoGrowthCanvas is put.
 */
#include "game/lobby/research/research_objects.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/tween_animation.h"

void ResearchObjects::Describe(Fields& fields) {
    fields.Add<&ResearchObjects::objectTweenAnimation, &ResearchObjects::effectRootTransform>();
}

void ResearchObjects::Pause(bool pause) {
    pause ? objectTweenAnimation->Pause() : objectTweenAnimation->Resume();
}
