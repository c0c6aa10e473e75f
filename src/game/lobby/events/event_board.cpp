/*
 * Lights the lobby's board while an event is active and calls the player to it while a gift can be
 * taken. The refresh methods keep one cached flag per event, and the badge is decided from these
 * flags. A visitor who comes close gets the indicator, which goes again when he walks off or the
 * last gift is taken.
 */
#include "game/lobby/events/event_board.h"

#include "engine/core/scene_object.h"
#include "game/account/contents_manager.h"
#include "game/account/event_manager.h"
#include "game/account/player_data.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"

void EventBoard::Describe(Fields& fields) {
    using E = EventBoard;
    fields.Add<&E::alarmWorldCanvas, &E::onObject, &E::offObject, &E::alarmRootTransform>();
}

void EventBoard::OnStart() {
    // Asked once, so the board stays quiet until it is started again, even if the other matter is
    // done sooner.
    _isOthersTurn = EventManager::instance().KeepsPlayerInLobby();
    RefreshBoardOnOff();
}

void EventBoard::RefreshBoardOnOff() {
    const CumulativeEventData& events = CumulativeEventData::instance();
    const bool on = events.GetActiveEventCount() > 0;
    onObject->SetActive(on);
    offObject->SetActive(!on);
    for (int type = 0; type < CumulativeEventData::Amount; ++type)
        _listCachedAlarmState[std::size_t(type)] = events.IsReceivableEvent(CumulativeEventData::eEventType(type));
    ShowAlarm();
}

void EventBoard::RefreshAlarmObject(CumulativeEventData::eEventType changedType, bool changedValue) {
    // Only the flag changes here; whether the board is lit is left to RefreshBoardOnOff.
    _listCachedAlarmState[std::size_t(changedType)] = changedValue;
    if (!hasGift()) _indicator.Hide();  // he has what he came for, and still stands there
    ShowAlarm();
}

void EventBoard::ShowAlarm() {
    const bool alarm =
        isCalling() && !ContentsManager::IsTutorialChapter() && !PlayerData::instance().lobbyDownloadState;
    AlarmObject::Hide(alarmRootTransform);
    alarmWorldCanvas->SetActive(alarm);
    if (alarm) AlarmObject::Show(alarmRootTransform);
}

void EventBoard::OnTriggerEnter(Collider& other) {
    if (!_indicator.spawned() && IndicatorOwner::IsVisitor(other)) _indicator.Show(*this, "EventBoardIndicator");
}

void EventBoard::OnUpdate() {
    constexpr float kFarAway = 1.7f;
    // Going away is judged by distance on each update, not by leaving the trigger.
    if (_indicator.IsAway(transform().position(), kFarAway)) _indicator.Hide();
}
