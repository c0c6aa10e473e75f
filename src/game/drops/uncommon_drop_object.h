#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

class Body;
class PlayerActor;

/// Something rare that is flung out of what breaks, rolls as a body, and is picked up by touch once it lies still.
class UncommonDropObject final : public Component {
public:
    static void Describe(Fields& fields);

    enum eUncommonDropType { DroneCore, PowerLightning };

    int uncommonDropType = DroneCore;
    float getRange = 0.5f;  ///< added to the player's radius
    Ref<SceneObject> nameCanvasRectTransform;
    Ref<SceneObject> words;  ///< what it does: in a free place, to whoever has not read it three times

    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    void Call(bool isOfUse);
    void ShowWords(const PlayerActor& player);
    bool IsOfUseTo(const PlayerActor& player) const;
    bool IsUnderButton() const;
    void RollTo(const Vec3& place);
    void GiveTo(PlayerActor& player) const;

    Ref<Body> _rigidbody;
    bool _getable = false;
    bool _hasTold = false;
};
