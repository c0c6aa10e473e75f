/*
 * Checks what the signs of the lobby say, when they give way to something else and whether their
 * words stay inside the picture. A test builds a scene from a test account, changes the account's
 * data through its singletons, ends the title, puts the hero somewhere and lets the scene run. It
 * then asks what is shown, reads texts or alpha, or projects corners through the main camera and
 * compares pixels. Order matters: data that the scene is to be built with is set before
 * Scene::Load, and the title is ended after building. Waits are asserted where the following lines
 * use what they waited for.
 */
#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/renderer.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "game/account/account_news.h"
#include "game/account/currency_data.h"
#include "game/account/player_data.h"
#include "game/account/server_time.h"
#include "game/account/time_space_data.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/object_indicator_canvas.h"
#include "game/battle/hero_picture.h"
#include "game/battle/player_actor.h"
#include "game/equip/loft/time_space_portal.h"
#include "game/hero/power_level_cost.h"
#include "game/lobby/choice_card.h"
#include "game/lobby/daily_box_gauge_canvas.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/lobby_testing.h"
#include "game/lobby/treasure_chest.h"
#include "game/run/chaos/chaos_purifier.h"
#include "game/run/energy_gauge_canvas.h"
#include "game/run/player_indicator_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/daily_shop/daily_shop_data.h"
#include "game/showcase/strength_testing.h"

TEST(LobbySigns, SignsMakeRoomForTitleAndMenuAndComeBack) {
    TestScene scene("veteran");
    // The canvas of the energy gauge speaks for all signs here, by whether it is enabled.
    const auto areSignsShown = [&] {
        return TestScene::Find("EnergyGaugeCanvas/Offset/Canvas")->Get<Canvas>()->enabled();
    };
    // The title is still up at this point, so the signs have to be hidden.
    scene.Frames(2);
    EXPECT_FALSE(areSignsShown());
    EndTitle(scene);
    EXPECT_TRUE(areSignsShown());
    OpenMenu(scene);
    EXPECT_FALSE(areSignsShown());
    // Leaves the menu through a page and its Home button, and the signs have half a second at 60
    // frames a second to return.
    scene.Click(kRing + "Chapters/Button");
    scene.Click("ChapterCanvas/Content/Home");
    scene.Frames(30);
    EXPECT_TRUE(areSignsShown());
}

/// The camera's way to a stage and back must not drag them along.
TEST(LobbySigns, SignsStandInTheirPlaceWhenAPageCloses) {
    TestScene scene("veteran");
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("PostSign/Box"); }, 3));
    // Lets the sign come to rest, or its own movement would count as a shift.
    scene.Frames(60);
    const auto place = [] { return TestScene::Find("PostSign/Box")->transform.position(); };
    const Vec3 before = place();
    UIInstanceManager::instance().ShowCanvasAsync("EquipListCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("EquipListCanvas"); }, 3));
    scene.Frames(90);
    scene.Press(eKey::Escape);
    // The page was open for 90 frames, but after closing there are only three. A sign that had
    // been dragged along and drifted back slowly would still be caught.
    scene.Frames(3);
    ASSERT_FALSE(TestScene::IsShown("EquipListCanvas"));
    EXPECT_LT(glm::distance(place(), before), 0.05f);
}

/// It says most before Open Water, and whoever stands at the chest has the post at the edge of the picture.
TEST(LobbySigns, TheSignOfThePostIsReadWholeFromEverywhere) {
    TestScene scene("veteran");
    PlayerData& player = PlayerData::instance();
    // The limit comes from the table, so the test follows it when it changes. The scene is loaded
    // again to be built with these chapters.
    player.highestPlayChapter = player.selectedChapter =
        TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("PostSign/Box/Plate/Words"); }, 5));
    const SceneObject& words = *TestScene::Find("PostSign/Box/Plate/Words");
    for (const float x : {-3.5f, -2.f, 0.f, 3.f}) {
        BattleInstanceManager::instance().playerActor->transform().SetPosition({x, 0, 1});
        scene.Run(3);
        // Half the width to either side of the origin, which are the ends as long as the pivot is
        // in the middle: a width of 200 gives -100 and 100.
        const Vec3 side(words.Need<Rect>().width() / 2, 0, 0);
        // The left end may not fall below pixel 0, nor the right end go beyond the width of the
        // screen.
        EXPECT_GE(Camera::main()->WorldToScreenPoint(words.transform.TransformPoint(-side)).x, 0) << x;
        EXPECT_LE(Camera::main()->WorldToScreenPoint(words.transform.TransformPoint(side)).x, Screen::size().x) << x;
    }
}

// "To Open Water" lay across the middle of the harbour.
TEST(LobbySigns, WhereTheRoadLeadsStandsBesideTheButtonThatLeadsThere) {
    TestScene scene("loft");
    CurrencyData::instance().gold = 0;  // no card lies there
    TimeSpaceData::instance().AutoEquip();
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("PostSign/Box/Plate"); }, 5));
    for (const float z : {0.f, -1.f, -4.f}) {
        BattleInstanceManager::instance().playerActor->transform().SetPosition({0, 0, z});
        scene.Run(1);
        const Rect& plate = TestScene::Find("PostSign/Box/Plate")->Need<Rect>();
        // Turns a corner from the units of the sign into pixels, with the camera as it stands
        // after the run.
        const auto pixel = [&](const Vec2& corner) {
            return Vec2(Camera::main()->WorldToScreenPoint(plate.transform().TransformPoint(Vec3(corner, 0))));
        };
        const Vec2 low = pixel(plate.area().min), high = pixel(plate.area().max);
        // This area is in pixels like the corners above, so the two can be compared directly.
        const Area& button = ObjectIndicatorCanvas::takenInCorner;
        EXPECT_GE(low.x, 0) << z;
        // The sign ends where the button begins, give or take 2 pixels: with a button from 400 on,
        // its right edge lies between 398 and 402. The lines below keep it within the height of
        // the button.
        EXPECT_NEAR(high.x, button.min.x, 2) << z;
        EXPECT_GE(low.y, button.min.y) << z;
        EXPECT_LE(high.y, button.max.y) << z;
    }
}

// "Tap here for gold and Pearls" lay on the chest, beside a button that led elsewhere.
// "To Open Water" lay across "Open", and neither could be read.
TEST(LobbySigns, WhereTheRoadLeadsWaitsWhileAnotherButtonStandsThere) {
    TestScene scene("veteran");
    CurrencyData::instance().gold = 0;  // no card lies there
    TimeSpaceData::instance().AutoEquip();
    EndTitle(scene);
    const std::string sign = "PostSign/Box/Plate", button = "TreasureChestIndicator/Box/Buttons/Use";
    // Both have to be shown at the same time once, since both are looked up right after this.
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(sign) && TestScene::IsShown(button); }, 5));
    const Rect &words = TestScene::Find(sign)->Need<Rect>(), &open = TestScene::Find(button)->Need<Rect>();
    // Called anew in each frame, because places in the picture change while the scene runs.
    const auto pixelsOf = [](const Rect& plate) {
        const auto pixel = [&](const Vec2& corner) {
            return Vec2(Camera::main()->WorldToScreenPoint(plate.transform().TransformPoint(Vec3(corner, 0))));
        };
        return Area{pixel(plate.area().min), pixel(plate.area().max)};
    };
    int covered = 0, readable = 0;
    for (const Vec3& place : {Vec3(0, 0, -3), Vec3(0, 0, 1), Vec3(0, 0, -4), Vec3(0, 0, 0), Vec3(1, 0, -2)}) {
        BattleInstanceManager::instance().playerActor->transform().SetPosition(place);
        // Looks at each frame on the way and not just at the end, as the two may meet for a moment
        // only.
        for (int frame = 0; frame < 60; ++frame) {
            scene.Frames(1);
            // Does not ask whether the sign is shown. Its rectangle is measured even while it is
            // hidden, so covered counts the frames in which it had to wait.
            const bool isCovered = TestScene::IsShown(button) && Overlap(pixelsOf(words), pixelsOf(open));
            EXPECT_FALSE(isCovered && TestScene::IsShown(sign)) << place.z << ", " << frame;
            covered += isCovered;
        }
        // Counted once for each place, after its 60 frames.
        readable += TestScene::IsShown(sign);
    }
    // Two ways to pass without proof are shut out: that the two never met, and that the sign
    // stayed hidden. It has to be shown at the end of at least three of the five places.
    EXPECT_GT(covered, 0);
    EXPECT_GE(readable, 3) << "it is there to be read";
}

// With that much gold the sign belongs to the post itself and not beside the button, so its height
// has to be above the whole area that the button takes in the corner.
TEST(LobbySigns, WhatThePostPaysIsToldThere) {
    TestScene scene("thinfog");
    CurrencyData::instance().gold = 1'000'000;  // a level is golden, too
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("PostSign/Box/Plate"); }, 8));
    scene.Run(1);
    const Vec3 sign = Camera::main()->WorldToScreenPoint(TestScene::Find("PostSign/Box")->transform.position());
    EXPECT_GT(sign.y, ObjectIndicatorCanvas::takenInCorner.max.y);
}

// Two signs are looked at from six places, and their lower left corners have to stay inside the
// picture.
TEST(LobbySigns, TheEdgeOfThePictureCutsNoWords) {
    TestScene scene("loft");
    EndTitle(scene);
    int whole = 0;
    for (const Vec3& place :
         {Vec3(-3, 0, 1), Vec3(0, 0, 1), Vec3(2, 0, 1), Vec3(3.5f, 0, 1), Vec3(0, 0, 3.5f), Vec3(-2, 0, 2.5f)}) {
        BattleInstanceManager::instance().playerActor->transform().SetPosition(place);
        scene.Run(3);
        for (const char* path : {"DailyBoxGaugeCanvas/Plate", "TimeSpacePortal/Name/Plate"}) {
            const SceneObject& plate = *TestScene::Find(path);
            // A sign whose canvas is off at this place has no words to cut and is not counted.
            if (!plate.GetInParents<Canvas>()->enabled()) continue;
            // Half the size back from a pivot in the middle: a plate of 120 x 40 has this corner
            // at (-60, -20). It is the one that meets the left and the lower edge first.
            const Vec3 corner(-plate.Need<Rect>().size() / 2.f, 0);
            const Vec3 pixel = Camera::main()->WorldToScreenPoint(plate.transform.TransformPoint(corner));
            EXPECT_GE(pixel.x, 0) << path << place.x << ", " << place.z;
            EXPECT_GE(pixel.y, 0) << path << place.x << ", " << place.z;
            ++whole;
        }
    }
    // Of twelve looks at least four must have found a sign, or the test would have judged too
    // little.
    EXPECT_GT(whole, 3);
}

TEST(LobbySigns, WhatLiftsTheFogIsReadFromTheOtherSide) {
    TestScene scene("fog");
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return ChaosPurifier::IsShown(); }, 5));
    SceneObject& lever = ChaosPurifier::instance().object();
    // The stage is changed while the lever is off, so that switching it on comes after the change.
    lever.SetActive(false);
    PlayerData::instance().highestClearStage = 14;  // he can win, but has kept the fog
    lever.SetActive(true);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("ChaosPurifierLever/Badge/Sign"); }, 5));
    BattleInstanceManager::instance().playerActor->transform().SetPosition({-2, 0, 2});
    scene.Run(2);
    const SceneObject& sign = *TestScene::Find("ChaosPurifierLever/Badge/Sign");
    // The right end of the sign, half its width from a pivot in the middle.
    const Vec3 end = sign.transform.TransformPoint({sign.Need<Rect>().width() / 2, 0, 0});
    EXPECT_LE(Camera::main()->WorldToScreenPoint(end).x, Screen::size().x);
}

/// The ring closes while the box covers it already.
TEST(LobbySigns, TheButtonOfTheChestHidesNobodyBeforeIt) {
    TestScene scene("veteran");
    EndTitle(scene);
    const std::string button = "TreasureChestIndicator/Box/Buttons/Use";
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(button); }, 5));
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    for (const Vec3& place : {Vec3(-2, 0, 2), Vec3(-1, 0, 1), Vec3(0, 0, 3), Vec3(0, 0, -2)}) {
        hero.transform().SetPosition(place);
        scene.Run(2);
        const Vec2 chest(Hand::PixelOf(*TestScene::Find(button)));
        // His head is taken to be one kUp above the place where he was put.
        const Vec2 head(Camera::main()->WorldToScreenPoint(place + kUp));
        // Being clear on one axis is enough. With the head at (270, 400), a button at (300, 470)
        // passes, as 70 is more than 60; one at (300, 450) fails with 30 and 50.
        EXPECT_TRUE(std::abs(chest.x - head.x) > 90 || std::abs(chest.y - head.y) > 60) << place.x << ", " << place.z;
    }
}

/// A box would bring some as well, but nobody is called to spend Pearls on chance.
TEST(LobbySigns, WhoLacksPracticeHearsThatChestsBringIt) {
    TestScene scene("thinfog");
    EndTitle(scene);
    PlayerData& player = PlayerData::instance();
    // The account has to be this early in the game for the test to mean anything.
    ASSERT_LE(player.highestPlayChapter, 4);
    // From here on the other things that the menu might speak of are settled one by one, so that
    // the lack of practice is what remains.
    player.sharedDailyBoxOpened = player.chaosModeOpened = true;
    TimeSpaceData::instance().grantNewEquip = false;
    DailyShopData::instance().OnRecvShopData(Json());  // no shelf has any for him
    CharacterData& leader = *player.GetCharacterData(player.mainCharacterId);
    // Takes away just what PowerLevelCost reports as havePp and not the whole of pp.
    leader.pp -= PowerLevelCost::Of(leader.actorId).havePp;
    player.researchLevel = 20;  // there is nothing to read
    CurrencyData::instance().gold = 100000;
    CurrencyData::instance().dia = 400;
    scene.Run(1);
    EXPECT_FALSE(TestScene::IsShown("LobbyCanvas/Menu/Offer"));
    // Looks for a part of the text, so the rest of the sentence may change.
    EXPECT_NE(TestScene::TextOf("LobbyCanvas/Menu/Goal/Also").find("Chests bring"), std::string::npos);
}

TEST(LobbySigns, ChangingHeroesIsNotOfferedUnderTheThumb) {
    TestScene scene("loft");
    EndTitle(scene);
    // Feeds one touch at a fixed pixel and gives the scene a second to act on it.
    const auto finger = [&](Touch::ePhase phase) {
        Input::Feed({0, phase, {300, 300}});
        scene.Run(1);
    };
    // The finger is down before Show is called and lifted afterwards, with no second call. The
    // request therefore has to be kept while he touches the screen, not dropped.
    finger(Touch::ePhase::Down);
    PlayerIndicatorCanvas::Show(true, BattleInstanceManager::instance().playerActor->object());
    scene.Run(1);
    EXPECT_FALSE(TestScene::IsShown("PlayerIndicatorCanvas/Box"));
    finger(Touch::ePhase::Up);
    EXPECT_TRUE(TestScene::IsShown("PlayerIndicatorCanvas/Box"));
}

TEST(LobbySigns, ChangingHeroesLeavesHimAndTheWellBesideHimFree) {
    TestScene scene("loft");
    EndTitle(scene);
    const PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    PlayerIndicatorCanvas::Show(true, player.object());
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("PlayerIndicatorCanvas/Box/Swap"); }, 2));
    const SceneObject& button = *TestScene::Find("PlayerIndicatorCanvas/Box/Swap");
    // Tests the hero himself and a point two units to either side of him.
    for (const float side : {-2.f, 0.f, 2.f}) {
        const Vec3 place = player.transform().position() + kRight * side;
        // The pixel is used as a point of the button's canvas, with depth 0, and brought into the
        // button's own space, where its area is given. This holds as long as that canvas is laid
        // out in pixels.
        const Vec3 pixel(Vec2(Camera::main()->WorldToScreenPoint(place)), 0);
        EXPECT_FALSE(button.Need<Rect>().area().Contains(Vec2(button.transform.InverseTransformPoint(pixel)))) << side;
    }
}

TEST(LobbySigns, WhoeverIsFarBehindIsNotOfferedInWords) {
    TestScene scene("loft");
    EndTitle(scene);
    const PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    // One level behind, the button carries words; ten levels behind, it is shown without them.
    for (const int behind : {1, 10}) {
        // All others get the same level, so it does not matter who is offered. With a hero of
        // level 30 they have 29 first and 20 then.
        for (const CharacterDataPtr& other : PlayerData::instance().listCharacterData)
            if (other->actorId != player.actorId) other->powerLevel = player.actorStatus->powerLevel - behind;
        PlayerIndicatorCanvas::Show(true, player.object());
        ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("PlayerIndicatorCanvas/Box/Swap"); }, 2));
        EXPECT_EQ(TestScene::IsShown("PlayerIndicatorCanvas/Box/Swap/Label"), behind == 1);
        // Hidden again, so that the next round shows it anew with the changed levels.
        PlayerIndicatorCanvas::Show(false);
        scene.Frames(2);
    }
}

TEST(LobbySigns, ANoteLiesOnNoWordsOfThePage) {
    TestScene scene("fog");
    EndTitle(scene);
    const std::string shelf = "CashShopCanvas/Content/Today/Content/Shelves/Shelf/Name";  // on a page without a gap
    for (const std::string& words : {std::string("ResearchCanvas/Panel/Hint"), shelf}) {
        // The page to open is the first part of the path: "ResearchCanvas/Panel/Hint" opens
        // "ResearchCanvas".
        UIInstanceManager::instance().ShowCanvasAsync(words.substr(0, words.find('/')));
        ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(words); }, 3)) << words;
        scene.Run(1);
        ShowToast("GameUI_NotEnoughGold");
        scene.Frames(2);
        const float note = Hand::PixelOf(*TestScene::Find("ToastCanvas/Toast")).y;
        // The note may lie above or below the words. The 60 are units of the canvas: at a scale
        // factor of 1.5 the two have to be more than 90 pixels apart.
        EXPECT_GT(std::fabs(note - Hand::PixelOf(*TestScene::Find(words)).y),
                  60 * ToastCanvas::instance().Need<Canvas>().scaleFactor())
            << words;
        if (words == shelf) {
            // On a screen 960 pixels high, the note has to lie higher than 816.
            EXPECT_GT(note, float(Screen::size().y) * 0.85f) << "it lies over the face of who sells there";
        }
        scene.Press(eKey::Escape);
        scene.Run(1);
    }
}

TEST(LobbySigns, MarksOverTheHarbourSayWhatTheyAre) {
    TestScene scene("veteran");
    // The oil is taken away just for the question below and given back before the scene is loaded
    // again.
    const int oil = std::exchange(CurrencyData::instance().energy, 0);
    EXPECT_TRUE(EnergyGaugeCanvas::HasMattered()) << "else nobody has to know of it";
    CurrencyData::instance().energy = oil;
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    EndTitle(scene);
    for (const char* mark : {"EnergyGaugeCanvas/Offset/Canvas/Plate", "DailyBoxGaugeCanvas/Plate"}) {
        ASSERT_TRUE(scene.RunUntil([=] { return TestScene::IsShown(mark); }, 5)) << mark;
        const Vec3 place = TestScene::Find(mark)->GetInParents<Canvas>()->transform().position();
        // Stands him 2.4 units before the mark.
        BattleInstanceManager::instance().playerActor->transform().SetPosition(Flat(place) - Vec3(0, 0, 2.4f));
        scene.Run(1);  // some tell it only to whoever stands there
        // The pixel is asked for after he has moved and the scene has run, or the tap might miss
        // the mark.
        Hand::Tap(Hand::PixelOf(*TestScene::Find(mark)));
        scene.Frames(2);
        EXPECT_TRUE(TestScene::IsShown("ToastCanvas")) << mark;
        // The note has to be gone before the next mark is tapped, or it would pass for that one's
        // answer.
        EXPECT_TRUE(scene.RunUntil([] { return !TestScene::IsShown("ToastCanvas"); }, 5));
    }
}

TEST(LobbySigns, HowLongTheChestStaysEmptyIsReadByWhoComesForIt) {
    TestScene scene("veteran");
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return DailyBoxGaugeCanvas::Exists(); }, 5));
    const Vec3 chest = Flat(TreasureChest::instance().transform().position()), beside = chest - Vec3(0, 0, 1.5f);
    // Moves him, waits a second and reads the alpha. Each call changes where he stands, so the
    // order of the calls below is part of the test.
    const auto isToldAt = [&](const Vec3& place) {
        BattleInstanceManager::instance().playerActor->transform().SetPosition(place);
        scene.Run(1);
        return TestScene::Find("DailyBoxGaugeCanvas/Plate")->Need<CanvasGroup>().alpha > 0;
    };
    EXPECT_TRUE(isToldAt(beside)) << "what it needs";
    // The data is changed first and the gauge refreshed from it, while he still stands at the
    // chest.
    PlayerData::instance().sharedDailyBoxOpened = true;
    PlayerData::instance().dailyBoxResetTime = ServerTime::NextMidnight();
    DailyBoxGaugeCanvas::instance().RefreshGauge(false);
    EXPECT_FALSE(isToldAt(beside)) << "he has just opened it";
    EXPECT_FALSE(isToldAt(Vec3(0, 0, chest.z))) << "he walks on";
    // The same place as before, but now he has been away in between, and that makes the
    // difference.
    EXPECT_TRUE(isToldAt(beside));
}

TEST(LobbySigns, ThePlacesBesideTheRoadAreNamedToWhoComesNear) {
    TestScene scene("veteran");
    EndTitle(scene);
    const Vec3 stair = TimeSpacePortal::instance().transform().position();
    for (const bool isNear : {false, true}) {
        // At 3 units the name is hidden, at 1.8 it is shown. The alpha has to be exactly 0 or 1,
        // so a second must be enough for it to get there.
        BattleInstanceManager::instance().playerActor->transform().SetPosition(
            stair + (isNear ? Vec3(1.8f, 0, 0) : Vec3(3, 0, 0)));
        scene.Run(1);
        EXPECT_EQ(TestScene::Find("TimeSpacePortal/Name/Plate")->Need<CanvasGroup>().alpha, isNear ? 1 : 0);
    }
}

// Near the post it grew beyond both edges of the picture.
TEST(LobbySigns, TheSignOfTheRoadKeepsItsEnds) {
    TestScene scene("sea");
    Screen::SetSizeWithoutWindow({540, 960});
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("PostSign/Box/Plate/Words"); }, 5));
    // Set by hand, once the sign is shown, to try a line longer than the account would give.
    TestScene::Find("PostSign/Box/Plate/Words")->Need<Text>().text =
        "Light lamp 36 for 1,234,567 gold and, once, 2 Epic tools.";
    const Rect& plate = TestScene::Find("PostSign/Box/Plate")->Need<Rect>();
    for (const float z : {-1.f, 2.f, 5.f}) {
        BattleInstanceManager::instance().playerActor->transform().SetPosition({0, 0, z});
        scene.Run(2);
        const auto pixel = [&](const Vec2& corner) {
            return Camera::main()->WorldToScreenPoint(plate.transform().TransformPoint(Vec3(corner, 0))).x;
        };
        EXPECT_GE(pixel(plate.area().min), 0) << z;
        // 540 is the width of the screen set above.
        EXPECT_LE(pixel(plate.area().max), 540) << z;
    }
}

// The result of equipping and the name of a chapter take turns, and both orders are tried here:
// first the result drives the name away, then a new name waits for the result.
TEST(LobbySigns, TheNameOfAChapterIsReadAlone) {
    TestScene scene("loft");
    EndTitle(scene);
    UIInstanceManager::instance().ShowCanvasAsync("NewChapterCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("NewChapterCanvas"); }, 2));
    TimeSpaceData::instance().AutoEquip();
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("AutoEquipResultCanvas"); }, 10));
    EXPECT_FALSE(TestScene::IsShown("NewChapterCanvas"));
    // Announced while the result is on the screen. After ten frames the name must still be
    // waiting, and by the time it appears the result must be gone.
    AccountNews::chapterOpened(3);
    scene.Frames(10);
    EXPECT_FALSE(TestScene::IsShown("NewChapterCanvas"));
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("NewChapterCanvas"); }, 5));
    EXPECT_FALSE(TestScene::IsShown("AutoEquipResultCanvas"));
}
