#pragma once
#include <map>
#include <string>

#include "engine/core/math.h"

/// Somebody who knows nothing of the game: goes where a mark calls, presses what is golden, and goes back when nothing
/// calls any more.
class SignFollower {
public:
    /// Answers what he has touched; nothing when no sign is left, and the road calls.
    std::string Follow();
    /// He has been away, and may follow the same signs once more.
    void Forget() { _touched.clear(); }

private:
    struct Sign {
        std::string name;
        Vec2 pixel;
    };
    bool IsNew(const Sign& sign) { return _touched[sign.name] < 2; }
    std::string Touch(const Sign& sign);

    std::map<std::string, int> _touched;
};
