/*
 * Shows the running gift events as tabs with a page each, takes money gifts by itself and leads
 * home when nothing is left. Two countdowns polled in OnUpdate drive it: RefreshInfo starts
 * _takesIn while a gift is due, and OnMoneyTaken either turns to the next page with a gift and
 * starts it again, or starts _rest, which ends in the home button. CumulativeEventData decides
 * what is active or receivable; this class holds only the selected index and the pages made so
 * far.
 */
#include "game/lobby/events/cumulative_event_canvas.h"

#include "engine/core/remaining_time.h"
#include "engine/ui/widgets/toggle.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/lobby/events/cumulative_event_list_item.h"
#include "game/lobby/events/event_board.h"

using eEventType = CumulativeEventData::eEventType;

namespace {

constexpr float kLookSeconds = 0.2f, kRestSeconds = 0.8f;

}  // namespace

void CumulativeEventCanvas::Describe(Fields& fields) {
    using C = CumulativeEventCanvas;
    LobbyScreen::Describe(fields);
    fields.Add<&C::currencySmallInfo, &C::innerMenuPrefabList, &C::menuButtonList, &C::tabAlarmRootTransformList,
               &C::innerMenuRootTransform, &C::menuRootObject, &C::OnValueChangedToggle>();
}

void CumulativeEventCanvas::OnStart() {
    SelectFirst(true);
    RefreshInfo();
    // Until this is set OnEnabled does not refresh, so no refresh comes before the first tab is
    // chosen.
    _started = true;
}

void CumulativeEventCanvas::OnEnabled() {
    LobbyScreen::OnEnabled();
    if (_started) RefreshInfo();
}

void CumulativeEventCanvas::OnOpened() {
    // A countdown left from the last visit would close the page soon after it is opened again.
    _rest = 0;
}

void CumulativeEventCanvas::OnUpdate() {
    if (IsDue(_takesIn)) TakeMoney();
    if (IsDue(_rest)) OnClickHomeButton();
}

void CumulativeEventCanvas::TakeMoney() const {
    std::vector<CumulativeEventListItem*> days;
    innerMenuRootTransform->GetAllInChildren(days);
    const auto today = std::ranges::find_if(days, &CumulativeEventListItem::IsMoneyOfToday);
    // Takes one gift at a time; OnMoneyTaken sets the countdown for the next.
    if (today != days.end()) (*today)->OnClickButton();
}

bool CumulativeEventCanvas::HasGift() {
    const CumulativeEventData& events = CumulativeEventData::instance();
    for (int type = 0; type < CumulativeEventData::Amount; ++type)
        if (events.IsReceivableEvent(eEventType(type))) return true;
    return false;
}

void CumulativeEventCanvas::OnMoneyTaken() {
    if (!HasGift()) {
        _rest = kRestSeconds;
        return;
    }
    SelectFirst(true);
    _takesIn = kLookSeconds;
}

// ---- Tabs

/// What can be taken comes before what only runs.
void CumulativeEventCanvas::SelectFirst(bool receivable) {
    const CumulativeEventData& events = CumulativeEventData::instance();
    int first = -1;
    // Counting down leaves the lowest type in `first`. If types 0 and 2 are active and only 2 is
    // receivable, this loop gives 0 and the next one replaces it with 2. With no active event it
    // stays -1, which hides all pages.
    for (int type = CumulativeEventData::Amount - 1; type >= 0; --type)
        if (events.IsActiveEvent(eEventType(type))) first = type;
    for (int type = CumulativeEventData::Amount - 1; receivable && type >= 0; --type)
        if (events.IsReceivableEvent(eEventType(type))) first = type;
    OnValueChangedToggle(first);
}

void CumulativeEventCanvas::RefreshInfo() {
    const CumulativeEventData& events = CumulativeEventData::instance();
    // Also true for the initial -1. It comes before the cells are collected, so those of a newly
    // opened page are refreshed too.
    if (!events.IsActiveEvent(eEventType(_lastIndex))) SelectFirst(false);
    std::vector<CumulativeEventListItem*> days;
    innerMenuRootTransform->GetAllInChildren(days);
    for (CumulativeEventListItem* day : days) day->RefreshInfo();
    menuRootObject->SetActive(events.GetActiveEventCount() > 1);
    for (std::size_t i = 0; i < menuButtonList.size(); ++i)
        menuButtonList[i]->object().SetActive(events.IsActiveEvent(eEventType(i)));
    RefreshAlarmObjectList();
    // A gift that is due cancels the way home.
    if (HasGift()) _takesIn = kLookSeconds, _rest = 0;
}

void CumulativeEventCanvas::OnValueChangedToggle(int index) {
    // _lastIndex is set before SetOn below, so a toggle that reports the same index back ends
    // here.
    if (index == _lastIndex) return;
    _lastIndex = index;
    _listMenuTransform.resize(innerMenuPrefabList.size());
    for (int i = 0; i < int(_listMenuTransform.size()); ++i) {
        Ref<SceneObject>& page = _listMenuTransform[std::size_t(i)];
        // A page is made when first selected and kept afterwards; the entries of pages not yet
        // opened stay empty.
        if (i == index && !page) page = Instantiate(innerMenuPrefabList[std::size_t(i)], innerMenuRootTransform.Get());
        if (page) page->SetActive(i == index);
    }
    if (index >= 0 && index < int(menuButtonList.size())) menuButtonList[std::size_t(index)]->SetOn(true);
}

// ---- Badges

void CumulativeEventCanvas::RefreshAlarmObjectList() {
    for (std::size_t i = 0; i < tabAlarmRootTransformList.size(); ++i) RefreshAlarmObject(eEventType(i), false);
}

void CumulativeEventCanvas::RefreshAlarmObject(eEventType eventType, bool refreshEventBoard) {
    const bool receivable = CumulativeEventData::instance().IsReceivableEvent(eventType);
    // There may be fewer badge roots than event types. The board is still told about a type
    // without one.
    if (std::size_t(eventType) < tabAlarmRootTransformList.size()) {
        const Ref<SceneObject>& root = tabAlarmRootTransformList[std::size_t(eventType)];
        AlarmObject::Hide(root);
        if (receivable) AlarmObject::Show(root);
    }
    if (refreshEventBoard && EventBoard::Exists()) EventBoard::instance().RefreshAlarmObject(eventType, receivable);
}
