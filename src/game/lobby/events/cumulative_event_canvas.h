#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/basics/screens/lobby_screen.h"
#include "game/lobby/events/cumulative_event_data.h"

class CurrencySmallInfo;
class Toggle;

/// The gifts for coming back: a page for each event that runs, with one cell for each day. Money comes by itself; a
/// tool or a box waits for a touch. Whoever has everything is led home.
class CumulativeEventCanvas final : public SceneInstance<CumulativeEventCanvas, LobbyScreen> {
public:
    static void Describe(Fields& fields);

    Ref<CurrencySmallInfo> currencySmallInfo;
    // By event type, as far as there are any.
    std::vector<Ref<SceneObject>> innerMenuPrefabList;
    std::vector<Ref<Toggle>> menuButtonList;
    std::vector<Ref<SceneObject>> tabAlarmRootTransformList;
    Ref<SceneObject> innerMenuRootTransform;
    Ref<SceneObject> menuRootObject;  ///< the tabs; one event alone needs none

    /// Another event has begun or ended, or another day.
    void RefreshInfo();
    /// Of one tab, and of the board in the lobby.
    void RefreshAlarmObject(CumulativeEventData::eEventType eventType, bool refreshEventBoard);
    void OnValueChangedToggle(int index);
    void OnMoneyTaken();

    void OnStart() override;
    void OnEnabled() override;
    void OnUpdate() override;

protected:
    void OnOpened() override;

private:
    static bool HasGift();
    void TakeMoney() const;
    void RefreshAlarmObjectList();
    void SelectFirst(bool receivable);

    bool _started = false;
    float _takesIn = 0;                                // once he has seen it lie there
    float _rest = 0;                                   // until the page closes by itself
    std::vector<Ref<SceneObject>> _listMenuTransform;  // the pages that have been opened
    int _lastIndex = -1;
};
