/*
 * Checks what is seen of a blow by striking foes and then searching the scene's root objects for
 * active flashes and pieces. Damage and remaining health are given as shares of the foe's maximum,
 * so the cases do not depend on its actual health. What has been measured is often switched off at
 * once, because leftovers would be found by the next search.
 */
#include "game/battle/affector/impact.h"

#include "engine/animation/figure.h"
#include "engine/core/scene.h"
#include "engine/render/effects/particle_system.h"
#include "game/battle/affector/fight_testing.h"
#include "game/battle/battle_manager.h"
#include "game/battle/felled_row.h"
#include "game/battle/new_strength.h"
#include "game/looks/ash_particle.h"

namespace {

struct ImpactTest : testing::Test {
    // Impact shows neither flash nor pieces unless a BattleManager exists.
    ImpactTest() { BattleManager::instance(); }
    /// How large the flash of a blow is that takes so much of somebody's health; 0 without one.
    float FlashOf(float share, float left) {
        // A fresh foe for each blow: blows on the same one within a tenth of a second share one
        // light, which would falsify the size.
        MonsterActor& foe = fight.AddMonster();
        const float whole = foe.actorStatus->GetValue(eActorStatus::MaxHp);
        const HitParameter hit = HitOf(&hero, 1);
        const Impact impact(foe, hit, share * whole, left * whole, false);
        impact.Show();
        if (share > left) impact.ThrowOff();
        float size = 0;
        for (SceneObject* object : Scene::roots())
            if (object->activeSelf() && object->name.starts_with("BlowLands")) {
                size = object->transform.localScale().x;
                object->SetActive(false);
            }
        return size;
    }
    // Names are compared by their beginning, so the default also counts the pieces in gold.
    static int CountPieces(const std::string& name = "FoeBreaks") {
        int count = 0;
        for (const SceneObject* object : Scene::roots())
            count += object->activeSelf() && object->Get<AshParticle>() && object->name.starts_with(name);
        return count;
    }

    TestFight fight;
    PlayerActor& hero = fight.AddPlayer();
};

}  // namespace

TEST_F(ImpactTest, TheMoreABlowTakesTheLargerItIsSeen) {
    // Below 0.06 a blow that is not critical gets no flash.
    EXPECT_EQ(FlashOf(0.05f, 1), 0) << "a hail of small ones would hide whom it strikes";
    const float some = FlashOf(0.25f, 1);
    EXPECT_GT(some, 0);
    // The size is 0.7 + 0.5 * share, so 0.825 for the first and 1.1 for this one, about 1.33 times
    // as large.
    EXPECT_GT(FlashOf(0.8f, 1), some * 1.3f);
}

TEST_F(ImpactTest, OnlyStrengthToSpareBreaksAFoe) {
    // Only 0.05 to spare, where a foe breaks above 0.35; the next blow has 0.75.
    FlashOf(0.3f, 0.25f);
    EXPECT_EQ(CountPieces(), 0);
    FlashOf(1, 0.25f);
    EXPECT_GT(CountPieces(), 0);
}

// An ultimate that felled ten at once hid who still stood behind their pieces.
TEST_F(ImpactTest, ManyWhoFallAtOnceBreakIntoFewerPiecesEach) {
    const auto piecesOfNext = [&] {
        FlashOf(1, 0.25f);
        float most = 0;
        for (SceneObject* object : Scene::roots())
            if (const AshParticle* pieces = object->Get<AshParticle>(); pieces && object->activeSelf()) {
                most = std::max(most, pieces->flakeParticleSystem->rateMultiplier);
                object->SetActive(false);
            }
        return most;
    };
    // Has to be measured before the row of the felled is filled, as it is what the later figure is
    // compared with.
    const float alone = piecesOfNext();
    for (int i = 0; i < 9; ++i) FelledRow::instance().Add(Vec3(0));
    EXPECT_LT(piecesOfNext(), alone / 3);
}

TEST_F(ImpactTest, WhomTheLastWalkWouldNotHaveFelledBreaksInGold) {
    NewStrength::instance().times = 1.3f;
    FlashOf(0.9f, 0.5f);  // four tenths to spare: he would have fallen all the same
    EXPECT_EQ(CountPieces("FoeBreaksInGold"), 0);
    // Two tenths to spare are too few to break him by themselves, so these pieces come from
    // NewStrength alone.
    FlashOf(0.7f, 0.5f);
    EXPECT_GT(CountPieces("FoeBreaksInGold"), 0);
}
