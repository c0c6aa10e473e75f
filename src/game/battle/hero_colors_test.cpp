/*
 * Holds the colours of the whole cast to fixed limits: neither heroes nor foes may show much of
 * the red kept for danger, a hero must stand out from the foes and grounds of the roads that
 * RoadsOfMany gives for him, and heroes must differ from one another. Each test walks the actor
 * table, takes a Palette from a hero's prefab and compares a share or a likeness with its limit.
 */
#include "data/actor_rows.h"
#include "game/account/contents_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/palette_testing.h"
#include "game/test_scene_testing.h"

namespace {

std::span<const ActorTableData> Heroes() {
    return TableDataManager::instance().actorTable.dataArray;
}

}  // namespace

/// A lens grinder in red and white was lost among red marks, and each red foe looked like one more of them.
TEST(Colors, RedIsLeftToDanger) {
    constexpr float kTouch = 0.06f;  // a scarf, a mouth
    TestScene scene("new");
    for (const ActorTableData& hero : Heroes())
        EXPECT_LT(Palette::Of(hero.prefabAddress).ShareOf(kDangerRed), kTouch) << hero.actorId;
    // Roads are counted up from 0 to the first chapter without a clear road, so a gap in the
    // numbers would end the check there.
    for (int chapter = 0; ContentsManager::HasClearRoad(chapter); ++chapter)
        for (const auto& [name, foe] : FoesOfRoad(chapter))
            EXPECT_LT(foe.ShareOf(kDangerRed), kTouch) << name << " on road " << chapter;
}

TEST(Colors, HeroesLookLikeNothingOnTheRoadsWhereManyWalkWithThem) {
    constexpr float kFoe = 0.55f, kGround = 0.35f;
    TestScene scene("new");
    for (const ActorTableData& hero : Heroes()) {
        const Palette colors = Palette::Of(hero.prefabAddress);
        for (const int chapter : RoadsOfMany(hero)) {
            SCOPED_TRACE(hero.actorId + " on road " + std::to_string(chapter));
            for (const auto& [name, foe] : FoesOfRoad(chapter)) EXPECT_LT(colors.LikenessTo(foe), kFoe) << name;
            for (const auto& [name, ground] : GroundsOfRoad(chapter))
                EXPECT_LT(colors.LikenessTo(ground), kGround) << name;
        }
    }
}

TEST(Colors, HeroesAreUnlikeEachOther) {
    constexpr float kAlike = 0.7f;
    TestScene scene("new");
    std::map<std::string, Palette> heroes;
    for (const ActorTableData& hero : Heroes()) {
        const Palette colors = Palette::Of(hero.prefabAddress);
        for (const auto& [id, other] : heroes)
            EXPECT_LT(colors.LikenessTo(other), kAlike) << id << ", " << hero.actorId;
        // Stored only after the comparison, or he would be compared with himself. Each pair is met
        // once: the third hero against the first two.
        heroes[hero.actorId] = colors;
    }
}
