// Random play: runs through chapters and NodeWar, and the chaos of the frontier.

#include "game/account/contents_manager.h"
#include "game/account/random_client_testing.h"
#include "game/run/run_outcome.h"

namespace {

// Plays one run from entry to its end or to giving up. False means that it could not begin and no
// request was sent.
bool Run(RandomClient& c) {
    PlayerData& player = c.player();
    // Entry is free as long as the player has not got beyond chapter 0.
    const int energy = player.highestPlayChapter == 0 ? 0 : c.Constant("RequiredEnergyToPlay");
    const ChapterTableData* chapter = c.tables().FindChapterTableData(player.selectedChapter);
    // UseEnergy comes last because it spends: a missing chapter or a full inventory must stop the
    // run before any energy is gone.
    if (!chapter || c.inventory().IsInventoryVisualMax() || !c.wallet().UseEnergy(energy)) return false;
    // Starts as true, so a callback that never comes fails the check below just as a refusal does.
    bool refused = true;
    c.api().RequestEnterGame(false, "", [&](bool serverFailure) { refused = serverFailure; });
    c.Answer();
    EXPECT_FALSE(refused) << c.backend->executed().back().outcome;
    // Some runs are given up right after entry, and the energy spent above is not given back here.
    if (c.Chance(10)) {
        c.api().RequestCancelGame();
        return true;
    }
    QuestData& quests = QuestData::instance();
    if (const QuestData::QuestInfo* quest = quests.FindQuestInfoByIndex(quests.currentQuestIndex))
        for (int times = c.Roll(0, 2 * quest->cnt); times > 0; --times)
            quests.OnQuestEvent(QuestData::Type2ClearType(quest->tp), c.AnyHero()->actorId);
    const bool chaos = player.currentChaosMode();
    const bool last = !c.tables().FindChapterTableData(player.selectedChapter + 1);
    // A clear is tried only outside chaos and where a next chapter exists for it to open.
    const bool clear = !chaos && !last && c.Chance(30);
    // Stages count from 0, so clearing a chapter with a maxStage of 20 reports 19. In chaos
    // maxChaosStage itself is the upper bound. The lower limit of 0 keeps the range valid when a
    // table holds 0 stages.
    const int stage =
        clear ? chapter->maxStage - 1 : c.Roll(0, std::max(chaos ? chapter->maxChaosStage : chapter->maxStage - 1, 0));
    const int gold = player.selectedChapter == 0 ? 0 : c.Roll(0, 30);
    const int seals = c.Roll(0, 4);
    std::vector<std::string> items;
    for (int i = c.Roll(0, 2); i > 0; --i) items.push_back(c.AnyEquipId(c.wallet().legendKey >= 20 ? 4 : 3));
    c.api().RequestEndGame(clear, chaos, player.selectedChapter, stage, gold, seals, items,
                           [=](bool won, const std::string& adChrId, const std::string& itmRet) {
                               // Uses the same stage, gold and seals that were sent, and only once
                               // the back end has accepted them, so both sides book the same run.
                               RunOutcome{won, stage, gold, seals, adChrId, itmRet}.Apply();
                           });
    return true;
}

bool LeaveChallenge(RandomClient& c) {
    if (!c.player().currentChallengeMode()) return false;
    c.api().RequestCancelChallenge({});
    return true;
}

bool ChangeChapter(RandomClient& c) {
    // Stays within the chapters that the player has already reached.
    c.api().RequestChangeChapter(c.Roll(0, c.player().highestPlayChapter), {});
    return true;
}

bool Chaos(RandomClient& c) {
    PlayerData& player = c.player();
    const ChapterTableData* chapter = c.tables().FindChapterTableData(player.selectedChapter);
    if (!chapter || !player.currentChaosMode()) return false;
    // Once the count is at its maximum, purifying is no longer on offer and the full chaos is
    // chosen instead.
    if (player.purifyCount >= c.Constant("PurifyMaxCount")) {
        c.api().RequestSelectFullChaos({});
        return true;
    }
    // The first purification of the day costs nothing; after that the chapter's price applies. The
    // same price goes into the request, since the client takes the gold off by itself.
    const int price = player.todayFreePurifyApplied ? chapter->purifyGold : 0;
    if (!c.PaysGold(price)) return false;
    c.api().RequestPurifyChaos(price, {});
    return true;
}

bool RefillEnergy(RandomClient& c) {
    const int price = c.Constant("RefillEnergyDiamond");
    if (!c.PaysDia(price) || c.wallet().energy >= c.wallet().energyMax) return false;
    c.api().RequestRefillEnergy(price, c.Constant("RequiredEnergyToPlay"), {});
    return true;
}

bool NodeWar(RandomClient& c) {
    PlayerData& player = c.player();
    if (!ContentsManager::IsOpen(ContentsManager::NodeWar)) return false;
    // After a clear the only move left is to buy another entry, and that works once, until
    // nodeWarAgainOpened is set.
    if (player.nodeWarCleared) {
        const int price = c.Constant("NodeWarAgainDiamond");
        if (player.nodeWarAgainOpened || !c.PaysDia(price)) return false;
        c.api().RequestOpenAgainNodeWar(price, {});
        return true;
    }
    bool refused = true;
    c.api().RequestEnterNodeWar([&](bool serverFailure) { refused = serverFailure; });
    c.Answer();
    if (refused && c.IsMidnight()) return true;  // the back end's day is not over yet
    EXPECT_FALSE(refused);
    // Plays the level after the current one, up to the highest: with a maximum of 10, level 7
    // leads to 8 and level 10 stays at 10.
    const int level = std::min(player.nodeWarCurrentLevel + 1, c.Constant("MaxNodeWarLevel"));
    const NodeWarTableData& row = *c.tables().FindNodeWarTableData(level);
    c.api().RequestEndNodeWar(true, level, {c.AnyEquipId(3)}, [&row](bool, const std::string& itmRet) {
        PlayerData& p = PlayerData::instance();
        CurrencyData& wallet = CurrencyData::instance();
        // The first reward is paid only for a level above the best one so far. Raising that mark
        // here keeps a later clear of the same level from paying it again.
        if (p.nodeWarClearLevel < row.level) {
            p.nodeWarClearLevel = row.level;
            wallet.dia += row.firstRewardDiamond;
            wallet.gold += p.GoldOfToday(row.firstRewardGold);
        }
        p.nodeWarCurrentLevel = row.level;
        // Read before the count goes down, so the last boost still triples the gold: with 1 left,
        // 100 becomes 300 and the next clear pays 100.
        const bool boosted = p.nodeWarBoostRemainCount > 0;
        if (boosted) --p.nodeWarBoostRemainCount;
        wallet.gold += p.GoldOfToday(row.repeatRewardGold) * (boosted ? 3 : 1);
        TimeSpaceData::instance().OnRecvGrantEquip(itmRet);
    });
    return true;
}

bool NodeWarBoost(RandomClient& c) {
    const int price = c.Constant("RefillBoostDiamond");
    if (!ContentsManager::IsOpen(ContentsManager::NodeWar) || !c.PaysDia(price)) return false;
    c.api().RequestPurchaseNodeWarBoost(price, {});
    return true;
}

}  // namespace

// Run has two entries, so an even pick takes it twice as often as any other play.
std::vector<RandomClient::Play> RunPlays() {
    return {{"run", Run},         {"run again", Run},         {"leave a challenge", LeaveChallenge},
            {"chaos", Chaos},     {"chapter", ChangeChapter}, {"energy", RefillEnergy},
            {"NodeWar", NodeWar}, {"boost", NodeWarBoost}};
}
