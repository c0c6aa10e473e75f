#pragma once
#include <array>
#include <string>
#include <vector>

#include "data/json.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"

/// The gifts for coming back: which of them run, how many days the player has taken, and what each day brings. The
/// day is that of the back end's clock.
class CumulativeEventData final : public ProcessInstance<CumulativeEventData> {
public:
    /// The last six have their tabs, but never run yet.
    enum eEventType {
        NewAccount,
        DailyBox,
        OpenChaos,
        Clear7Chapter,
        LoginRepeat,
        DailyBoxRepeat,
        Comeback,
        ImageEvent1,
        ImageEvent2,
        Amount
    };

    /// What one day of an event brings: up to two rewards of type "cu" (currency), "be" (equipment box by grade) or
    /// "fe" (that item).
    struct EventRewardInfo {
        std::string id;
        int da = 0;  ///< day, from 1
        int ad = 0;  ///< 1: its picture shows the reward already
        std::string tp1, vl1;
        int cn1 = 0;
        std::string tp2, vl2;
        int cn2 = 0;
    };

    /// How far the player has come in an event.
    struct Progress {
        int totalDays = 0;
        int count = 0;          ///< days taken
        bool recorded = false;  ///< today's is among them
    };

    bool disableEvent = false;

    static std::string EventType2Id(eEventType eventType);
    /// Its gifts need the daily box of that day.
    static bool IsDailyBoxEvent(eEventType eventType);

    void OnRecvCumulativeEventData(const Json& titleData, const Json& userReadOnlyData);
    bool IsActiveEvent(eEventType eventType) const;
    bool IsReceivableEvent(eEventType eventType) const;
    int GetActiveEventCount() const;
    /// All zero for events that do not run yet.
    const Progress& GetProgress(eEventType eventType) const;
    const EventRewardInfo* FindRewardInfo(eEventType eventType, int day) const;
    /// False when the event has paid everything already.
    bool OnRecvGetEventReward(eEventType eventType, const std::string& lastRecordedTimeString);
    void ResetEventInfo();
    /// Has the pictures of the rewards ready.
    void LateInitialize();

private:
    static constexpr int kCounted = 3;
    bool IsFinished(eEventType eventType) const;
    bool IsOpen(eEventType eventType) const;
    static Routine PreloadIcons(std::vector<std::string> listLoadKey);

    std::array<Progress, kCounted> _progress;
    std::vector<EventRewardInfo> _listEventRewardInfo;
};
