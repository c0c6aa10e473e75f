#pragma once
#include "engine/core/component.h"

/// What is left of a monster dissolves; then its object is switched off.
class DieDissolve final : public Component {
public:
    static void ShowDieDissolve(SceneObject& root, bool bossMonster);
};

/// The ash that rises from it meanwhile.
class DieAshParticle final : public Component {
public:
    static void ShowParticle(SceneObject& root, bool bossMonster, float flakeMultiplier);
};
