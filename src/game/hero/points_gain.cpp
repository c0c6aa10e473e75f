/*
 * Tells in one line what points would do, by comparing a hero with a copy of him that has spent
 * them. The helpers take him by value, so the changes are made to copies. Tell finds the words for
 * both TellRest and TellMastery.
 */
#include "game/hero/points_gain.h"

#include <cmath>

#include "game/account/character_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/hero/character_info_stats_canvas.h"
#include "game/showcase/hero_score.h"

namespace {

using Stats = CharacterInfoStatsCanvas;

float ValueOf(const CharacterData& hero, Stats::eStatsType type, float ExtraStatTableData::*value) {
    // An empty list counts as 0 points of each type.
    const int points = hero.listStatPoint.empty() ? 0 : hero.listStatPoint[std::size_t(type)];
    const auto* row = TableDataManager::instance().FindExtraStatsTableData(type, points);
    return row ? row->*value : 0;
}

/// Of those that change neither his attack nor his HP.
std::string TellOther(const CharacterData& now, const CharacterData& then) {
    const auto percent = [&](Stats::eStatsType type, float ExtraStatTableData::*value) {
        return std::abs(ValueOf(then, type, value) - ValueOf(now, type, value)) * 100;
    };
    // Dex goes first. Int is told whenever Dex changes nothing, even if its own change is 0. A
    // value that goes from 0.10 to 0.15 is told as 5.
    const float speed = percent(Stats::Dex, &ExtraStatTableData::value2);
    return speed > 0 ? GetString("HeroUI_FasterBy", speed)
                     : GetString("HeroUI_UltimateCheaper", percent(Stats::Int, &ExtraStatTableData::value1));
}

CharacterData WithPointsSpent(CharacterData hero) {
    hero.listStatPoint = hero.statPointsWhenSpent();
    return hero;
}

CharacterData AfterMastery(CharacterData hero) {
    hero.OnTranscend();
    return hero;
}

}  // namespace

std::string PointsGain::Tell(const CharacterData& now, const CharacterData& then) {
    const HeroGrowth growth = HeroGrowth::Of(now, then);
    return growth.IsAny() ? growth.TellMost() : TellOther(now, then);
}

std::string PointsGain::TellRest(const CharacterData& hero) {
    return Tell(hero, WithPointsSpent(hero));
}

std::string PointsGain::TellMastery(const CharacterData& hero) {
    // Both sides of the comparison are past the Mastery, so only the spending of points is
    // counted, not what the Mastery itself changes.
    return TellRest(AfterMastery(hero));
}

std::string PointsGain::TellStepsLeft(const CharacterData& hero) {
    const int left = CharacterData::GetTranscendPoint(hero.transcendLevel + 1) - hero.transcendPoint;
    return left > 1 ? GetString("HeroUI_AfterSteps", left) : "";
}
