#include "game/showcase/hero_score.h"

#include <cmath>

#include "data/text_format.h"
#include "game/account/character_data.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"

namespace {

int PercentMore(float timesAsMuch) {
    return int(std::lround((timesAsMuch - 1) * 100));
}

std::string Step(const std::string& before, const std::string& after) {
    return before + " › " + after;
}

}  // namespace

HeroScore HeroScore::Of(const CharacterData& hero) {
    HeroScore score;
    ActorStatus::GetDisplayValueOf(hero, score.attack, score.hp);
    return score;
}

std::string HeroScore::AttackText() const {
    return FormatText("{0:N0}", {attack});
}

std::string HeroScore::HpText() const {
    return FormatText("{0:N0}", {hp});
}

int HeroScore::HitsHarder() const {
    return PercentMore(StatusBase::GrowAttack(1, attack));
}

int HeroScore::LastsLonger() const {
    return PercentMore(StatusBase::GrowMaxHp(1, hp));
}

HeroGrowth HeroGrowth::Of(const CharacterData& now, const CharacterData& then) {
    return {HeroScore::Of(now), HeroScore::Of(then)};
}

std::string HeroGrowth::AttackStep() const {
    return Step(before.AttackText(), after.AttackText());
}

std::string HeroGrowth::HpStep() const {
    return Step(before.HpText(), after.HpText());
}

std::string HeroGrowth::TellAttack() const {
    return GetString("HeroUI_AttackIs", AttackStep());
}

std::string HeroGrowth::TellHp() const {
    return GetString("HeroUI_HpIs", HpStep());
}

std::string HeroGrowth::TellMost() const {
    return more().attack > 0 ? TellAttack() : TellHp();
}

std::string HeroGrowth::TellAttackInFight() const {
    return HitsHarder() > 0 ? GetString("HeroUI_HitsHarder", HitsHarder()) : "";
}

std::string HeroGrowth::TellAboutAttackInFight() const {
    return HitsHarder() > 0 ? GetString("HeroUI_HitsAboutHarder", HitsHarder()) : "";
}

std::string HeroGrowth::TellHpInFight() const {
    return LastsLonger() > 0 ? GetString("HeroUI_MoreHp", LastsLonger()) : "";
}

std::string HeroGrowth::TellMostInFight() const {
    return more().attack > 0 ? TellAttackInFight() : TellHpInFight();
}

std::string HeroGrowth::Tell() const {
    std::string told = TellMost() + '\n' + TellMostInFight();
    if (more().attack > 0 && LastsLonger() > 0) told += '\n' + TellHpInFight();
    return told;
}
