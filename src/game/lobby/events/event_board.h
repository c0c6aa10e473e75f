#pragma once
#include <algorithm>
#include <array>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/physics/contact_listener.h"
#include "game/battle/field/indicator_owner.h"
#include "game/lobby/events/cumulative_event_data.h"

/// The board of the lobby that tells of gifts for coming back.
class EventBoard final : public SceneInstance<EventBoard>, public TriggerListener {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> alarmWorldCanvas;
    Ref<SceneObject> onObject;
    Ref<SceneObject> offObject;
    Ref<SceneObject> alarmRootTransform;

    /// Look and badge anew.
    void RefreshBoardOnOff();
    /// One event has changed.
    void RefreshAlarmObject(CumulativeEventData::eEventType changedType, bool changedValue);
    /// Something can be taken today.
    bool hasGift() const { return std::ranges::count(_listCachedAlarmState, true) > 0; }
    /// What has opened is shown first. The gifts call when he comes home the next time.
    bool isCalling() const { return hasGift() && !_isOthersTurn; }
    void HideIndicator() { _indicator.Hide(); }
    /// Its button, which lies over the badge, says the same.
    bool IsIndicatorShown() const { return _indicator.IsShown(); }

    void OnStart() override;
    void OnUpdate() override;
    void OnDisabled() override { _indicator.Forget(); }
    void OnTriggerEnter(Collider& other) override;

private:
    void ShowAlarm();

    bool _isOthersTurn = false;
    std::array<bool, CumulativeEventData::Amount> _listCachedAlarmState{};
    IndicatorOwner _indicator;
};
