/*
 * Does a player's chores between runs: takes mails and gifts, opens boxes, buys practice and
 * levels, reads the almanac and puts on the best items. Do fixes the order, so that income comes
 * before spending and the leader is served before the others. Requests go through Send, which runs
 * the scene until the booking is reported or five seconds are over, so the steps follow one
 * another and do not overlap by design.
 */
#include "game/stage/upkeep_testing.h"

#include "data/utc_time.h"
#include "engine/core/scene.h"
#include "game/lobby/cumulative_event_data.h"
#include "game/lobby/reward_view.h"
#include "game/rewards/drop_ids.h"
#include "game/rewards/drop_manager.h"
#include "game/rewards/drop_processor.h"
#include "game/screens/hero/power_level_cost.h"
#include "game/shell/contents_manager.h"
#include "game/shell/table_data_manager.h"
#include "game/state/mail_data.h"
#include "game/state/play_fab_api_manager.h"
#include "game/state/player_data.h"
#include "game/state/time_space_data.h"

namespace {

PlayFabApiManager& Api() {
    return PlayFabApiManager::instance();
}

/// The level to which somebody could be brought now.
int LevelWithinReach(const CharacterData& character) {
    // Gold is a local copy that pays for each level in turn, while power points are compared with
    // an accumulated total and are not used up. With 1000 gold and prices of 300, 400 and 500, two
    // levels are within reach: 700 is left, then 300, which does not pay for the third.
    int level = character.powerLevel, gold = CurrencyData::instance().gold;
    for (;; ++level) {
        const PowerLevelTableData* next = TableDataManager::instance().FindPowerLevelTableData(level + 1);
        if (!next || next->requiredAccumulatedPowerPoint > character.pp || next->requiredGold > gold ||
            next->requiredLimitBreak > character.limitBreakLevel)
            return level;
        gold -= next->requiredGold;
    }
}

}  // namespace

int Upkeep::Do() {
    // Before the first chapter has been played there are no chores, and nothing is sent.
    if (PlayerData::instance().highestPlayChapter == 0) return 0;
    TakeMails();
    TakeGiftOfTheDay();
    OpenBoxes();
    int levels = BuyLevels(PlayerData::instance().mainCharacterId, 0);
    BuyPractice();
    if (mayChangeLeader) ChooseLeader();
    // Asked again because practice may have brought points since the first round, and because the
    // leader may now be somebody else.
    levels += BuyLevels(PlayerData::instance().mainCharacterId, 0);
    // Read after the leader has bought what he could, so this is the price of his next step. The
    // others may only spend gold above it.
    const int kept = PowerLevelCost::Of(PlayerData::instance().mainCharacterId).price;
    for (const CharacterDataPtr& other : PlayerData::instance().listCharacterData)
        levels += BuyLevels(other->actorId, kept);  // the Almanac counts them all
    ReadAlmanac();
    WearTools();
    return levels;
}

// RunUntil tests the flag before the first frame, so a request that is booked at once takes no
// time. False means that no booking was reported within five seconds.
bool Upkeep::Send(const Sender& request) {
    bool isBooked = false;
    request([&] { isBooked = true; });
    return _scene.RunUntil([&] { return isBooked; }, 5);
}

void Upkeep::TakeMails() {
    MailData::instance().RefreshMailListImmediate();
    _scene.Run(1);
    // A copy, because frames run inside the loop and the live list may change under it.
    const std::vector<MyMailData> mails = MailData::instance().listMyMailData;
    for (const MyMailData& mail : mails) {
        const MailCreateInfo* info = MailData::instance().FindCreateMailInfo(mail.id);
        std::int64_t received = 0;
        // ParseUtc also fills `received`, whose day the request needs, so a mail without a
        // readable date is passed over like one that is already taken.
        if (mail.got || !info || info->tp != "cu" || !ParseUtc(mail.rcvDat, received)) continue;
        CurrencyReward gift;
        gift.Add(info->vl, info->cn);
        Send([&](auto booked) {
            Api().RequestReceiveMailPresent(mail.id, UtcDateOf(received).day, info->tp, gift.dia, gift.gold,
                                            gift.energy, gift.returnScroll, "", [=](auto&&...) { booked(); });
        });
    }
}

void Upkeep::TakeGiftOfTheDay() {
    const DailyFreeItemInfo* item = DailyShopData::instance().GetTodayFreeItemData();
    if (item && !DailyShopData::instance().dailyFreeItemReceived) {
        CurrencyReward gift;
        gift.Add(item->cd, item->cn);
        Send([&](auto booked) { Api().RequestGetFreeItem(gift.dia, gift.gold, gift.energy, [=](bool) { booked(); }); });
    }
    CumulativeEventData& events = CumulativeEventData::instance();
    for (const auto event : {CumulativeEventData::NewAccount, CumulativeEventData::DailyBox}) {
        if (!events.IsReceivableEvent(event)) continue;
        // Rewards are looked up by the number of the one to come: after 3 that were received,
        // number 4 is asked for.
        const auto* reward = events.FindRewardInfo(event, events.GetProgress(event).count + 1);
        if (!reward || reward->tp1 != "cu") continue;
        CurrencyReward gift;
        gift.Add(reward->vl1, reward->cn1);
        Send([&](auto booked) {
            Api().RequestReceiveEventReward(
                CumulativeEventData::EventType2Id(event), reward->tp1, gift.dia, gift.gold, gift.energy,
                gift.returnScroll, {},
                [&](const std::string& date) { return events.OnRecvGetEventReward(event, date); },
                [=](auto&&...) { booked(); });
        });
    }
}

/// What is in boxes is rolled on the device, and booked once the back end agrees.
void Upkeep::OpenBoxes() {
    const TableDataManager& tables = TableDataManager::instance();
    const PlayerData& player = PlayerData::instance();
    // A reference, so the requests below see what the latest DropReward has put there.
    const LobbyDropInfo& rolled = DropManager::instance().lobbyDraws.info;
    // The roll stands last in the condition: nothing is drawn while the box is opened already or
    // seals are short.
    if (!player.sharedDailyBoxOpened && player.sealCount >= tables.GetGlobalConstantInt("SealMaxCount") &&
        DropProcessor::DropReward(DropIds::kDailyBox))
        Send([&](auto booked) { Api().RequestOpenDailyBox(rolled, [=](bool) { booked(); }); });
    const int price = tables.FindShopBoxTableData("CharacterBox")->requiredDiamond;
    // The balance is read anew for each box. A box that is not booked ends the loop, which might
    // otherwise go round with the same diamonds.
    while (CurrencyData::instance().dia >= price && DropProcessor::DropReward(DropIds::kCharacterBox))
        if (!Send([&](auto booked) { Api().RequestCharacterBox(rolled, price, [=](bool) { booked(); }); })) return;
}

/// For whoever walks, and for the others with gold that he has no use for now.
void Upkeep::BuyPractice() {
    for (int slot = 0; slot <= 2; ++slot) {
        const DailyShopSlotInfo* offer = DailyShopData::instance().GetTodayShopData(slot);
        if (!offer || !offer->IsPowerPoint() || DailyShopData::instance().IsPurchasedTodayShopData(slot)) continue;
        const std::string& leader = PlayerData::instance().mainCharacterId;
        // An "fp" offer names its character itself; for other offers the slot's result has to be
        // looked up.
        const std::string actorId =
            offer->tp == "fp" ? offer->vl : DailyShopData::instance().GetUnfixedResult(offer->sl);
        const PowerLevelCost next = PowerLevelCost::Of(leader);
        // Gold for the leader's next level is held back unless the offer is for him and points are
        // what he lacks. With 1000 gold, an offer of 400 and a next level at 700, points for
        // others would need 1100 and are left; a blocked leader's own need only 400 and are
        // bought.
        const bool isBlocked = next.step == PowerLevelCost::Level && !next.HasEnoughPp();
        const int kept = actorId == leader && isBlocked ? 0 : next.price;
        if (PlayerData::instance().ContainsActor(actorId) && CurrencyData::instance().gold >= offer->pr + kept)
            BuyPractice(*offer, actorId);
    }
}

void Upkeep::BuyPractice(const DailyShopSlotInfo& offer, const std::string& actorId) {
    const int points = offer.cn;
    if (!Send([&](auto booked) {
            Api().RequestPurchaseDailyShopItem(offer.sl, offer.tp, "", actorId, 0, offer.pr,
                                               [=](auto&&...) { booked(); });
        }))
        return;
    // Added here only after the booking; without one, the method has returned and both counts stay
    // as they were.
    PlayerData::instance().GetCharacterData(actorId)->pp += points;
    PlayerData::instance().ppBuyCount += points;
}

// Each pass asks for the cost anew, since it changes with the level. With 1000 gold, 300 kept and
// a price of 600, one level is bought; then 400 is left, of which only 100 may be spent. Send
// comes last, so nothing is requested that cannot be paid.
int Upkeep::BuyLevels(const std::string& actorId, int keptGold) {
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(actorId);
    for (int levels = 0;; ++levels) {
        const PowerLevelCost next = PowerLevelCost::Of(actorId);
        if (next.step != PowerLevelCost::Level || !next.HasEnoughPp() ||
            CurrencyData::instance().gold - keptGold < next.price ||
            !Send([&](auto booked) { Api().RequestCharacterPowerLevelUp(hero, next.price, booked); }))
            return levels;
    }
}

void Upkeep::ReadAlmanac() {
    if (!ContentsManager::IsOpen(ContentsManager::Research)) return;
    const PlayerData& player = PlayerData::instance();
    // Summed once, since reading the almanac raises no character's level; the research level and
    // the gold are read again on each pass.
    int levels = 0;
    for (const CharacterDataPtr& hero : player.listCharacterData) levels += hero->powerLevel;
    for (;;) {
        const ResearchTableData* next = TableDataManager::instance().FindResearchTableData(player.researchLevel + 1);
        if (!next || levels < next->requiredAccumulatedPowerLevel ||
            CurrencyData::instance().gold < next->requiredGold || !Send([&](auto booked) {
                Api().RequestResearchLevelUp(next->level, next->requiredGold, next->rewardDiamond, booked);
            }))
            return;
    }
}

void Upkeep::WearTools() {
    if (!ContentsManager::IsOpen(ContentsManager::TimeSpace)) return;
    const TimeSpaceData& loft = TimeSpaceData::instance();
    // An empty slot counts as 0, so an item needs a value above 0 to fill it. On a tie the item
    // that is worn stays, and no request is sent.
    const auto value = [](const EquipDataPtr& item) { return item ? item->mainStatusValue : 0; };
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot) {
        EquipDataPtr best = loft.GetEquippedDataByType(slot);
        for (const EquipDataPtr& item : loft.GetEquipListByType(slot))
            if (value(item) > value(best)) best = item;
        if (best && !loft.IsEquipped(*best)) Send([&](auto booked) { Api().RequestEquip(best, booked); });
    }
}

void Upkeep::ChooseLeader() {
    if (!ContentsManager::IsOpen(ContentsManager::Chapter)) return;
    const PlayerData& player = PlayerData::instance();
    // Starts from the present leader, and only a strictly higher level replaces him, so a tie
    // changes nothing. Each candidate is measured as if all the gold were his.
    CharacterDataPtr best = player.GetCharacterData(player.mainCharacterId);
    for (const CharacterDataPtr& other : player.listCharacterData)
        if (LevelWithinReach(*other) > LevelWithinReach(*best)) best = other;
    if (best->actorId == player.mainCharacterId) return;
    if (!Send([&](auto booked) { Api().RequestSelectMainCharacter(best->actorId, booked); })) return;
    // Reached only once the choice is booked; the scene is then built anew, and the chores go on
    // when it stands.
    Scene::Load();
    _scene.RunUntilBuilt();
}
