#pragma once
#include "engine/core/ref.h"
#include "engine/core/routine.h"

class SceneObject;

/// So few lamps were missing that he can light them as strong as he is.
bool IsNearlyWon(int chapter, int lampsLit);

/// Up to which level he had better walk in the fog. 0: he is strong enough for the chapter behind it, or has nearly won
/// it before, and all that is golden leads there.
int LevelForChallenge();

/// The fog has gone from the frontier: in place of the lobby's post stands the one that leads through clear weather.
void ShowChallengeGatePillar(const Ref<SceneObject>& spawnEffectPrefab);

/// For so much gold. What then has to happen besides comes last.
void LiftFog(int price, const Ref<SceneObject>& spawnEffectPrefab, const Action& then = {});
