/*
 * Finds what money can do for the leading hero right now, names and pictures it, and carries it
 * out. FindAll() asks a finder for each kind, joins level and page where the gold is enough for
 * both, drops a second tool that is no real choice, and lists the rest in a fixed order. A finder
 * that has nothing returns a default offer, with price and number 0. Purse, shelves and hero are
 * read at the moment of the call, so an offer is good only while they stay as they are. Take()
 * passes the purchase on as requests and reports through its callback.
 */
#include "game/lobby/growth_offer.h"

#include <algorithm>

#include "game/account/account_news.h"
#include "game/account/contents_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/research_condition.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/sure_hero.h"
#include "game/equip/leader_score.h"
#include "game/equip/tool_choice.h"
#include "game/hero/growth_step.h"
#include "game/hero/page_gain.h"
#include "game/hero/power_level_cost.h"
#include "game/hero/practice_offer.h"
#include "game/lobby/introductions.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"
#include "game/shop/boxes/character_box_confirm_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/daily_shop/daily_shop_list_item.h"

namespace {

CharacterDataPtr Leader() {
    return PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
}

// An empty shelf and goods of another type both give null, so callers can walk over all shelves
// without asking first.
const EquipTableData* ToolOn(int shelf) {
    const DailyShopSlotInfo* offer = DailyShopData::instance().GetTodayShopData(shelf);
    return offer && offer->tp == "fe" ? TableDataManager::instance().FindEquipTableData(offer->vl) : nullptr;
}

/// Several at once begin where he is.
std::string TellLevels(const CharacterData& hero, int last) {
    const std::string name = CharacterData::GetLowNameByActorId(hero.actorId);
    // At level 5, an offer up to 8 is told as 5 to 8, and one up to 6 just as 6.
    return last > hero.powerLevel + 1 ? GetString("HeroUI_SeveralLevels", name, hero.powerLevel, last)
                                      : GetString("HeroUI_OtherGoal", name, last);
}

/// What the next level brings whoever leads for its gold: all else is measured by it.
class NextLevel {
public:
    explicit NextLevel(const CharacterData& leader) {
        const HeroScore now = HeroScore::Of(leader);
        CharacterData grown = leader;
        const auto* next = TableDataManager::instance().FindPowerLevelTableData(++grown.powerLevel);
        // Without a row for the next level both numbers stay 0, and the comparison below then
        // holds for whatever costs something.
        if (next) _price = float(GoldForLevel(*next)), _gain = float((HeroScore::Of(grown) - now).HitsHarder());
    }

    /// So much attack costs at most so many times as much by it.
    bool IsMatchedBy(int gain, int price, float times) const {
        // Multiplied crosswise, so that no price of 0 is ever divided by. If a level brings 20 for
        // 100 gold and times is 2, a tool for 100 gold with a gain of 12 passes (2400 against
        // 2000), and one with 9 doesn't (1800).
        return times * float(gain) * _price >= _gain * float(price);
    }

private:
    float _price = 0, _gain = 0;  // after the last one all is welcome
};

/// A full chest holds practice for levels, and beside those the page is worth less: it waits for them.
GrowthOffer FindPage() {
    const int page = PlayerData::instance().researchLevel + 1;
    if (TreasureChestIndicatorCanvas::IsDailyBoxType() || !ContentsManager::IsKnown(ContentsManager::Research) ||
        !CheckResearch(page, true) || PageGain::Of(page).ForLeader().hp < PageGain::kFelt)
        return {};
    return {GrowthOffer::Page, TableDataManager::instance().FindResearchTableData(page)->requiredGold, page};
}

/// Whoever can have both has them with one touch.
void TakeAlong(GrowthOffer& level, GrowthOffer& page) {
    // With a level at 100 and a page at 80, a purse of 180 joins them into one offer for 180; with
    // 179 they stay two. The page is emptied after joining, or it would be listed a second time.
    const bool isEnough =
        level.price > 0 && page.price > 0 && level.price + page.price <= CurrencyData::instance().gold;
    if (!isEnough || !Introductions::IsKnown(Introductions::Almanac)) return;
    level.price += page.price;
    level.pageToo = page.number;
    page = {};
}

/// The one that does most for him, if it is more than so many percent and worth its price.
GrowthOffer FindTool(CurrencyData::eCurrencyType currency, int purse, int most, int otherThan = -1) {
    DailyShopData& shop = DailyShopData::instance();
    GrowthOffer found;
    if (!ContentsManager::IsOpen(ContentsManager::TimeSpace) || TimeSpaceData::instance().IsInventoryVisualMax())
        return found;
    for (int shelf = 0; shelf <= DailyShopData::ShopSlotMax; ++shelf) {
        const EquipTableData* tool = ToolOn(shelf);
        if (!tool || shelf == otherThan) continue;
        const DailyShopSlotInfo& offer = *shop.GetTodayShopData(shelf);
        if (offer.currencyType() != currency || offer.pr > purse || !DailyShopListItem::IsForSale(offer)) continue;
        // The threshold becomes the best gain so far. Starting from 9, a gain of 10 is taken, 12
        // replaces it, and another 12 on a later shelf doesn't. Callers therefore pass one less
        // than the least gain that counts.
        if (const int gain = LeaderGainByToolForSale(*tool); gain > most)
            most = gain, found = {GrowthOffer::Tool, offer.pr, shelf, currency};
    }
    // Gold could buy a level instead, so a tool for gold must bring at least half as much attack
    // for the money as the next level does. Pearls are not measured by this. If no tool was found,
    // the result is an empty offer either way.
    constexpr float kComparable = 2;
    const bool isWorthIt =
        currency != CurrencyData::Gold || NextLevel(*Leader()).IsMatchedBy(most, found.price, kComparable);
    return isWorthIt ? found : GrowthOffer();
}

/// Pearls that neither his limit break nor the chest needs.
int SparePearls(const CharacterData& leader) {
    if (TreasureChestIndicatorCanvas::IsForHero()) return 0;  // that has its turn first
    // This can fall below zero, and then not even a price of 0 fits.
    return CurrencyData::instance().dia - PowerLevelCost::Of(leader.actorId).PearlsSoon();
}

/// As long as the Landing counts them for somebody new, nothing else asks for them.
int KeptForBox() {
    // The whole price is set aside, not just what is missing: with a box at 100 and 120 spare
    // Pearls, a tool may cost 20.
    return SureHero::IsInBox() ? CashShopCanvas::CharacterBox().requiredDiamond : 0;
}

/// One that he feels, and that his gold doesn't buy as well.
GrowthOffer FindToolForPearls(const CharacterData& leader, const GrowthOffer& toolForGold) {
    constexpr int kFelt = 10;
    GrowthOffer found = FindTool(CurrencyData::Diamond, SparePearls(leader) - KeptForBox(), kFelt - 1);
    // Price 0 means that one of the two searches found nothing, so there is no pair to compare.
    if (found.price == 0 || toolForGold.price == 0) return found;
    const EquipTableData &tool = *ToolOn(found.number), &other = *ToolOn(toolForGold.number);
    // A tool for Pearls gives way if the one for gold is of the same type and can grow at least as
    // far. Of another type, or with a higher limit, it stays beside it.
    return tool.equipType == other.equipType && tool.max <= other.max ? GrowthOffer() : found;
}

GrowthOffer FindLevelOnScales(const CharacterData& leader) {
    const PracticeOffer::Levels levels = PracticeOffer::LevelsOnScales(leader);
    // The practice travels with the offer, because Take() has to hand it on together with the
    // level and the price.
    return levels.price > 0 ? GrowthOffer{.kind = GrowthOffer::Level,
                                          .price = levels.price,
                                          .number = levels.last,
                                          .practice = levels.practice}
                            : GrowthOffer();
}

GrowthOffer FindOther(const CharacterData& leader) {
    const GrowthStep nearest = GrowthStep::NearestOf(leader.actorId);
    // Practice counts only when it is the nearest step; in place of any other step, Mastery is
    // looked at. The kind of step goes into the number, by which the name and the gain are chosen
    // later.
    const GrowthStep step = nearest.kind == GrowthStep::Practice ? nearest : GrowthStep::MasteryOf(leader.actorId);
    return step.IsForSale() ? GrowthOffer{GrowthOffer::Other, step.price, step.kind} : GrowthOffer();
}

}  // namespace

std::vector<GrowthOffer> GrowthOffer::FindAll() {
    const CharacterDataPtr leader = Leader();
    std::vector<GrowthOffer> all;
    if (!leader) return all;
    const int gold = CurrencyData::instance().gold;
    GrowthOffer level = FindLevel();
    if (ContentsManager::IsTutorialChapter()) return level.number > 0 ? std::vector{level} : all;
    GrowthOffer page = FindPage();
    TakeAlong(level, page);
    const GrowthOffer tool = FindTool(CurrencyData::Gold, gold, HeroGrowth::kFelt - 1);
    // The same search runs again without the shelf of the first tool, and so yields the second
    // best.
    GrowthOffer other =
        tool.price > 0 ? FindTool(CurrencyData::Gold, gold, HeroGrowth::kFelt - 1, tool.number) : GrowthOffer();
    if (other.price > 0 && other.ToolRow()->joinsInWith == tool.ToolRow()->joinsInWith) other = {};  // no choice
    // A number of 0 marks an empty offer, except for a tool, where it is the first shelf; there
    // the price decides. The order is kept in the result, so a level comes before a page.
    for (const GrowthOffer& offer : {level, FindOther(*leader), tool, other, page, FindToolForPearls(*leader, tool)})
        if (offer.number > 0 || (offer.kind == Tool && offer.price > 0)) all.push_back(offer);
    return all;
}

GrowthOffer GrowthOffer::FindLevel() {
    // Levels that gold alone can pay come first; the Scales are asked only if there are none. A
    // leader must exist, which FindAll() checks before it calls this.
    const LevelsInReach reach = LevelsForSale(*Leader());
    return reach.price > 0 ? GrowthOffer{Level, reach.price, reach.last} : FindLevelOnScales(*Leader());
}

// Boxes are not part of FindAll() and have to be asked for separately. The price covers as many
// boxes as it takes until something changes: if that is 3, the offer costs three times one box.
GrowthOffer GrowthOffer::FindBox() {
    const CharacterDataPtr leader = Leader();
    // Several are one purchase where a single one changes nothing.
    const int price = CharacterBoxConfirmCanvas::BoxesUntilGain() * CashShopCanvas::CharacterBox().requiredDiamond;
    if (!leader || SparePearls(*leader) < price || PlayerData::instance().HasSomebodyJoined()) return {};
    if (!PowerLevelCost::Of(leader->actorId).HasEnoughPp()) return {};  // he reads where practice comes from
    return {Box, price, 0, CurrencyData::Diamond, SureHero::IsInBox()};
}

std::string GrowthOffer::TellName() const {
    const std::string& leader = PlayerData::instance().mainCharacterId;
    const std::string name = CharacterData::GetLowNameByActorId(leader);
    switch (kind) {
        case Level:
            return pageToo > 0 ? GetString("GameUI_OfferLevelAndPage", TellLevels(*Leader(), number))
                               : TellLevels(*Leader(), number);
        case Page:
            return GetString("GameUI_OfferPage", number);
        case Tool:
            return GetString(ToolOn(number)->nameId);
        case Box:
            return GetString(CashShopCanvas::CharacterBox().boxName);
        default:
            // What is left here is a further step of the hero, and its number holds the kind of
            // step.
            return GetString(number == GrowthStep::Practice ? "GameUI_PracticeWaits" : "GameUI_MasteryWaits", name);
    }
}

const EquipTableData* GrowthOffer::ToolRow() const {
    return kind == Tool ? ToolOn(number) : nullptr;
}

std::string GrowthOffer::FindPicture() const {
    if (kind == Page) return "IconAlmanac";
    if (kind == Tool) return ToolOn(number)->shotAddress;
    if (kind == Box) return "PictureHatBox";
    return TableDataManager::instance().FindActorTableData(PlayerData::instance().mainCharacterId)->portraitAddress;
}

void GrowthOffer::Take(Action then) const {
    const CharacterDataPtr leader = Leader();
    PlayFabApiManager& api = PlayFabApiManager::instance();
    if (kind == Tool) {
        // The shelf is looked up again by its number, so it must still hold the tool when this is
        // called. The price goes into one of two places, Pearls before gold, and the other gets 0.
        const DailyShopSlotInfo shelf = *DailyShopData::instance().GetTodayShopData(number);
        return api.RequestPurchaseDailyShopItem(
            shelf.sl, shelf.tp, shelf.vl, "", IsForGold() ? 0 : price, IsForGold() ? price : 0,
            [then](bool, const std::string&, const std::string& itmRet) {
                // The bought tool is handed on before the callback runs, so whoever waits for that
                // comes after the choice of what is worn.
                ToolChoice::TakeBought(TimeSpaceData::instance().OnRecvGrantEquip(itmRet, 1));
                then();
            });
    }
    const Action tell = [=] {
        AccountNews::heroesChanged();
        then();
    };
    // Without a page the number is 0 and no row is found, so this goes straight on to the news.
    // The row is looked up now and copied into the callback, which therefore doesn't need the
    // offer to live until the answer comes.
    const Action read = [=, page = TableDataManager::instance().FindResearchTableData(PageRead())] {
        if (!page) return tell();
        PlayFabApiManager::instance().RequestResearchLevelUp(page->level, page->requiredGold, page->rewardDiamond,
                                                             tell);
    };
    if (kind != Level) return read();
    // Levels come first, then the page, and the news of changed heroes last, so whoever hears it
    // finds both done.
    PracticeOffer::Take(leader->actorId, {number, price, practice}, read);
}
