/*
 * Plays the reveal screen in whole test scenes and checks the walk, the taps, the timing and where
 * the pieces land. RevealGold brings a scene to the point where the box waits for a tap. The tests
 * of heroes and names look at the DropObjects themselves, for doubles, for places outside the
 * picture and for overlaps. Several of them pass RunUntil a condition that stays false, which
 * turns it into a look at the scene over a fixed time.
 */
#include <map>
#include <set>

#include "data/drops.h"
#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/core/scene.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/drops/drop_object.h"
#include "game/drops/drop_processor.h"
#include "game/shop/boxes/currency_box_result_canvas.h"
#include "game/shop/random_box_screen_canvas.h"
#include "game/test_scene_testing.h"

namespace {

void RevealGold(TestScene& scene) {
    // The 3000 in the result window comes from this callback, not from the drop, so the tests know
    // the number in advance.
    RandomBoxScreenCanvas::Reveal(RandomBoxScreenCanvas::Gold, DropProcessor::DropReward(DropIds::kGold),
                                  [] { CurrencyBoxResultCanvas::Show(3000, 0); });
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("RandomBoxScreenCanvas"); }));
    // Time for the walk to the box.
    scene.Run(4);
}

}  // namespace

TEST(Reveal, TheCharacterWalksToTheBoxAndATapSpillsIt) {
    TestScene scene("veteran");
    const Ref<PlayerActor> player = BattleInstanceManager::instance().playerActor;
    ASSERT_TRUE(player);
    // Away from the box, so that arriving at x 0 and z -2 proves a walk.
    player->transform().SetPosition({8, 0, 8});
    RevealGold(scene);
    EXPECT_NEAR(player->transform().position().x, 0, 0.1f);
    EXPECT_NEAR(player->transform().position().z, -2, 0.1f);
    // Four seconds have passed, and still nothing opens without a tap.
    EXPECT_FALSE(scene.IsShown("CurrencyBoxResultCanvas"));

    scene.Click("RandomBoxScreenCanvas/Background");
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("CurrencyBoxResultCanvas"); }, 15));
    scene.Run(1);
    EXPECT_EQ(scene.TextOf("CurrencyBoxResultCanvas/Panel/Gains/Gold/Value"), "+3,000");
    EXPECT_NE(scene.TextOf("CurrencyBoxResultCanvas/Panel/Gains/Gold/Name"), GetString("ShopUI_GoldReward"))
        << "one reads what it is for";
    scene.Click("CurrencyBoxResultCanvas/Panel/Done");
    // Closing the result must take the reveal screen behind it away too.
    EXPECT_FALSE(scene.IsShown("RandomBoxScreenCanvas"));
}

TEST(Reveal, AChestThatHeOpensNeedsNoOtherTap) {
    TestScene scene("loft");
    bool isOver = false;
    RandomBoxScreenCanvas::Reveal(RandomBoxScreenCanvas::Origin, DropProcessor::DropReward(DropIds::kDailyBox),
                                  [&] { isOver = true; });
    // No click anywhere: a chest of type Origin has to finish by itself.
    EXPECT_TRUE(scene.RunUntil([&] { return isOver; }, 20));
}

/// It lies between two walks. What the first one holds comes out slowly.
TEST(Reveal, AChestIsOverSoon) {
    for (const auto& [chestsSoFar, seconds] : {std::pair(1, 5.5f), std::pair(2, 3.f)}) {
        // A new scene for each count, so the first chest leaves nothing behind for the second.
        TestScene scene("loft");
        PlayerData::instance().originOpenCount = chestsSoFar;
        bool isOver = false;
        RandomBoxScreenCanvas::Reveal(RandomBoxScreenCanvas::Origin, DropProcessor::DropReward(DropIds::kDailyBox),
                                      [&] { isOver = true; });
        EXPECT_TRUE(scene.RunUntil([&] { return isOver; }, seconds)) << chestsSoFar;
        EXPECT_EQ(Time::scale(), 1);
    }
}

TEST(Reveal, ATapHurriesWhatComesOutOfTheBox) {
    const auto framesUntilShown = [](bool isTapped) {
        TestScene scene("veteran");
        RevealGold(scene);
        // The first tap opens the box and the second hurries what comes out.
        for (int tap = 0; isTapped && tap < 2; ++tap) scene.Click("RandomBoxScreenCanvas/Background");
        int frames = 0;
        // The count ends at 900, so a run in which the window does not come is taken as 900
        // frames.
        for (; frames < 900 && !scene.IsShown("CurrencyBoxResultCanvas"); ++frames) scene.Frames(1);
        EXPECT_EQ(Time::scale(), 1) << "only for the box";
        return frames;
    };
    // If the run without taps takes 900 frames, the one with taps must stay below 540.
    EXPECT_LT(framesUntilShown(true), 0.6f * float(framesUntilShown(false)));
}

TEST(Reveal, TheBackKeyOpensTheBoxAndNothingBehindIt) {
    TestScene scene("veteran");
    // The menu is opened first, so that the key has something behind the box that it could close
    // by mistake.
    scene.Click("LobbyCanvas/Menu");
    RevealGold(scene);
    scene.Press(eKey::Escape);
    EXPECT_TRUE(scene.RunUntil([&] { return scene.IsShown("CurrencyBoxResultCanvas"); }, 15));
    EXPECT_TRUE(scene.IsShown("DotMainMenuCanvas"));
}

TEST(Reveal, WhatComesOutOfABoxFallsIntoThePicture) {
    TestScene scene("loft");
    // Each round makes a new reward, so eight of them show more than one mix of heroes.
    for (int box = 0; box < 8; ++box) {
        const Ref<DropProcessor> reward = DropProcessor::DropReward(DropIds::kCharacterBox);
        RandomBoxScreenCanvas::Reveal(RandomBoxScreenCanvas::Character, reward, [] {});
        ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("RandomBoxScreenCanvas"); }));
        scene.Run(4);
        scene.Click("RandomBoxScreenCanvas/Background");
        std::set<std::pair<std::string, const Sprite*>> heroes;  // by their words and faces
        // Each medal is checked once, in the frame in which it is first found.
        std::set<const DropObject*> seen;
        scene.RunUntil(
            [&] {
                for (const SceneObject* root : Scene::roots()) {
                    // Roots that are switched off are passed over, since they are not on screen.
                    const DropObject* medal = root->activeInHierarchy() ? root->Get<DropObject>() : nullptr;
                    if (!medal || !seen.insert(medal).second) continue;
                    const Sprite* face = medal->faceImage ? medal->faceImage->sprite.get() : nullptr;
                    EXPECT_TRUE(heroes.emplace(medal->nameText->text, face).second)
                        << "twice: " << medal->nameText->text;
                    const float x = Camera::main()->WorldToScreenPoint(medal->transform().position()).x;
                    // A margin of 8 percent on either side: on a screen 1000 pixels wide, x must
                    // lie between 80 and 920.
                    EXPECT_GT(x, 0.08f * float(Screen::size().x));
                    EXPECT_LT(x, 0.92f * float(Screen::size().x));
                }
                // Never true, so the search goes on for the full 4 seconds and also finds medals
                // that come late.
                return false;
            },
            4);
        // Without a single medal the checks above would pass unused.
        EXPECT_FALSE(seen.empty());
        // The reward ends in an empty callback, so no result window is there to close the screen
        // before the next round.
        RandomBoxScreenCanvas::Hide();
        scene.Run(1);
    }
}

TEST(Reveal, NoHeroOutOfAChestLiesOnAnotherHoweverManyCoinsCome) {
    constexpr float kWidthOfMedal = 1.1f;
    TestScene scene("loft");
    CharacterData& leader = *PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    leader.powerLevel = HighestHeroLevel();
    leader.pp = 0;  // else nobody sees practice
    RandomBoxScreenCanvas::Reveal(RandomBoxScreenCanvas::Origin, DropProcessor::DropReward(DropIds::kDailyBox), [] {});
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("RandomBoxScreenCanvas"); }));
    scene.Run(4);
    scene.Click("RandomBoxScreenCanvas/Background");
    std::map<std::string, Vec3> places;
    scene.RunUntil(
        [&] {
            for (const SceneObject* root : Scene::roots()) {
                const DropObject* piece = root->activeInHierarchy() ? root->Get<DropObject>() : nullptr;
                // Pieces without a face, such as coins, are left out. emplace keeps the first
                // place found for a name, and later frames do not change it.
                if (piece && piece->faceImage) places.emplace(piece->nameText->text, piece->transform().position());
            }
            return false;
        },
        4);
    // With fewer than two heroes there would be no pair to compare.
    ASSERT_GT(places.size(), 1u);
    for (const auto& [name, place] : places)
        for (const auto& [other, otherPlace] : places)
            EXPECT_TRUE(name == other || Length(place - otherPlace) > kWidthOfMedal) << name << " and " << other;
}

TEST(Reveal, NamesThatFallCloseTogetherCanAllBeRead) {
    TestScene scene("veteran");
    Instantiate(LoadNow("DropObjectGroup"));
    std::vector<Ref<DropObject>> drops;
    for (const char* actorId : {"Actor0201", "Actor1002", "Actor2103", "Actor0201"}) {
        // Much closer together than a name is wide: x runs 0, 0.3, 0.6, 0.9, and z half of that.
        // The first and last drop even carry the same name.
        const float aside = 0.3f * float(drops.size());
        drops.push_back(Instantiate(LoadNow("DropPowerPoint"), {aside, 0, aside / 2}, kNoRotation)->Get<DropObject>());
        drops.back()->Initialize({eDropType::PowerPoint, 0, 1, actorId}, false);
    }
    const auto isNamed = [](const Ref<DropObject>& drop) { return drop->nameText->object().activeInHierarchy(); };
    // The names are not active at once, and measuring starts only when all four are.
    ASSERT_TRUE(scene.RunUntil([&] { return std::all_of(drops.begin(), drops.end(), isNamed); }, 5));
    std::vector<Area> areas;
    for (const Ref<DropObject>& drop : drops) {
        Text& name = *drop->nameText;
        // Half the size of the words themselves, not of their widget. Words of 120 by 20 reach
        // from (-60, -10) to (60, 10) around the middle.
        const Vec2 corner = name.Measure(name.area().size().x) / 2.f;
        const auto onScreen = [&](const Vec2& point) {
            return Vec2(Camera::main()->WorldToScreenPoint(name.transform().TransformPoint(Vec3(point, 0))));
        };
        const Area area{onScreen(-corner), onScreen(corner)};
        // Compares with the earlier names only, so four names make 0 + 1 + 2 + 3 = 6 pairs. Two
        // areas overlap only if they do so in both x and y, and a shared edge does not count.
        for (const Area& other : areas)
            EXPECT_FALSE(area.min.x < other.max.x && other.min.x < area.max.x && area.min.y < other.max.y &&
                         other.min.y < area.max.y)
                << name.text;
        areas.push_back(area);
    }
}
