#pragma once
#include <vector>

#include "engine/core/game_time.h"

/// What share of his HP somebody has lost within the last seconds.
class RecentLosses {
public:
    static constexpr double kSeconds = 4;

    /// Within that many of them.
    float Sum(double seconds = kSeconds) {
        std::erase_if(_losses, [](const Loss& loss) { return loss.time <= Time::now() - kSeconds; });
        float sum = 0;
        for (const Loss& loss : _losses)
            if (loss.time > Time::now() - seconds) sum += loss.share;
        return sum;
    }
    void Add(float share) { _losses.push_back({Time::now(), share}); }

private:
    struct Loss {
        double time;
        float share;
    };
    std::vector<Loss> _losses;
};
