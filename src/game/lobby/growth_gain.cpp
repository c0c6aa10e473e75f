#include "game/lobby/growth_gain.h"

#include <algorithm>
#include <map>

#include "data/equip_rows.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/text/ui_string.h"
#include "game/equip/leader_score.h"
#include "game/lobby/research/page_gain.h"

namespace {

const CharacterData& Leader() {
    return *PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
}

}  // namespace

GrowthGain::GrowthGain(const GrowthOffer& offer) {
    CharacterData grown = Leader();
    std::map<int, EquipDataPtr> tools;
    if (offer.kind == GrowthOffer::Level) grown.powerLevel = offer.number;
    if (offer.kind == GrowthOffer::Other) ++grown.powerLevel;  // that he practises for
    if (const EquipTableData* tool = offer.ToolRow()) tools[tool->equipType] = ToolForSale(*tool);
    // With a new tool he puts up whatever else lies there and is better.
    for (int slot = 0; !tools.empty() && slot < TimeSpaceData::Amount; ++slot)
        if (const EquipDataPtr best = TimeSpaceData::instance().FindBetterEquip(slot))
            if (EquipDataPtr& tool = tools[slot]; !tool || tool->mainStatusValue < best->mainStatusValue) tool = best;
    _level = grown.powerLevel;
    _growth = {LeaderScoreWith({}), ScoreWith(grown, tools)};
    if (offer.kind == GrowthOffer::Page) _growth.after.hp += PageGain::Of(offer.number).ForLeader().hp;
}

GrowthPromise::Words GrowthGain::FindPromise() const {
    const auto rated = [](const HeroScore& score, int level) {
        FoeAhead::Hero hero = FoeAhead::Hero::Rated(Leader(), score.attack, score.hp);
        hero.level = level;
        return hero;
    };
    return GrowthPromise::instance().Choose(rated(_growth.before, Leader().powerLevel), rated(_growth.after, _level));
}

AutoEquipResultCanvas::Gain GrowthGain::Describe(const GrowthOffer& offer) {
    if (offer.kind == GrowthOffer::Tool) return {};
    const GrowthGain gain(offer);
    return {.title = offer.TellName(), .growth = gain.growth(), .promise = gain.FindPromise()};
}
