#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/render/material/material.h"

/// What is left of a monster dissolves; then its object is switched off.
class DieDissolve final : public Component {
public:
    static void ShowDieDissolve(SceneObject& root, bool bossMonster);

    void OnUpdate() override;
    void OnDisabled() override;

private:
    std::vector<MaterialRef> _listCachedMaterial;
    bool _caching = false;
    bool _bossMonster = false;
    double _dissolveStartTime = 0;
};

/// What flies off it.
struct DieAshParticle {
    /// Ash, while it dissolves. `flakeMultiplier` says how much, 1 for a creature as large as a person.
    static void ShowParticle(SceneObject& root, bool bossMonster, float flakeMultiplier);
    /// Pieces in its own colours, at once.
    static void ShowPieces(SceneObject& root, const Ref<SceneObject>& pieces);

private:
    static void Emit(const Ref<SceneObject>& prefab, SceneObject& root, float duration, float multiplier);
};
