#pragma once
#include "engine/core/ref.h"

class SceneObject;

/// The fog has gone from the frontier: in place of the lobby's post stands the one that leads through clear weather.
void ShowChallengeGatePillar(const Ref<SceneObject>& spawnEffectPrefab);
