/*
 * Plays short fights and checks that the words, names, signs and hints over them can be read and
 * go in time. Damage words are asked for through one shared root canvas, whose children outlive
 * their showing, so the tests count the active ones and wait between cases until the old ones are
 * gone. Names of bottles are tried by NameOfStormAt, which lays a bottle under a chosen pixel and
 * returns where its name is seen. What is measured on the screen is in pixels with y upwards,
 * while actors are placed in units of the world.
 */
#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/heal_affectors.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/gauges/battle_hud_testing.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/floating_damage_text.h"
#include "game/battle/gauges/head_place.h"
#include "game/battle/gauges/player_gauge_canvas.h"
#include "game/battle/gauges/player_ignore_evade_canvas.h"
#include "game/battle/gauges/skill_slot_canvas.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/drops/uncommon_drop_object.h"

namespace {

/// Where the name of a bottled storm is seen that lies under this point of the screen: its lower left and upper right.
std::pair<Vec2, Vec2> NameOfStormAt(BattleScene& scene, const Vec2& pixel) {
    const Ray ray = Camera::main()->ScreenPointToRay(pixel);
    // Follows the ray down to the ground at height 0. From a height of 10 with a direction of -0.5
    // in y, 10 / -0.5 is -20, and taking away -20 directions goes 20 forwards, to 10 - 10 = 0. A
    // level ray would divide by zero.
    const Ref<SceneObject> storm = Instantiate(
        *LoadNow("StormBottle"), ray.origin - ray.direction * (ray.origin.y / ray.direction.y), kNoRotation);
    storm->Need<UncommonDropObject>().SetEnabled(false);  // nobody picks it up
    storm->Find("Name")->SetActive(true);
    scene.Frames(2);
    const Ref<SceneObject> word = storm->Find("Name/Sign/Plate");
    // The corners are taken as half the size to either side of the plate's own origin, and go
    // through the world to the screen, so that a plate that was moved is measured where it now
    // stands.
    const Vec3 half(word->Need<Rect>().area().size() / 2.f, 0);
    const auto seen = [&](const Vec3& corner) {
        return Vec2(Camera::main()->WorldToScreenPoint(word->transform.TransformPoint(corner)));
    };
    return {seen(-half), seen(half)};
}

}  // namespace

TEST_F(BattleHud, QuickWordsOverOneActorFanOut) {
    FloatingDamageTextRootCanvas& root = FloatingDamageTextRootCanvas::instance();
    using enum eFloatingDamageType;
    // Miss is asked for twice within the same frame and gets one word, hence three children for
    // four calls.
    for (const eFloatingDamageType word : {Critical, Miss, Invincible, Miss}) root.ShowText(word, *hero);
    EXPECT_EQ(root.object().children().size(), 3) << "nothing is said twice at once";
    // Long enough for the words to drift apart, and short enough that they still stand. Rounding
    // to whole steps keeps tiny differences from passing as places of their own.
    Run(0.9f);
    std::set<float> places;
    for (const SceneObject* word : root.object().children())
        places.insert(std::round(word->Find("Drift")->transform.localPosition().x));
    EXPECT_EQ(places.size(), 3);
    Run(1);
    // A word that has had its time is switched off but remains a child of the root, so counting
    // children would not tell whether it is gone.
    for (const SceneObject* word : root.object().children()) EXPECT_FALSE(word->activeSelf());
}

TEST_F(BattleHud, WordsOverTheHeroLeaveHisHealthReadable) {
    FloatingDamageTextRootCanvas& root = FloatingDamageTextRootCanvas::instance();
    root.ShowText(eFloatingDamageType::HealSpOnAttack, *hero);
    Run(0.5f);
    const Rect& bar = PlayerGaugeCanvas::instance().offsetRootObject->Need<Rect>();
    // The upper edge of his gauge, brought from its own space into that of the word's area. The
    // lower edge of the word has to be above it.
    const float top = bar.transform().TransformPoint({0, bar.area().max.y, 0}).y;
    EXPECT_GT(root.object().children().at(0)->Get<FloatingDamageText>()->GetArea().min.y, top);
}

TEST_F(BattleHud, WhatRefillsTheUltimateIsToldAFewTimesInALife) {
    AffectorValueLevelTableData row;
    row.fValue1 = -1;
    hero->affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::PaybackSpFull, row, hero, true);
    int told = 0;
    // Each round starts a stage and then uses the ultimate. A word is counted after 0.1 s, and the
    // 3 s that follow clear it away, or the next round would count it again.
    for (int i = 0; i < 5; ++i) {
        PaybackSpFullAffector::OnEventStartStage(*hero->affectorProcessor);
        hero->actionController->OnUseUltimate();
        Run(0.1f);
        for (const SceneObject* word : FloatingDamageTextRootCanvas::instance().object().children())
            told += word->activeSelf();
        Run(3);
    }
    EXPECT_EQ(told, 3);
}

/// "You softened the blow", he read again and again while he lost his HP.
TEST_F(BattleHud, WhatHelpedIsToldOnceOnAWalkAndNotToWhoeverIsInTrouble) {
    const auto tells = [&](float hp) {
        hero->actorStatus->SetHpRatio(hp);
        FloatingDamageTextRootCanvas& root = FloatingDamageTextRootCanvas::instance();
        root.ShowText(eFloatingDamageType::DefenseStrongDamage, *hero);
        const auto& words = root.object().children();
        // Has to be asked before the wait: after it the word is gone, and every answer would be
        // no.
        const bool isTold = std::ranges::any_of(words, [](const SceneObject* word) { return word->activeSelf(); });
        Run(3);
        return isTold;
    };
    // The order matters. The refusal at 40% of his HP must not use up the one telling, so the next
    // call at full HP still gets it, and only the third is refused for having been told.
    EXPECT_FALSE(tells(0.4f));
    EXPECT_TRUE(tells(1));
    EXPECT_FALSE(tells(1));
}

// Somebody had 13% of his HP, then 30%, and never knew why.
TEST_F(BattleHud, WhoIsSavedFromDeathHasTimeToReadIt) {
    hero->skillProcessor->AddLevelPack("LastLight", false, 1);
    CallAffectorValueAffector::OnEvent(*hero->affectorProcessor, CallAffectorValueAffector::OnStartStage);
    hero->actorStatus->AddHP(-hero->actorStatus->GetHP());
    // Other words are gone after 1.9 s, as the first test shows, while this one has to stand at 2
    // s and be gone at 3.5 s.
    Run(2);
    ASSERT_FALSE(hero->actorStatus->IsDie());
    const SceneObject& word = *FloatingDamageTextRootCanvas::instance().object().children().at(0);
    EXPECT_TRUE(word.activeSelf());
    EXPECT_EQ(word.GetInChildren<Text>()->text, GetString("GameUI_ImmortalWill"));
    Run(1.5f);
    EXPECT_FALSE(word.activeSelf());
}

TEST_F(BattleHud, NoWordStaysOverAHeroWhoFalls) {
    FloatingDamageTextRootCanvas& root = FloatingDamageTextRootCanvas::instance();
    root.ShowText(eFloatingDamageType::Immortal, *hero);
    Run(0.1f);
    ASSERT_TRUE(root.object().children().at(0)->activeSelf());
    // Takes exactly what he has left. The word is only 0.1 s old by then, so it goes because he
    // falls and not because its time is up.
    hero->actorStatus->AddHP(-hero->actorStatus->GetHP());
    Run(0.1f);
    EXPECT_FALSE(root.object().children().at(0)->activeSelf());
}

TEST_F(BattleHud, OfQuickWordsOverAFoeOnlyTheLastStays) {
    FloatingDamageTextRootCanvas& root = FloatingDamageTextRootCanvas::instance();
    MonsterActor& foe = scene.AddMonster("Puddle", {4, 0, 6});
    scene.Frames(2);
    for (int i = 0; i < 4; ++i) root.ShowText(eFloatingDamageType::Critical, foe), Run(0.05f);
    Run(0.1f);
    int seen = 0;
    // An active word may still be wholly transparent, so one counts as seen only if its alpha is
    // above 0 too.
    for (const SceneObject* word : root.object().children())
        seen += word->activeSelf() && word->Find("Drift/Word")->Get<CanvasGroup>()->alpha > 0;
    EXPECT_EQ(seen, 1);
}

TEST_F(BattleHud, WordsOverFoesStandBesideTheHero) {
    FloatingDamageTextRootCanvas& root = FloatingDamageTextRootCanvas::instance();
    for (const Vec3& place : {Vec3(0.3f, 0, -0.8f), Vec3(-0.5f, 0, -0.4f), Vec3(0.4f, 0, 0.3f)}) {
        root.ShowText(eFloatingDamageType::Critical, scene.AddMonster("Puddle", place));
        scene.Frames(3);
        // Hides the hero of the fixture within this loop: here it is the x of his gauge on the
        // screen.
        const float hero = PlayerGaugeCanvas::instance().offsetRootObject->transform.position().x;
        for (const SceneObject* word : root.object().children()) {
            const Area area = word->Get<FloatingDamageText>()->GetArea();
            // With his gauge at x = 500 a word has to begin beyond 540 or end before 460. One that
            // is switched off covers nothing and passes.
            EXPECT_TRUE(!word->activeSelf() || area.min.x > hero + 40 || area.max.x < hero - 40) << place.x;
        }
        Run(1.5f);
    }
}

TEST_F(BattleHud, WordsOverFoesAreNotWrittenOverEachOther) {
    FloatingDamageTextRootCanvas& root = FloatingDamageTextRootCanvas::instance();
    const auto seenOver = [&](const Vec3& first, const Vec3& second) {
        for (const Vec3& place : {first, second}) {
            MonsterActor& foe = scene.AddMonster("Puddle", place);
            scene.Frames(2);
            root.ShowText(eFloatingDamageType::Critical, foe);
        }
        // Both words have been asked for by now, and one more frame lets them settle who stays
        // before they are counted.
        scene.Frames(1);
        const auto& words = root.object().children();
        return std::count_if(words.begin(), words.end(), [](const SceneObject* word) { return word->activeSelf(); });
    };
    EXPECT_EQ(seenOver({-4, 0, 6}, {4, 0, 6}), 2);
    // Clears the words of the pair before, which would otherwise be counted with the next one.
    Run(1.5f);
    EXPECT_EQ(seenOver({0, 0, 6}, {0.5f, 0, 6}), 1);
    Run(1.5f);
    EXPECT_EQ(seenOver({-1, 0, 0.6f}, {1, 0, 0.6f}), 1) << "they would bury the hero";
}

TEST_F(BattleHud, AWordStandsBesideTheButtonOfTheUltimate) {
    const RoundButton button = SkillSlotCanvas::instance().GetButton();
    ASSERT_GT(button.radius, 0);
    const auto [low, high] = NameOfStormAt(scene, button.middle);
    const float middle = (low.y + high.y) / 2;
    // For a button at a height of 100 with a radius of 60, the lower edge of the name has to be
    // above 164 and its middle below 220: clear of the button, but still next to it.
    EXPECT_GT(low.y, button.middle.y + button.radius + 4) << "it touches it";
    EXPECT_LT(middle, button.middle.y + button.radius * 2);
}

TEST_F(BattleHud, AWordStandsBesideTheStickAndTheFingerOnIt) {
    Instantiate(LoadNow("ScreenJoystick"));
    const Vec2 place = Vec2(Screen::size()) * Vec2(0.4f, 0.3f);
    // The finger comes down 80 pixels below the place and then moves there, with a frame for each
    // step, so that the stick is really pushed when the name looks for room.
    for (const Touch& touch : {Touch{0, Touch::ePhase::Down, place - Vec2(0, 80)}, {0, Touch::ePhase::Move, place}}) {
        Input::Feed(touch);
        scene.Frames(1);
    }
    const RoundButton knob = ScreenJoystick::instance().GetKnob();
    ASSERT_GT(knob.radius, 0);
    EXPECT_GT(NameOfStormAt(scene, place).first.y, knob.middle.y + knob.radius);
    // Only now, since the finger has to rest on the stick while the name is measured. Input is
    // shared, and a touch left down would reach into later tests.
    Input::ReleaseAll();
}

TEST_F(BattleHud, WhatALampDoesIsSaidOnThePlateOfAllHints) {
    Instantiate(*LoadNow("Beacon"), {0, 0, 4}, kNoRotation);
    Run(1);
    EXPECT_FALSE(BattleToastCanvas::IsShown()) << "nobody hides";
    // Its AI is off so that it stays by the lamp. The hint appears only once there is such a foe.
    scene.AddMonster("DimKettlecrab", {0, 0, 6}).EnableAI(false);
    Run(1);
    ASSERT_TRUE(BattleToastCanvas::IsShown());
    EXPECT_EQ(BattleToastCanvas::instance().messageText->text, GetString("GameUI_Beacon"));
}

// "100%" stood over him for whole fights.
TEST_F(BattleHud, WhatAHeroLoadsGoesOnceItStandsStill) {
    PlayerIgnoreEvadeCanvas& sign = PlayerIgnoreEvadeCanvas::instance();
    sign.ShowIgnoreEvade(true, hero);
    const auto seenAfter = [&](float seconds) {
        // Loads for about a second, up to roughly 0.9, and then leaves the value alone: the
        // seconds that follow are the time it stands still.
        for (float share = 0; share < 1; share += 0.1f) sign.SetPercent(share), Run(0.1f);
        Run(seconds);
        return sign.Need<CanvasGroup>().alpha;
    };
    EXPECT_GT(seenAfter(0.1f), 0.9f);
    EXPECT_LT(seenAfter(2), 0.1f);
    EXPECT_GT(seenAfter(0.1f), 0.9f) << "the next one";
}

TEST_F(BattleHud, WhatAHeroLoadsIsNotWrittenOverAFoe) {
    PlayerIgnoreEvadeCanvas& sign = PlayerIgnoreEvadeCanvas::instance();
    sign.ShowIgnoreEvade(true, hero);
    sign.SetPercent(0.4f);
    Run(1);
    EXPECT_GT(sign.Need<CanvasGroup>().alpha, 0.9f);
    hero->EnableAI(false);  // his blows would throw it out from under the sign
    scene.AddMonster("Puddle", hero->transform().position() + Vec3(0, 0, 2)).EnableAI(false);
    Run(0.5f);
    // A new value shortly before the look. The sign was still seen a whole second after the last
    // one, so if it is gone after half a second, the foe is the reason and not the standing still.
    sign.SetPercent(0.5f);
    Run(0.5f);
    EXPECT_LT(sign.Need<CanvasGroup>().alpha, 0.1f);
}

// Two percentages stood over him, and nothing told what the second one counts.
TEST_F(BattleHud, WhatAHeroLoadsIsNamedUntilItIsKnown) {
    PlayerIgnoreEvadeCanvas& sign = PlayerIgnoreEvadeCanvas::instance();
    const auto load = [&] {
        sign.SetImageType(PlayerIgnoreEvadeCanvas::Charging);
        sign.SetPercent(0.5f);
        return sign.percentText->text;
    };
    EXPECT_EQ(load(), GetString("GameUI_ChargeOfStrike", 50));
    constexpr int kLongKnown = 50;
    // Each call sets the kind and a share anew. Where between the first and the last the name is
    // dropped is left open.
    for (int i = 0; i < kLongKnown; ++i) load();
    EXPECT_EQ(load(), "50%");
}

TEST_F(BattleHud, TheNameOfAFindLeavesTheHeroFree) {
    Run(1);
    const FigureOnScreen figure(*hero);
    NameOfStormAt(scene, figure.feet);  // loads it
    for (const float part : {-0.4f, -0.2f, 0.3f, 0.8f}) {
        const auto [low, high] = NameOfStormAt(scene, Lerp(figure.feet, figure.head, part));
        // Only the height counts: the name has to be wholly under his feet or wholly over his
        // head, even where it would pass him at the side.
        EXPECT_TRUE(high.y < figure.feet.y || low.y > figure.head.y) << part;
    }
}

TEST_F(BattleHud, TheNameOfAFindLeavesThePictureWithIt) {
    const Vec2 size(Screen::size());
    NameOfStormAt(scene, size / 2.f);  // loads it
    for (const float x : {0.03f, 0.97f, -0.03f, 1.03f}) {
        const auto [low, high] = NameOfStormAt(scene, size * Vec2(x, 0.6f));
        // A name that is gone lies below the lower edge of the picture, so its top is not above 0.
        // At 3% from either side it is still there, at 3% outside it is not.
        EXPECT_EQ(high.y > 0, x > 0 && x < 1) << x;
    }
}

TEST_F(BattleHud, WhatABottleDoesFadesOnceItIsRead) {
    const Ref<SceneObject> storm = Instantiate(LoadNow("StormBottle"));
    storm->Need<UncommonDropObject>().SetEnabled(false);
    storm->Find("Name")->SetActive(true);
    Run(5);
    EXPECT_EQ(storm->Find("Name/Sign/Plate")->Need<CanvasGroup>().alpha, 0);
}

TEST_F(BattleHud, ABottleIsSeenWhereItsNameIs) {
    const RoundButton button = SkillSlotCanvas::instance().GetButton();
    // A twentieth of the picture's height under its lower edge: -50 where it is 1000 high.
    const Vec2 below(button.middle.x, -0.05f * float(Screen::size().y));
    EXPECT_LT(NameOfStormAt(scene, below).second.y, 0) << "gone with what it names";

    CustomFollowCamera& follow = *SceneObject::Create("Follow")->Add<CustomFollowCamera>();
    const Ray ray = Camera::main()->ScreenPointToRay(button.middle);
    const Ref<SceneObject> bottle = SceneObject::Create("Bottle");
    bottle->transform.SetPosition(ray.origin - ray.direction * (ray.origin.y / ray.direction.y));
    // The bottle lies under the button both times and only the flag changes, so the second pass
    // shows that the button comes back once there is nothing to take.
    for (const bool isThere : {true, false}) {
        follow.ShowToTake(bottle, isThere);
        Run(1);
        EXPECT_EQ(SkillSlotCanvas::instance().object().GetInChildren<CanvasGroup>()->alpha < 0.7f, isThere);
    }
}

TEST_F(BattleHud, AWordStaysWholeAtTheSideOfThePicture) {
    const Vec2 screen(Screen::size());
    EXPECT_GT(NameOfStormAt(scene, screen * Vec2(1.1f, 0.6f)).first.x, screen.x) << "gone with what it names";
    for (const float x : {0.02f, 0.98f}) {
        const auto [low, high] = NameOfStormAt(scene, screen * Vec2(x, 0.6f));
        // At 2% of a picture 1000 wide, a name of 200 would begin at -80 if it stayed centred over
        // its bottle.
        EXPECT_GT(low.x, 0) << x;
        EXPECT_LT(high.x, screen.x) << x;
    }
}
