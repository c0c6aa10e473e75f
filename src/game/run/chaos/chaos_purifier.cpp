#include "game/run/chaos/chaos_purifier.h"

#include "engine/core/scene_object.h"
#include "game/account/player_data.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/battle/field/player_side.h"

void ChaosPurifier::Describe(Fields& fields) {
    fields.Add<&ChaosPurifier::worldCanvas, &ChaosPurifier::alarmRootTransform>();
}

void ChaosPurifier::OnEnabled() {
    SetInstance(this);
    RefreshAlarmObject();
}

void ChaosPurifier::RefreshAlarmObject() {
    const bool free = !PlayerData::instance().todayFreePurifyApplied;
    worldCanvas->SetActive(free);
    AlarmObject::Hide(alarmRootTransform);
    if (free) AlarmObject::Show(alarmRootTransform);
}

void ChaosPurifier::OnUpdate() {
    constexpr float kNear = 1.7f;
    if (_indicator.IsAway(transform().position(), kNear)) _indicator.Hide();
}

void ChaosPurifier::OnDisabled() {
    _indicator.Forget();
}

void ChaosPurifier::OnTriggerEnter(Collider& other) {
    if (!_indicator.spawned() && FindPlayerSideActor(other)) _indicator.Show(*this, "ChaosPurifierIndicator");
}

// ---- Its callout

void ChaosPurifierIndicatorCanvas::Describe(Fields& fields) {
    CalloutCanvas::Describe(fields);
    fields.Add<&ChaosPurifierIndicatorCanvas::OnClickPurifyButton>();
}

void ChaosPurifierIndicatorCanvas::OnClickPurifyButton() {
    UIInstanceManager::instance().ShowCanvasAsync("ChaosPurifierConfirmCanvas");
}
