/*
 * Checks that the growth promised before a purchase equals the growth measured after it. Each
 * helper takes the promise first, then buys and returns the text. The test compares that text with
 * the difference of two HeroScore values of the leader, taken before and after.
 */
#include <algorithm>
#include <functional>

#include "data/equip_rows.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/equip/leader_score.h"
#include "game/hero/points_gain.h"
#include "game/lobby/growth_gain.h"
#include "game/lobby/growth_offer.h"
#include "game/lobby/lobby_testing.h"
#include "game/test_scene_testing.h"

namespace {

using Buy = std::function<std::string()>;

PlayFabApiManager& Api() {
    return PlayFabApiManager::instance();
}

CharacterDataPtr Leader() {
    // Looked up anew on each call, so it follows a change of mainCharacterId.
    return PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
}

std::string TakeOffer(GrowthOffer::eKind kind) {
    const std::vector<GrowthOffer> offers = GrowthOffer::FindAll();
    const auto offer = std::ranges::find(offers, kind, &GrowthOffer::kind);
    // This text takes the place of a promise, so a missing offer shows up in the failed
    // comparison.
    if (offer == offers.end()) return "nothing is offered";
    std::string promise = GrowthGain(*offer).growth().TellMost();
    offer->Take([] {});
    return promise;
}

/// With luck.
std::string Sharpen() {
    const EquipDataPtr tool = TimeSpaceData::instance().GetEquippedDataByType(TimeSpaceData::Axe);
    const int level = tool->enhanceLevel;
    // The gain of one step: 40 now and 46 at the next level give 6. It has to be read before
    // OnEnhance raises the level.
    const int more = tool->GetMainStatusDisplayByEnhance(level + 1) - tool->GetMainStatusDisplayByEnhance(level);
    std::string promise = LeaderGrowthBySharpening(*tool, float(more)).TellAttack();
    tool->OnEnhance(level + 1);
    TimeSpaceData::instance().OnChangedEquippedData();
    return promise;
}

std::string SpendPoints() {
    const CharacterDataPtr hero = Leader();
    std::string promise = PointsGain::TellRest(*hero);
    const std::vector<int> before = hero->listStatPoint, all = hero->statPointsWhenSpent();
    // The request takes additions, not totals: {1, 0, 2, 0} before and {3, 1, 2, 1} in all give 2,
    // 1, 0, 1. An empty list counts as zeros.
    const auto add = [&](std::size_t i) { return all[i] - (before.empty() ? 0 : before[i]); };
    Api().RequestApplyCharacterStats(hero, add(0), add(1), add(2), add(3), [] {});
    return promise;
}

}  // namespace

/// "Attack +24%": so much more than before, by what his page shows afterwards.
TEST(Promises, AreKeptByWhateverOneBuys) {
    const std::string kPage = "a page of the Almanac";
    const std::pair<std::string, Buy> purchases[] = {
        {"levels", [] { return TakeOffer(GrowthOffer::Level); }},
        {"a tool", [] { return TakeOffer(GrowthOffer::Tool); }},
        {kPage, [] { return TakeOffer(GrowthOffer::Page); }},
        {"a sharper tool", &Sharpen},
        {"Mastery and its points",
         [] {
             const CharacterDataPtr hero = Leader();
             std::string promise = PointsGain::TellMastery(*hero);
             // The points are spent in the callback, once Mastery is granted. The promise was
             // taken before both, so it has to cover both.
             Api().RequestCharacterTranscend(hero, hero->transcendPrice(), [] { SpendPoints(); });
             return promise;
         }},
    };
    for (const auto& [name, buy] : purchases) {
        SCOPED_TRACE(name);
        // A new scene for each purchase keeps one gain out of the next measurement.
        TestScene scene(name == kPage ? "fog" : "veteran");  // the other one has read all that he can
        EndTitle(scene);
        // The leader is changed before the first score is taken, so both scores belong to the same
        // hero.
        if (name != kPage) PlayerData::instance().mainCharacterId = "Actor0104";  // he can gain his first Mastery
        const HeroScore before = HeroScore::Of(*Leader());
        const std::string promise = buy();
        // Gives requests and their callbacks time to finish before the second score.
        scene.Run(0.5f);
        EXPECT_EQ(promise, (HeroGrowth{before, HeroScore::Of(*Leader())}).TellMost());
    }
}
