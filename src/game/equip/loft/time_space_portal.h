#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "engine/physics/contact_listener.h"
#include "game/basics/holds_player.h"

/// The stair to the Loft, and the one back. The first one is the instance: it carries the badge for new tools, and
/// knows whether the player is on his way.
class TimeSpacePortal final : public Component, public TriggerListener {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> worldCanvas;
    Ref<SceneObject> alarmRootTransform;

    HoldsPlayer processing;

    static bool Exists() { return bool(s_instance); }
    static TimeSpacePortal& instance() { return *s_instance; }

    void RefreshAlarmObject();
    void SetAutoRefreshAlarmRemainTime(float remainTime) { _autoRefreshAlarmRemainTime = remainTime; }
    /// Out of the Loft by a button.
    static void HomeProcessByCanvas();

    void OnCreated() override;
    void OnEnabled() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnTriggerEnter(Collider& other) override;

private:
    static Routine MoveProcess();

    inline static Ref<TimeSpacePortal> s_instance;
    bool _started = false;
    float _autoRefreshAlarmRemainTime = 0;
};
