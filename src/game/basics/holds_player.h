#pragma once
#include <utility>

/// Set while its owner leads the player away, or wants all of his attention. Whoever would take him elsewhere asks
/// before whether anybody does.
class HoldsPlayer {
public:
    static bool IsAny() { return s_count > 0; }

    HoldsPlayer() = default;
    HoldsPlayer(const HoldsPlayer&) = delete;
    ~HoldsPlayer() { *this = false; }
    HoldsPlayer& operator=(bool holds) {
        s_count += int(holds) - int(std::exchange(_holds, holds));
        return *this;
    }
    operator bool() const { return _holds; }

private:
    inline static int s_count = 0;
    bool _holds = false;
};
