/*
 * Lets groups of monsters loose on a hero in a simulated battle, and measures how far apart they
 * stand, from which sides they come and how many are close to him. His AI is off in each test, so
 * that the crowd makes the difference. Behaviour that changes over time is sampled in short runs
 * and judged by its maximum, its average or its share of the looks, since a single moment would
 * say little.
 */
#include "game/battle/elbow_room.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

// Bodies alone would let them stand 0.9 metres apart.
TEST(ElbowRoom, ThoseWhoComeTogetherStayOneByOne) {
    // Four start in a square with sides of 0.9 m and have a long way to him, on which they have to
    // spread out.
    BattleScene scene;
    scene.AddHero("Actor0201", {0, 0, -9}).EnableAI(false);
    std::vector<MonsterActor*> puddles;
    for (int i = 0; i < 4; ++i)
        puddles.push_back(&scene.AddMonster("Puddle", {0.9f * float(i % 2), 0, 6 + 0.9f * float(i / 2)}));
    scene.Run(4.5f);
    for (std::size_t i = 0; i < puddles.size(); ++i)
        for (std::size_t j = 0; j < i; ++j)
            EXPECT_GT(Length(puddles[i]->transform().position() - puddles[j]->transform().position()), 1.2f);
}

// Their AI is off, so it is not their own steps that bring them apart.
TEST(ElbowRoom, ThoseWhoHaveLandedOnOneSpotPart) {
    BattleScene scene;
    scene.AddHero("Actor0201", {0, 0, -9}).EnableAI(false);
    std::vector<MonsterActor*> skips;
    // The squares put them on a curve: no two share a point, which would leave them without a
    // direction to part in, and they don't stand in one line.
    for (int i = 0; i < 6; ++i)
        skips.push_back(&scene.AddMonster("Mudskip", {0.1f * float(i), 0, 6 + 0.05f * float(i * i)}));
    for (MonsterActor* skip : skips) skip->EnableAI(false);
    scene.Run(1.2f);
    for (std::size_t i = 0; i < skips.size(); ++i)
        for (std::size_t j = 0; j < i; ++j)
            EXPECT_GT(Length(skips[i]->transform().position() - skips[j]->transform().position()), 1.1f);
}

/// Nobody touches him there, and he stood in a crate.
TEST(ElbowRoom, WhoHidesInTheDarkMakesRoomButGoesThroughNoWall) {
    BattleScene scene;
    scene.AddHero("Actor0201", {0, 0, -9}).EnableAI(false);
    const Ref<SceneObject> crate = SceneObject::Create("Crate");
    crate->transform.SetPosition({0, 0, 8});
    // Reaches from 7 to 9 in z, so its near face is 1 m in front of the hidden one.
    crate->Add<BoxCollider>()->SetSize({6, 4, 2});
    MonsterActor& hidden = scene.AddMonster("DimKettlecrab", {0, 0, 6});
    MonsterActor& other = scene.AddMonster("Puddle", {0.1f, 0, 5.6f});
    hidden.EnableAI(false);
    other.EnableAI(false);
    scene.Run(1.2f);
    // Makes sure that he really hides, or the rest would test an ordinary monster.
    ASSERT_FALSE(hidden.GetCollider()->enabled());
    EXPECT_GT(Length(hidden.transform().position() - other.transform().position()), 1.1f);
    // The condition sets the speed anew and is never met, so he is driven at the crate for the
    // whole second. Unhindered he would come to about 10.
    scene.RunUntil([&] { return hidden.GetRigidbody()->SetVelocity(4.f * kForward), false; }, 1);
    EXPECT_LT(hidden.transform().position().z, 7);
    // Nor may he be thrown back from it.
    EXPECT_GT(hidden.transform().position().z, 5);
}

TEST(ElbowRoom, ThoseWhoComeFromOneSideStandAroundHimInTheEnd) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -5});
    hero.EnableAI(false);
    std::vector<MonsterActor*> puddles;
    // Two rows of three, all of them on the same side of him.
    for (int i = 0; i < 6; ++i)
        puddles.push_back(&scene.AddMonster("Puddle", {1.3f * float(i % 3) - 1.3f, 0, 2 + 1.3f * float(i / 3)}));
    scene.Run(7);
    std::vector<float> angles;
    for (const MonsterActor* puddle : puddles) {
        const Vec3 way = puddle->transform().position() - hero.transform().position();
        angles.push_back(std::atan2(way.x, way.z));
    }
    std::sort(angles.begin(), angles.end());
    // The gap across the back, where the angles jump from 180 to -180 degrees. The loop below sees
    // only gaps between sorted neighbours and would miss it.
    float widestGap = angles.front() + 2 * kPi - angles.back();
    for (std::size_t i = 1; i < angles.size(); ++i) widestGap = std::max(widestGap, angles[i] - angles[i - 1]);
    // Six spread evenly would leave gaps of 60 degrees, and a crowd on one side leaves more than
    // 180.
    EXPECT_LT(widestGap, 150 * kDegrees);
}

TEST(ElbowRoom, InANarrowPlaceTheyQueueInsteadOfStandingInEachOther) {
    BattleScene scene;
    scene.AddHero("Actor0201", {0, 0, -5}).EnableAI(false);
    for (const float side : {-1.f, 1.f}) {
        const Ref<SceneObject> wall = SceneObject::Create("Wall");
        // The inner faces are at 1.4 m on either side, which leaves a lane of 2.8 m.
        wall->transform.SetPosition({side * 1.9f, 1, 0});
        wall->Add<BoxCollider>()->SetSize({1, 2, 14});
    }
    std::vector<MonsterActor*> flock;
    // Two columns of four, 0.9 m apart, with 1 m between the rows.
    for (int i = 0; i < 8; ++i)
        flock.push_back(&scene.AddMonster("SmallPuddle", {0.9f * float(i % 2) - 0.45f, 0, 1 + float(i / 2)}));
    constexpr int kTimes = 60;
    int close = 0;
    for (int i = 0; i < kTimes; ++i) {
        scene.Run(0.1f);
        // Counts monsters, not pairs: two that are too close to each other add 2.
        close += int(std::count_if(flock.begin(), flock.end(), [&](const MonsterActor* one) {
            return std::any_of(flock.begin(), flock.end(), [&](const MonsterActor* other) {
                return one != other && Length(one->transform().position() - other->transform().position()) < 1;
            });
        }));
    }
    // A tenth of 60 looks at 8 monsters, so 48. Short moments of crowding are allowed.
    EXPECT_LT(close, kTimes * int(flock.size()) / 10);
}

TEST(ElbowRoom, TheyTakeTurns) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, 0});
    hero.EnableAI(false);
    std::vector<MonsterActor*> puddles;
    for (int i = 0; i < 8; ++i) {
        // One every 45 degrees, 4 m away: all of them start outside the ring and have equally far
        // to go.
        const float angle = kPi / 4 * float(i);
        puddles.push_back(&scene.AddMonster("Puddle", {4 * std::sin(angle), 0, 4 * std::cos(angle)}));
    }
    std::ptrdiff_t most = 0;
    for (int i = 0; i < 60; ++i) {
        scene.Run(0.1f);
        // The highest count of all looks matters, because a single rush of the whole crowd would
        // be the failure.
        most = std::max(most, std::count_if(puddles.begin(), puddles.end(), [&](const MonsterActor* puddle) {
                            return Length(puddle->transform().position() - hero.transform().position()) < 1.8f;
                        }));
    }
    // Without this a crowd that never comes near would pass.
    EXPECT_GE(most, 1);
    EXPECT_LE(most, 4);  // two strike, two are on their way back
}

// Six shrimps leapt at him from where they had just landed: one heap, and no way out to be seen.
TEST(ElbowRoom, OfThoseWhoLeapTwoComeAtATimeAndTheOthersStandBack) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, 0});
    hero.EnableAI(false);
    std::vector<MonsterActor*> shrimps;
    for (int i = 0; i < 6; ++i) {
        // One every 60 degrees, so that none is nearer than another at the start.
        const float angle = kPi / 3 * float(i);
        shrimps.push_back(&scene.AddMonster("Flickshrimp", {4 * std::sin(angle), 0, 4 * std::cos(angle)}));
    }
    std::ptrdiff_t most = 0;
    float near = 0;
    constexpr int kLooks = 100;
    for (int i = 0; i < kLooks; ++i) {
        scene.Run(0.1f);
        // Filled up again at each look, so that he lasts for the whole ten seconds.
        hero.actorStatus->SetHpRatio(1);
        most = std::max(most, std::ranges::count_if(shrimps, [](const MonsterActor* shrimp) {
                            return shrimp->actionController->mecanimState->IsState(eMecanimState::Attack);
                        }));
        // Each look adds its count divided by the number of looks, so the sum is the average
        // number close to him.
        near += float(std::ranges::count_if(
                    shrimps,
                    [&](const MonsterActor* shrimp) {
                        return Length(Flat(shrimp->transform().position() - hero.transform().position())) < 1.8f;
                    })) /
                kLooks;
    }
    // Exactly two: more would be a heap, and fewer would mean that a turn is left unused.
    EXPECT_EQ(most, 2);
    EXPECT_LT(near, 1.5f);
}

/// Two of them hide all of him.
TEST(ElbowRoom, OfLargeOnesOneStrikesAtATimeAndTheOthersStandBack) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    hero.EnableAI(false);
    std::vector<MonsterActor*> foes;
    for (int i = 0; i < 5; ++i) {
        const float angle = 2 * kPi / 5 * float(i);
        foes.push_back(&scene.AddMonster("BigKettlecrab", {5 * std::sin(angle), 0, 5 * std::cos(angle)}));
    }
    const auto distance = [&](const MonsterActor* foe) {
        return Length(foe->transform().position() - hero.transform().position());
    };
    std::ptrdiff_t striking = 0, near = 0;
    for (int i = 0; i < 100; ++i) {
        scene.Run(0.1f);
        hero.actorStatus->SetHpRatio(1);
        // The state is asked, not the distance, so one that attacks from further off counts as
        // well.
        striking = std::max(striking, std::ranges::count_if(foes, [&](const MonsterActor* foe) {
                                return foe->actionController->mecanimState->IsState(eMecanimState::Attack);
                            }));
        // At 3.5 m a large one on its way back stops blocking the next, so those nearer than that
        // are the ones in question.
        near =
            std::max(near, std::ranges::count_if(foes, [&](const MonsterActor* foe) { return distance(foe) < 3.5f; }));
    }
    EXPECT_EQ(striking, 1);
    // One that strikes and one that is just changing places with it.
    EXPECT_LE(near, 2);
}

TEST(ElbowRoom, InACornerTheyLeaveHimAWayOut) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, 0});
    hero.EnableAI(false);
    for (const bool isBehind : {false, true}) {
        const Ref<SceneObject> wall = SceneObject::Create("Wall");
        // The walls meet behind him on the left, with their faces 1 m from him. Open is the
        // quarter between straight ahead and right, and its middle is at 45 degrees.
        wall->transform.SetPosition(isBehind ? Vec3(5, 1, -1.5f) : Vec3(-1.5f, 1, 5));
        wall->Add<BoxCollider>()->SetSize(isBehind ? Vec3(14, 2, 1) : Vec3(1, 2, 14));
    }
    std::vector<MonsterActor*> foes;
    // They start in a slanting row right across that way out.
    for (int i = 0; i < 4; ++i)
        foes.push_back(&scene.AddMonster("Puddle", {3 + 0.9f * float(i), 0, 7 - 0.9f * float(i)}));
    // Time to arrive and to take their places before anything is counted.
    scene.Run(6);
    constexpr int kTimes = 40;
    int shut = 0;
    for (int i = 0; i < kTimes; ++i) {
        scene.Run(0.1f);
        shut += std::ranges::any_of(foes, [&](const MonsterActor* foe) {
            const Vec3 way = foe->transform().position() - hero.transform().position();
            // Whoever is within 1.8 m has come to strike and may stand there. Of the others none
            // should wait within 12 degrees of the middle.
            return Length(way) > 1.8f && std::abs(std::atan2(way.x, way.z) - 45 * kDegrees) < 12 * kDegrees;
        });
    }
    // They may cross it on their way, so it has to be open in more than half of the looks.
    EXPECT_LT(shut, kTimes / 2);
}

TEST(ElbowRoom, WhoDoesNotStrikeStaysAtArmsLength) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    hero.EnableAI(false);
    std::vector<MonsterActor*> foes;
    // All three start nearly inside him, at 0.2 to 0.9 m.
    for (const Vec3& place : {Vec3(0.2f, 0, 0), Vec3(-0.8f, 0, 0.3f), Vec3(0, 0, -0.9f)})
        foes.push_back(&scene.AddMonster("Kettlecrab", place));
    scene.Run(0.3f);  // they find him
    for (MonsterActor* foe : foes) foe->EnableAI(false);
    // At full push the innermost needs about a quarter of a second for the 0.9 m that it lacks, so
    // this is ample.
    scene.Run(0.7f);
    for (const MonsterActor* foe : foes)
        EXPECT_GT(Length(foe->transform().position() - hero.transform().position()), 1.1f);
}

TEST(ElbowRoom, WhoStrikesStandsBeforeHimAndStillReachesHim) {
    // The least distance differs with the size of the body and with how it is drawn.
    const std::pair<const char*, float> nearestOf[] = {
        {"Flickshrimp", 0.85f}, {"Mudskip", 0.85f}, {"Starfoot", 1.3f}, {"Ribling", 1.8f}};  // the last is drawn wide
    for (const auto& [name, least] : nearestOf) {
        SCOPED_TRACE(name);
        BattleScene scene;
        PlayerActor& hero = scene.AddHero("Actor0201");
        hero.EnableAI(false);
        const MonsterActor& foe = scene.AddMonster(name, {0, 0, 2.4f});
        float nearest = 10;
        // Eight seconds in short steps, so that the closest moment of a quick leap isn't missed.
        for (int i = 0; i < 160; ++i) {
            scene.Run(0.05f);
            nearest = std::min(nearest, Length(foe.transform().position() - hero.transform().position()));
        }
        EXPECT_GT(nearest, least);
        // Keeping away altogether would pass the check above, so each one must also have hurt him.
        EXPECT_LT(hero.actorStatus->GetHPRatio(), 1);
    }
}

/// All of them stood in him, and none was seen in that heap.
TEST(ElbowRoom, OfAFlockTwoTouchHimAtATimeAndTheOthersWaitAroundHim) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -4});
    hero.EnableAI(false);
    std::vector<MonsterActor*> flock;
    for (int i = 0; i < 8; ++i)
        flock.push_back(&scene.AddMonster("SmallPuddle", {1.6f * float(i % 4) - 2.4f, 0, 1 + 1.5f * float(i / 4)}));
    const auto count = [&](float within) {
        return float(std::ranges::count_if(flock, [&](const MonsterActor* one) {
            return Length(one->transform().position() - hero.transform().position()) < within;
        }));
    };
    // The approach is left out, as it would lower both averages.
    scene.Run(5);
    constexpr int kLooks = 60;
    float atHim = 0, around = 0;
    for (int i = 0; i < kLooks; ++i) {
        scene.Run(0.1f);
        // Averages again. Those within 2 m are also among those within 4.2 m.
        atHim += count(2) / kLooks;
        around += count(4.2f) / kLooks;
    }
    // Somebody should be at him nearly all the time, but on average fewer than three.
    EXPECT_GT(atHim, 0.8f);
    EXPECT_LT(atHim, 3);
    EXPECT_GT(around, 6.5f) << "nobody has to look for them";
    EXPECT_LT(hero.actorStatus->GetHPRatio(), 1) << "they touch who stands still";
    // Looks at the final moment only. The limit is lower than for the other puddles above, as
    // these are the small ones.
    for (std::size_t i = 0; i < flock.size(); ++i)
        for (std::size_t j = 0; j < i; ++j)
            EXPECT_GT(Length(flock[i]->transform().position() - flock[j]->transform().position()), 0.7f);
}
