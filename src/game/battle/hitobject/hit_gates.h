#pragma once
#include <vector>

#include "engine/core/ref.h"

class AffectorProcessor;
struct MeHitObject;
struct StatusStructForHitObject;

/// Whom one hit object has struck, and when it may do so again.
class HitGates {
public:
    void Clear();
    bool IsStruck(const AffectorProcessor& processor) const;
    void Remember(AffectorProcessor& processor);
    /// Who stays in a hit is let through once an interval, the first time at once.
    bool CheckHitStayInterval(AffectorProcessor& processor, const MeHitObject& meHit,
                              const StatusStructForHitObject& attacker);
    /// True once an interval, and as often at any frame rate.
    static bool IsDue(double& lastTime, float interval);

private:
    std::vector<Ref<AffectorProcessor>> _struck;
    std::vector<std::pair<Ref<AffectorProcessor>, double>> _times;
};
