/*
 * Taps and clicks on things of the Landing and checks where that leads: to a tooltip, the Loft,
 * the chest, the board, a portal, or nowhere. Every test builds its own TestScene by name and puts
 * the title away with EndTitle before it taps. What follows takes time, so RunUntil plays the
 * scene until a condition holds or its limit is over, and ASSERT_TRUE stands where the rest of a
 * test needs that condition.
 */
#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/renderer.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "game/account/currency_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/equip/loft/time_space_portal.h"
#include "game/hero/character_info_canvas.h"
#include "game/lobby/events/event_board.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/lobby_testing.h"
#include "game/lobby/treasure_chest.h"
#include "game/showcase/strength_testing.h"

TEST(LandingTaps, WhatIsTappedInTheWalletSaysWhatItIsFor) {
    TestScene scene("loft");
    EndTitle(scene);
    for (const char* money : {"Gold", "Pearls"}) {
        scene.Click(std::string("LobbyCanvas/Top/Wallet/") + money);
        EXPECT_TRUE(TestScene::IsShown("TooltipCanvas")) << money;
        EXPECT_FALSE(TestScene::IsShown("FullscreenYesNoCanvas")) << "he is asked whether he wants to leave";
        // The tooltip is hidden again, or the second round would find that of the first still
        // shown and pass without one of its own.
        TooltipCanvas::Hide();
        scene.Run(1);
    }
}

TEST(LandingTaps, HeGoesToAThingWhoseNameIsTapped) {
    TestScene scene("loft");
    EndTitle(scene);
    Hand::Tap(Hand::PixelOf(*TestScene::Find("TimeSpacePortal/Name/Plate")));
    EXPECT_TRUE(scene.RunUntil([] { return TimeSpaceGround::IsShown(); }, 8));
}

TEST(LandingTaps, ATapOnSomebodyWhoIsFreeLeadsNowhere) {
    TestScene scene("veteran");
    EndTitle(scene);
    const Transform& hero = BattleInstanceManager::instance().playerActor->transform();
    for (const char* name : {"Company/Mend", "Company/Sweep"}) {
        ASSERT_TRUE(scene.RunUntil([=] { return TestScene::IsShown(name); }, 3)) << name;
        const Vec3 feet = TestScene::Find(name)->transform.position();
        for (const float height : {0.3f, 0.9f, 1.5f}) {
            // Taken anew for each height, since the three taps follow one another in the same
            // scene: each of them may move him by less than 0.3.
            const Vec3 before = hero.position();
            TapAt(feet + kUp * height);
            scene.Run(1);
            EXPECT_LT(Length(Flat(hero.position() - before)), 0.3f) << name << " " << height;
        }
    }
}

TEST(LandingTaps, WhoTapsAThingFindsItOpenWhenHeGetsThere) {
    const Vec3 lid = kUp, groundBesideIt(1.4f, 0, 0);
    for (const Vec3& place : {groundBesideIt, lid}) {
        TestScene scene("veteran");
        EndTitle(scene);
        Hand::Tap(Vec2(Camera::main()->WorldToScreenPoint(TreasureChest::instance().transform().position() + place)));
        // On the lid the box must open within 5; on the ground 1.4 beside it RunUntil has to run
        // out and give false. Both cases are thus compared with place == lid, each in a fresh
        // scene.
        EXPECT_EQ(scene.RunUntil([] { return TestScene::IsShown("RandomBoxScreenCanvas"); }, 5), place == lid);
    }
}

TEST(LandingTaps, WhoGoesDownToTheLoftIsNotTakenToTheStageOfHeroes) {
    TestScene scene("loft");
    EndTitle(scene);
    scene.Run(2);  // until the plate has grown
    Hand::Tap(Hand::PixelOf(*TestScene::Find("TimeSpacePortal/Name/Plate")));
    ASSERT_TRUE(scene.RunUntil([] { return bool(TimeSpacePortal::instance().processing); }, 8));
    // The click comes only once the portal is at work and he is already bound for the Loft; it
    // must neither stop that nor open the hero's screen.
    scene.Click("LobbyCanvas/Menu/Offer");
    ASSERT_TRUE(scene.RunUntil([] { return TimeSpaceGround::IsShown(); }, 8));
    EXPECT_FALSE(TestScene::IsShown("CharacterInfoCanvas"));
}

// Seen from there, the chest lies behind the end of the name and the badge.
TEST(LandingTaps, HeGoesFromTheChestToTheLoftWhoseBadgeIsTapped) {
    TestScene scene("loft");
    CurrencyData::instance().gold = 0;  // two cards would cover it
    EndTitle(scene);
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    hero.transform().SetPosition(TreasureChest::instance().transform().position() - kForward * 2.f);
    scene.Run(2);
    const Vec3 badge = TimeSpacePortal::instance().worldCanvas->transform.position();
    TapAt(badge);
    EXPECT_TRUE(scene.RunUntil([] { return TimeSpaceGround::IsShown(); }, 8));
}

TEST(LandingTaps, HeGoesToTheBoardWhoseBadgeIsTapped) {
    TestScene scene("loft");
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("EventBoard/News"); }, 3));
    Hand::Tap(Hand::PixelOf(*TestScene::Find("EventBoard/News")));
    EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("EventBoardIndicator/Box/Buttons/Use"); }, 5));
}

TEST(LandingTaps, HeGoesToTheWayToTheFlatsWhoseSignIsTapped) {
    TestScene scene("veteran");
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("NodeWarPortal/Panel/Plate"); }, 3));
    const Vec3 portal = TestScene::Find("NodeWarPortal")->transform.position();
    Transform& hero = BattleInstanceManager::instance().playerActor->transform();
    // He starts 2 off on both axes, about 2.83 away on the ground and well beyond the 1.3 asked
    // for below, so he has to come nearer for the test to pass.
    hero.SetPosition(portal - Vec3(2, 0, 2));
    scene.Run(2);
    Hand::Tap(Hand::PixelOf(*TestScene::Find("NodeWarPortal/Panel/Plate")));
    EXPECT_TRUE(scene.RunUntil([&] { return Length(Flat(hero.position() - portal)) < 1.3f; }, 5));
}
