/*
 * Plays the part of the player between two runs, so that a test can let an account grow by itself.
 * Do() walks through the steps in a fixed order: income first, then growth, then tools and the
 * errand. What is claimed or bought goes through Send, which lets the scene run until the answer
 * has come, so the next step decides on the purse as it is then. The steps share that purse, and
 * SavedForLeader and KeptFrom hold back the leader's next level from lesser purchases.
 */
#include "game/run/upkeep_testing.h"

#include "data/drops.h"
#include "data/number_text.h"
#include "data/utc_time.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "game/account/contents_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/mail_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/account/research_condition.h"
#include "game/account/time_space_data.h"
#include "game/account/unseen_heroes.h"
#include "game/basics/table_data_manager.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/equip/equip_order.h"
#include "game/equip/equip_pick.h"
#include "game/equip/equip_rolls.h"
#include "game/hero/growth_step.h"
#include "game/hero/power_level_cost.h"
#include "game/lobby/equip_box_reward.h"
#include "game/lobby/events/cumulative_event_data.h"
#include "game/lobby/purse_choice.h"
#include "game/lobby/reward_view.h"
#include "game/shop/daily_shop/daily_shop_list_item.h"

namespace {

constexpr int kGoldToSpare = 300;  // in the first chapters

PlayFabApiManager& Api() {
    return PlayFabApiManager::instance();
}

int Constant(const char* id) {
    return TableDataManager::instance().GetGlobalConstantInt(id);
}

/// Gold that waits for the next level of whoever walks, once his practice is complete.
int SavedForLeader() {
    // Without enough practice points, or when the next step is not a level, nothing is saved, and
    // the gold is free for practice and for others.
    const PowerLevelCost next = PowerLevelCost::Of(PlayerData::instance().mainCharacterId);
    return next.step == PowerLevelCost::Level && next.HasEnoughPp() ? next.price : 0;
}

/// What costs little may be bought even then.
int KeptFrom(int price, int share = 3) {
    // With 900 saved and a share of 3, a price of 300 keeps nothing back, while one of 301 keeps
    // the full 900, so that the buyer needs 1201. A larger share is stricter.
    return share * price <= SavedForLeader() ? 0 : SavedForLeader();
}

}  // namespace

int Upkeep::Do() {
    // An account that has not reached a chapter yet does none of this.
    if (PlayerData::instance().highestPlayChapter == 0) return 0;
    TakeMails();
    TakeGiftOfTheDay();
    OpenBoxes();
    // Mastery goes before the offers only where it is the nearest step. Otherwise it waits for the
    // second call below, after the levels.
    if (GrowthStep::NearestOf(PlayerData::instance().mainCharacterId).IsOfMastery()) BuyMastery();
    int levels = TakeOffers();
    BuyPractice();
    // Before the levels, so that these go to whoever leads from now on. BuyLevels is given the id
    // as it is after the change.
    if (mayChangeLeader) ChooseLeader();
    levels += BuyLevels(PlayerData::instance().mainCharacterId);
    BuyMastery();
    GrowBeyondLevels();
    ReadAlmanac();
    WearTools();
    SharpenTools();
    SellTools();
    TakeErrand();
    return levels;
}

bool Upkeep::Send(const Sender& request) {
    bool isBooked = false;
    // The request gets a callback that ends the wait. True means that it was called within the
    // limit of 5, false that time ran out, and callers then stop or leave their own counts alone.
    request([&] { isBooked = true; });
    return _scene.RunUntil([&] { return isBooked; }, 5);
}

void Upkeep::TakeMails() {
    MailData::instance().RefreshMailListImmediate();
    _scene.Run(1);
    // A copy, so that the loop does not depend on the list staying as it is while Send runs the
    // scene.
    const std::vector<MyMailData> mails = MailData::instance().listMyMailData;
    for (const MyMailData& mail : mails) {
        const MailCreateInfo* info = MailData::instance().FindCreateMailInfo(mail.id);
        std::int64_t received = 0;
        // Leaves out what has been taken, what has no entry to tell its content, what is not of
        // type "cu", and what has a date that cannot be parsed, since the request needs the day of
        // it.
        if (mail.got || !info || info->tp != "cu" || !ParseUtc(mail.rcvDat, received)) continue;
        CurrencyReward gift;
        gift.Add(info->vl, info->cn);
        Send([&](auto booked) {
            Api().RequestReceiveMailPresent(mail.id, UtcDateOf(received).day, info->tp, gift, "",
                                            [=](auto&&...) { booked(); });
        });
    }
}

void Upkeep::TakeGiftOfTheDay() {
    const DailyFreeItemInfo* item = DailyShopData::instance().GetTodayFreeItemData();
    if (item && !DailyShopData::instance().dailyFreeItemReceived) {
        CurrencyReward gift;
        gift.Add(item->cd, item->cn);
        Send([&](auto booked) { Api().RequestGetFreeItem(gift, [=](bool) { booked(); }); });
    }
    CumulativeEventData& events = CumulativeEventData::instance();
    for (const auto event :
         {CumulativeEventData::NewAccount, CumulativeEventData::DailyBox, CumulativeEventData::OpenChaos}) {
        if (!events.IsReceivableEvent(event)) continue;
        // The count tells how many have been taken, so the next one is asked for: after 2 it is
        // the third. Past the last there is no reward, and the event is skipped.
        const auto* reward = events.FindRewardInfo(event, events.GetProgress(event).count + 1);
        if (!reward) continue;
        CurrencyReward gift;
        std::vector<std::string> tools;
        if (reward->tp1 == "cu") gift.Add(reward->vl1, reward->cn1);
        if (reward->tp2 == "cu") gift.Add(reward->vl2, reward->cn2);
        if (reward->tp1 == "fe") tools = {reward->vl1};
        // "fe" names its one tool outright, while "be" has to be rolled. In both cases tools owns
        // its ids, so clearing the lobby drops below does not touch them.
        if (reward->tp1 == "be") tools = EquipBoxReward::Roll(reward->vl1, reward->cn1).listEquipId;
        DropManager::instance().ClearLobbyDropInfo();
        Send([&](auto booked) {
            Api().RequestReceiveEventReward(
                CumulativeEventData::EventType2Id(event), reward->tp1, gift, tools,
                [=, &events](const std::string& date) { return events.OnRecvGetEventReward(event, date); },
                [=](bool, const std::string& itmRet) {
                    // Tools enter the Loft from the answer and not from the roll above. An empty
                    // text means that there are none to add.
                    if (!itmRet.empty()) TimeSpaceData::instance().OnRecvGrantEquip(itmRet, 0);
                    booked();
                });
        });
    }
}

/// What is in boxes is rolled on the device, and booked once the back end agrees.
void Upkeep::OpenBoxes() {
    const TableDataManager& tables = TableDataManager::instance();
    const PlayerData& player = PlayerData::instance();
    // A reference and not a copy, so that each request below sends what the draws hold after the
    // latest roll.
    const LobbyDropInfo& rolled = DropManager::instance().lobbyDraws.info;
    // The roll stands last in the condition, so nothing is drawn unless the box is still closed
    // and the seals suffice.
    if (!player.sharedDailyBoxOpened && player.sealCount >= tables.GetGlobalConstantInt("SealMaxCount") &&
        DropProcessor::DropReward(PlayerData::instance().IsChestBig() ? DropIds::kBigDailyBox : DropIds::kDailyBox))
        Send([&](auto booked) { Api().RequestOpenDailyBox(rolled, [=](bool) { booked(); }); });
    const int price = tables.FindShopBoxTableData("CharacterBox")->requiredDiamond;
    // Pearls that the leader needs soon stay in the purse. At a price of 300 with 200 kept, a box
    // is opened from 500 on.
    const int kept = PowerLevelCost::Of(player.mainCharacterId).PearlsSoon();
    // Each round rolls first and pays after. The loop ends when the booked prices have brought the
    // pearls below the limit, when a roll fails, or when no answer comes.
    while (CurrencyData::instance().dia >= price + kept && DropProcessor::DropReward(DropIds::kCharacterBox))
        if (!Send([&](auto booked) { Api().RequestCharacterBox(rolled, price, [=](bool) { booked(); }); })) break;
    for (const std::string& actorId : UnseenHeroes::List()) UnseenHeroes::Remove(actorId);  // he has looked at them
}

/// For whoever walks, and for the others with gold that he has no use for now.
void Upkeep::BuyPractice() {
    for (int slot = 0; slot <= 2; ++slot) {
        const DailyShopSlotInfo* offer = DailyShopData::instance().GetTodayShopData(slot);
        if (!offer || !offer->IsPowerPoint() || DailyShopData::instance().IsPurchasedTodayShopData(slot)) continue;
        // An "fp" offer names its hero itself. For the others the shop is asked whom this slot has
        // drawn.
        const std::string actorId =
            offer->tp == "fp" ? offer->vl : DailyShopData::instance().GetUnfixedResult(offer->sl);
        // Read anew for each slot: points just bought may complete the leader's practice, and from
        // then on the price of his level has to be kept. It is kept in full here, however cheap
        // the offer.
        const int kept = SavedForLeader();
        if (PlayerData::instance().ContainsActor(actorId) && CurrencyData::instance().gold >= offer->pr + kept)
            BuyPractice(*offer, actorId);
    }
}

void Upkeep::BuyPractice(const DailyShopSlotInfo& offer, const std::string& actorId) {
    // Taken before the request, because offer is a reference into the shop's data and the scene
    // runs on inside Send.
    const int points = offer.cn;
    if (!Send([&](auto booked) {
            Api().RequestPurchaseDailyShopItem(offer.sl, offer.tp, "", actorId, 0, offer.pr,
                                               [=](auto&&...) { booked(); });
        }))
        return;
    // Points and count rise only after the booking, so a request without an answer changes
    // neither.
    PlayerData::instance().GetCharacterData(actorId)->pp += points;
    PlayerData::instance().ppBuyCount += points;
}

/// Of whoever walks. It comes before his level where the Landing names it first.
void Upkeep::BuyMastery() {
    // Asked once, before the slots: if mastery is the next step, the saved gold may be spent on
    // it. Otherwise KeptFrom guards the level.
    const bool isNext = GrowthStep::NearestOf(PlayerData::instance().mainCharacterId).IsOfMastery();
    for (int slot = 0; slot <= DailyShopData::ShopSlotMax; ++slot) {
        const DailyShopSlotInfo* offer = DailyShopData::instance().GetTodayShopData(slot);
        if (!offer || !offer->IsTranscendPoint() || offer->vl != PlayerData::instance().mainCharacterId ||
            !DailyShopListItem::CheckVisible(*offer) || DailyShopData::instance().IsPurchasedTodayShopData(slot) ||
            CurrencyData::instance().gold < offer->pr + (isNext ? 0 : KeptFrom(offer->pr)))
            continue;
        if (Send([&](auto booked) {
                Api().RequestPurchaseDailyShopItem(offer->sl, offer->tp, "", offer->vl, 0, offer->pr,
                                                   [=](auto&&...) { booked(); });
            }))
            ++PlayerData::instance().GetCharacterData(offer->vl)->transcendPoint;
    }
}

/// For whoever walks, one after the other, as long as he can pay.
int Upkeep::TakeOffers() {
    const CharacterDataPtr leader = PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    // Offers differ in what they bring, so levels are not counted one by one but read off the
    // leader at the end.
    const int before = leader->powerLevel;
    for (bool hasNewTool = false;;) {
        std::vector<GrowthOffer> offers = GrowthOffer::FindAll();
        // Offers are found afresh in each round. Those of kind Other are never taken, and after
        // the first tool no second one is in the same call.
        std::erase_if(offers, [=](const GrowthOffer& offer) {
            return offer.kind == GrowthOffer::Other || (hasNewTool && offer.kind == GrowthOffer::Tool);
        });
        const std::optional<GrowthOffer> next = PurseChoice::instance().Choose(offers);
        if (!next) break;
        hasNewTool |= next->kind == GrowthOffer::Tool;
        // Without an answer the same offer could be chosen again and again, so the loop stops
        // here.
        if (!Send([&](auto booked) { next->Take(booked); })) break;
        balanced += next->practice;
    }
    return leader->powerLevel - before;
}

int Upkeep::BuyLevels(const std::string& actorId) {
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(actorId);
    const bool isLeader = actorId == PlayerData::instance().mainCharacterId;
    for (int levels = 0;; ++levels) {
        // The cost is asked for again after each level, since price, step and needed practice
        // change with it.
        const PowerLevelCost next = PowerLevelCost::Of(actorId);
        // Send comes last, so it is tried only when step, practice and gold are right. A level
        // that fails is not counted. For others the share is 10: with 600 saved, a level for 60
        // may use that gold, one for 61 may not.
        if (next.step != PowerLevelCost::Level || !next.HasEnoughPp() ||
            CurrencyData::instance().gold < next.price + (isLeader ? 0 : KeptFrom(next.price, 10)) ||
            !Send([&](auto booked) { Api().RequestCharacterPowerLevelUp(hero, next.price, booked); }))
            return levels;
    }
}

/// Before a level that costs more: a page gives as much.
void Upkeep::ReadAlmanac() {
    if (!ContentsManager::IsKnown(ContentsManager::Research)) return;
    for (;;) {
        // The next page follows from researchLevel, so the loop moves on only as the booking
        // raises that.
        const int page = PlayerData::instance().researchLevel + 1;
        const ResearchTableData* next = TableDataManager::instance().FindResearchTableData(page);
        // With a share of 1, a page may use the saved gold as long as it costs no more than the
        // level. With 500 saved, a page for 500 needs just that, one for 501 needs 1001. The row
        // is read only after CheckResearch has let the page pass.
        if (!CheckResearch(page, false) ||
            CurrencyData::instance().gold < next->requiredGold + KeptFrom(next->requiredGold, 1) ||
            !Send([&](auto booked) {
                Api().RequestResearchLevelUp(next->level, next->requiredGold, next->rewardDiamond, booked);
            }))
            return;
    }
}

void Upkeep::WearTools() {
    if (!ContentsManager::IsOpen(ContentsManager::TimeSpace)) return;
    const TimeSpaceData& loft = TimeSpaceData::instance();
    // An empty hook counts as 0, so that whatever has a value above that beats it.
    const auto value = [](const EquipDataPtr& item) { return item ? item->mainStatusValue : 0; };
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot) {
        // Starts from what is worn, and only a higher value replaces it. Equals change nothing and
        // cost no request.
        EquipDataPtr best = loft.GetEquippedDataByType(slot);
        for (const EquipDataPtr& item : loft.GetEquipListByType(slot))
            if (value(item) > value(best)) best = item;
        if (best && !loft.IsEquipped(*best)) Send([&](auto booked) { Api().RequestEquip(best, booked); });
    }
}

/// With what hangs on no hook, as long as it costs little.
void Upkeep::SharpenTools() {
    if (!ContentsManager::IsOpen(ContentsManager::TimeSpace)) return;
    const TimeSpaceData& loft = TimeSpaceData::instance();
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot) {
        const EquipDataPtr worn = loft.GetEquippedDataByType(slot);
        if (!worn) continue;
        const int grade = worn->cachedEquipTableData()->innerGrade;
        for (int other = 0; other < TimeSpaceData::Amount; ++other) {
            // Gathered before anything is used up, because the requests below consume tools from
            // the list that is walked here. Worn and locked ones are spared, and so are those of a
            // higher grade than the worn one.
            std::vector<EquipDataPtr> spare;
            for (const EquipDataPtr& item : loft.GetEquipListByType(other))
                if (!loft.IsEquipped(*item) && !item->isLock && item->cachedEquipTableData()->innerGrade <= grade)
                    spare.push_back(item);
            for (const EquipDataPtr& item : spare) {
                // A double of the worn tool goes into its main value and never into sharpening,
                // even when the roll is too dear or brings nothing.
                if (item->equipId == worn->equipId && ContentsManager::IsOpen(ContentsManager::EquipOption)) {
                    const EquipRoll roll = RollAmplifyMain(*worn, 1);
                    // At most a quarter of the gold: with 1000 in the purse a price of 250 passes,
                    // 251 does not.
                    if (roll.used > 0 && 4 * roll.price <= CurrencyData::instance().gold)
                        Send([&](auto booked) {
                            Api().RequestAmplifyMain(worn, NumberText(roll.value), {item}, roll.price, booked);
                        });
                    continue;
                }
                if (worn->enhanceLevel >= loft.maxEnhanceLevel()) break;
                if (!worn->cachedEquipTableData()->Takes(*item->cachedEquipTableData())) continue;
                const EquipRoll roll = RollEnhance(*worn, {item});
                // The first sharpening above a quarter of the gold ends the whole round, for the
                // remaining hooks too. A dear amplifying above is merely passed over.
                if (4 * roll.price > CurrencyData::instance().gold) return;
                Send([&](auto booked) { Api().RequestEnhance(worn, roll.level, {item}, roll.price, booked); });
                // Counts attempts, whether they were booked or not.
                ++triedToSharpen;
            }
        }
    }
}

/// Before the Loft is full and nobody may walk.
void Upkeep::SellTools() {
    // From three quarters on: if the Loft showed 200, selling would begin at 150.
    if (TimeSpaceData::instance().inventoryItemCount() < 3 * TimeSpaceData::InventoryVisualMax / 4) return;
    const std::vector<EquipDataPtr> spare = ListSpareEquip();
    for (auto from = spare.begin(); from != spare.end();) {
        // Sells in portions of at most MAX_SELECT_COUNT. If that were 30, then 70 spare tools
        // would go as 30, 30 and 10.
        const auto to = from + std::min<std::ptrdiff_t>(spare.end() - from, EquipPick::MAX_SELECT_COUNT);
        const std::vector<EquipDataPtr> sold(from, to);
        int gold = 0;
        for (const EquipDataPtr& item : sold) gold += PricesOf(*item).sellGold;
        Send([&](auto booked) { Api().RequestSellEquip(sold, gold, booked); });
        from = to;
    }
}

/// One after the other, the nearer of two.
void Upkeep::TakeErrand() {
    QuestData& quests = QuestData::instance();
    if (!ContentsManager::IsOpen(ContentsManager::Chaos) || !quests.CheckValidQuestList()) return;
    // A finished errand is handed in first, because the next can be chosen only once the step is
    // back at Select.
    if (quests.IsCompleteQuest()) {
        const int gold = quests.FindQuestInfoByIndex(quests.currentQuestIndex)->rwd;
        if (Send([&](auto booked) { Api().RequestCompleteQuest(false, 0, gold, booked); })) ++errands;
    }
    if (quests.currentQuestStep != QuestData::Select || quests.todayQuestRewardedCount >= QuestData::DailyMaxCount)
        return;
    // Errands come in pairs, one pair for each reward of the day. After one reward the choice is
    // between 2 and 3.
    const int first = 2 * quests.todayQuestRewardedCount;
    // The reward serves as the measure of length, times 4 if there is a condition or the type is
    // "3". So 100 without a condition is nearer than 40 with one, which counts 160. A missing
    // errand gets 1048576 and loses to the other, and a tie goes to the first.
    const auto effort = [&](int index) {
        const QuestData::QuestInfo* quest = quests.FindQuestInfoByIndex(index);
        return quest ? quest->rwd * (quest->cdtn == QuestData::None && quest->tp != "3" ? 1 : 4) : 1 << 20;
    };
    const int index = effort(first) <= effort(first + 1) ? first : first + 1;
    Send([&](auto booked) { Api().RequestSelectQuest(index, booked); });
}

/// Limit breaks of whoever walks, and of others when gold lies about; what doubles bring; practice on the post once a
/// day; wings.
void Upkeep::GrowBeyondLevels() {
    const PlayerData& player = PlayerData::instance();
    const CurrencyData& wallet = CurrencyData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    for (const CharacterDataPtr& hero : player.listCharacterData) {
        const PowerLevelCost step = PowerLevelCost::Of(hero->actorId);
        // Gold is only the sign of plenty that lets others have their break. The break itself is
        // paid with dia, as the next check shows.
        const bool isWorthIt = hero == leader || wallet.gold > player.GoldOfToday(kGoldToSpare);
        if (isWorthIt && step.step == PowerLevelCost::LimitBreak && wallet.dia >= step.price)
            Send([&](auto booked) { Api().RequestCharacterLimitBreak(hero, step.price, booked); });
    }
    for (const CharacterDataPtr& hero : player.listCharacterData) {
        if (hero->IsTranscendAlarmState()) {
            const int price = hero->transcendPrice();
            if (wallet.gold >= price + KeptFrom(price))
                Send([&](auto booked) { Api().RequestCharacterTranscend(hero, price, booked); });
        }
        // Whatever points are left go into the first of the four stats.
        if (const int points = hero->remainStatPoint(); points > 0)
            Send([&](auto booked) { Api().RequestApplyCharacterStats(hero, points, 0, 0, 0, booked); });
    }
    const int lesson = player.GoldOfToday(Constant("TrainingGold"));
    if (leader->transcendLevel >= 2 && !player.dailyTrainingGoldCompleted && wallet.gold >= lesson) {
        const ActorTableData& row = *TableDataManager::instance().FindActorTableData(leader->actorId);
        // Cut so that training never passes 10000: at 9950 a roll of 80 brings only 50.
        const int gain =
            std::min(Random::global().Between(row.trainingMin, row.trainingMax), 10000 - leader->trainingValue);
        Send([&](auto booked) { Api().RequestCharacterTraining(leader, gain, lesson, 0, booked); });
    }
    if (leader->transcendLevel >= 3 && !leader->HasWing() && wallet.dia >= Constant("WingsChange"))
        Send([&](auto booked) { Api().RequestChangeWing(leader, 0, 1, 1, 1, 1, 1, Constant("WingsChange"), booked); });
}

void Upkeep::ChooseLeader() {
    if (!ContentsManager::IsOpen(ContentsManager::Chapter)) return;
    const PlayerData& player = PlayerData::instance();
    CharacterDataPtr best = player.GetCharacterData(player.mainCharacterId);
    // Compares the highest level within reach, not the present one. Only a higher one wins, so on
    // a tie the leader stays and no scene has to be loaded.
    for (const CharacterDataPtr& other : player.listCharacterData)
        if (LevelsInReach::Of(*other).last > LevelsInReach::Of(*best).last) best = other;
    if (best->actorId == player.mainCharacterId) return;
    if (!Send([&](auto booked) { Api().RequestSelectMainCharacter(best->actorId, booked); })) return;
    // The scene is loaded again for the new leader and has to stand before Do() goes on to buy his
    // levels.
    Scene::Load();
    _scene.RunUntilBuilt();
}
