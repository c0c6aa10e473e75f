#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/physics/contact_listener.h"
#include "game/battle/field/indicator_owner.h"

/// A place of the Loft that serves all tools: to put on the best ones, to sell, to take apart.
class TimeSpaceObject final : public Component, public TriggerListener {
public:
    enum eTimeSpaceObjectType { AutoEquip, Sell, Reconstruct };

    static void Describe(Fields& fields);

    float indicatorDistance = 2;
    std::string indicatorAddress;
    Ref<TimeSpaceObject> relayTimeSpaceObject;  ///< its callout comes and goes together with this one's
    bool recipientObject = false;               ///< shown and hidden by another one
    eTimeSpaceObjectType timeSpaceObjectType = AutoEquip;

    void ShowIndicator();
    void HideIndicator();

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override { _indicator.Forget(); }
    void OnTriggerEnter(Collider& other) override;

private:
    /// Says something new, which distance does not take away.
    bool IsKept() const;

    IndicatorOwner _indicator;
};
