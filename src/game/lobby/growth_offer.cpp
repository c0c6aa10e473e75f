#include "game/lobby/growth_offer.h"

#include <algorithm>
#include <iterator>

#include "data/stage_rows.h"
#include "engine/core/scene.h"
#include "game/account/account_news.h"
#include "game/account/contents_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/research_condition.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/penalty_text.h"
#include "game/equip/leader_score.h"
#include "game/equip/tool_choice.h"
#include "game/hero/growth_step.h"
#include "game/hero/power_level_cost.h"
#include "game/lobby/recruit_canvas.h"
#include "game/lobby/research/page_gain.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"
#include "game/run/chapter_goal.h"
#include "game/run/gate_pillar.h"
#include "game/shop/boxes/character_box_confirm_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/daily_shop/daily_shop_list_item.h"

namespace {

CharacterDataPtr Leader() {
    return PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
}

const EquipTableData* ToolOn(int shelf) {
    const DailyShopSlotInfo* offer = DailyShopData::instance().GetTodayShopData(shelf);
    return offer && offer->tp == "fe" ? TableDataManager::instance().FindEquipTableData(offer->vl) : nullptr;
}

GrowthOffer FindLevel(const CharacterData& leader, int gold) {
    const PowerLevelCost next = PowerLevelCost::Of(leader.actorId);
    if (!next.IsLevelForSale() || next.price > gold) return {};
    const LevelsInReach reach = LevelsInReach::AtOnce(leader, gold);
    if (reach.last > leader.powerLevel) return {GrowthOffer::Level, reach.price, reach.last};
    return {GrowthOffer::Level, next.price, leader.powerLevel + 1};
}

/// On a road that nobody has won yet, who does well against the boss at its end.
std::vector<std::string> SuggestedAhead() {
    const int chapter = PlayerData::instance().selectedChapter;
    const TableDataManager& tables = TableDataManager::instance();
    const ChapterTableData* road =
        ChapterGoal::IsFirstVictory(chapter) ? tables.FindChapterTableData(chapter) : nullptr;
    const StageTableData* end = road ? tables.FindStageTableData(chapter, road->maxStage, false) : nullptr;
    const MapTableData* arena = end ? tables.FindMapTableData(end->firstFixedMap) : nullptr;
    return arena ? arena->suggestedActorId : std::vector<std::string>();
}

/// What the next level brings whoever leads for its gold: all else is measured by it.
class NextLevel {
public:
    explicit NextLevel(const CharacterData& leader) : _now(HeroScore::Of(leader)) {
        if (const auto* next = TableDataManager::instance().FindPowerLevelTableData(leader.powerLevel + 1))
            _price = float(GoldForLevel(*next)), _gain = float(GainAt(leader, next->powerLevel));
    }

    /// Percent of attack that this hero would have more than who leads now.
    int GainAt(CharacterData hero, int level) const {
        hero.powerLevel = level;
        return (HeroScore::Of(hero) - _now).HitsHarder();
    }
    /// So much attack costs at most so many times as much by it.
    bool IsMatchedBy(int gain, int price, float times) const {
        return times * float(gain) * _price >= _gain * float(price);
    }

private:
    HeroScore _now;
    float _price = 0, _gain = 0;  // after the last one all is welcome
};

/// Whoever brings about as much for his gold, or is as strong as who leads where no level is paid, and fights
/// otherwise: those who do well on the road ahead, if there are any. Somebody who brings clearly more is the only one.
std::vector<GrowthOffer> FindFriends(const CharacterData& leader, const GrowthOffer& levelOfLeader) {
    constexpr int kNoWeaker = -5;  // percent
    constexpr float kClearly = 1.5f;
    const NextLevel nextLevel(leader);
    const PlayerData& player = PlayerData::instance();
    const StageTableData* road =
        TableDataManager::instance().FindStageTableData(player.selectedChapter, 1, player.currentChaosMode());
    const int aim = std::max(levelOfLeader.number, leader.powerLevel);
    const float gainOfLeader = float(nextLevel.GainAt(leader, aim));
    std::vector<GrowthOffer> all, suggested;
    GrowthOffer strongest;
    int most = 0;
    const std::vector<std::string> ahead = SuggestedAhead();
    for (const CharacterDataPtr& hero : player.listCharacterData) {
        if (hero->actorId == leader.actorId || PenaltyAt(road, hero->actorId)) continue;
        const LevelsInReach reach = LevelsInReach::UpTo(*hero, aim);
        if (reach.price <= 0) continue;
        const int gain = nextLevel.GainAt(*hero, reach.last);
        const float worth = float(gain) * float(levelOfLeader.price), worthOfLeader = gainOfLeader * float(reach.price);
        if (levelOfLeader.price > 0 ? kClearly * worth < worthOfLeader : gain < kNoWeaker) continue;
        all.push_back({GrowthOffer::Friend, reach.price, reach.last, hero->actorId});
        if (std::ranges::find(ahead, hero->actorId) != ahead.end()) suggested.push_back(all.back());
        if (worth > kClearly * worthOfLeader && gain > most) most = gain, strongest = all.back();
    }
    strongest.isStrongest = true;
    if (most > 0) return {strongest};
    return suggested.empty() ? all : suggested;
}

GrowthOffer FindPage() {
    const int page = PlayerData::instance().researchLevel + 1;
    if (!ContentsManager::IsKnown(ContentsManager::Research) || !CheckResearch(page, true) ||
        PageGain::Of(page).ForLeader().hp < PageGain::kFelt)
        return {};
    return {GrowthOffer::Page, TableDataManager::instance().FindResearchTableData(page)->requiredGold, page};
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
        if (const int gain = LeaderGainByToolForSale(*tool); gain > most)
            most = gain, found = {GrowthOffer::Tool, offer.pr, shelf, "", currency};
    }
    constexpr float kComparable = 2;
    const bool isWorthIt =
        currency != CurrencyData::Gold || NextLevel(*Leader()).IsMatchedBy(most, found.price, kComparable);
    return isWorthIt ? found : GrowthOffer();
}

/// Pearls that neither his limit break nor the chest needs.
int SparePearls(const CharacterData& leader) {
    if (TreasureChestIndicatorCanvas::IsForHero()) return 0;  // that has its turn first
    return CurrencyData::instance().dia - PowerLevelCost::Of(leader.actorId).PearlsSoon();
}

/// Until somebody has come out of a box, nobody knows what else to keep them for.
int KeptForFirstBox() {
    const PlayerData& player = PlayerData::instance();
    return player.originOpenCount + player.characterBoxOpenCount == 0 ? CashShopCanvas::CharacterBox().requiredDiamond
                                                                      : 0;
}

/// One that he feels, and that his gold doesn't buy as well.
GrowthOffer FindToolForPearls(const CharacterData& leader, const GrowthOffer& toolForGold) {
    constexpr int kFelt = 10;
    GrowthOffer found = FindTool(CurrencyData::Diamond, SparePearls(leader) - KeptForFirstBox(), kFelt - 1);
    if (found.price == 0 || toolForGold.price == 0) return found;
    const EquipTableData &tool = *ToolOn(found.number), &other = *ToolOn(toolForGold.number);
    return tool.equipType == other.equipType && tool.max <= other.max ? GrowthOffer() : found;
}

GrowthOffer FindOther(const CharacterData& leader) {
    const GrowthStep nearest = GrowthStep::NearestOf(leader.actorId);
    const GrowthStep step = nearest.kind == GrowthStep::Practice ? nearest : GrowthStep::MasteryOf(leader.actorId);
    return step.IsForSale() ? GrowthOffer{GrowthOffer::Other, step.price, step.kind} : GrowthOffer();
}

}  // namespace

std::vector<GrowthOffer> GrowthOffer::FindAll() {
    const CharacterDataPtr leader = Leader();
    std::vector<GrowthOffer> all;
    if (!leader) return all;
    const int gold = CurrencyData::instance().gold;
    const GrowthOffer level = FindLevel(*leader, gold);
    const GrowthOffer tool = FindTool(CurrencyData::Gold, gold, 0);
    const GrowthOffer other = tool.price > 0 ? FindTool(CurrencyData::Gold, gold, 0, tool.number) : GrowthOffer();
    for (const GrowthOffer& offer :
         {level, FindOther(*leader), tool, other, FindPage(), FindToolForPearls(*leader, tool)})
        if (offer.number > 0 || (offer.kind == Tool && offer.price > 0)) all.push_back(offer);
    const bool hasJustSaid = RecruitCanvas::hasAnswered || PlayerData::instance().HasSomebodyJoined();
    if (ContentsManager::IsOpen(ContentsManager::Chapter) && !hasJustSaid)
        std::ranges::copy(FindFriends(*leader, level), std::back_inserter(all));
    return all;
}

GrowthOffer GrowthOffer::FindBox() {
    const CharacterDataPtr leader = Leader();
    const int price = CashShopCanvas::CharacterBox().requiredDiamond;
    if (!leader || SparePearls(*leader) < price || PlayerData::instance().HasSomebodyJoined()) return {};
    if (!PowerLevelCost::Of(leader->actorId).HasEnoughPp()) return {};  // he reads where practice comes from
    return {Box, price, 0, "", CurrencyData::Diamond};
}

std::string GrowthOffer::TellName() const {
    const std::string& leader = PlayerData::instance().mainCharacterId;
    const std::string name = CharacterData::GetLowNameByActorId(leader);
    switch (kind) {
        case Level:
            return GetString("HeroUI_OtherGoal", name, number);
        case Friend:
            return GetString("HeroUI_OtherGoal", CharacterData::GetLowNameByActorId(actorId), number);
        case Page:
            return GetString("GameUI_OfferPage", number);
        case Tool:
            return GetString(ToolOn(number)->nameId);
        case Box:
            return GetString(CashShopCanvas::CharacterBox().boxName);
        default:
            return GetString(number == GrowthStep::Practice ? "GameUI_PracticeWaits" : "GameUI_MasteryWaits", name);
    }
}

std::string GrowthOffer::TellWay() const {
    if (isStrongest) return GetString("GameUI_Strongest");
    return GetString("HeroWay_" + (kind == Friend ? actorId : PlayerData::instance().mainCharacterId));
}

const EquipTableData* GrowthOffer::ToolRow() const {
    return kind == Tool ? ToolOn(number) : nullptr;
}

std::string GrowthOffer::FindPicture() const {
    if (kind == Page) return "IconAlmanac";
    if (kind == Tool) return ToolOn(number)->shotAddress;
    if (kind == Box) return "PictureHatBox";
    const std::string& hero = kind == Friend ? actorId : PlayerData::instance().mainCharacterId;
    return TableDataManager::instance().FindActorTableData(hero)->portraitAddress;
}

void GrowthOffer::Take(Action then) const {
    const CharacterDataPtr leader = Leader();
    PlayFabApiManager& api = PlayFabApiManager::instance();
    if (kind == Tool) {
        const DailyShopSlotInfo shelf = *DailyShopData::instance().GetTodayShopData(number);
        return api.RequestPurchaseDailyShopItem(shelf.sl, shelf.tp, shelf.vl, "", IsForGold() ? 0 : price,
                                                IsForGold() ? price : 0,
                                                [then](bool, const std::string&, const std::string& itmRet) {
                                                    TimeSpaceData::instance().OnRecvGrantEquip(itmRet, 1);
                                                    ToolChoice::TakeBestOrAsk();
                                                    then();
                                                });
    }
    if (kind == Friend)
        return BuyLevels(PlayerData::instance().GetCharacterData(actorId), number, [=, &api, *this] {
            GatePillar::KeepWhoWalks(PlayerData::instance().selectedChapter);
            RecruitCanvas::hasAnswered = true;
            api.RequestSelectMainCharacter(actorId, [then] {
                then();
                Scene::Load();
            });
        });
    const Action tell = [=] {
        AccountNews::heroesChanged();
        then();
    };
    if (kind == Level) {
        RecruitCanvas::hasAnswered = true;  // he goes on with him
        return BuyLevels(leader, number, tell);
    }
    const ResearchTableData& page = *TableDataManager::instance().FindResearchTableData(number);
    api.RequestResearchLevelUp(number, page.requiredGold, page.rewardDiamond, tell);
}
