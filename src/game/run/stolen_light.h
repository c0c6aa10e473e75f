#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/physics/contact_listener.h"

/// Lamps that burn again when the player comes by. Those at both sides of the first road go out before his eyes; others
/// are dark from the start, and he has to stay with them for a while. So do hatches that he shuts.
class WaysideLamps final : public Component, public TriggerListener {
public:
    static void Describe(Fields& fields) {
        fields.Add<&WaysideLamps::dark, &WaysideLamps::lit, &WaysideLamps::goesOut, &WaysideLamps::catches>();
        fields.AddOptional<&WaysideLamps::seconds, &WaysideLamps::fills>();
    }

    Ref<SceneObject> dark, lit;
    Ref<SceneObject> goesOut, catches;  ///< what is seen and heard of it
    float seconds = 0;                  ///< that he has to stay
    Ref<SceneObject> fills;             ///< grows meanwhile

    void GoOut();
    bool isDark() const { return dark->activeSelf(); }

    void OnEnabled() override;
    void OnTriggerStay(Collider& other) override;

private:
    void Burn(bool on);

    bool _isRescued = false;
    float _stayed = 0;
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
