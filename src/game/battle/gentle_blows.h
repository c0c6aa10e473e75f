#pragma once
#include "engine/core/instances.h"
#include "game/battle/recent_losses.h"

class ActorStatus;

/// What is left of a blow that may not take more than that. From half of it on each blow grows ever less, so that
/// nobody loses the same twice, and whoever has grown tougher sees it.
float LimitBlow(float damage, float most);

/// Up to the ninth chapter a mistake is a warning, also to those who are too weak for the place: whatever strikes,
/// within four seconds it takes a third of a hero's HP, and in the first four chapters a single blow no more than a
/// fifth. The very first road holds back once half of it is gone: nobody who tries falls there. Further on only the
/// single blow is limited, also that of burning ground, a trap or a touch.
class GentleBlows final : public SceneService<GentleBlows> {
public:
    static bool AreHere();
    /// The share of his HP that a single blow takes at most in that chapter.
    static float MostOfOne(int chapter);
    /// What is left of the damage to him.
    float Soften(float damage, const ActorStatus& hero);

private:
    RecentLosses _losses;
};
