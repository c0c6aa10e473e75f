#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/physics/contact_listener.h"

/// Lamps at both sides of the first road. They go out when the thief comes by, and burn again when the player does.
class WaysideLamps final : public Component, public TriggerListener {
public:
    static void Describe(Fields& fields) {
        fields.Add<&WaysideLamps::dark, &WaysideLamps::lit, &WaysideLamps::goesOut, &WaysideLamps::catches>();
    }

    Ref<SceneObject> dark, lit;
    Ref<SceneObject> goesOut, catches;  ///< what is seen and heard of it

    void GoOut();

    void OnEnabled() override;
    void OnTriggerEnter(Collider& other) override;

private:
    void Burn(bool on);

    bool _isRescued = false;
};

/// Runs off with the light as soon as there is somebody to see it.
class LightThief final : public Component {
public:
    static void Describe(Fields& fields) {
        fields.Add<&LightThief::light, &LightThief::prints>();
        fields.AddOptional<&LightThief::lamps, &LightThief::patience>();
    }

    Ref<SceneObject> light;
    std::vector<Ref<WaysideLamps>> lamps;
    Ref<SceneObject> prints;  ///< of his wet feet
    float patience = 0;       ///< seconds for which he stands there

    void OnEnabled() override;
    void OnUpdate() override;

private:
    float _waits = 0;
};

/// Whoever has the light of the coast looks in when a chapter's last lamp first burns: a child for each chapter, in
/// turn, and the last one for all later ones.
class LooksIn final : public Component {
public:
    static void Describe(Fields&) {}

    /// So long does the result wait for him.
    static float Seconds();

    void OnEnabled() override;
};
