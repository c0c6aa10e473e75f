#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/lobby/events/cumulative_event_data.h"

class RewardView;
class Text;
struct CurrencyReward;

/// One day of an event: what it brings, and whether it has been taken, can be taken or is still to come.
class CumulativeEventListItem final : public Component {
public:
    static void Describe(Fields& fields);

    CumulativeEventData::eEventType eventType = CumulativeEventData::NewAccount;
    int day = 1;  ///< of its week
    Ref<RewardView> rewardView;
    Ref<Text> dayText;             ///< of a day to come
    Ref<SceneObject> claimObject;  ///< today's
    Ref<SceneObject> blackObject;  ///< taken
    Ref<SceneObject> alarmRootTransform;
    Ref<SceneObject> infoButton;  ///< for gifts that need a word

    void RefreshInfo();
    void RefreshClaimState();
    void RefreshInfoButton();
    void OnClickInfoButton();
    bool IsMoneyOfToday() const;
    void OnClickButton();

    void OnEnabled() override { RefreshInfo(); }

private:
    /// A week is shown at a time: the next one from the day after its last gift.
    int DayOfEvent() const;
    bool IsNext() const;
    const CumulativeEventData::EventRewardInfo* FindReward() const;
    void ClaimCurrency(const CumulativeEventData::EventRewardInfo& reward);
    void ClaimEquip(const CumulativeEventData::EventRewardInfo& reward);
    void ClaimEquipBox(const CumulativeEventData::EventRewardInfo& reward);
    void Request(const CumulativeEventData::EventRewardInfo& reward, const CurrencyReward& currency,
                 const std::vector<std::string>& listEquipId, std::function<void(const std::string& itmRet)> received);
};
