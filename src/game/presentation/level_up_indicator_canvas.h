#pragma once
#include <string>

#include "engine/core/scene_object.h"

/// The choice of perks. The stage is not cleared before everything that was won has been chosen.
class LevelUpIndicatorCanvas {
public:
    /// Counts of one kind a call. What comes while it is shown waits its turn.
    static void Show(bool show, const Ref<SceneObject>& target, int levelUpCount, int levelPackCount,
                     int noHitLevelPackCount);
    /// A perk of the character's own, which it has got already.
    static void ShowExclusive(bool show, const Ref<SceneObject>& target, const std::string& exclusivePackId, int level);
    static bool IsShow();
    /// After so many choices it clears the stage.
    static void SetTargetLevelUpCount(int targetCount);
};
