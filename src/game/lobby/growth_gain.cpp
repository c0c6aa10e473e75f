#include "game/lobby/growth_gain.h"

#include <algorithm>
#include <map>

#include "data/equip_rows.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/text/short_number.h"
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
    _before = LeaderScoreWith({});
    _after = ScoreWith(grown, tools);
    if (offer.kind != GrowthOffer::Page) return;
    _after.hp += PageGain::Of(offer.number).ForLeader().hp;
    _hpOfPage = PageGain::OfLeader(offer.number).hp;
}

std::string GrowthGain::TellMore() const {
    if (_hpOfPage > 0) return GetString("GameUI_HpOfPage", ShortNumber(_hpOfPage));
    if (more().attack <= 0) return GetString("GameUI_HpGain", more().LastsLonger());
    return more().hp > 0 ? GetString("GameUI_BothGain", more().HitsHarder(), more().LastsLonger()) : TellAttack();
}

std::string GrowthGain::TellAttack() const {
    return GetString("HeroUI_AttackGain", more().HitsHarder());
}

GrowthPromise::Words GrowthGain::FindPromise() const {
    const auto rated = [](const HeroScore& score, int level) {
        FoeAhead::Hero hero = FoeAhead::Hero::Rated(Leader(), score.attack, score.hp);
        hero.level = level;
        return hero;
    };
    return GrowthPromise::instance().Choose(rated(_before, Leader().powerLevel), rated(_after, _level));
}

AutoEquipResultCanvas::Gain GrowthGain::Describe(const GrowthOffer& offer) {
    if (offer.kind == GrowthOffer::Tool) return {};
    const GrowthGain gain(offer);
    return {.title = offer.TellName(), .more = gain.more(), .hpOfPage = gain._hpOfPage, .promise = gain.FindPromise()};
}
