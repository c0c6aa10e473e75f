#pragma once
#include <functional>
#include <map>
#include <string>

#include "engine/core/component.h"

/// One countdown: ready at 0. What is begun again as soon as it is ready comes as often at any frame rate: the time by
/// which the last frame was too long counts for the next round.
class Cooltime {
public:
    float maxCooltime = 0;
    float cooltime = 0;
    std::function<void()> cooltimeStartAction;
    std::function<void()> cooltimeEndAction;
    bool useUnscaledTime = false;

    void ApplyCooltime();
    void Clear() { cooltime = _overshoot = 0; }
    bool CheckCooltime() const { return cooltime > 0; }
    void UpdateCooltime();
    float cooltimeRatio() const { return maxCooltime == 0 ? 0 : cooltime / maxCooltime; }
    std::string cooltimeRatioText() const;

private:
    float _overshoot = 0;
};

/// The named countdowns of an actor. Cleared each time it is switched on.
class CooltimeProcessor final : public Component {
public:
    Cooltime& ApplyCooltime(const std::string& cooltimeId, float maxCooltime);
    /// True while it is not ready. One that was never applied is ready.
    bool CheckCooltime(const std::string& cooltimeId) const;
    /// Null when it was never applied. Stays valid as long as the actor lives.
    Cooltime* GetCooltime(const std::string& cooltimeId);

    /// Makes everything ready.
    void Clear();

    void OnEnabled() override { Clear(); }
    void OnUpdate() override;

private:
    std::map<std::string, Cooltime> _dicCooltimeInfo;
};
