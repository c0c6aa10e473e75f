/*
 * Turns a hero's attack and HP into points, and the difference between two states of him into
 * words. HeroScore holds points, which can be added and subtracted; HeroGrowth keeps a before and
 * an after and converts their difference to percent. The Tell methods pass that percent through
 * TellMore, which gives an empty string for no gain.
 */
#include "game/showcase/hero_score.h"

#include <algorithm>
#include <cmath>

#include "data/text_format.h"
#include "game/account/character_data.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"

namespace {

int PercentMore(float timesAsMuch) {
    // A factor of 1.48 gives 48, and 1 gives 0.
    return int(std::lround((timesAsMuch - 1) * 100));
}

/// Empty for nothing. Nobody knew what "+310%" was, and "+513,208%", of somebody who had long been left behind, was no
/// measure of anything.
std::string TellMore(int percent, const std::string& more) {
    // From 200 percent on it speaks of times: 310 gives 1 + 310 / 100 = 4, as the division drops
    // the rest, and 900 or more stays at 10. 199 is still told in percent.
    constexpr int kTimes = 200, kMostTimes = 10;
    if (percent >= kTimes) return GetString(more + "_Times", std::min(1 + percent / 100, kMostTimes));
    return percent > 0 ? GetString(more, percent) : "";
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
    // Growing a value of 1 by the points yields the bare factor.
    return PercentMore(StatusBase::GrowAttack(1, attack));
}

int HeroScore::LastsLonger() const {
    return PercentMore(StatusBase::GrowMaxHp(1, hp));
}

HeroGrowth HeroGrowth::Of(const CharacterData& now, const CharacterData& then) {
    return {HeroScore::Of(now), HeroScore::Of(then)};
}

HeroGrowth HeroGrowth::ByNextLevel(const CharacterData& hero) {
    // A copy is raised by a level, so the account's hero stays as he is.
    CharacterData grown = hero;
    ++grown.powerLevel;
    return Of(hero, grown);
}

std::string HeroGrowth::TellAttack() const {
    return TellMore(HitsHarder(), "HeroUI_HitsHarder");
}

std::string HeroGrowth::TellAboutAttack() const {
    return TellMore(HitsHarder(), "HeroUI_HitsAboutHarder");
}

std::string HeroGrowth::TellHp() const {
    return TellMore(LastsLonger(), "HeroUI_MoreHp");
}

std::string HeroGrowth::TellHpOfLevel() const {
    return LastsLonger() > 0 ? TellHp() : GetString("HeroUI_SameHp");
}

bool HeroGrowth::IsAttackMost(bool speaksOfHp) const {
    // HP is told when attack gains nothing, even if HP gains nothing either; TellMost is then
    // empty.
    return more().attack > 0 && !speaksOfHp;
}

std::string HeroGrowth::TellMost(bool speaksOfHp) const {
    return IsAttackMost(speaksOfHp) ? TellAttack() : TellHp();
}

std::string HeroGrowth::Tell() const {
    const std::string attack = TellAttack(), hp = TellHp();
    // The line break stands only between two texts, never beside an empty one.
    return attack + (attack.empty() || hp.empty() ? "" : "\n") + hp;
}
