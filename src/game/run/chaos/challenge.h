#pragma once
#include "engine/core/ref.h"
#include "engine/core/routine.h"

class SceneObject;

/// It lies before a chapter that the player can win, or he has yet to hear of it.
bool IsFogNeedless();

/// He comes home to clear weather.
bool LiftsFogAtHome();

/// The fog has gone from the frontier: in place of the lobby's post stands the one that leads through clear weather.
void ShowChallengeGatePillar(const Ref<SceneObject>& spawnEffectPrefab);

/// Back home he lifts the fog, and sets out for the chapter behind it.
void TryAgain();

/// At once where that is free, else he reads what it costs.
void LiftFogOrAsk(const Ref<SceneObject>& spawnEffectPrefab, const Action& then = {});

/// For so much gold. What then has to happen besides comes last.
void LiftFog(int price, const Ref<SceneObject>& spawnEffectPrefab, const Action& then = {});
