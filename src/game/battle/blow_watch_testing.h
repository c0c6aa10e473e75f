#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// A blow at somebody who has not moved: how he could have known of it.
struct WatchedBlow {
    std::string monster, attack;
    float taken = 0;     // of his HP
    float warned = 0;    // seconds since the ground under him turned red, or since the shot has been flying
    float needed = 0;    // seconds that it takes to see that and to walk out of it
    float distance = 0;  // metres to whoever strikes

    /// What hardly hurts may come as it likes.
    bool IsFair() const;
};

/// All that a monster strikes a hero with who stands now before its feet, now at some distance. A boss is roused for
/// half of the time.
std::vector<WatchedBlow> WatchBlows(const std::string& monster, float seconds, std::uint64_t luck = 1);
