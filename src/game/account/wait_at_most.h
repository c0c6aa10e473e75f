#pragma once
#include <functional>

/// For questions to a store or a sign-in outside the game, which may never answer: then the player is let go after so
/// many seconds. What comes back is called with the answer, and says whether he has waited for it.
std::function<bool()> WaitAtMost(float seconds, std::function<void()> letGo);
