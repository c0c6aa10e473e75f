/*
 * Raises the bloom's dirt intensity or resets it, and does nothing while no MobileBloom exists.
 */
#include "game/run/lens_dirt.h"

#include "game/looks/render/mobile_bloom.h"

void ShowLensDirt(bool show) {
    if (!MobileBloom::Exists()) return;
    if (show)
        MobileBloom::instance().AdjustDirtIntensity(1.5f, true);
    else
        MobileBloom::instance().ResetDirtIntensity(true);
}
