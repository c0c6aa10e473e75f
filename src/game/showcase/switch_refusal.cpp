/*
 * Flips a refused switch back one frame later, unless it is gone by then.
 */
#include "game/showcase/switch_refusal.h"

#include "engine/core/routine.h"
#include "engine/ui/widgets/switch.h"

namespace {

Routine FlipBack(Ref<Switch> refused) {
    co_await NextFrame();
    if (refused) refused->Flip();
}

}  // namespace

void RefuseSwitch(const Ref<Switch>& refused) {
    Scheduler::Run(FlipBack(refused));
}
