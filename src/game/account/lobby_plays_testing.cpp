// Random play: what the lobby offers, day by day.

#include "data/drops.h"
#include "data/utc_time.h"
#include "game/account/contents_manager.h"
#include "game/account/random_client_testing.h"
#include "game/account/research_condition.h"
#include "game/account/server_time.h"

namespace {

// Needs the full number of seals, and works only until the day's box has been opened.
bool DailyBox(RandomClient& c) {
    if (c.player().sharedDailyBoxOpened || c.player().sealCount < c.Constant("SealMaxCount")) return false;
    c.api().RequestOpenDailyBox(c.RollBox(DropIds::kDailyBox), {});
    return true;
}

bool Gold(RandomClient& c) {
    // A copy of the table's rows. The pack refers to one of them, so the copy has to stay until
    // the request is made.
    const auto packs = c.tables().shopGoldTable.dataArray;
    const ShopGoldTableData& pack = packs[std::size_t(c.Roll(0, int(packs.size()) - 1))];
    if (!c.PaysDia(pack.requiredDiamond)) return false;
    // What the pack brings is worked out for this player and sent along with its price in
    // diamonds.
    c.api().RequestBuyGoldBox(pack.serverItemId, pack.requiredDiamond, c.player().GoldOfPack(pack.buyingGold), {});
    return true;
}

/// For real money. Now and then an old receipt comes again.
bool Money(RandomClient& c) {
    // The index is the number of the receipt. Entries are added and never removed, so a receipt
    // stands for the same product for as long as the program runs.
    static std::vector<std::string> s_sold;  // by receipt
    const TableDataManager& tables = c.tables();
    std::vector<std::string> products{tables.shopDailyDiamondTable.dataArray[0].serverItemId};
    for (const ShopDiamondTableData& pack : tables.shopDiamondTable.dataArray) products.push_back(pack.serverItemId);
    // A level package can be bought once, so it is left out after that; the diamond packs stay on
    // offer.
    for (const ShopLevelPackageTableData& package : tables.shopLevelPackageTable.dataArray)
        if (!c.player().IsPurchasedLevelPackage(package.level)) products.push_back(package.serverItemId);
    if (s_sold.empty() || c.Chance(70)) s_sold.push_back(c.Pick(products));
    // One of the last five receipts, not necessarily the new one: with 12 sold it is 7 to 11. With
    // fewer than five the lower end stays at 0.
    const int receipt = c.Roll(std::max(0, int(s_sold.size()) - 5), int(s_sold.size()) - 1);
    c.api().RequestCreditProduct(s_sold[std::size_t(receipt)], "receipt " + std::to_string(receipt), {});
    return true;
}

bool DailyPackage(RandomClient& c) {
    if (c.wallet().dailyDiaRemainCount < 1 || c.player().sharedDailyPackageOpened) return false;
    c.api().RequestReceiveDailyPackage(c.tables().shopDailyDiamondTable.dataArray[0].GemsDailyGems, {});
    return true;
}

bool Research(RandomClient& c) {
    const ResearchTableData* row = c.tables().FindResearchTableData(c.player().researchLevel + 1);
    if (!ContentsManager::IsOpen(ContentsManager::Research)) return false;
    // The row is missing after the last level, so it has to be checked before its condition is
    // looked at.
    if (!row || !ResearchCondition::Of(*row).IsMet() || !c.PaysGold(row->requiredGold)) return false;
    c.api().RequestResearchLevelUp(row->level, row->requiredGold, row->rewardDiamond, {});
    return true;
}

/// Picks a quest, or takes its gold. Runs do it.
bool Quest(RandomClient& c) {
    QuestData& quests = QuestData::instance();
    // Without a valid list there is nothing to pick from yet, so this play only prepares it. It
    // counts as a play once the player has got somewhere in the chapters.
    if (!quests.CheckValidQuestList()) {
        quests.LateInitialize();
        return c.player().highestPlayChapter > 0;
    }
    if (quests.todayQuestRewardedCount >= QuestData::DailyMaxCount) return false;
    if (quests.currentQuestStep == QuestData::Select) {
        // Two quests are on offer at each turn: after none rewarded 0 or 1, after two rewarded 4
        // or 5.
        c.api().RequestSelectQuest(2 * quests.todayQuestRewardedCount + c.Roll(0, 1), {});
        return true;
    }
    // There is a current quest only once the step of choosing is over.
    const QuestData::QuestInfo& quest = *quests.FindQuestInfoByIndex(quests.currentQuestIndex);
    if (!quests.IsCompleteQuest()) return false;
    const int price = c.Constant("SubQuestGoldDoubleDiamond");
    // Doubling costs diamonds and is tried about half the time that they suffice. A reward of 300
    // then goes out as 600.
    const bool twice = c.PaysDia(price) && c.Chance(50);
    c.api().RequestCompleteQuest(twice, price, quest.rwd * (twice ? 2 : 1), {});
    return true;
}

// Takes the first present that can still be had and leaves the others for later plays.
bool Mail(RandomClient& c) {
    MailData& mails = MailData::instance();
    for (const MyMailData& mail : mails.listMyMailData) {
        const MailCreateInfo* info = mails.FindCreateMailInfo(mail.id);
        std::int64_t received = 0;
        // Passes over what has been received, has no description, is not of the kind "cu" or has a
        // date that cannot be read. The description must be checked for null before its kind.
        if (mail.got == 1 || !info || info->tp != "cu" || !ParseUtc(mail.rcvDat, received)) continue;
        if (ServerTime::UtcNow() > received + info->ti * kDay) continue;  // no longer shown
        CurrencyReward gift;
        gift.Add(info->vl, info->cn);
        c.api().RequestReceiveMailPresent(mail.id, UtcDateOf(received).day, info->tp, gift, "", {});
        return true;
    }
    // Nothing was left to take, so the list is fetched anew. That counts as a play, and the wait
    // gives the reply some time.
    mails.RefreshMailListImmediate();
    c.Wait(0.6f);
    return true;
}

bool Terms(RandomClient& c) {
    // Happens once for an account.
    if (c.player().termsConfirmed) return false;
    c.api().RequestConfirmTerms({});
    return true;
}

bool Letter(RandomClient& c) {
    // The quotation marks are there on purpose: they have to be escaped on their way through JSON.
    c.api().ReqeustWriteInquiry("Does the \"fog\" ever end?", {});
    return true;
}

}  // namespace

std::vector<RandomClient::Play> LobbyPlays() {
    return {{"daily box", DailyBox}, {"gold", Gold},   {"money", Money}, {"daily package", DailyPackage},
            {"research", Research},  {"quest", Quest}, {"mail", Mail},   {"terms", Terms},
            {"letter", Letter}};
}
