/*
 * Raises the distance at which a touch becomes a drag for as long as somebody needs it, and can
 * switch the whole EventSystem on and off. Apply and Reset are counted and belong in pairs: the
 * first Apply raises the threshold, the last Reset restores it.
 */
#include "game/basics/screens/drag_threshold_controller.h"

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/ui/events/event_system.h"

namespace {

constexpr float uiDragThresholdCM = 0.5f;
constexpr float inchToCm = 2.54f;

}  // namespace

void DragThresholdController::OnCreated() {
    _defaultPixelDragThreshold = EventSystem::dragThreshold();
}

void DragThresholdController::ApplyUIDragThreshold() {
    // Half a centimetre in pixels: at 320 dpi 0.5 * 320 / 2.54 gives 62. The default stays if it
    // is larger.
    const int pixels = int(uiDragThresholdCM * Device::ScreenDpi() / inchToCm);
    if (++_uiDragThresholdRefCount == 1) EventSystem::SetDragThreshold(std::max(pixels, _defaultPixelDragThreshold));
}

void DragThresholdController::ResetUIDragThreshold() {
    if (--_uiDragThresholdRefCount > 0) return;
    // One Reset too many is logged, and the count returns to 0 so that the next Apply works again.
    if (_uiDragThresholdRefCount < 0) Log::Error("Invalid RefCount : Reference count is negative.");
    _uiDragThresholdRefCount = 0;
    EventSystem::SetDragThreshold(_defaultPixelDragThreshold);
}

void DragThresholdController::EnableEventSystem(bool enable) {
    EventSystem::SetEnabled(enable);
}

bool DragThresholdController::IsEnableEventSystem() const {
    return EventSystem::enabled();
}

void DragThresholdController::OnDestroyed() {
    // These settings belong to the EventSystem and would outlast this object, even with an Apply
    // still open.
    EventSystem::SetDragThreshold(_defaultPixelDragThreshold);
    EventSystem::SetEnabled(true);
}
