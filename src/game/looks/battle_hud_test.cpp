/*
 * Tests what the player sees and hears of a fight: health gauges of the hero and his foes, sounds
 * of being hurt, the button of the ultimate and the toasts. The tests change health, SP or
 * positions directly, let the scene run, and then read the widgets' state. Several compare places
 * on the screen, because gauges and buttons must not cover the figures. Times matter throughout: a
 * gauge appears at once, fades or shrinks over some frames, and leaves after seconds without
 * change.
 */
#include "engine/animation/animator.h"
#include "engine/audio/sound_source.h"
#include "engine/content/load.h"
#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/energy_bar.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/account_news.h"
#include "game/account/player_data.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/gauges/battle_hud_testing.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/gauges/damage_canvas.h"
#include "game/battle/gauges/head_place.h"
#include "game/battle/gauges/monster_hp_gauge.h"
#include "game/battle/gauges/player_gauge_canvas.h"
#include "game/battle/gauges/skill_slot_canvas.h"
#include "game/battle/gauges/skill_slot_icon.h"
#include "game/battle/group_monster.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"

// Follows the gauge through its whole life: hidden at full health, shown at a loss, and hidden
// again some time after the health is back.
TEST_F(BattleHud, ThePlayersGaugeShowsWhatWasLostAndGoesWhenNothingIsMissing) {
    PlayerGaugeCanvas& gauge = PlayerGaugeCanvas::instance();
    const float full = hero->actorStatus->GetHP();
    Run(6);
    EXPECT_FALSE(gauge.offsetRootObject->activeInHierarchy());

    hero->actorStatus->AddHP(-full / 4);
    Run(0.5f);
    EXPECT_TRUE(gauge.offsetRootObject->activeInHierarchy());
    EXPECT_TRUE(DamageCanvas::IsShown());
    // Half a second after the blow the trail still has its full length, so it has not begun to
    // shrink.
    EXPECT_FLOAT_EQ(gauge.energyBar->damage, full / 4);
    hero->actorStatus->AddHP(-full / 4);  // joins the trail, which does not wait again
    Run(0.6f);
    // Both blows together are half of the health. The trail must be below 45 percent of it by now,
    // which it could not be if the second blow had made it wait anew.
    EXPECT_LT(gauge.energyBar->damage, full / 2 * 0.9f);
    Run(2);
    EXPECT_TRUE(gauge.energyBar->IsDamageZero());
    EXPECT_FALSE(DamageCanvas::IsShown());

    hero->actorStatus->AddHP(full);
    // Being healed does not hide the gauge at once: it is still there after 4.5 seconds and gone
    // after 6.
    Run(4.5f);
    EXPECT_TRUE(gauge.offsetRootObject->activeInHierarchy());
    Run(1.5f);
    EXPECT_FALSE(gauge.offsetRootObject->activeInHierarchy());
}

TEST_F(BattleHud, OnesOwnHealthStaysInSightBeforeABossAndWarnsWhenItIsLow) {
    PlayerGaugeCanvas& gauge = PlayerGaugeCanvas::instance();
    BossMonsterGaugeCanvas::instance().object().SetActive(true);
    // Longer than the six seconds after which an idle gauge is hidden, so only the boss can be
    // what keeps it.
    Run(7);
    EXPECT_TRUE(gauge.offsetRootObject->activeInHierarchy());
    EXPECT_FALSE(gauge.lowHeart->activeSelf());
    // A fifth is left. The heart is checked without a frame between, so it has to follow the
    // change of health directly.
    hero->actorStatus->AddHP(-hero->actorStatus->GetHP() * 0.8f);
    EXPECT_TRUE(gauge.lowHeart->activeSelf());
    // Four times the remaining fifth, added to that fifth, makes full health again.
    hero->actorStatus->AddHP(hero->actorStatus->GetHP() * 4);
    EXPECT_FALSE(gauge.lowHeart->activeSelf());
    BossMonsterGaugeCanvas::instance().object().SetActive(false);
    Run(7);
    EXPECT_FALSE(gauge.offsetRootObject->activeInHierarchy());
}

TEST_F(BattleHud, EachLossIsHeardAndLowHealthOnce) {
    SoundManager& sounds = SoundManager::instance();
    sounds.LoadInApkSFXContainer();
    Run(0.1f);
    // Counts the sources playing this clip right now, so two overlapping sounds give 2 and a
    // finished one gives 0.
    const auto heard = [&](const char* clip) {
        std::vector<SoundSource*> all;
        for (SceneObject* child : sounds.object().children()) child->GetAllInChildren(all);
        return std::count_if(all.begin(), all.end(),
                             [&](SoundSource* source) { return source->playing() && source->clip->name == clip; });
    };
    const float full = hero->actorStatus->GetHP();
    // Leaves 40 percent, which hurts but is not yet low.
    hero->actorStatus->AddHP(-full * 0.6f);
    EXPECT_EQ(heard("battle/Hurt"), 1);
    EXPECT_EQ(heard("battle/LowHealth"), 0);
    // Leaves 20 percent and crosses the limit. No time has passed since the first blow, so the two
    // share one sound of being hurt.
    hero->actorStatus->AddHP(-full * 0.2f);
    EXPECT_EQ(heard("battle/Hurt"), 1) << "many blows at once are one sound";
    EXPECT_EQ(heard("battle/LowHealth"), 1);
    Run(0.2f);
    // Down to 10 percent. Enough time has passed for a second sound of being hurt, but he was low
    // before, so that warning is not added again.
    hero->actorStatus->AddHP(-full * 0.1f);
    EXPECT_EQ(heard("battle/Hurt"), 2);
    EXPECT_EQ(heard("battle/LowHealth"), 1);
}

TEST_F(BattleHud, FightsShowHowMuchHealthIsLeft) {
    const EnergyBar& bar = *PlayerGaugeCanvas::instance().energyBar;
    const auto shown = [&] { return bar.value() / bar.maxValue(); };
    Run(0.1f);
    EXPECT_EQ(shown(), 1);
    hero->actorStatus->AddHP(-0.23f * hero->actorStatus->GetHP());
    EXPECT_NEAR(shown(), 0.77f, 0.01f);
    // Raises the greatest health, then fills it up. The bar reads full only if its value and its
    // maximum have both followed; with the old maximum the ratio would not be 1.
    ChangeActorStatusAffector::Add(*hero, eActorStatus::MaxHpAddRate, 1.4f);
    hero->actorStatus->SetHpRatio(1);
    PlayerGaugeCanvas::instance().OnChangedHP(*hero);
    EXPECT_EQ(shown(), 1);
}

TEST_F(BattleHud, AMonstersGaugeIsNotHiddenByThePlayers) {
    // Gives the lower left and upper right corner of a gauge after its transform, so that gauges
    // of different parents can be compared.
    const auto pixels = [](const SceneObject& gauge) {
        const Area& area = gauge.Get<Rect>()->area();
        return std::pair(Vec2(gauge.transform.TransformPoint(Vec3(area.min, 0))),
                         Vec2(gauge.transform.TransformPoint(Vec3(area.max, 0))));
    };
    MonsterActor& monster = scene.AddMonster("Puddle", {0.4f, 0, 0});
    scene.Frames(2);
    // Moves the monster from one side of the hero to the other in steps of 0.4 metres, past the
    // point where both gauges would meet.
    for (const float z : {-1.f, -0.6f, -0.2f, 0.2f, 0.6f}) {
        monster.transform().SetPosition(hero->transform().position() + Vec3(0.4f, 0, z));
        // Both lose a little at every step, so that both gauges have a reason to show.
        monster.actorStatus->AddHP(-1);
        hero->actorStatus->AddHP(-1);
        scene.Frames(2);
        const auto [from, to] = pixels(*PlayerGaugeCanvas::instance().offsetRootObject);
        const auto [from2, to2] = pixels(*Hand::Find("MonsterHPGauge"));
        // Only the heights count: one gauge has to end where the other begins or before, whatever
        // their sides do.
        EXPECT_TRUE(from2.y >= to.y || to2.y <= from.y) << z;
    }
}

TEST_F(BattleHud, GaugesOfFoesBeforeTheHeroDoNotHideHim) {
    MonsterActor& monster = scene.AddMonster("Puddle", {0, 0, 0});
    scene.Frames(2);
    const auto alpha = [&](float metresBefore) {
        // Thirty frames give the fading time to settle, and the loss in each of them keeps the
        // gauge from leaving.
        for (int i = 0; i < 30; ++i) {
            monster.transform().SetPosition(hero->transform().position() - kForward * metresBefore);
            monster.actorStatus->AddHP(-1);
            scene.Frames(1);
        }
        return Hand::Find("MonsterHPGauge")->Get<CanvasGroup>()->alpha;
    };
    // Near him the gauge is less than half visible; four metres away it is whole again.
    EXPECT_LT(alpha(0.8f), 0.5f);
    EXPECT_EQ(alpha(4), 1);
}

// A whole crowd that a skill had hurt wore bars over the faces of those behind.
TEST_F(BattleHud, OnlyTheFoeWhoIsStruckAndLargeOnesShowTheirGauges) {
    MonsterActor& struck = scene.AddMonster("Puddle", {1, 0, 0.6f});
    MonsterActor& small = scene.AddMonster("Puddle", {-4, 0, 6});
    MonsterActor& large = scene.AddMonster("BigKettlecrab", {4, 0, 6});
    // The hero's target is what tells the struck foe from the others, since all three lose the
    // same health.
    hero->playerAI->targetCollider = struck.GetCollider();
    for (int i = 0; i < 30; ++i) {
        for (MonsterActor* foe : {&struck, &small, &large}) foe->actorStatus->AddHP(-1);
        scene.Frames(1);
    }
    // Gauges are gathered without regard to their order below the parent. One false stands for the
    // small foe who is not the target, two true for the struck one and the large one.
    std::multiset<bool> whole;
    for (const SceneObject* gauge : Hand::Find("MonsterHPGauge")->parent()->children())
        if (gauge->Get<MonsterHPGauge>()) whole.insert(gauge->Get<CanvasGroup>()->alpha == 1);
    EXPECT_EQ(whole, (std::multiset<bool>{false, true, true}));
}

// The members of a group have one health between them, so without a choice each would show the
// same bar.
TEST_F(BattleHud, OfThoseWhoShareTheirHealthOnlyTheOneWhoIsStruckShowsIt) {
    const GroupMonster& group = *Instantiate(LoadNow("JoinedFlickshrimp"))->Get<GroupMonster>();
    scene.Frames(2);
    MonsterActor& struck = *group.listMonsterActor.front();
    hero->playerAI->targetCollider = struck.GetCollider();
    struck.actorStatus->AddHP(-0.1f * struck.actorStatus->GetHP());
    scene.Run(0.8f);
    int seen = 0;
    // A gauge counts as seen only if it is active and not fully transparent; either way of hiding
    // the others will do.
    for (const SceneObject* gauge : Hand::Find("MonsterHPGauge")->parent()->children())
        seen += gauge->activeSelf() && gauge->Get<MonsterHPGauge>() && gauge->Get<CanvasGroup>()->alpha > 0;
    EXPECT_EQ(seen, 1);
}

TEST_F(BattleHud, TheUltimateWaitsForSpAndThenForATap) {
    SkillSlotIcon& icon = *SkillSlotCanvas::instance().object().GetInChildren<SkillSlotIcon>();
    const auto ultimateSp = [&] { return hero->actorStatus->GetSPRatio(); };
    // One point is far from enough, so the tap that follows must neither cast nor cost anything.
    hero->actorStatus->AddSP(1);
    const float some = ultimateSp();
    Hand::Click("SkillSlotCanvas/Slot/SkillSlotIcon");
    Run(0.5f);
    EXPECT_EQ(ultimateSp(), some);
    EXPECT_TRUE(icon.spGaugeObject->activeSelf());
    EXPECT_FALSE(icon.activeAlarmObject->activeSelf());

    // Far more than is needed, so it is full whatever the hero's maximum is. The alarm has to
    // light up without waiting for a frame.
    hero->actorStatus->AddSP(10000);
    EXPECT_TRUE(icon.activeAlarmObject->activeSelf());
    Hand::Click("SkillSlotCanvas/Slot/SkillSlotIcon");
    // The SP need not go in the very frame of the tap, hence the wait of up to three seconds.
    EXPECT_TRUE(scene.RunUntil([&] { return ultimateSp() < 1; }, 3));
    EXPECT_TRUE(icon.spGaugeObject->activeSelf());
}

TEST_F(BattleHud, AFullUltimateCallsWhoeverFightsForHisLife) {
    const SkillSlotIcon& icon = *SkillSlotCanvas::instance().object().GetInChildren<SkillSlotIcon>();
    // Sets the health and gives the icon two frames to react before it is read.
    const auto calls = [&](float hp) {
        hero->actorStatus->SetHpRatio(hp);
        scene.Frames(2);
        return icon.tapObject->activeSelf();
    };
    PlayerData::instance().highestPlayChapter = 1;  // he has learnt it
    hero->actorStatus->AddSP(10000);
    Run(2);
    EXPECT_FALSE(calls(0.2f)) << "nobody is there";
    // From here on a foe is present, and low health alone decides until somebody is being tried
    // out.
    scene.AddMonster("Puddle", {0, 0, 6});
    EXPECT_FALSE(calls(1));
    EXPECT_TRUE(calls(0.2f));
    EXPECT_FALSE(icon.tapHandObject->activeSelf()) << "he knows where it is";
    EXPECT_FALSE(calls(1));
    // Trying somebody out calls even at full health and adds the hand, which the plain call leaves
    // away.
    BattleInstanceManager::instance().experienceActor = hero;
    EXPECT_TRUE(calls(1)) << "whoever tries out somebody wants to see it";
    EXPECT_TRUE(icon.tapHandObject->activeSelf()) << "and is shown where it is";
}

// "Tap" stood over it minutes after he had learnt it.
TEST_F(BattleHud, WhoeverHasUsedItAFewTimesIsCalledToTheUltimateWithoutAWord) {
    const SkillSlotIcon& icon = *SkillSlotCanvas::instance().object().GetInChildren<SkillSlotIcon>();
    PlayerData::instance().highestPlayChapter = 1;
    scene.AddMonster("Puddle", {0, 0, 30});
    std::string calls;
    // Every round makes him weak, fills the SP, notes whether the word stands there, and only then
    // taps. The first three rounds show the word; from the fourth on the call remains without it.
    for (int i = 0; i < 5; ++i) {
        hero->actorStatus->SetHpRatio(0.2f);
        hero->actorStatus->AddSP(10000);
        Run(1.5f);
        EXPECT_TRUE(icon.tapObject->activeSelf());
        calls += icon.tapWordObject->activeSelf() ? "Tap " : "- ";
        Hand::Click("SkillSlotCanvas/Slot/SkillSlotIcon");
        // Leaves time for the ultimate to be cast before the next round fills the SP again.
        Run(3);
    }
    EXPECT_EQ(calls, "Tap Tap Tap - - ");
}

// It lay over his head and his health.
TEST_F(BattleHud, ThePearlForTryingSomebodyIsToldWhereHeDoesNotFight) {
    BattleInstanceManager::instance().experienceActor = hero;
    // The news is sent just as the account would send it, with the key of a text and not the text
    // itself.
    AccountNews::experienceRewarded("GameUI_TryRewardToast");
    Run(0.5f);
    EXPECT_FALSE(ToastCanvas::IsShown());
    ASSERT_TRUE(BattleToastCanvas::IsShown());
    const Rect& box = *Rect::Around(*BattleToastCanvas::instance().messageText->object().parent());
    // Compares the lower edge of the box around the message with the hero's head, so even a tall
    // box must stay clear of him.
    EXPECT_GT(box.transform().TransformPoint({0, box.area().min.y, 0}).y, FigureOnScreen(*hero).head.y);
}

// Who fled into that corner saw neither himself nor the red ground.
TEST_F(BattleHud, TheButtonOfTheUltimateLetsThroughWhoStandsBehindIt) {
    const Ray ray = Camera::main()->ScreenPointToRay(SkillSlotCanvas::instance().GetButton().middle);
    // Follows the ray down to the ground at height 0. From a height of 10 with a slope of -0.5,
    // the quotient is -20, and subtracting it goes 20 lengths forward.
    const Vec3 behind = ray.origin - ray.direction * (ray.origin.y / ray.direction.y);
    const auto alphaWithHeroAt = [&](const Vec3& place) {
        // Without this he could walk away from the place during the second in which the button
        // fades.
        hero->EnableAI(false);
        hero->transform().SetPosition(place);
        Run(1);
        return SkillSlotCanvas::instance().object().GetInChildren<CanvasGroup>()->alpha;
    };
    EXPECT_LT(alphaWithHeroAt(behind), 0.7f);
    // Six metres further on he is clear of the button, which must be nearly opaque again.
    EXPECT_GT(alphaWithHeroAt(behind + kForward * 6.f), 0.95f);
}

TEST_F(BattleHud, ABottleRollsOutFromBelowTheButtonOfTheUltimate) {
    hero->EnableAI(false);
    const RoundButton button = SkillSlotCanvas::instance().GetButton();
    const Ray ray = Camera::main()->ScreenPointToRay(button.middle);
    // The same ray, but stopped 0.4 above the ground, where the bottle begins: from a height of 10
    // with a slope of -0.5 that is 19.2 lengths.
    const Vec3 below = ray.origin - ray.direction * ((ray.origin.y - 0.4f) / ray.direction.y);
    const Ref<SceneObject> storm = Instantiate(*LoadNow("StormBottle"), below, kNoRotation);
    Run(2.5f);
    const Vec2 seen(Camera::main()->WorldToScreenPoint(storm->transform.position()));
    // A bottle that has already gone is fine too. Otherwise its middle must be more than one and a
    // half radii away, so beyond 60 pixels for a button of radius 40.
    EXPECT_TRUE(!storm->activeSelf() || glm::distance(seen, button.middle) > button.radius * 1.5f);
}
