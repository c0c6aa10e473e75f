#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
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

/// Lamps at both sides of the road. They burn from the moment in which the player comes by.
class WaysideLamps final : public Component, public TriggerListener {
public:
    static void Describe(Fields& fields) { fields.Add<&WaysideLamps::dark, &WaysideLamps::lit>(); }

    Ref<SceneObject> dark, lit;

    void OnEnabled() override;
    void OnTriggerEnter(Collider& other) override;

private:
    void Light(bool on);
};
