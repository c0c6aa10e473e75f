/*
 * Tells in one line, with a gauge, what a hero needs next and how far he is from it. Show tries
 * the cases in order: Mastery if it is nearest, what lies beyond the last level, a limit break,
 * then a level by gold and practice. Each case that has something to say ends in ShowWay, which
 * sets words and gauge anew; TellAlso has to come after it. False means there is nothing to show.
 */
#include "game/hero/level_goal.h"

#include <algorithm>

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/hero/growth_step.h"
#include "game/hero/points_gain.h"
#include "game/hero/power_level_cost.h"
#include "game/hero/practice_offer.h"

void LevelGoal::Describe(Fields& fields) {
    fields.Add<&LevelGoal::wordsText, &LevelGoal::gauge>();
    fields.AddOptional<&LevelGoal::coin, &LevelGoal::pearl, &LevelGoal::alsoText, &LevelGoal::namesHero,
                       &LevelGoal::beforeRoad>();
}

/// For a few coins nobody can do anything but walk.
std::string LevelGoal::TellGold(int have, int need, const std::string& goal) const {
    constexpr int kNearly = 10;  // each walk brings more than such a part
    const int missing = need - have;
    // With a need of 1000, 100 missing still counts as nearly there, as 100 * 10 is not above
    // 1000; with 101 missing the amount is named.
    if (namesHero && missing * kNearly <= need) return GetString("HeroUI_AfterNextWalk", goal);
    return GetString(namesHero ? "HeroUI_GoldFor" : "HeroUI_GoldTo", missing, goal);
}

bool LevelGoal::Show(const std::string& actorId, int gold) {
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
    const PowerLevelCost cost = PowerLevelCost::Of(actorId);
    if (!character) return false;
    // Cleared before the cases part, as only some of them set a flag or show the pearl; otherwise
    // those of the hero shown before would remain.
    _lacksPearls = _lacksGold = false;
    if (pearl) pearl->SetActive(false);
    if (const GrowthStep nearest = GrowthStep::NearestOf(actorId); nearest.IsOfMastery()) {
        const int missing = nearest.price - gold;
        const std::string gain = PointsGain::TellMastery(*character);
        ShowWay(missing > 0 ? TellGold(gold, nearest.price, gain) : GetString("HeroUI_MasteryReady", gain), gold,
                nearest.price);
        if (coin) coin->SetActive(missing > 0);
        return true;
    }
    if (cost.step == PowerLevelCost::Max) return ShowBeyondLevels(*character, gold);
    if (cost.step == PowerLevelCost::LimitBreak) {
        if (coin) coin->SetActive(false);
        cost.CanBreak() ? ShowWay(GetString("HeroUI_LimitBreak"), 0, 0)
                        : ShowPearls("HeroUI_PearlsToBreak", cost.price);
        return true;
    }
    const int level = character->powerLevel + 1;
    const PracticeOffer practice = cost.HasEnoughPp() ? PracticeOffer() : PracticeOffer::Of(actorId);
    // Missing practice has to be paid for as well: 500 for the level and 200 for practice make
    // 700, so a purse of 600 is 100 short.
    const int need = cost.price + practice.gold();
    const bool isGoldShort = gold < need;
    if (coin) coin->SetActive(isGoldShort);
    if (!isGoldShort) {
        const int offered = (beforeRoad ? LevelsInReach::AtOnce(*character, gold) : LevelsForSale(*character)).last;
        // Never less than the next level, even if the offer reaches no further than where he
        // stands.
        return ShowPractice(cost, std::max(level, offered)), true;
    }
    const std::string goal = namesHero
                                 ? GetString("HeroUI_OtherGoal", CharacterData::GetLowNameByActorId(actorId), level)
                                 : GetString("HeroUI_GoalLevel", level);
    ShowWay(TellGold(gold, need, goal), gold, need);
    // Gold is all he lacks if he has the practice or can buy it with gold. Else the practice is
    // told too.
    _lacksGold = cost.HasEnoughPp() || practice.gold() > 0;
    if (!_lacksGold) TellAlso(GetString("HeroUI_AndPractice", cost.havePp, cost.needPp));
    return true;
}

/// The gold is there.
void LevelGoal::ShowPractice(const PowerLevelCost& cost, int level) {
    ShowWay(cost.HasEnoughPp() ? GetString("HeroUI_LevelReady", level)
            : namesHero        ? GetString("HeroUI_PracticeToLevel", level)
                               : GetString("HeroUI_PracticeNext"),
            cost.havePp, cost.needPp);
    if (!cost.HasEnoughPp()) TellAlso(GetString("HeroUI_AndPractice", cost.havePp, cost.needPp));
}

/// So many are missing. Without their picture beside it the text names them.
void LevelGoal::ShowPearls(const char* id, int price) {
    const int have = CurrencyData::instance().dia;
    _lacksPearls = true;
    if (pearl) pearl->SetActive(true);
    ShowWay(GetString(pearl ? id : "HeroUI_PearlsShort", price - have), have, price);
}

// The second line takes the gauge's place. Without such a line the gauge stays.
void LevelGoal::TellAlso(const std::string& words) {
    if (!alsoText) return;
    SetLocalizedText(alsoText, words);
    alsoText->object().SetActive(true);
    gauge->object().SetActive(false);
}

/// His Mastery, his wings, then whoever comes next behind him.
bool LevelGoal::ShowBeyondLevels(const CharacterData& hero, int gold) {
    if (coin) coin->SetActive(false);
    if (const int level = hero.transcendLevel; level < CharacterData::TranscendLevelMax) {
        const int need = CharacterData::GetTranscendDenominatorPoint(level + 1);
        // Counts from his present step and stops at the need: with 9 points, 4 of them for the
        // steps behind him and a need of 3, the 5 left over are shown as 3 of 3.
        const int have = std::min(hero.transcendPoint - CharacterData::GetTranscendPoint(level), need);
        ShowWay(GetString("HeroUI_MasteryGoal", have, need), have, need);
        return true;
    }
    if (hero.wingLookId == 0) {
        ShowWay(GetString("GameUI_CreateWings"), 0, 0);
        return true;
    }
    const CharacterData* next = nullptr;
    // Finds the highest of those whose next step is a level; of two equals the first in the list
    // stays. The hero himself is past his last level and so drops out.
    for (const CharacterDataPtr& other : PlayerData::instance().listCharacterData)
        if (PowerLevelCost::Of(other->actorId).step == PowerLevelCost::Level &&
            (!next || other->powerLevel > next->powerLevel))
            next = other.get();
    if (!next) return false;
    ShowWay(GetString("HeroUI_OtherGoal", CharacterData::GetLowNameByActorId(next->actorId), next->powerLevel + 1),
            gold, PowerLevelCost::Of(next->actorId).price);
    return true;
}

void LevelGoal::ShowWay(const std::string& words, int have, int need) {
    SetLocalizedText(wordsText, words);
    if (alsoText) alsoText->object().SetActive(false);
    // A need of 0 means there is nothing to measure: the gauge is hidden, and the division below
    // uses 1 instead. Having more than the need fills it and no further.
    gauge->object().SetActive(need > 0);
    gauge->SetValue(std::min(1.0f, float(have) / float(std::max(need, 1))));
}
