#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/physics/contact_listener.h"

/// Hurts a player who stands in it, again and again.
class Trap final : public Component, public TriggerListener {
public:
    static void Describe(Fields& fields);

    float multiAtk = 0;
    float hitStayInterval = 0;
    bool damageIncludingFlying = false;
    /// Traps with the same number share one interval.
    int hitStayIdForIgnoreDuplicate = 99;
    /// What helps against it, for whoever falls there; empty: to step off.
    std::string answerId;

    void OnStart() override;
    void OnTriggerStay(Collider& other) override;
};
