/*
 * Keeps the day's quests: a list is drawn and registered with the back end, one quest of a pair is
 * picked, and its progress is counted until the reward. OnRecvQuestData keeps the list only as
 * text; CheckUnfixedQuestListInfo decides later whether that text is still today's or a new list
 * is needed. During a run, events raise only the temporary count. OnEndGame then adds it to the
 * known progress or drops it.
 */
#include "game/account/quest_data.h"

#include <algorithm>

#include "data/number_text.h"
#include "data/record_names.h"
#include "data/utc_time.h"
#include "engine/core/random.h"
#include "game/account/account_news.h"
#include "game/account/account_records.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/account/open_water.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/server_time.h"
#include "game/basics/table_data_manager.h"

namespace {

// The keys have to stay the same as those in ToJson.
std::vector<QuestData::QuestInfo> ReadQuests(const std::string& text) {
    std::vector<QuestData::QuestInfo> quests;
    const Json json = Json::ParseOrNull(text);
    for (const Json& quest : json.elements())
        quests.push_back({quest["idx"].ToInt(), quest["tp"].ToText(), quest["cnt"].ToInt(), quest["rwd"].ToInt(),
                          quest["cdtn"].ToInt(), quest["param"].ToInt()});
    return quests;
}

bool IsConditionMet(const QuestData::QuestInfo& quest, const std::string& actorId) {
    if (quest.cdtn == QuestData::None) return true;
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    // Every condition other than None and Grade is compared with the power source. With cdtn Grade
    // and param 2, only a row of grade 2 passes; an unknown actor passes nothing but None.
    return row && (quest.cdtn == QuestData::Grade ? row->grade : row->powerSource) == quest.param;
}

bool IsForAnybodyAboard(const QuestData::QuestInfo& quest) {
    return std::ranges::any_of(PlayerData::instance().listCharacterData, [&](const CharacterDataPtr& character) {
        return IsConditionMet(quest, character->actorId);
    });
}

/// A random index, but not that one.
int AnotherIndex(std::size_t count, int except) {
    // Draws from one value fewer and moves those from `except` on up by one, so the others stay
    // equally likely. With count 4 and except 1, the draws 0, 1, 2 become 0, 2, 3. There must be
    // at least two to choose from.
    const int drawn = Random::global().Below(0, int(count) - 1);
    return drawn < except ? drawn : drawn + 1;
}

}  // namespace

Json QuestData::ToJson(const std::vector<QuestInfo>& list) {
    Json json = Json::Array();
    for (const QuestInfo& quest : list)
        json.Add(Json::Object({{"idx", quest.idx},
                               {"tp", quest.tp},
                               {"cnt", quest.cnt},
                               {"rwd", quest.rwd},
                               {"cdtn", quest.cdtn},
                               {"param", quest.param}}));
    return json;
}

QuestData::eQuestClearType QuestData::Type2ClearType(const std::string& type) {
    int number = 1;
    ParseNumber(type, number);
    // Types count from 1 and the enum from 0, so "3" becomes Swap. A number outside 1 to 8 is
    // taken as KillMonster.
    return number >= 1 && number <= 8 ? eQuestClearType(number - 1) : eQuestClearType::KillMonster;
}

void QuestData::OnRecvQuestData(const Json& userReadOnlyData) {
    // Comes before the records are read, so that one that is missing leaves the starting value and
    // not that of an earlier login.
    StartOver();
    _checkUnfixedQuestListInfo = false;
    _listQuestInfo.clear();
    _temporaryAddCount = 0;
    _lastUnfixedDateTimeString = RecordText(userReadOnlyData, Record::kLastQuests);
    _questListDataString = RecordText(userReadOnlyData, Record::kQuests);
    // The presence of the index record decides the step, not its value, because 0 is also the
    // index of a real quest.
    if (ReadRecord(userReadOnlyData, Record::kQuestIndex, currentQuestIndex)) currentQuestStep = Proceeding;
    ReadRecord(userReadOnlyData, Record::kQuestProgress, currentQuestProceedingCount);
    ReadRecord(userReadOnlyData, Record::kQuestsRewarded, todayQuestRewardedCount);
    todayQuestResetTime = ServerTime::NextMidnight();
}

// Leaves the list and the temporary count of a run alone; callers that replace those do it
// themselves.
void QuestData::StartOver() {
    todayQuestRewardedCount = 0;
    currentQuestStep = Select;
    currentQuestIndex = 0;
    currentQuestProceedingCount = 0;
    _seenChoice = -1;
}

void QuestData::ResetQuestStepInfo() {
    StartOver();
    RegisterQuestList();
}

void QuestData::OnSelectQuest(int questIdx) {
    currentQuestStep = Proceeding;
    currentQuestIndex = questIdx;
    currentQuestProceedingCount = 0;
}

void QuestData::OnCompleteQuest() {
    currentQuestStep = Select;
    currentQuestIndex = 0;
    currentQuestProceedingCount = 0;
    // This count also selects the next pair: after one reward, the quests 2 and 3 are on offer.
    ++todayQuestRewardedCount;
}

const QuestData::QuestInfo* QuestData::FindQuestInfoByIndex(int index) const {
    for (const QuestInfo& quest : _listQuestInfo)
        if (quest.idx == index) return &quest;
    return nullptr;
}

bool QuestData::IsCompleteQuest() const {
    // The step has to be checked first: while nothing is picked the index rests at 0, which would
    // find the first quest.
    const QuestInfo* quest = currentQuestStep == Proceeding ? FindQuestInfoByIndex(currentQuestIndex) : nullptr;
    // Progress of the current run is not included, so a quest becomes complete only after
    // OnEndGame has added it.
    return quest && currentQuestProceedingCount >= quest->cnt;
}

bool QuestData::IsCalling() const {
    const bool isOffered = currentQuestStep == Select && todayQuestRewardedCount < DailyMaxCount;
    // _seenChoice starts at -1, so the first pair is new at 0 rewards. SeeChoice stores 0 and ends
    // the call; the first reward makes the count 1, and the next pair is new again.
    const bool isNew = isOffered && _seenChoice != todayQuestRewardedCount;
    return IsCompleteQuest() || (isNew && OpenWater::IsReached() && HasChoiceForWhoWalks());
}

bool QuestData::SuitsWhoWalks(const QuestInfo& quest) {
    return IsConditionMet(quest, PlayerData::instance().mainCharacterId);
}

bool QuestData::HasChoiceForWhoWalks() const {
    return std::ranges::any_of(_listQuestInfo, [&](const QuestInfo& quest) {
        // Integer division gives the pair: 0 and 1 belong to pair 0, 4 and 5 to pair 2.
        return quest.idx / 2 == todayQuestRewardedCount && SuitsWhoWalks(quest);
    });
}

void QuestData::OnQuestEvent(eQuestClearType questClearType, const std::string& actorId) {
    if (currentQuestStep != Proceeding || !PlayerData::instance().currentChaosMode()) return;
    const QuestInfo* quest = FindQuestInfoByIndex(currentQuestIndex);
    // Known progress and this run's count together stop at the goal. With cnt 10 and 7 already
    // known, the fourth event of a run is ignored.
    if (!quest || currentQuestProceedingCount + _temporaryAddCount >= quest->cnt) return;
    if (Type2ClearType(quest->tp) != questClearType || !IsConditionMet(*quest, actorId)) return;
    // The count is saved with each step, so that SetQuestInfoForInProgressGame can restore it when
    // a run is continued.
    ClientSaveData::instance().questTemporaryAddCount = ++_temporaryAddCount;
}

void QuestData::OnEndGame(bool cancelGame) {
    // Emptied for a cancelled run too, or its count would be added to the next one.
    const int count = std::exchange(_temporaryAddCount, 0);
    if (!cancelGame && currentQuestStep == Proceeding) currentQuestProceedingCount += count;
}

void QuestData::SetQuestInfoForInProgressGame() {
    _temporaryAddCount = ClientSaveData::instance().questTemporaryAddCount();
}

void QuestData::CheckUnfixedQuestListInfo() {
    // The tutorial chapter returns before the flag is set, so a later call still does the check.
    // After that it happens once per login.
    if (_checkUnfixedQuestListInfo || ContentsManager::IsTutorialChapter()) return;
    _checkUnfixedQuestListInfo = true;
    if (!_lastUnfixedDateTimeString.empty()) {
        std::int64_t registered = 0;
        if (!ParseUtc(_lastUnfixedDateTimeString, registered)) return;
        // A list from today is used again, because the stored index and progress refer to its
        // entries. An older one falls through to a new list.
        if (ServerTime::IsToday(registered)) {
            _listQuestInfo = ReadQuests(_questListDataString);
            return;
        }
    }
    RegisterQuestList();
}

void QuestData::RegisterQuestList() {
    _listQuestInfo.clear();  // yesterday's
    const std::vector<QuestInfo> list = CreateQuestList();
    // The list stays empty until the reply, so CheckValidQuestList says no in the meantime. The
    // callback holds its own copy, as the local one is gone by then, and resets the progress that
    // belonged to the old list.
    PlayFabApiManager::instance().RequestRegisterQuestList(list, Bind([this, list] {
                                                               StartOver();
                                                               _listQuestInfo = list;
                                                           }));
}

/// Three pairs. The two quests of a pair differ in kind and in how much they ask for.
std::vector<QuestData::QuestInfo> QuestData::CreateQuestList() {
    std::vector<QuestInfo> list;
    const auto rows = TableDataManager::instance().subQuestTable.dataArray;
    const auto add = [&](const SubQuestTableData& row, int need) {
        // Gold and goal are read at the same position, so both arrays of a row need an entry
        // there; at() throws otherwise.
        const int gold = PlayerData::instance().GoldOfToday(row.rewardGold.at(std::size_t(need)));
        // The size before the insertion becomes the index, 0 to 5 in order. Finding the pair by
        // idx / 2 relies on this.
        QuestInfo quest{int(list.size()), row.type, row.needCount.at(std::size_t(need)), gold};
        SetSubCondition(quest);
        // A condition that none of the player's characters meets is dropped, and the quest is then
        // open to everybody.
        if (!IsForAnybodyAboard(quest)) quest.cdtn = quest.param = 0;
        list.push_back(quest);
    };
    for (int pair = 0; pair < DailyMaxCount; ++pair) {
        const int first = Random::global().Below(0, int(rows.size()));
        const SubQuestTableData& row = rows[std::size_t(first)];
        const int need = Random::global().Below(0, int(row.needCount.size()));
        const SubQuestTableData& other = rows[std::size_t(AnotherIndex(rows.size(), first))];
        add(row, need);
        add(other, AnotherIndex(other.needCount.size(), need));
    }
    return list;
}

void QuestData::SetSubCondition(QuestInfo& questInfo) {
    if (Type2ClearType(questInfo.tp) == eQuestClearType::Swap) return;
    constexpr int kPowerSources = 4;
    constexpr float kGradeWeights[] = {1.5f, 1.25f, 1};
    // None stands here twice, so half of the quests get no condition and a quarter each a power
    // source or a grade.
    constexpr eQuestCondition kConditions[] = {None, None, PowerSource, Grade};
    Random& random = Random::global();
    questInfo.cdtn = kConditions[random.Below(0, 4)];
    if (questInfo.cdtn == PowerSource) questInfo.param = random.Below(0, kPowerSources);
    if (questInfo.cdtn == Grade) {
        // Takes the weights off the draw until it is used up. A draw of 2.5 leaves 1.0 after grade
        // 0 and -0.25 after grade 1, so param is 1. The grades 0, 1 and 2 come up in about 40, 33
        // and 27 % of cases, and the limit of 2 keeps the index inside the table.
        float drawn = random.Range(0, 3.75f) - kGradeWeights[0];
        while (drawn > 0 && questInfo.param < 2) drawn -= kGradeWeights[++questInfo.param];
    }
}

void QuestData::UpdateQuestResetTime() {
    if (_listQuestInfo.empty() || ServerTime::UtcNow() < todayQuestResetTime) return;
    // Moved on before the news goes out, so the next update doesn't report the same midnight
    // again.
    todayQuestResetTime += kDay;
    AccountNews::questDayEnded();
}
