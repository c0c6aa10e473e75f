#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/routine.h"
#include "engine/physics/contact_listener.h"

class Actor;
class Collider;
class ObjectIndicatorCanvas;

/// The well of a rest: heals whoever touches it, once, and with that the stage is cleared.
class PowerSource final : public Component, public ContactListener, public TriggerListener {
public:
    // By the element of a character; empty for what is none.
    static const std::string& Index2Address(int powerSource);
    static const std::string& Index2Name(int powerSource);
    static const std::string& Index2SmallName(int powerSource);

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;
    void OnContactBegin(std::span<const Contact> contacts) override;
    void OnTriggerEnter(Collider& other) override;

private:
    void Touch(const Collider& collider);
    void Heal(Actor& actor);
    void AddMaxHp(Actor& actor);
    void ShowReturnScrollPoint();
    void ShowGuide();
    static Routine ShowScreenHeal(Ref<PowerSource> self, bool wasUnhurt);

    bool _spawnedGatePillar = false;  // used, and the stage cleared by that
    float _guideMessageShowRemainTime = 0;
    float _returnScrollPointShowRemainTime = 0;
    Ref<SceneObject> _returnScrollObject;
    Ref<ObjectIndicatorCanvas> _objectIndicatorCanvas;
};
