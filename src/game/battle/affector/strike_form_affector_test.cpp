/*
 * Tests when a strike form takes hold and what it does to the strike. The fixture calls OnFire
 * with a bare description, so size and number of shots can be read without a real attack; the last
 * tests let a hero fight by himself and compare the damage.
 */
#include "engine/physics/collider.h"
#include "game/battle/affector/fight_testing.h"
#include "game/battle/affector/shot_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/targeting_processor.h"

namespace {

using Form = StrikeFormAffector;

/// Somebody who strikes when the test says so.
struct StrikeForms : testing::Test {
    TestFight fight;
    PlayerActor& hero = fight.AddPlayer();

    void Give(Form::eWhich which, float number, int beside = 0) {
        // A size of 2 marks a strike that the form has shaped.
        TestFight::Row row = TableRow(0, number, 2);
        row.iValue1 = which;
        row.iValue2 = beside;
        TestFight::Give(hero, eAffectorType::StrikeForm, row);
        // Lets Update run once before the first strike.
        fight.Frames(1);
    }
    void Walk(float metres) {
        TestFight::SetState(hero, eMecanimState::Move);
        // Steps of 0.1 metres, since a single large one would pass for being carried and not
        // count.
        for (float way = 0; way < metres; way += 0.1f) {
            hero.transform().MoveLocal(kRight * 0.1f);
            fight.Frames(1);
        }
        TestFight::SetState(hero, eMecanimState::Move, false);
        fight.Frames(1);
    }
    /// How large his strike is, and with how many beside it.
    std::pair<float, int> Strike() {
        auto shot = std::make_shared<MeHitObject>();
        // Without these two, Shape would return before it adds any shots.
        shot->targetDetectType = eTargetDetectType::Collider;
        shot->movable = true;
        HitOrigin origin;
        const Asset<MeHitObject> shaped = Form::OnFire(*hero.affectorProcessor, *shot, origin);
        fight.Frames(1);
        // The count includes the middle shot: 3 means 2 beside it, and 0, no fan at all, is kept
        // from becoming -1.
        return {origin.size, std::max(shaped->circularSectorCount - 1, 0)};
    }
};

constexpr std::pair kUsual{1.f, 0}, kGreat{2.f, 0};

}  // namespace

TEST_F(StrikeForms, TheFirstAfterSomeSteps) {
    Give(Form::AfterMetres, 3);
    Walk(2);
    EXPECT_EQ(Strike(), kUsual);
    // 2 and 2 metres would be enough for 3, had the strike between them not set the way back to 0.
    Walk(2);
    EXPECT_EQ(Strike(), kUsual) << "each strike begins the way anew";
    Walk(3.2f);
    EXPECT_EQ(Strike(), kGreat);
    EXPECT_EQ(Strike(), kUsual);
}

TEST_F(StrikeForms, MoreFromOneSpotUntilHeWalks) {
    Give(Form::FromOneSpot, 0, 4);
    // The first only begins the count; each later one adds 2 until the limit of 4.
    for (const int beside : {0, 2, 4, 4}) EXPECT_EQ(Strike().second, beside);
    Walk(0.3f);
    EXPECT_EQ(Strike().second, 0);
    EXPECT_EQ(Strike().second, 2);
}

TEST_F(StrikeForms, EachThird) {
    Give(Form::EachNth, 3);
    for (int i = 1; i <= 6; ++i) EXPECT_EQ(Strike(), i % 3 == 0 ? kGreat : kUsual) << i;
}

TEST_F(StrikeForms, AtWhoIsClose) {
    MonsterActor& foe = fight.AddMonster("Puddle", {0, 0, 5});
    Give(Form::Close, 3);
    hero.targetingProcessor->ForceSetTarget(*foe.GetCollider());
    EXPECT_EQ(Strike(), kUsual);
    foe.transform().SetPosition({0, 0, 2.5f});
    EXPECT_EQ(Strike(), kGreat);
}

/// What somebody who stands there takes in some seconds.
float DamageOf(const char* heroId, float metres, const std::vector<TestFight::Row>& forms) {
    BattleScene fight;
    PlayerActor& hero = fight.AddHero(heroId);
    MonsterActor& foe = fight.AddMonster("Puddle", {0, 0, metres});
    fight.Frames(2);
    // Keeps the foe from walking, so the distance stays as given.
    foe.EnableAI(false);
    // Enough HP to outlast the 6 seconds, so the loss is the whole damage.
    TestFight::SetStatus(foe, eActorStatus::MaxHp, 1e6f);
    for (const TestFight::Row& form : forms) TestFight::Give(hero, eAffectorType::StrikeForm, form);
    fight.Run(6);
    return 1e6f - foe.actorStatus->GetHP();
}

TEST(StrikeForm, AWideOneStrikesHarderAndNeverTheGround) {
    const auto damageOf = [](float size) { return DamageOf("Actor2103", 1.8f, {TableRow(0, 0, size)}); };
    // The same hero at the same distance: half as much size again brings half as much damage
    // again.
    EXPECT_NEAR(damageOf(1.5f) / damageOf(1), 1.5f, 0.01f);
}

TEST(StrikeForm, WhatComesBackHasGrownAllTheWay) {
    TestFight::Row back = TableRow(0), grows = TableRow(0, 0, 0, 0.1f);
    back.iValue3 = 1;
    constexpr float kMetres = 4;
    // Both throws come back, so the quotient shows growth alone: 0.1 for each of 4 metres makes
    // 1.4 by the turn.
    const float harder = DamageOf("Actor0201", kMetres, {back, grows}) / DamageOf("Actor0201", kMetres, {back});
    EXPECT_GT(harder, 1.5f) << "1.4 on the way out, and more on the way back";
}
