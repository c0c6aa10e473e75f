/*
 * Plays whole fights and single blows in a battle scene and judges them by what they leave behind:
 * HP, running affectors and ground marked as dangerous. Where a fight is to go as in play, `Thumb`
 * steers the hero through the joystick and his AI strikes; where one blow matters, the AI is often
 * switched off and the action or animator state is started by hand. `RunUntil` tells whether its
 * condition came true in time, so a condition that returns false watches the whole span.
 */
#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/core/random.h"
#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/drawn_danger_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/battle/targeting_processor.h"

namespace {

/// Plays as people do who let their hero strike by himself: a thumb on the joystick takes him to where he can, no more.
class Thumb {
public:
    explicit Thumb(PlayerActor& hero) : _hero(hero) {
        Screen::SetSizeWithoutWindow({720, 1280});
        SceneObject::Create("Camera")->Add<Camera>();
        Instantiate(LoadNow("ScreenJoystick"));
    }
    // Input is static, so a finger left down could outlast the scene.
    ~Thumb() { Input::ReleaseAll(); }
    // Goes for the nearest live monster and lets go within 5 of it, where the hero strikes by
    // himself. From (0, 0, -6) to a Puddle at (-2, 0, 3) it is about 9.2, so the finger goes down
    // at (360, 300) and is drawn 90 along that way, to about (340.5, 387.9). With nobody left the
    // way stays at 100 along x, and he walks on.
    void Steer() {
        const Vec3 position = _hero.transform().position();
        Vec3 way(100, 0, 0);
        for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
            const Vec3 there = Flat(monster->transform().position() - position);
            if (Length(there) < Length(way)) way = there;
        }
        // Old and new state together tell the cases apart: first touch, drag, and one last frame
        // that lifts the finger.
        const bool wasDown = std::exchange(_down, Length(way) > 5);
        if (_down && !wasDown) Input::Feed({0, Touch::ePhase::Down, kPlace});
        way = Normalize(way) * 90.f;
        if (_down || wasDown)
            Input::Feed({0, _down ? Touch::ePhase::Move : Touch::ePhase::Up, kPlace + Vec2(way.x, way.z)});
    }

private:
    static constexpr Vec2 kPlace{360, 300};

    PlayerActor& _hero;
    bool _down = false;
};

/// It aims at him, and neither of them does anything by himself.
MonsterActor& AddWaitingBollard(BattleScene& scene, PlayerActor& hero) {
    MonsterActor& boss = scene.AddMonster("OldBollard", {0, 0, 3});
    // Both are switched off before the first frame, so that neither begins an action that the test
    // has not asked for.
    hero.EnableAI(false);
    boss.EnableAI(false);
    scene.Frames(2);
    boss.targetingProcessor->ForceSetTarget(*hero.GetCollider());
    return boss;
}

}  // namespace

TEST(Fight, ThePlayerOnlyWalksAndFiveMonstersOfThreeKindsAreCleared) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -6});
    Thumb thumb(hero);
    const std::pair<const char*, Vec3> monsters[] = {{"Puddle", {-2, 0, 3}},
                                                     {"Puddle", {2, 0, 3}},
                                                     {"Kettlecrab", {0, 0, 6}},
                                                     {"Spitreed", {-2, 0, 7}},
                                                     {"Spitreed", {3, 0, 7}}};
    for (const auto& [address, position] : monsters) scene.AddMonster(address, position);
    scene.Frames(2);
    EXPECT_TRUE(scene.RunUntil(
        [&] {
            thumb.Steer();
            return BattleInstanceManager::instance().GetLiveMonsterList().empty();
        },
        60));
    EXPECT_FALSE(hero.actorStatus->IsDie());
    EXPECT_LT(hero.actorStatus->GetHPRatio(), 1) << "they fought back";
}

TEST(Fight, OneOfThemFallsInTheEndAlsoWhereBothHealAsQuicklyAsTheyAreHurt) {
    for (const std::string foe : {"Nursemoth", "OldBollard"}) {
        BattleScene scene;
        PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -3});
        Thumb thumb(hero);
        MonsterActor& monster = scene.AddMonster(foe, {0, 0, 3});
        scene.Frames(2);
        // At a share of 0.5 both get half their full HP back each second, whatever the frame time,
        // so in the first 25 seconds as much as 12.5 lives.
        const auto heals = [](ActorStatus& status, float share) {
            if (!status.IsDie()) status.AddHP(share * status.GetValue(eActorStatus::MaxHp) * Time::delta());
        };
        const auto fight = [&] {
            thumb.Steer();
            heals(*hero.actorStatus, 0.5f);
            heals(*monster.actorStatus, 0.5f);
            return hero.actorStatus->IsDie() || monster.actorStatus->IsDie();
        };
        // The fight goes on from the first call to the second, so somebody has to fall between 25
        // and 175 seconds.
        EXPECT_FALSE(scene.RunUntil(fight, 25)) << foe << " falls anyway";
        EXPECT_TRUE(scene.RunUntil(fight, 150)) << foe;
    }
}

/// The first thing to learn: who stands still strikes a hard shell.
TEST(Fight, OldBollardReelsWhenNobodyStandsInHisWay) {
    for (const bool stepsAside : {false, true}) {
        BattleScene scene;
        PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -3});
        MonsterActor& boss = AddWaitingBollard(scene, hero);
        boss.transform().LookAt(hero.transform().position());
        Animator& animator = *boss.actionController->animator;
        animator.CrossFade(AnimatorHash("Charge"), 0.05f);
        // The step comes after the rush has begun: he leaves a line that runs along x = 0 and
        // stands 4 beside it.
        scene.RunUntil([&] { return boss.affectorProcessor->IsContinuousAffectorType(eAffectorType::Rush); }, 3);
        if (stepsAside) hero.transform().SetPosition({4, 0, -3});
        const auto reels = [&] {
            return boss.affectorProcessor->IsContinuousAffectorType(eAffectorType::EnlargeDamage);
        };
        // If he stays put there must be no reeling for the full 4 seconds; if he stepped aside it
        // must come within them.
        EXPECT_EQ(scene.RunUntil(reels, 4), stepsAside);
    }
}

// Its stones were still announced under a hero who had just dazed it.
TEST(Fight, WhoIsDazedTakesBackWhatHeHasAnnounced) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -3});
    MonsterActor& boss = AddWaitingBollard(scene, hero);
    Animator& animator = *boss.actionController->animator;
    animator.CrossFade(AnimatorHash("Gather"), 0.05f);
    const auto isRed = [&] { return DrawnDanger().Covers(hero.transform().position()); };
    // Asserted, because without red ground the last check would pass and prove nothing.
    ASSERT_TRUE(scene.RunUntil(isRed, 3));
    animator.CrossFade(AnimatorHash("Reel"), 0.05f);
    scene.Run(0.2f);
    EXPECT_FALSE(isRed());
}

// Broad strokes touch what stands beside them: they must not end there.
TEST(Fight, EverybodyStrikesAlongTheEdgeOfTheMap) {
    constexpr float kAtTheEdge = 11.05f;
    const auto hurts = [](const std::string& hero, const char* attack) {
        BattleScene scene;
        PlayerActor& striker = scene.AddHero(hero, {kAtTheEdge, 0, 0});
        // The foe stands 2.3 ahead at the same x, so the edge runs alongside the blow.
        MonsterActor& monster = scene.AddMonster("Kettlecrab", {kAtTheEdge, 0, 2.3f});
        scene.Frames(2);
        striker.EnableAI(false);
        monster.EnableAI(false);
        striker.targetingProcessor->ForceSetTarget(*monster.GetCollider());
        striker.actionController->PlayActionByActionName(attack);
        return scene.RunUntil([&] { return monster.actorStatus->GetHPRatio() < 1; }, 2);
    };
    // Ids are copied out and that scene is closed before the fights, each of which opens its own.
    std::vector<std::string> heroes;
    {
        BattleScene scene;
        for (const ActorTableData& row : TableDataManager::instance().actorTable.dataArray)
            heroes.push_back(row.actorId);
    }
    for (const std::string& hero : heroes) EXPECT_TRUE(hurts(hero, "Attack")) << hero;
    EXPECT_TRUE(hurts("Actor1005", "Ultimate"));
}

TEST(Fight, PotsFlyOverWallsAndTheirEmbersGoOnHurting) {
    BattleScene scene;
    scene.AddHero("Actor0031");
    MonsterActor& monster = scene.AddMonster("Puddle", {0, 0, 5});
    const Ref<SceneObject> wall = SceneObject::Create("Wall");
    wall->transform.SetPosition({0, 1, 2.5f});
    wall->Add<BoxCollider>()->SetSize({8, 2, 0.5f});
    scene.Frames(2);
    monster.EnableAI(false);
    // Much more MaxHp keeps the Puddle alive through the blows, and HP is filled up after it so
    // that the count starts from full.
    ChangeActorStatusAffector::Add(monster, eActorStatus::MaxHp, 10000);
    monster.actorStatus->SetHpRatio(1);
    int hurt = 0;
    float hp = monster.actorStatus->GetHP();
    scene.RunUntil(
        [&] {
            // Counts frames with a loss, so two hits in one frame are one. Returning false keeps
            // it going for the whole 1.8 seconds.
            hurt += monster.actorStatus->GetHP() < hp;
            hp = monster.actorStatus->GetHP();
            return false;
        },
        1.8f);
    EXPECT_GE(hurt, 3);  // the first pot, and its embers before the second one comes
}

TEST(Fight, EachBlowOfTheTunerLeapsToOneMoreUntilTheTopNoteStrikesAll) {
    BattleScene scene;
    PlayerActor& tuner = scene.AddHero("Actor1141");
    std::vector<MonsterActor*> row;
    for (int i = 0; i < 8; ++i) row.push_back(&scene.AddMonster("Puddle", {0, 0, 2 + 1.2f * float(i)}));
    scene.Frames(2);
    tuner.EnableAI(false);
    for (MonsterActor* monster : row) {
        monster->EnableAI(false);
        ChangeActorStatusAffector::Add(*monster, eActorStatus::MaxHp, 10000);
    }
    std::vector<int> struck;
    for (int blow = 0; blow < 6; ++blow) {
        // Refilled before each blow, so that less than full HP means struck by this one.
        for (MonsterActor* monster : row) monster->actorStatus->SetHpRatio(1);
        tuner.targetingProcessor->ForceSetTarget(*row.front()->GetCollider());
        tuner.actionController->PlayActionByActionName("Attack");
        scene.Run(1.5f);
        struck.push_back(int(std::ranges::count_if(
            row, [](const MonsterActor* monster) { return monster->actorStatus->GetHPRatio() < 1; })));
    }
    // Four blows reach 2, 3, 4 and 5, the fifth reaches the whole row of 8, and the sixth begins
    // again at 2.
    EXPECT_EQ(struck, (std::vector<int>{2, 3, 4, 5, 8, 2}));
}

// Whatever goes wrong anywhere in a fight is an error line, and those fail the test.
TEST(Fight, EveryPerkAndManyLivesGoWithoutAnError) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    scene.Frames(2);
    for (const LevelPackTableData& row : TableDataManager::instance().levelPackTable.dataArray) {
        // Perks pile up on the same hero through the loop, so later ones are tried together with
        // those before.
        hero.skillProcessor->AddLevelPack(row.levelPackId, false, 0);
        for (int i = 0; i < 5; ++i) {
            constexpr std::array kKinds = {"Puddle", "Kettlecrab", "Spitreed"};
            Random& random = Random::global();
            BattleInstanceManager::instance().GetCachedObject(LoadNow(kKinds[std::size_t(random.Below(0, 3))]),
                                                              {random.Range(-9, 9), 0, random.Range(-9, 9)},
                                                              kNoRotation);
        }
        scene.Run(2);
        // Filled so that a lack of SP does not keep the ultimate back; whether it is played is not
        // checked.
        hero.actorStatus->SetSpRatio(1);
        hero.actionController->PlayActionByControl(eControllerType::UltimateSkillSlot, eInputType::Tab);
        scene.Run(1);
        // Without this a hero who fell early would leave the rest of the perks untried.
        if (hero.actorStatus->IsDie()) hero.Resurrect();
    }
}
