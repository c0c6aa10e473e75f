/*
 * Checks in a small fight how effects change what a character fires and what his hits set off. A
 * test gives an effect from a row, moves time on with fight.Run or fight.Frames, and looks at HP,
 * live effects or active objects. Tests that fire call AddShot first, which puts the template
 * named "Shot" into the player's preload list. Longer tests go on from the state of their earlier
 * steps, so their counts are running totals and the order of steps matters.
 */
#include "game/battle/affector/shot_affectors.h"

#include "engine/animation/animator.h"
#include "engine/movement/base_character_controller.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/affector/fight_testing.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/cooltime_processor.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hit_object_disable_after_collision.h"
#include "game/battle/hitobject/me_hit_object_info.h"
#include "game/battle/player_ai.h"
#include "game/battle/targeting_processor.h"

namespace {

using Row = AffectorValueLevelTableData;

Row Count(int iValue1, float fValue2 = 0) {
    Row row = TableRow(0, fValue2);
    row.iValue1 = iValue1;
    return row;
}

int LiveEffects(const Actor& actor) {
    int live = 0;
    actor.affectorProcessor->ForEach<ChangeActorStatusAffector>([&](const auto&) { ++live; });
    return live;
}

}  // namespace

class Shots : public ::testing::Test {
protected:
    // Has to stay first: members are initialised in this order, and the references below come out
    // of it.
    TestFight fight;
    PlayerActor& player = fight.AddPlayer();
    MonsterActor& monster = fight.AddMonster();
    AffectorProcessor& own = *player.affectorProcessor;

    /// A ball that flies on at 10 m/s, as an effect's template.
    std::shared_ptr<MeHitObject> AddShot() {
        // Call this once in a test: it adds components to the two prototypes of the fixture, not
        // to new ones.
        SceneObject& ball = *_ball;
        ball.Add<Body>()->SetKind(eBodyKind::Projectile);
        ball.Add<SphereCollider>()->SetRadius(0.2f);
        ball.Add<HitObject>();
        ball.Add<HitObjectDisableAfterCollision>()->disableHitObjectAfterCollision = true;
        auto shot = std::make_shared<MeHitObject>();
        shot->targetDetectType = eTargetDetectType::Collider;
        shot->hitObjectPrefab = ball;
        shot->offset = kUp;
        shot->lifeTime = 5;
        shot->movable = true;
        shot->speed = 10;
        shot->affectorValueIdList = {"Actor0201Attack"};
        _template->Add<MeHitObjectInfo>()->meHit = shot;
        player.selfPassivePreloadObjectList.push_back(_template.get());
        return shot;
    }

private:
    SceneObject::Prototype _ball = SceneObject::CreatePrototype("Ball");
    SceneObject::Prototype _template = SceneObject::CreatePrototype("Shot");
};

TEST_F(Shots, TheFirstPerkOfAKindCounts) {
    EXPECT_EQ(MonsterThroughHitObjectAffector::GetAddCount(own), 0);
    // Ended at once, so its 2 must be passed over. Of the two that follow the 1 counts, as it came
    // first.
    TestFight::Give(player, eAffectorType::MonsterThroughHitObject, Count(2))->SetFinalized();
    TestFight::Give(player, eAffectorType::MonsterThroughHitObject, Count(1));
    TestFight::Give(player, eAffectorType::MonsterThroughHitObject, Count(3));
    EXPECT_EQ(MonsterThroughHitObjectAffector::GetAddCount(own), 1);
    for (const int count : {1, 2}) TestFight::Give(player, eAffectorType::AddGeneratorCreateCount, Count(count));
    EXPECT_EQ(AddGeneratorCreateCountAffector::GetAddCount(own), 3) << "these add up";
    int count = 4;
    float delay = 0.5f;
    EXPECT_FALSE(ArcFormHitObjectAffector::GetInfo(own, count, delay));
    EXPECT_EQ(count, 4);
}

TEST_F(Shots, LaterHitsAreWeaker) {
    TableDataManager::instance().damageRateTable = std::vector<DamageRateTableData>{
        {"Ricochet", 1, {0.8f, 0.6f}, ""}, {"Ricochet", 1, {0.9f}, "Actor0201"}, {"Parallel", 2, {0.7f, 0.1f}, ""}};
    const auto rate = [](int count, int index, const Actor& actor) {
        return RicochetHitObjectAffector::GetDamageRate(count, index, actor.instanceId());
    };
    EXPECT_FLOAT_EQ(rate(1, 0, monster), 0.8f);
    EXPECT_FLOAT_EQ(rate(1, 5, monster), 0.6f);
    EXPECT_FLOAT_EQ(rate(1, 0, player), 0.9f) << "his own row";
    // No Ricochet row has count 2, which leaves full damage.
    EXPECT_FLOAT_EQ(rate(2, 0, player), 1);
    EXPECT_FLOAT_EQ(ParallelHitObjectAffector::GetDamageRate(2, 0), 0.7f);
}

TEST_F(Shots, HitsBelowCertainSharesOfHp) {
    Row row = TableRow(0, 1);
    row.affectorValueId = "Thresholds";
    row.sValue2 = "LampwispCheer";
    row.sValue3 = "0.75,0.5,0.25";
    TestFight::Give(player, eAffectorType::CertainHpHitObject, row);
    std::string fired;
    // 0.9 is above all shares. 0.4 is below 0.75 and 0.5 in one go, 0.3 passes nothing new, 0.2
    // passes 0.25, and 0.1 has nothing left to pass.
    for (const float hpRatio : {0.9f, 0.4f, 0.3f, 0.2f, 0.1f}) {
        const int before = LiveEffects(monster);
        CertainHpHitObjectAffector::OnEvent(own, *monster.affectorProcessor, hpRatio);
        fired += LiveEffects(monster) > before ? '!' : '.';
        monster.affectorProcessor->ForEach<ChangeActorStatusAffector>(
            [](ChangeActorStatusAffector& effect) { effect.SetFinalized(); });
    }
    EXPECT_EQ(fired, ".!.!.");
}

TEST_F(Shots, WhatAStrikeLiftsLiftsNothingMore) {
    Row row = TableRow(0, 1);
    row.iValue1 = 1;
    row.sValue2 = "LampwispCheer";
    row.sValue3 = "0.999";
    TestFight::Give(player, eAffectorType::CertainHpHitObject, row);
    const int before = LiveEffects(monster);
    CertainHpHitObjectAffector::OnEvent(own, *monster.affectorProcessor, 0.9f, false);
    EXPECT_EQ(LiveEffects(monster), before);
    // 0.8 and 0.9 are both below 0.999, so this one can fire because the hit before it did not use
    // up the share.
    CertainHpHitObjectAffector::OnEvent(own, *monster.affectorProcessor, 0.8f, true);
    EXPECT_GT(LiveEffects(monster), before) << "his own first strike still counts";
}

TEST_F(Shots, FiredWithoutAnAnimation) {
    AddShot();
    const float hp = monster.actorStatus->GetHP();
    Row fire;
    fire.sValue1 = "Shot";
    fire.fValue1 = 0.5f;
    TestFight::Give(player, eAffectorType::DelayedCreateHitObject, fire);
    // The shot leaves after 0.5 s and has flown for 0.1 s, about 1 metre, so the monster is not
    // hit yet.
    fight.Run(0.6f);
    EXPECT_EQ(monster.actorStatus->GetHP(), hp);
    fight.Run(0.6f);
    EXPECT_LT(monster.actorStatus->GetHP(), hp);
    fire.sValue1 = "NoSuchTemplate";
    TestFight::Give(player, eAffectorType::CreateHitObject, fire);
}

TEST_F(Shots, FiredOnTheWay) {
    const auto shot = AddShot();
    // In 60 s it moves 0.6 metres, so the shots stay about where they were fired and add up from
    // one check to the next.
    shot->speed = 0.01f;
    shot->lifeTime = 60;
    const float speed = player.baseCharacterController->speed();
    // Splits each step into as many shorter frames. Way and time stay the same, but with 3, two of
    // three frames see no movement.
    int framesOfStep = 1;
    const auto walk = [&](float metres) {
        TestFight::SetState(player, eMecanimState::Move);
        for (float way = 0; way < metres; way += speed * Time::kStep) {
            player.transform().MoveLocal(kRight * speed * Time::kStep);
            fight.Frames(framesOfStep, Time::kStep / float(framesOfStep));
        }
        TestFight::SetState(player, eMecanimState::Move, false);
    };
    const auto shots = [] {
        return std::count_if(Scene::roots().begin(), Scene::roots().end(), [](const SceneObject* object) {
            return object->activeSelf() && object->Get<HitObject>();
        });
    };
    Row row = TableRow(-1, 3);
    row.sValue1 = "Shot";
    const auto trail = TestFight::Give(player, eAffectorType::CreateHitObjectMoving, row);
    // 4 metres give one shot at 3 and leave 1 over. The 20 that he is carried do not count, and
    // 2.5 more make 3.5, the second shot.
    walk(4);
    player.transform().MoveLocal(kRight * 20.f);  // carried away
    fight.Frames(2);
    EXPECT_EQ(shots(), 1);
    walk(2.5f);
    EXPECT_EQ(shots(), 2);
    framesOfStep = 3;
    walk(3);
    EXPECT_EQ(shots(), 3) << "on a quick display";
    framesOfStep = 1;
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    battle.OnDieMonster(monster);
    walk(9);
    EXPECT_EQ(shots(), 3) << "nobody is to be fought";
    battle.OnInitializeMonster(monster);
    // The 9 metres would have been three shots; with a monster back they come down to one.
    walk(0.5f);
    EXPECT_EQ(shots(), 4) << "one, however far he came";
    trail->SetFinalized();

    // Whoever walks first strikes harder when he stops, but not into the air.
    row.iValue1 = 1;
    const auto stop = TestFight::Give(player, eAffectorType::CreateHitObjectMoving, row);
    // Two whole shares of 3 lie in these 7 metres, yet without a target he holds back, and with
    // one he fires once.
    walk(7);
    fight.Frames(2);
    EXPECT_EQ(shots(), 4);
    player.targetingProcessor->ForceSetTarget(*monster.GetCollider());
    fight.Frames(2);
    EXPECT_EQ(shots(), 5) << "one, however far he came";
    // 2 metres alone are too few, and what was over from the 7 is not added, else a shot would
    // come here.
    walk(2);
    fight.Frames(2);
    EXPECT_EQ(shots(), 5);
    stop->SetFinalized();

    // Shoots while walking as often as standing, times a factor.
    player.transform().SetPosition(Vec3(0));
    monster.transform().SetPosition({3.5f, 0, 4});
    player.playerAI->targetCollider = monster.GetCollider();
    row = TableRow(-1, 0, 2);
    row.sValue1 = "Shot";
    const auto moving = TestFight::Give(player, eAffectorType::AttackOnMoving, row);
    fight.Run(1);
    EXPECT_EQ(shots(), 5);
    // Way divided by speed is a walk of 2.5 attack delays, which holds two shots: 5 and 2 make 7.
    // The second of standing before it gave none.
    walk(speed * player.actorStatus->GetValue(eActorStatus::AttackDelay) * 2.5f);
    EXPECT_EQ(shots(), 7);
    moving->SetFinalized();

    // His own attack comes whole, and besides those that he makes when he stands.
    player.transform().SetPosition(Vec3(0));
    player.cooltimeProcessor->Clear();
    TestFight::Give(player, eAffectorType::AttackOnMoving, TableRow(-1));
    player.actionController->animator->CrossFade(Animator::Hash("Attack"), 0);
    fight.Frames(1);
    // Equal in each field, so it is told from the first just by being another object. In the list
    // below the first comes again, and 7 and 2 make 9.
    const auto second = std::make_shared<MeHitObject>(*shot);
    for (const auto& one : {shot, second, shot}) AttackOnMovingAffector::OnFire(own, *one);
    walk(speed * Time::kStep * 3);
    EXPECT_EQ(shots(), 9);
    // Shots on the way must leave the cooldown of his standing attack alone.
    EXPECT_FALSE(player.cooltimeProcessor->CheckCooltime("Attack"));

    // Corm lashes who is farther off: on the way he struck the air in front of them.
    row = TableRow(2);
    row.sValue1 = "Ultimate";
    TestFight::Give(player, eAffectorType::ChangeAttackStateByDistance, row);
    player.actionController->animator->CrossFade(Animator::Hash("Ultimate"), 0);
    fight.Frames(1);
    // One shot is fired under Ultimate, where Attack had two. The monster is about 5.3 metres off,
    // so the walk has to repeat that one: 9 and 1 make 10.
    AttackOnMovingAffector::OnFire(own, *second);
    player.cooltimeProcessor->Clear();
    walk(speed * Time::kStep * 3);
    EXPECT_EQ(shots(), 10);
}

TEST_F(Shots, FromTheStruckOneToTheNext) {
    MonsterActor& next = fight.AddMonster("Puddle", {2, 0, 5});
    const auto shot = AddShot();
    shot->ricochetCount = 2;
    // The effect runs on the struck monster, so the template has to be in its list as well.
    monster.selfPassivePreloadObjectList = player.selfPassivePreloadObjectList;
    Row fire;
    fire.sValue1 = "Shot";
    fire.iValue2 = 1;
    const float hp = next.actorStatus->GetHP();
    monster.affectorProcessor->ExcuteAffector(eAffectorType::CreateHitObject, fire, HitOf(&player, 1));
    fight.Run(0.3f);
    EXPECT_LT(next.actorStatus->GetHP(), hp);
}

TEST_F(Shots, WhatIsThrownSummons) {
    AddShot()->createPositionType = eCreatePositionType::WorldPosition;
    const auto summoned = SceneObject::CreatePrototype("Summoned");
    player.selfPassivePreloadObjectList.push_back(summoned.get());
    const auto count = [] {
        return std::count_if(Scene::roots().begin(), Scene::roots().end(), [](const SceneObject* object) {
            return object->activeSelf() && object->name.starts_with("Summoned");
        });
    };
    Row row = TableRow(0.5f);
    row.sValue1 = "Shot";
    row.sValue2 = "Summoned";
    // The second round shows that a new throw removes what the last one summoned, before its own
    // lands after 0.5 s.
    for (int i = 0; i < 2; ++i) {
        TestFight::Give(player, eAffectorType::TransportSummon, row);
        EXPECT_EQ(count(), 0) << "the one before has gone";
        fight.Run(0.6f);
        EXPECT_EQ(count(), 1);
    }
    TestFight::Give(player, eAffectorType::TransportSummon, row);
    ++StageManager::instance().playStage;
    fight.Run(0.6f);
    EXPECT_EQ(count(), 0) << "the next stage has begun";
}

TEST_F(Shots, EnemyShotsAreWipedOff) {
    const auto shot = AddShot();
    shot->speed = 0.01f;
    const auto fireAt = [&](const Vec3& position) {
        shot->offset = position + kUp;
        return HitObject::InitializeHit(player.transform(), *shot, monster, player.transform());
    };
    HitObject* ahead = fireAt({0, 0, 2});
    // Its centre is at about 47 degrees, outside the 45 to each side that 90 degrees leave, but
    // with its radius of 0.2 the ball reaches some 0.1 metres in.
    HitObject* atTheEdge = fireAt({2, 0, 1.85f});
    HitObject* beside = fireAt({2, 0, 0});
    HitObject* far = fireAt({0, 0, 6});
    bool removed = false;
    RemoveColliderHitObjectAffector::Remove(Vec3(0), 4, 90, kForward, 1, removed);
    EXPECT_FALSE(removed) << "they are the monsters' own";
    RemoveColliderHitObjectAffector::Remove(Vec3(0), 4, 90, kForward, 0, removed);
    EXPECT_TRUE(removed);
    fight.Frames(2);
    EXPECT_FALSE(ahead->object().activeSelf());
    EXPECT_FALSE(atTheEdge->object().activeSelf());
    EXPECT_TRUE(beside->object().activeSelf());
    EXPECT_TRUE(far->object().activeSelf());
}

TEST_F(Shots, WallsTurnAroundTheirOwner) {
    const auto wall = SceneObject::CreatePrototype("Wall");
    wall->Add<BoxCollider>();
    player.selfPassivePreloadObjectList.push_back(wall.get());
    Row row = TableRow(-1, 1, 3);
    row.sValue1 = "Wall";
    const auto effect = TestFight::Give(player, eAffectorType::CreateWall, row);
    fight.Run(4.5f);
    // Moved far from where the walls were set up: they have to be found around the new place, and
    // gone as soon as the effect ends, without a frame between.
    player.transform().SetPosition({10, 0, 0});
    fight.Frames(2);
    std::array<Collider*, 10> found;
    EXPECT_EQ(Physics::Overlap({10, 1, 0}, 2, Layers::Mask("Team0Barrier"), found), 3);
    effect->SetFinalized();
    EXPECT_EQ(Physics::Overlap({10, 1, 0}, 2, Layers::Mask("Team0Barrier"), found), 0);
    // No check follows: a row with 0 here has to get through two frames.
    row.fValue2 = 0;
    TestFight::Give(player, eAffectorType::CreateWall, row);
    fight.Frames(2);
}
