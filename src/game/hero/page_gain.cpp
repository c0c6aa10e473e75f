/*
 * Measures what a page of research gives a hero by scoring him with it and without it and taking
 * the difference. Of chooses the hero whose gain is told, and Calls weighs the next page against
 * the leader's next level, as both take gold.
 */
#include "game/hero/page_gain.h"

#include <algorithm>
#include <utility>

#include "data/growth_rows.h"
#include "game/account/currency_data.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/account/research_condition.h"
#include "game/basics/table_data_manager.h"
#include "game/hero/power_level_cost.h"

namespace {

HeroScore ScoreWith(int pages, const CharacterData& hero) {
    // The score is taken while the player's own research level is changed, so it has to be put
    // back before anybody else reads it.
    int& read = PlayerData::instance().researchLevel;
    const int before = std::exchange(read, pages);
    const HeroScore score = HeroScore::Of(hero);
    read = before;
    return score;
}

}  // namespace

PageGain PageGain::For(const CharacterData& hero, int page) {
    CharacterData later = hero;
    // Out there each level opens one. "33% more HP" were 25% as soon as he could pay for the next level, too.
    const ResearchTableData* row = TableDataManager::instance().FindResearchTableData(page);
    // A page that requires level 20 is measured at 21 or above: a hero of level 12 counts as 21,
    // one of level 30 stays as he is.
    if (row && OpenWater::IsReached()) later.powerLevel = std::max(hero.powerLevel, row->requiredCharacterLevel + 1);
    return {hero.actorId, ScoreWith(page, later) - ScoreWith(page - 1, later)};
}

bool PageGain::IsFelt() const {
    return std::max(more.attack, more.hp) >= kFelt;
}

HeroScore PageGain::ForLeader() const {
    return actorId == PlayerData::instance().mainCharacterId ? more : HeroScore();
}

PageGain PageGain::Of(int page) {
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    if (!leader) return {};
    PageGain ofLeader = For(*leader, page);
    if (ofLeader.IsFelt()) return ofLeader;
    PageGain most = ofLeader;
    for (const CharacterDataPtr& hero : player.listCharacterData) {
        PageGain other = For(*hero, page);
        // Attack and HP weigh the same, and on a tie whoever came first stays.
        if (other.more.attack + other.more.hp > most.more.attack + most.more.hp) most = std::move(other);
    }
    return most.IsFelt() ? most : ofLeader;
}

bool PageGain::Calls() {
    const int next = PlayerData::instance().researchLevel + 1;
    if (!CheckResearch(next, true)) return false;
    const PowerLevelCost level = PowerLevelCost::Of(PlayerData::instance().mainCharacterId);
    const bool isGoldForLevel = level.step == PowerLevelCost::Level && level.HasEnoughPp();
    const int left =
        CurrencyData::instance().gold - TableDataManager::instance().FindResearchTableData(next)->requiredGold;
    // With 1000 gold, a page for 300 and a level for 800, only 700 would be left, so the page
    // calls only if the leader's HP gains at least kFelt. His attack doesn't count here.
    return !isGoldForLevel || left >= level.price || Of(next).ForLeader().hp >= kFelt;
}
