/*
 * Timer and caller share one flag: the first to call `stop` gets true, later calls get false.
 */
#include "game/account/wait_at_most.h"

#include <memory>
#include <utility>

#include "engine/core/routine.h"

std::function<bool()> WaitAtMost(float seconds, std::function<void()> letGo) {
    const auto stop = [waits = std::make_shared<bool>(true)] { return std::exchange(*waits, false); };
    Scheduler::After(seconds, [=] {
        if (stop()) letGo();
    });
    return stop;
}
