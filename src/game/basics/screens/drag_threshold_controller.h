#pragma once
#include "engine/core/instances.h"

/// Lists want a finger to move further before a tap becomes a drag. Also the switch for all touches of the interface.
class DragThresholdController final : public SceneService<DragThresholdController> {
public:
    /// A list is shown, and hidden again.
    void ApplyUIDragThreshold();
    void ResetUIDragThreshold();

    void EnableEventSystem(bool enable);
    bool IsEnableEventSystem() const;

    void OnCreated() override;
    void OnDestroyed() override;

private:
    int _defaultPixelDragThreshold = 0;
    int _uiDragThresholdRefCount = 0;
};
