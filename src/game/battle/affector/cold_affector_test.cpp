/*
 * Plays out cold in a battle scene: one hero applies effects by name to monsters, time runs, and
 * the results are read from outside, as speed, stun and health. Both sides have their AI switched
 * off in Add, so that health and speed change by the effects and not by a fight.
 */
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/fight_testing.h"

namespace {

/// Eira's icicles, which strike somebody without hurting him themselves.
struct Cold : testing::Test {
    BattleScene scene;
    PlayerActor& eira = scene.AddHero("Actor0114", {0, 0, -9});

    MonsterActor& Add(const std::string& monster, const Vec3& position) {
        MonsterActor& added = scene.AddMonster(monster, position);
        scene.Frames(1);
        eira.EnableAI(false);
        added.EnableAI(false);
        return added;
    }
    // The 0.3 seconds are longer than the 0.15 that ice must have been seen, so an icicle that
    // follows the freezing one can already burst it.
    void Icicle(MonsterActor& monster, const std::string& effect = "Actor0114Ice") {
        monster.affectorProcessor->ApplyAffectorValue(effect, AffectorProcessor::MakeHitParameter(eira));
        scene.Run(0.3f);
    }
    static float Speed(const MonsterActor& monster) { return monster.actorStatus->GetValue(eActorStatus::MoveSpeed); }
    static bool IsStunned(const MonsterActor& monster) {
        return monster.affectorProcessor->IsContinuousAffectorType(eAffectorType::CannotAction);
    }
    static bool IsHurt(const MonsterActor& monster) { return monster.actorStatus->GetHPRatio() < 1; }
};

}  // namespace

TEST_F(Cold, TheThirdIcicleFreezesAndTheNextBurstsTheIce) {
    MonsterActor& struck = Add("Kettlecrab", Vec3(0));
    MonsterActor& beside = Add("Kettlecrab", {1.5f, 0, 0});
    const float speed = Speed(struck);
    Icicle(struck);
    const float once = Speed(struck);
    EXPECT_LT(once, speed);
    Icicle(struck);
    EXPECT_LT(Speed(struck), once);
    EXPECT_FALSE(IsStunned(struck));
    Icicle(struck);
    EXPECT_TRUE(IsStunned(struck));
    Icicle(struck, "Actor0114Splinter");
    EXPECT_TRUE(IsStunned(struck)) << "cold ground bursts nothing";
    EXPECT_FALSE(IsHurt(beside));
    Icicle(struck);
    EXPECT_TRUE(IsHurt(struck) && IsHurt(beside));
    EXPECT_FALSE(IsStunned(struck));
    // Exact equality holds because the slowness goes back to 0 and is not subtracted step by step.
    EXPECT_EQ(Speed(struck), speed);
}

TEST_F(Cold, WhoFallsInTheIceBurstsIt) {
    MonsterActor& struck = Add("Kettlecrab", Vec3(0));
    MonsterActor& beside = Add("Kettlecrab", {1.5f, 0, 0});
    // This one freezes with a single application, so it has to count for at least three.
    Icicle(struck, "Actor0114Winter");
    EXPECT_TRUE(IsStunned(struck));
    struck.actorStatus->AddHP(-1e9f);
    scene.Run(0.3f);
    EXPECT_TRUE(IsHurt(beside));
}

TEST_F(Cold, BossesStandInTheIceButStrike) {
    MonsterActor& boss = Add("OldBollard", Vec3(0));
    Icicle(boss, "Actor0114Winter");
    EXPECT_FALSE(IsStunned(boss));
    EXPECT_LT(Speed(boss), 0.1f);
    Icicle(boss);
    EXPECT_TRUE(IsHurt(boss));
    EXPECT_GT(Speed(boss), 0.5f);
}

TEST_F(Cold, NobodyIsKeptInTheIceForEver) {
    MonsterActor& struck = Add("Kettlecrab", Vec3(0));
    int inIce = 0, free = 0, longest = 0;
    // Forty icicles take 12 seconds. The third freezes, the fourth bursts, and 3 seconds of warmth
    // swallow about ten before three more are needed, so a round takes about 13 icicles with some
    // 12 of them free. Health is refilled each time, or the bursts might kill him.
    for (int icicles = 0; icicles < 40; ++icicles) {
        struck.actorStatus->SetHpRatio(1);
        Icicle(struck);
        IsStunned(struck) ? ++inIce, free = 0 : ++free;
        longest = std::max(longest, free);
    }
    EXPECT_GE(inIce, 2);
    EXPECT_GE(longest, 8) << "he has time to strike back";
}
