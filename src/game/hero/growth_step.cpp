/*
 * Finds what a hero can buy next and decides whether that is worth calling the player for.
 * NextMastery and NextLevel each turn a hero's state into a step with its full price in gold, or
 * into an empty step. NearestOf picks between them after a possible Break, while Calls and IsSpare
 * weigh a price against what the leader is saving for. Nothing is bought or changed here.
 */
#include "game/hero/growth_step.h"

#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/hero/power_level_cost.h"
#include "game/hero/practice_offer.h"

namespace {

/// What it takes, if he can have it today. A single step towards it gives nothing by itself.
GrowthStep NextMastery(const CharacterData& hero) {
    if (hero.transcendLevel >= CharacterData::TranscendLevelMax) return {};
    if (hero.IsTranscendAlarmState()) return {GrowthStep::Mastery, hero.transcendPrice()};
    const bool isLastMeeting = hero.transcendPoint + 1 >= CharacterData::GetTranscendPoint(hero.transcendLevel + 1);
    // Without a function in priceOfMeeting, or when it returns 0, there is no offer. A hero with 3
    // of 5 points gets none either, because one meeting would bring him only to 4.
    const int meeting = isLastMeeting && GrowthStep::priceOfMeeting ? GrowthStep::priceOfMeeting(hero.actorId) : 0;
    return meeting > 0 ? GrowthStep{GrowthStep::Meeting, meeting + hero.transcendPrice()} : GrowthStep();
}

// The price includes missing practice where that can be bought with it, so that it can be compared
// fairly with a Mastery.
GrowthStep NextLevel(const PowerLevelCost& cost, const std::string& actorId) {
    if (cost.step != PowerLevelCost::Level) return {};
    if (cost.HasEnoughPp()) return {GrowthStep::Level, cost.price};
    const PracticeOffer practice = PracticeOffer::Of(actorId);
    if (practice.isOnScales) return {GrowthStep::Level, cost.price + practice.price};  // both at once
    return practice.CanPay() && !practice.TakesPearls() ? GrowthStep{GrowthStep::Practice, cost.price + practice.gold()}
                                                        : GrowthStep{};
}

/// What the leader saves for, even while something else than gold holds him up.
int GoldOfLeader() {
    const CharacterDataPtr leader = PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    if (!leader) return 0;
    // The gold comes from the table and not from PowerLevelCost, because at a limit break the
    // price there is in another currency.
    const PowerLevelTableData* next =
        PowerLevelCost::Of(leader->actorId).step == PowerLevelCost::Max
            ? nullptr
            : TableDataManager::instance().FindPowerLevelTableData(leader->powerLevel + 1);
    const int level = next ? GoldForLevel(*next) : 0, mastery = NextMastery(*leader).price;
    // 0 means that there is no such step, so it mustn't win as the smaller number. 5000 and 800
    // give 800, but 5000 and 0 give 5000.
    return level > 0 && mastery > 0 ? std::min(level, mastery) : std::max(level, mastery);
}

}  // namespace

bool GrowthStep::IsForSale() const {
    return kind != None && CurrencyData::instance().gold >= price;
}

GrowthStep GrowthStep::NearestOf(const std::string& actorId) {
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(actorId);
    if (!hero) return {};
    const PowerLevelCost cost = PowerLevelCost::Of(actorId);
    // Returned with price 0, so IsForSale never holds it back for gold. CanBreak has already
    // decided whether he can have it.
    if (cost.CanBreak()) return {GrowthStep::Break};
    const GrowthStep mastery = NextMastery(*hero);
    const GrowthStep level = NextLevel(cost, actorId);
    // At equal prices the level wins, as a Mastery has to be strictly cheaper.
    return mastery.kind != None && (level.kind == None || mastery.price < level.price) ? mastery : level;
}

GrowthStep GrowthStep::MasteryOf(const std::string& actorId) {
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(actorId);
    return hero ? NextMastery(*hero) : GrowthStep();
}

bool GrowthStep::IsSpare(const std::string& actorId, int price) {
    constexpr int kSmall = 10;        // so many of it make one step of the leader
    constexpr int kFirstChapter = 5;  // before it each return has enough to do for him alone
    const PlayerData& player = PlayerData::instance();
    if (actorId == player.mainCharacterId) return true;
    const int saved = GoldOfLeader();
    // If the leader saves for 1000, up to 100 counts as small from chapter 5 on, even when the
    // gold isn't there yet. Whoever asks has to check separately that it can be paid.
    const bool isSmall = player.highestPlayChapter >= kFirstChapter && price <= saved / kSmall;
    return isSmall || CurrencyData::instance().gold - price >= saved;
}

bool GrowthStep::Calls(const CharacterData& hero) {
    // Potential, Break and level count for the leader only. A Mastery counts for everyone,
    // provided that he can pay for it and the gold is to spare.
    const PowerLevelCost cost = PowerLevelCost::Of(hero.actorId);
    const bool isLeader = hero.actorId == PlayerData::instance().mainCharacterId;
    return (isLeader && (hero.IsPotentialAlarmState() || cost.CanBreak() || cost.IsLevelForSale())) ||
           (hero.CanPayTranscend() && IsSpare(hero.actorId, hero.transcendPrice()));
}
