/*
 * Works out what an offer would make of the leading hero by applying it to a copy of his data and
 * scoring him before and after. The constructor does this once, and the promise and the note about
 * the gain both draw on the same scores and levels. It must therefore run before the offer is
 * taken, or the "before" already holds the gain.
 */
#include "game/lobby/growth_gain.h"

#include <algorithm>
#include <map>

#include "data/equip_rows.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/equip/leader_score.h"
#include "game/hero/growth_step.h"
#include "game/hero/page_gain.h"

namespace {

const CharacterData& Leader() {
    return *PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
}

// A level offer names the level that is reached, while practice adds one. Pages and tools change
// nothing here: the constructor counts them in the score.
void Grow(CharacterData& hero, const GrowthOffer& offer) {
    if (offer.kind == GrowthOffer::Level) hero.powerLevel = offer.number;
    if (offer.kind == GrowthOffer::Other && offer.number == GrowthStep::Practice) ++hero.powerLevel;  // what it is for
}

/// With a new tool he puts up whatever else lies there and is better.
std::map<int, EquipDataPtr> ToolsWith(const GrowthOffer& offer) {
    std::map<int, EquipDataPtr> tools;
    if (const EquipTableData* tool = offer.ToolRow()) tools[tool->equipType] = ToolForSale(*tool);
    // For an offer without a tool the map stays empty and the loop doesn't run, so better tools
    // that lie unused are not credited to a level or a page.
    for (int slot = 0; !tools.empty() && slot < TimeSpaceData::Amount; ++slot)
        if (const EquipDataPtr best = TimeSpaceData::instance().FindBetterEquip(slot))
            if (EquipDataPtr& tool = tools[slot]; !tool || tool->mainStatusValue < best->mainStatusValue) tool = best;
    return tools;
}

}  // namespace

GrowthGain::GrowthGain(const GrowthOffer& offer) {
    CharacterData grown = Leader();
    _levelBefore = grown.powerLevel;
    _growth.before = ScoreWith(grown, {});
    Grow(grown, offer);
    _level = grown.powerLevel;
    _growth.after = ScoreWith(grown, ToolsWith(offer));
    // The page is measured on the grown hero: where it is read along with levels, its HP are those
    // that it brings at the new level.
    if (offer.PageRead() > 0) _growth.after.hp += PageGain::For(grown, offer.PageRead()).more.hp;
}

GrowthPromise::Words GrowthGain::FindPromise() const {
    const auto rated = [](const HeroScore& score, int level) {
        FoeAhead::Hero hero = FoeAhead::Hero::Rated(Leader(), score.attack, score.hp);
        hero.level = level;
        return hero;
    };
    return GrowthPromise::instance().Choose(rated(_growth.before, _levelBefore), rated(_growth.after, _level));
}

AutoEquipResultCanvas::Gain GrowthGain::Describe(const GrowthOffer& offer) const {
    if (offer.kind == GrowthOffer::Tool) return {};
    AutoEquipResultCanvas::Gain gain{.title = offer.TellName(), .growth = _growth, .promise = FindPromise()};
    if (gain.sight().empty() && gain.IsAttack()) gain.more = _growth.TellHp();  // as the card has said
    return gain;
}
