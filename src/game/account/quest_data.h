#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/json.h"
#include "engine/core/instances.h"

/// The day's small quests: the list, the one that was picked, and how far it has come.
class QuestData final : public ProcessInstance<QuestData> {
public:
    static constexpr int DailyMaxCount = 3;
    enum eQuestStep { Select, Proceeding };
    enum eQuestCondition { None, PowerSource, Grade };
    enum class eQuestClearType {
        KillMonster,
        ClearBossStage,
        Swap,
        NoHitClear,
        PowerSource,
        Critical,
        FastClear,
        Ultimate
    };

    struct QuestInfo {
        int idx = 0;     ///< place in the list; two neighbours are a pair to choose from
        std::string tp;  ///< type of its row
        int cnt = 0;     ///< to reach
        int rwd = 0;     ///< gold
        int cdtn = 0;    ///< eQuestCondition
        int param = 0;   ///< the power source or grade that it asks for
    };

    std::int64_t todayQuestResetTime = 0;
    int todayQuestRewardedCount = 0;
    eQuestStep currentQuestStep = Select;
    int currentQuestIndex = 0;
    int currentQuestProceedingCount = 0;  ///< as the back end knows it

    void OnRecvQuestData(const Json& userReadOnlyData);
    void LateInitialize() { CheckUnfixedQuestListInfo(); }
    /// A new day: everything starts over with a new list.
    void ResetQuestStepInfo();

    static Json ToJson(const std::vector<QuestInfo>& list);
    void OnSelectQuest(int questIdx);
    void OnCompleteQuest();

    /// Today's are there.
    bool CheckValidQuestList() const { return !_listQuestInfo.empty(); }
    const QuestInfo* FindQuestInfoByIndex(int index) const;
    bool IsCompleteQuest() const;
    /// For its reward or, once all roads are lit, to choose the next one: errands make each walk on Open Water another.
    /// Nobody is called to what only others could do, or twice to the same choice.
    bool IsCalling() const;
    /// He has looked at the two that he can choose from.
    void SeeChoice() { _seenChoice = todayQuestRewardedCount; }
    /// Whoever walks next can do it.
    static bool SuitsWhoWalks(const QuestInfo& quest);
    static eQuestClearType Type2ClearType(const std::string& type);

    /// That character has done something in a run that a quest may ask for.
    void OnQuestEvent(eQuestClearType questClearType, const std::string& actorId);
    /// So often in this run. It travels with the run's report.
    int temporaryAddCount() const { return _temporaryAddCount; }
    /// The report was accepted, or the run counts for nothing.
    void OnEndGame(bool cancelGame);
    void SetQuestInfoForInProgressGame();

    void OnUpdate() override { UpdateQuestResetTime(); }

private:
    void UpdateQuestResetTime();
    /// One of the two that can be chosen next.
    bool HasChoiceForWhoWalks() const;
    static std::vector<QuestInfo> CreateQuestList();
    static void SetSubCondition(QuestInfo& questInfo);
    void StartOver();
    void CheckUnfixedQuestListInfo();
    void RegisterQuestList();

    std::vector<QuestInfo> _listQuestInfo;
    std::string _lastUnfixedDateTimeString;
    std::string _questListDataString;
    bool _checkUnfixedQuestListInfo = false;
    int _temporaryAddCount = 0;
    int _seenChoice = -1;  // the errands that he had done by then
};
