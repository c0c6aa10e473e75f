#pragma once
#include <map>
#include <string>

#include "engine/core/instances.h"

/// With which attack each boss began the last time. He begins with another one now: whoever comes back to him doesn't
/// see the same fight again.
class BossOpenings final : public ProcessInstance<BossOpenings> {
public:
    /// By `actorId`. Empty: he has not been met.
    std::string& Of(const std::string& boss) { return _openings[boss]; }

private:
    std::map<std::string, std::string> _openings;
};
