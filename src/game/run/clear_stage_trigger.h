#pragma once
#include "engine/core/component.h"
#include "engine/physics/contact_listener.h"

/// Clears a stage without monsters once the player walks in.
class ClearStageTrigger final : public Component, public TriggerListener {
public:
    void OnEnabled() override;
    void OnTriggerEnter(Collider& other) override;

private:
    bool _spawnedGatePillar = false;
};

/// Shows how to walk until the player has walked in.
class ClearStageSubTrigger final : public Component, public TriggerListener {
public:
    void OnEnabled() override;
    void OnTriggerEnter(Collider& other) override;
    void OnDisabled() override;

private:
    Ref<SceneObject> _dragGuideCanvasObject;
    bool _checkedTrigger = false;
};
