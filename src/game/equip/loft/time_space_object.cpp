/*
 * Shows a callout over each place of the Loft and answers its button. A visitor in the trigger or
 * the reserved event brings the callout up, the distance check in each frame takes it away, and a
 * linked place follows both. The callout is told its type when it is shown and takes its label,
 * badge and button action from that. The badge works back on the place: while it is on, the
 * callout is neither shown anew nor hidden.
 */
#include "game/equip/loft/time_space_object.h"

#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "game/account/event_manager.h"
#include "game/account/time_space_data.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/equip/equip_list_canvas.h"
#include "game/equip/loft/time_space_indicators.h"
#include "game/equip/tool_choice.h"

void TimeSpaceObject::Describe(Fields& fields) {
    using T = TimeSpaceObject;
    fields.Add<&T::indicatorDistance, &T::indicatorAddress>();
    fields.AddOptional<&T::relayTimeSpaceObject>();
    fields.Add<&T::recipientObject, &T::timeSpaceObjectType>();
}

void TimeSpaceObject::OnEnabled() {
    // With the event reserved, the callout comes up as soon as the place is enabled, without a
    // visitor in the trigger.
    if (timeSpaceObjectType == Reconstruct && EventManager::instance().reservedOpenReconstructEvent) ShowIndicator();
}

void TimeSpaceObject::OnTriggerEnter(Collider& other) {
    if (!_indicator.spawned() && IndicatorOwner::IsVisitor(other)) ShowIndicator();
}

// IsShown has to be asked first, as the callout is only looked into when there is one.
bool TimeSpaceObject::IsKept() const {
    return _indicator.IsShown() && _indicator.callout()->Need<TimeSpaceObjectIndicatorCanvas>().IsShowAlarmObject();
}

void TimeSpaceObject::ShowIndicator() {
    // A kept callout ends the call here, so the linked place is left as it is too. HideIndicator
    // does the same.
    if (IsKept()) return;
    _indicator.Show(*this, indicatorAddress, [type = timeSpaceObjectType](ObjectIndicatorCanvas& callout) {
        callout.Need<TimeSpaceObjectIndicatorCanvas>().SetType(type);
    });
    // The call goes on along the links, so they must not form a ring: only a kept callout would
    // end it.
    if (relayTimeSpaceObject && relayTimeSpaceObject->object().activeInHierarchy())
        relayTimeSpaceObject->ShowIndicator();
}

void TimeSpaceObject::HideIndicator() {
    if (IsKept()) return;
    _indicator.Hide();
    if (relayTimeSpaceObject && relayTimeSpaceObject->object().activeInHierarchy())
        relayTimeSpaceObject->HideIndicator();
}

void TimeSpaceObject::OnUpdate() {
    constexpr float kCallsFrom = 5.4f;  // as far as who comes in; it does not follow him to the stands
    // This callout comes up wherever the player stands, and its badge keeps it from being hidden.
    // So distance only switches its visibility: at 5 from the place it is seen, at 6 it is not.
    if (timeSpaceObjectType == Reconstruct && EventManager::instance().reservedOpenReconstructEvent)
        _indicator.SetVisible(!IndicatorOwner::IsPlayerBeyond(transform().position(), kCallsFrom));
    // A recipient leaves hiding to the place that links to it. By its own distance it could vanish
    // while the player still stands at the other one.
    if (recipientObject || !_indicator.IsAway(transform().position(), indicatorDistance)) return;
    HideIndicator();
    if (timeSpaceObjectType == AutoEquip) TimeSpaceData::instance().PreloadEquipIcon();
}

// ---- The callouts of the Loft

void TimeSpaceAltarIndicatorCanvas::Describe(Fields& fields) {
    CalloutCanvas::Describe(fields);
    fields.Add<&TimeSpaceAltarIndicatorCanvas::OnClickEquipButton>();
}

void TimeSpaceAltarIndicatorCanvas::OnClickEquipButton() {
    // The slot is copied into the callback, which therefore needs nothing of this callout when the
    // list opens.
    UIInstanceManager::instance().ShowCanvasAsync(
        "EquipListCanvas", [slot = positionIndex] { EquipListCanvas::instance().RefreshInfo(slot); });
}

void TimeSpaceObjectIndicatorCanvas::Describe(Fields& fields) {
    using T = TimeSpaceObjectIndicatorCanvas;
    CalloutCanvas::Describe(fields);
    fields.Add<&T::buttonTextList, &T::buttonStringIdList, &T::alarmRootTransform, &T::face, &T::OnClickButton>();
}

void TimeSpaceObjectIndicatorCanvas::OnUpdate() {
    CalloutCanvas::OnUpdate();
    // Asked anew in each frame, as better tools may come or go while the callout is open. The
    // other types are never flat.
    face->flat = _timeSpaceObjectType == TimeSpaceObject::AutoEquip && !TimeSpaceData::instance().HasBetterEquip();
}

void TimeSpaceObjectIndicatorCanvas::SetType(TimeSpaceObject::eTimeSpaceObjectType type) {
    _timeSpaceObjectType = type;
    // A type beyond the list falls back to the text for AutoEquip: with two ids, Reconstruct,
    // which is 2, would get it.
    const std::string id =
        type < int(buttonStringIdList.size()) ? buttonStringIdList[std::size_t(type)] : "GameUI_AutoEquip";
    for (const Ref<Text>& text : buttonTextList) SetLocalizedText(text, GetString(id));
    // Hidden for every type first, so that the return below leaves no badge from an earlier call.
    AlarmObject::Hide(alarmRootTransform);
    if (type != TimeSpaceObject::Reconstruct || !EventManager::instance().reservedOpenReconstructEvent) return;
    AlarmObject::Show(alarmRootTransform, true, true);
    AlarmObject::SetWaiting(alarmRootTransform, true);  // it is new, but nothing is to be had there yet
}

bool TimeSpaceObjectIndicatorCanvas::IsShowAlarmObject() const {
    const std::vector<SceneObject*>& alarms = alarmRootTransform->children();
    return !alarms.empty() && alarms.front()->activeSelf();
}

void TimeSpaceObjectIndicatorCanvas::OnClickButton() {
    switch (_timeSpaceObjectType) {
        case TimeSpaceObject::AutoEquip:
            // Goes by the face as OnUpdate last set it, so the answer fits what the button looked
            // like.
            return face->flat ? ShowToast("GameUI_CompleteAuto") : ToolChoice::TakeBest();
        case TimeSpaceObject::Sell:
            return UIInstanceManager::instance().ShowCanvasAsync("EquipSellCanvas");
        case TimeSpaceObject::Reconstruct:
            // Without the badge IsKept turns false, and distance may take the callout away again.
            AlarmObject::Hide(alarmRootTransform);
            return UIInstanceManager::instance().ShowCanvasAsync("EquipReconstructCanvas");
    }
}
