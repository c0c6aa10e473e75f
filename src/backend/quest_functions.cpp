// Daily quests: a list drawn on the device, one quest at a time, three rewards a day.

#include "backend/call.h"
#include "backend/quest_progress.h"
#include "backend/rulebook.h"
#include "backend/server_functions.h"
#include "data/chapter_gold.h"
#include "data/record_names.h"

namespace {

constexpr int kQuestsOfDay = 6;
constexpr int kRewardsOfDay = 3;

// Compares one drawn quest with its table row. Count and gold must fit the same column i, so the
// count of an easy variant cannot be paired with the gold of a hard one. Gold may lie anywhere
// from the table's amount up to what the highest chapter makes of it.
void CheckQuest(const Call& call, const Json& quest, int index) {
    const auto& row = Known(call.tables.FindSubQuestTableData(quest["tp"].ToText()), "unknown quest");
    bool offered = false;
    for (std::size_t i = 0; i < row.needCount.size() && i < row.rewardGold.size(); ++i)
        offered |= quest["cnt"] == Json(row.needCount[i]) &&
                   quest["rwd"].ToInt(-1) >= row.rewardGold[i] &&  // drawn when the player had not come as far
                   quest["rwd"].ToInt() <= GoldAtChapter(call.tables, row.rewardGold[i], call.HighestChapter());
    // The six members are those read here: tp, cnt, rwd, idx, cdtn and param. A seventh is
    // refused, and idx must equal the place in the list.
    Require(offered && quest["idx"] == Json(index) && quest.size() == 6, "a quest that cannot be drawn");
    Require(quest["rwd"].IsInteger() && quest["cdtn"].IsInteger() && quest["param"].IsInteger(),
            "a quest with a wrong condition");
}

// Progress is one number shared by whichever quest is followed, so it returns to 0 here; otherwise
// the next quest would start with the work done for the last.
void LeaveQuest(Call& call) {
    call.player.readOnlyData.Remove(Record::kQuestIndex);
    call.player.readOnlyData.Set(Record::kQuestProgress, 0);
}

void SetQuestList(Call& call) {
    const Json& quests = call.List("Lst", kQuestsOfDay);
    Require(call.Text("LstCs") == call.rules.sums.OfRequest(quests.Dump(), "SetQuestList"),
            "the integrity sum differs");
    // Drawn again on the same day they would bring their rewards again.
    Require(!call.UsedToday(Record::kLastQuests) || call.player.readOnlyData.Number(Record::kQuestsRewarded) == 0,
            "today's quests have paid already");
    int index = 0;
    for (const Json& quest : quests.elements()) CheckQuest(call, quest, index++);
    call.player.readOnlyData.Set(Record::kQuests, quests.Dump());
    call.player.readOnlyData.Set(Record::kQuestsRewarded, 0);
    call.Stamp(Record::kLastQuests);
    LeaveQuest(call);
}

void SelectQuest(Call& call) {
    const Records& records = call.player.readOnlyData;
    const int rewards = records.Number(Record::kQuestsRewarded);
    const int index = call.Whole("QstIdx", 0, kQuestsOfDay - 1);
    // Each reward opens the next pair: with 0 rewards quests 0 and 1 can be chosen, with 1 quests
    // 2 and 3, with 2 quests 4 and 5. After the third reward no index fits.
    Require(index / 2 == rewards, "the quest belongs to another pair");
    LeaveQuest(call);
    call.player.readOnlyData.Set(Record::kQuestIndex, index);
}

void CompleteQuest(Call& call) {
    const Json quests = Json::ParseOrNull(call.player.readOnlyData.Text(Record::kQuests));
    // A reference into the parsed list above, which therefore has to live until the end of the
    // function.
    const Json& quest = quests[call.player.readOnlyData.Number(Record::kQuestIndex, -1)];
    Require(quest.IsObject() && call.player.readOnlyData.Number(Record::kQuestProgress) >= quest["cnt"].ToInt(),
            "not done yet");
    Require(call.player.readOnlyData.Number(Record::kQuestsRewarded) < kRewardsOfDay,
            "all rewards of the day are taken");
    const bool twice = call.Flag("Dbl");
    if (twice) call.wallet.Pay("DI", call.Constant("SubQuestGoldDoubleDiamond"));
    // Widened before it is doubled, so that the product cannot overflow an int.
    call.wallet.Add("GO", std::int64_t{quest["rwd"].ToInt()} * (twice ? 2 : 1));
    call.player.readOnlyData.Add(Record::kQuestsRewarded, 1);
    // Dropping the index keeps a second call from being paid for the same quest.
    LeaveQuest(call);
}

}  // namespace

void ProceedWithQuest(Call& call, int add) {
    Records& records = call.player.readOnlyData;
    const Json quests = Json::ParseOrNull(records.Text(Record::kQuests));
    const int needed = quests[records.Number(Record::kQuestIndex, -1)]["cnt"].ToInt();
    const int done = records.Number(Record::kQuestProgress);
    // Progress stops at the need: with 8 of 10 done, adding 5 stores 10. A need of 0 writes
    // nothing.
    if (done < needed) records.Set(Record::kQuestProgress, std::min(done + add, needed));
}

void AddQuestFunctions(ServerFunctions& functions) {
    functions["SetQuestList"] = {SetQuestList};
    functions["SelectQuest"] = {SelectQuest};
    functions["CompleteQuest"] = {CompleteQuest};
}
