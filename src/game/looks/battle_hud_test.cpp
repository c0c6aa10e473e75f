#include "engine/animation/animator.h"
#include "engine/audio/sound_source.h"
#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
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
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/heal_affectors.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/gauges/damage_canvas.h"
#include "game/battle/gauges/die_dissolve.h"
#include "game/battle/gauges/floating_damage_text.h"
#include "game/battle/gauges/gauge_bite.h"
#include "game/battle/gauges/head_place.h"
#include "game/battle/gauges/monster_hp_gauge.h"
#include "game/battle/gauges/player_gauge_canvas.h"
#include "game/battle/gauges/player_ignore_evade_canvas.h"
#include "game/battle/gauges/skill_slot_canvas.h"
#include "game/battle/gauges/skill_slot_icon.h"
#include "game/battle/group_monster.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/battle/skill_processor.h"
#include "game/drops/uncommon_drop_object.h"

namespace {

void AddCamera() {
    const Ref<SceneObject> camera = SceneObject::Create("Camera");
    camera->Add<Camera>()->fieldOfView = 32;
    camera->transform.SetPosition({0, 14, -10});
    camera->transform.SetRotation(AngleAxis(54, kRight));
}

struct BattleHud : testing::Test {
    void SetUp() override {
        hero = &scene.AddHero("Actor0201");
        scene.Frames(2);
        hero->InitializeCanvas();
        AddCamera();
    }
    void Run(float seconds) { scene.Frames(int(seconds / Time::kStep)); }

    BattleScene scene;
    PlayerActor* hero = nullptr;
};

}  // namespace

TEST_F(BattleHud, ThePlayersGaugeShowsWhatWasLostAndGoesWhenNothingIsMissing) {
    PlayerGaugeCanvas& gauge = PlayerGaugeCanvas::instance();
    const float full = hero->actorStatus->GetHP();
    Run(6);
    EXPECT_FALSE(gauge.offsetRootObject->activeInHierarchy());

    hero->actorStatus->AddHP(-full / 4);
    Run(0.5f);
    EXPECT_TRUE(gauge.offsetRootObject->activeInHierarchy());
    EXPECT_TRUE(DamageCanvas::IsShown());
    EXPECT_FLOAT_EQ(gauge.energyBar->damage, full / 4);
    hero->actorStatus->AddHP(-full / 4);  // joins the trail, which does not wait again
    Run(0.6f);
    EXPECT_LT(gauge.energyBar->damage, full / 2 * 0.9f);
    Run(2);
    EXPECT_TRUE(gauge.energyBar->IsDamageZero());
    EXPECT_FALSE(DamageCanvas::IsShown());

    hero->actorStatus->AddHP(full);
    Run(4.5f);
    EXPECT_TRUE(gauge.offsetRootObject->activeInHierarchy());
    Run(1.5f);
    EXPECT_FALSE(gauge.offsetRootObject->activeInHierarchy());
}

TEST_F(BattleHud, OnesOwnHealthStaysInSightBeforeABossAndWarnsWhenItIsLow) {
    PlayerGaugeCanvas& gauge = PlayerGaugeCanvas::instance();
    BossMonsterGaugeCanvas::instance().object().SetActive(true);
    Run(7);
    EXPECT_TRUE(gauge.offsetRootObject->activeInHierarchy());
    EXPECT_FALSE(gauge.lowHeart->activeSelf());
    hero->actorStatus->AddHP(-hero->actorStatus->GetHP() * 0.8f);
    EXPECT_TRUE(gauge.lowHeart->activeSelf());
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
    const auto heard = [&](const char* clip) {
        std::vector<SoundSource*> all;
        for (SceneObject* child : sounds.object().children()) child->GetAllInChildren(all);
        return std::count_if(all.begin(), all.end(),
                             [&](SoundSource* source) { return source->playing() && source->clip->name == clip; });
    };
    const float full = hero->actorStatus->GetHP();
    hero->actorStatus->AddHP(-full * 0.6f);
    EXPECT_EQ(heard("battle/Hurt"), 1);
    EXPECT_EQ(heard("battle/LowHealth"), 0);
    hero->actorStatus->AddHP(-full * 0.2f);
    EXPECT_EQ(heard("battle/Hurt"), 1) << "many blows at once are one sound";
    EXPECT_EQ(heard("battle/LowHealth"), 1);
    Run(0.2f);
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
    ChangeActorStatusAffector::Add(*hero, eActorStatus::MaxHpAddRate, 1.4f);
    hero->actorStatus->SetHpRatio(1);
    PlayerGaugeCanvas::instance().OnChangedHP(*hero);
    EXPECT_EQ(shown(), 1);
}

TEST_F(BattleHud, AMonstersGaugeIsNotHiddenByThePlayers) {
    const auto pixels = [](const SceneObject& gauge) {
        const Area& area = gauge.Get<Rect>()->area();
        return std::pair(Vec2(gauge.transform.TransformPoint(Vec3(area.min, 0))),
                         Vec2(gauge.transform.TransformPoint(Vec3(area.max, 0))));
    };
    MonsterActor& monster = scene.AddMonster("Puddle", {0.4f, 0, 0});
    scene.Frames(2);
    for (const float z : {-1.f, -0.6f, -0.2f, 0.2f, 0.6f}) {
        monster.transform().SetPosition(hero->transform().position() + Vec3(0.4f, 0, z));
        monster.actorStatus->AddHP(-1);
        hero->actorStatus->AddHP(-1);
        scene.Frames(2);
        const auto [from, to] = pixels(*PlayerGaugeCanvas::instance().offsetRootObject);
        const auto [from2, to2] = pixels(*Hand::Find("MonsterHPGauge"));
        EXPECT_TRUE(from2.y >= to.y || to2.y <= from.y) << z;
    }
}

TEST_F(BattleHud, GaugesOfFoesBeforeTheHeroDoNotHideHim) {
    MonsterActor& monster = scene.AddMonster("Puddle", {0, 0, 0});
    scene.Frames(2);
    const auto alpha = [&](float metresBefore) {
        for (int i = 0; i < 30; ++i) {
            monster.transform().SetPosition(hero->transform().position() - kForward * metresBefore);
            monster.actorStatus->AddHP(-1);
            scene.Frames(1);
        }
        return Hand::Find("MonsterHPGauge")->Get<CanvasGroup>()->alpha;
    };
    EXPECT_LT(alpha(0.8f), 0.5f);
    EXPECT_EQ(alpha(4), 1);
}

// A whole crowd that a skill had hurt wore bars over the faces of those behind.
TEST_F(BattleHud, OnlyTheFoeWhoIsStruckAndLargeOnesShowTheirGauges) {
    MonsterActor& struck = scene.AddMonster("Puddle", {1, 0, 0.6f});
    MonsterActor& small = scene.AddMonster("Puddle", {-4, 0, 6});
    MonsterActor& large = scene.AddMonster("BigKettlecrab", {4, 0, 6});
    hero->playerAI->targetCollider = struck.GetCollider();
    for (int i = 0; i < 30; ++i) {
        for (MonsterActor* foe : {&struck, &small, &large}) foe->actorStatus->AddHP(-1);
        scene.Frames(1);
    }
    std::multiset<bool> whole;
    for (const SceneObject* gauge : Hand::Find("MonsterHPGauge")->parent()->children())
        if (gauge->Get<MonsterHPGauge>()) whole.insert(gauge->Get<CanvasGroup>()->alpha == 1);
    EXPECT_EQ(whole, (std::multiset<bool>{false, true, true}));
}

TEST_F(BattleHud, OfThoseWhoShareTheirHealthOnlyTheOneWhoIsStruckShowsIt) {
    const GroupMonster& group = *Instantiate(LoadNow("JoinedFlickshrimp"))->Get<GroupMonster>();
    scene.Frames(2);
    MonsterActor& struck = *group.listMonsterActor.front();
    hero->playerAI->targetCollider = struck.GetCollider();
    struck.actorStatus->AddHP(-0.1f * struck.actorStatus->GetHP());
    scene.Run(0.8f);
    int seen = 0;
    for (const SceneObject* gauge : Hand::Find("MonsterHPGauge")->parent()->children())
        seen += gauge->activeSelf() && gauge->Get<MonsterHPGauge>() && gauge->Get<CanvasGroup>()->alpha > 0;
    EXPECT_EQ(seen, 1);
}

TEST_F(BattleHud, TheUltimateWaitsForSpAndThenForATap) {
    SkillSlotIcon& icon = *SkillSlotCanvas::instance().object().GetInChildren<SkillSlotIcon>();
    const auto ultimateSp = [&] { return hero->actorStatus->GetSPRatio(); };
    hero->actorStatus->AddSP(1);
    const float some = ultimateSp();
    Hand::Click("SkillSlotCanvas/Slot/SkillSlotIcon");
    Run(0.5f);
    EXPECT_EQ(ultimateSp(), some);
    EXPECT_TRUE(icon.spGaugeObject->activeSelf());
    EXPECT_FALSE(icon.activeAlarmObject->activeSelf());

    hero->actorStatus->AddSP(10000);
    EXPECT_TRUE(icon.activeAlarmObject->activeSelf());
    Hand::Click("SkillSlotCanvas/Slot/SkillSlotIcon");
    EXPECT_TRUE(scene.RunUntil([&] { return ultimateSp() < 1; }, 3));
    EXPECT_TRUE(icon.spGaugeObject->activeSelf());
}

TEST_F(BattleHud, AFullUltimateCallsWhoeverFightsForHisLife) {
    const SkillSlotIcon& icon = *SkillSlotCanvas::instance().object().GetInChildren<SkillSlotIcon>();
    const auto calls = [&](float hp) {
        hero->actorStatus->SetHpRatio(hp);
        scene.Frames(2);
        return icon.tapObject->activeSelf();
    };
    PlayerData::instance().highestPlayChapter = 1;  // he has learnt it
    hero->actorStatus->AddSP(10000);
    Run(2);
    EXPECT_FALSE(calls(0.2f)) << "nobody is there";
    scene.AddMonster("Puddle", {0, 0, 6});
    EXPECT_FALSE(calls(1));
    EXPECT_TRUE(calls(0.2f));
    EXPECT_FALSE(icon.tapHandObject->activeSelf()) << "he knows where it is";
    EXPECT_FALSE(calls(1));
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
    for (int i = 0; i < 5; ++i) {
        hero->actorStatus->SetHpRatio(0.2f);
        hero->actorStatus->AddSP(10000);
        Run(1.5f);
        EXPECT_TRUE(icon.tapObject->activeSelf());
        calls += icon.tapWordObject->activeSelf() ? "Tap " : "- ";
        Hand::Click("SkillSlotCanvas/Slot/SkillSlotIcon");
        Run(3);
    }
    EXPECT_EQ(calls, "Tap Tap Tap - - ");
}

// It lay over his head and his health.
TEST_F(BattleHud, ThePearlForTryingSomebodyIsToldWhereHeDoesNotFight) {
    BattleInstanceManager::instance().experienceActor = hero;
    AccountNews::experienceRewarded("GameUI_TryRewardToast");
    Run(0.5f);
    EXPECT_FALSE(ToastCanvas::IsShown());
    ASSERT_TRUE(BattleToastCanvas::IsShown());
    const Rect& box = *Rect::Around(*BattleToastCanvas::instance().messageText->object().parent());
    EXPECT_GT(box.transform().TransformPoint({0, box.area().min.y, 0}).y, FigureOnScreen(*hero).head.y);
}

TEST_F(BattleHud, QuickWordsOverOneActorFanOut) {
    FloatingDamageTextRootCanvas& root = FloatingDamageTextRootCanvas::instance();
    using enum eFloatingDamageType;
    for (const eFloatingDamageType word : {Critical, Miss, Invincible, Miss}) root.ShowText(word, *hero);
    EXPECT_EQ(root.object().children().size(), 3) << "nothing is said twice at once";
    Run(0.9f);
    std::set<float> places;
    for (const SceneObject* word : root.object().children())
        places.insert(std::round(word->Find("Drift")->transform.localPosition().x));
    EXPECT_EQ(places.size(), 3);
    Run(1);
    for (const SceneObject* word : root.object().children()) EXPECT_FALSE(word->activeSelf());
}

TEST_F(BattleHud, WordsOverTheHeroLeaveHisHealthReadable) {
    FloatingDamageTextRootCanvas& root = FloatingDamageTextRootCanvas::instance();
    root.ShowText(eFloatingDamageType::HealSpOnAttack, *hero);
    Run(0.5f);
    const Rect& bar = PlayerGaugeCanvas::instance().offsetRootObject->Need<Rect>();
    const float top = bar.transform().TransformPoint({0, bar.area().max.y, 0}).y;
    EXPECT_GT(root.object().children().at(0)->Get<FloatingDamageText>()->GetArea().min.y, top);
}

TEST_F(BattleHud, WhatRefillsTheUltimateIsToldAFewTimesInALife) {
    AffectorValueLevelTableData row;
    row.fValue1 = -1;
    hero->affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::PaybackSpFull, row, hero, true);
    int told = 0;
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
        const bool isTold = std::ranges::any_of(words, [](const SceneObject* word) { return word->activeSelf(); });
        Run(3);
        return isTold;
    };
    EXPECT_FALSE(tells(0.4f));
    EXPECT_TRUE(tells(1));
    EXPECT_FALSE(tells(1));
}

// Somebody had 13% of his HP, then 30%, and never knew why.
TEST_F(BattleHud, WhoIsSavedFromDeathHasTimeToReadIt) {
    hero->skillProcessor->AddLevelPack("LastLight", false, 1);
    CallAffectorValueAffector::OnEvent(*hero->affectorProcessor, CallAffectorValueAffector::OnStartStage);
    hero->actorStatus->AddHP(-hero->actorStatus->GetHP());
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
    for (const SceneObject* word : root.object().children())
        seen += word->activeSelf() && word->Find("Drift/Word")->Get<CanvasGroup>()->alpha > 0;
    EXPECT_EQ(seen, 1);
}

TEST_F(BattleHud, WordsOverFoesStandBesideTheHero) {
    FloatingDamageTextRootCanvas& root = FloatingDamageTextRootCanvas::instance();
    for (const Vec3& place : {Vec3(0.3f, 0, -0.8f), Vec3(-0.5f, 0, -0.4f), Vec3(0.4f, 0, 0.3f)}) {
        root.ShowText(eFloatingDamageType::Critical, scene.AddMonster("Puddle", place));
        scene.Frames(3);
        const float hero = PlayerGaugeCanvas::instance().offsetRootObject->transform.position().x;
        for (const SceneObject* word : root.object().children()) {
            const Area area = word->Get<FloatingDamageText>()->GetArea();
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
        scene.Frames(1);
        const auto& words = root.object().children();
        return std::count_if(words.begin(), words.end(), [](const SceneObject* word) { return word->activeSelf(); });
    };
    EXPECT_EQ(seenOver({-4, 0, 6}, {4, 0, 6}), 2);
    Run(1.5f);
    EXPECT_EQ(seenOver({0, 0, 6}, {0.5f, 0, 6}), 1);
    Run(1.5f);
    EXPECT_EQ(seenOver({-1, 0, 0.6f}, {1, 0, 0.6f}), 1) << "they would bury the hero";
}

namespace {

/// Where the name of a bottled storm is seen that lies under this point of the screen: its lower left and upper right.
std::pair<Vec2, Vec2> NameOfStormAt(BattleScene& scene, const Vec2& pixel) {
    const Ray ray = Camera::main()->ScreenPointToRay(pixel);
    const Ref<SceneObject> storm = Instantiate(
        *LoadNow("StormBottle"), ray.origin - ray.direction * (ray.origin.y / ray.direction.y), kNoRotation);
    storm->Need<UncommonDropObject>().SetEnabled(false);  // nobody picks it up
    storm->Find("Name")->SetActive(true);
    scene.Frames(2);
    const Ref<SceneObject> word = storm->Find("Name/Sign/Plate");
    const Vec3 half(word->Need<Rect>().area().size() / 2.f, 0);
    const auto seen = [&](const Vec3& corner) {
        return Vec2(Camera::main()->WorldToScreenPoint(word->transform.TransformPoint(corner)));
    };
    return {seen(-half), seen(half)};
}

}  // namespace

TEST_F(BattleHud, AWordStandsBesideTheButtonOfTheUltimate) {
    const RoundButton button = SkillSlotCanvas::instance().GetButton();
    ASSERT_GT(button.radius, 0);
    const auto [low, high] = NameOfStormAt(scene, button.middle);
    const float middle = (low.y + high.y) / 2;
    EXPECT_GT(low.y, button.middle.y + button.radius + 4) << "it touches it";
    EXPECT_LT(middle, button.middle.y + button.radius * 2);
}

TEST_F(BattleHud, AWordStandsBesideTheStickAndTheFingerOnIt) {
    Instantiate(LoadNow("ScreenJoystick"));
    const Vec2 place = Vec2(Screen::size()) * Vec2(0.4f, 0.3f);
    for (const Touch& touch : {Touch{0, Touch::ePhase::Down, place - Vec2(0, 80)}, {0, Touch::ePhase::Move, place}}) {
        Input::Feed(touch);
        scene.Frames(1);
    }
    const RoundButton knob = ScreenJoystick::instance().GetKnob();
    ASSERT_GT(knob.radius, 0);
    EXPECT_GT(NameOfStormAt(scene, place).first.y, knob.middle.y + knob.radius);
    Input::ReleaseAll();
}

TEST_F(BattleHud, WhatALampDoesIsSaidOnThePlateOfAllHints) {
    Instantiate(*LoadNow("Beacon"), {0, 0, 4}, kNoRotation);
    Run(1);
    EXPECT_FALSE(BattleToastCanvas::IsShown()) << "nobody hides";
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
    scene.AddMonster("Puddle", hero->transform().position() + Vec3(0, 0, 2)).EnableAI(false);
    Run(0.5f);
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
    for (int i = 0; i < kLongKnown; ++i) load();
    EXPECT_EQ(load(), "50%");
}

TEST_F(BattleHud, TheNameOfAFindLeavesTheHeroFree) {
    Run(1);
    const FigureOnScreen figure(*hero);
    NameOfStormAt(scene, figure.feet);  // loads it
    for (const float part : {-0.4f, -0.2f, 0.3f, 0.8f}) {
        const auto [low, high] = NameOfStormAt(scene, Lerp(figure.feet, figure.head, part));
        EXPECT_TRUE(high.y < figure.feet.y || low.y > figure.head.y) << part;
    }
}

TEST_F(BattleHud, TheNameOfAFindLeavesThePictureWithIt) {
    const Vec2 size(Screen::size());
    NameOfStormAt(scene, size / 2.f);  // loads it
    for (const float x : {0.03f, 0.97f, -0.03f, 1.03f}) {
        const auto [low, high] = NameOfStormAt(scene, size * Vec2(x, 0.6f));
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

// Who fled into that corner saw neither himself nor the red ground.
TEST_F(BattleHud, TheButtonOfTheUltimateLetsThroughWhoStandsBehindIt) {
    const Ray ray = Camera::main()->ScreenPointToRay(SkillSlotCanvas::instance().GetButton().middle);
    const Vec3 behind = ray.origin - ray.direction * (ray.origin.y / ray.direction.y);
    const auto alphaWithHeroAt = [&](const Vec3& place) {
        hero->EnableAI(false);
        hero->transform().SetPosition(place);
        Run(1);
        return SkillSlotCanvas::instance().object().GetInChildren<CanvasGroup>()->alpha;
    };
    EXPECT_LT(alphaWithHeroAt(behind), 0.7f);
    EXPECT_GT(alphaWithHeroAt(behind + kForward * 6.f), 0.95f);
}

TEST_F(BattleHud, ABottleRollsOutFromBelowTheButtonOfTheUltimate) {
    hero->EnableAI(false);
    const RoundButton button = SkillSlotCanvas::instance().GetButton();
    const Ray ray = Camera::main()->ScreenPointToRay(button.middle);
    const Vec3 below = ray.origin - ray.direction * ((ray.origin.y - 0.4f) / ray.direction.y);
    const Ref<SceneObject> storm = Instantiate(*LoadNow("StormBottle"), below, kNoRotation);
    Run(2.5f);
    const Vec2 seen(Camera::main()->WorldToScreenPoint(storm->transform.position()));
    EXPECT_TRUE(!storm->activeSelf() || glm::distance(seen, button.middle) > button.radius * 1.5f);
}

TEST_F(BattleHud, ABottleIsSeenWhereItsNameIs) {
    const RoundButton button = SkillSlotCanvas::instance().GetButton();
    const Vec2 below(button.middle.x, -0.05f * float(Screen::size().y));
    EXPECT_LT(NameOfStormAt(scene, below).second.y, 0) << "gone with what it names";

    CustomFollowCamera& follow = *SceneObject::Create("Follow")->Add<CustomFollowCamera>();
    const Ray ray = Camera::main()->ScreenPointToRay(button.middle);
    const Ref<SceneObject> bottle = SceneObject::Create("Bottle");
    bottle->transform.SetPosition(ray.origin - ray.direction * (ray.origin.y / ray.direction.y));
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
        EXPECT_GT(low.x, 0) << x;
        EXPECT_LT(high.x, screen.x) << x;
    }
}

namespace {

struct BossGauge : testing::Test {
    void SetUp() override {
        row = *StageManager::instance().currentStageTableData;
        StageManager::instance().currentStageTableData = &row;
        for (MonsterActor*& boss : bosses) {
            boss = &scene.AddMonster("Puddle", {4, 0, 6});
            scene.Frames(2);
            boss->bossMonster = true;
            row.bossHpRatioPer1Line = boss->actorStatus->GetHP() * 2 / 3 / row.standardHp;  // three lines in all
            BossMonsterGaugeCanvas::InitializeGauge(*boss);
        }
        SetHp(1, 1);
    }
    void SetHp(float first, float second) {
        const float ratios[] = {first, second};
        for (int i = 0; i < 2; ++i) {
            bosses[i]->actorStatus->SetHpRatio(ratios[i]);
            BossMonsterGaugeCanvas::OnChangedHP(*bosses[i]);
        }
    }

    BattleScene scene;
    StageTableData row;
    MonsterActor* bosses[2] = {};
};

}  // namespace

TEST_F(BossGauge, ShowsTwoLinesAndLeavesOpenWhatLiesBeyond) {
    BossMonsterGaugeCanvas& gauge = BossMonsterGaugeCanvas::instance();
    EXPECT_TRUE(gauge.questionText->activeSelf());
    EXPECT_NEAR(gauge.questionSlider->value(), 1, 1e-3);
    SetHp(5 / 6.f, 1);  // 2.75 lines
    EXPECT_NEAR(gauge.questionSlider->value(), 0.75f, 1e-3) << "each hit is seen";
    SetHp(1, 1 / 6.f);  // 1.75 lines
    EXPECT_FALSE(gauge.questionText->activeSelf());
    EXPECT_NEAR(gauge.hpRatio1Slider->value(), 1, 1e-3);
    EXPECT_NEAR(gauge.hpRatio2Slider->value(), 0.75f, 1e-3);
    SetHp(0.2f, 0);
    EXPECT_NEAR(gauge.hpRatio1Slider->value(), 0.3f, 1e-3);
    EXPECT_EQ(gauge.hpRatio2Slider->value(), 0);
    SetHp(1e-4f, 0);
    EXPECT_GT(gauge.hpRatio1Slider->value(), 0.05f) << "whoever still strikes doesn't look dead";
}

TEST_F(BossGauge, WhatABlowTookFallsOffInOnePiece) {
    const SceneObject& bite = BossMonsterGaugeCanvas::instance().bite->object();
    const auto expectPiece = [&](float from, float to) {
        ASSERT_TRUE(bite.activeSelf());
        EXPECT_NEAR(bite.Get<Rect>()->anchorMin().x, from, 1e-3);
        EXPECT_NEAR(bite.Get<Rect>()->anchorMax().x, to, 1e-3);
    };
    scene.Run(2.2f);    // his entrance
    SetHp(1, 1 / 6.f);  // 1.75 lines
    scene.Run(1);
    EXPECT_FALSE(bite.activeSelf());
    SetHp(0.8f, 1 / 6.f);
    expectPiece(0.725f, 0.875f);
    SetHp(0.78f, 1 / 6.f);
    SetHp(0.76f, 1 / 6.f);
    expectPiece(0.725f, 0.875f);
    scene.Run(0.55f);
    expectPiece(0.695f, 0.725f);  // the small ones of a hail in one
    SetHp(0.4f, 1 / 6.f);
    expectPiece(0.425f, 0.695f);
    scene.Run(1);
    EXPECT_FALSE(bite.activeSelf());
}

TEST_F(BossGauge, IsFullForWhoeverIsUnhurt) {
    row.bossHpRatioPer1Line *= 1.9f;
    SetHp(1, 1);
    BossMonsterGaugeCanvas::InitializeGauge(*bosses[0]);
    const BossMonsterGaugeCanvas& gauge = BossMonsterGaugeCanvas::instance();
    EXPECT_FALSE(gauge.questionText->activeSelf());
    EXPECT_NEAR(gauge.hpRatio1Slider->value(), 1, 1e-3);
    EXPECT_NEAR(gauge.hpRatio2Slider->value(), 1, 1e-3);
}

TEST_F(BossGauge, NobodySeesANoteThatSaysNothing) {
    BattleToastCanvas& note = BattleToastCanvas::instance();
    note.Withdraw("Too far.");
    EXPECT_TRUE(!note.object().activeSelf() || note.canvasGroup->alpha == 0);
}

TEST_F(BossGauge, LeavesThePictureToABossWhoArrives) {
    BattleToastCanvas& note = BattleToastCanvas::instance();
    note.ShowToast("Fresh legs.", 9);
    scene.Run(3);
    EXPECT_EQ(note.canvasGroup->alpha, 1);
    BossMonsterGaugeCanvas::instance().object().SetActive(false);
    BossMonsterGaugeCanvas::InitializeGauge(*bosses[0]);
    scene.Run(0.5f);
    EXPECT_EQ(note.canvasGroup->alpha, 0) << "his name stands there";
    scene.Run(3);
    EXPECT_EQ(note.canvasGroup->alpha, 1);
}

TEST_F(BossGauge, WhatHelpsAgainstHimGoesWithHim) {
    BossMonsterGaugeCanvas::instance().object().SetActive(false);
    PlayerData::instance().highestPlayChapter = StageManager::instance().playStage = 1;
    StageDataManager::instance().SetCachedMapData(R"({"1":"BossBasin1Scoop"})");
    BossMonsterGaugeCanvas::InitializeGauge(*bosses[0]);
    scene.Run(1);
    const BattleToastCanvas& note = BattleToastCanvas::instance();
    const SceneObject& plate = *note.messageText->object().parent();
    const float name = BossMonsterGaugeCanvas::instance().namePlate->transform().position().y;
    EXPECT_EQ(note.messageText->text, GetString("MonsterDesc_Scoop"));
    EXPECT_EQ(note.canvasGroup->alpha, 1) << "together with his name";
    EXPECT_LT(plate.transform.position().y, name);
    const float place = plate.transform.position().y;
    EXPECT_GT(place, 0.75f * float(Screen::size().y)) << "between him and the hero they fight";
    scene.Run(2.2f);
    EXPECT_FALSE(note.object().activeSelf()) << "it is said once";
    BossMonsterGaugeCanvas::instance().object().SetActive(false);
    BossMonsterGaugeCanvas::InitializeGauge(*bosses[0]);
    scene.Run(0.5f);
    Instantiate(LoadNow("WarningCircle"));
    scene.Run(0.5f);
    EXPECT_TRUE(note.object().activeSelf()) << "nobody has read it yet";
    EXPECT_LT(plate.transform.position().y, BossMonsterGaugeCanvas::instance().gauge->transform.position().y);
    bosses[0]->actorStatus->AddHP(-1e9f);
    scene.Run(0.1f);
    EXPECT_FALSE(note.object().activeSelf());
}

// "Asleep. Strike now!" stood over red ground that covered half of the floor.
TEST_F(BossGauge, TheCallToStrikeLeavesWithHisNextAttack) {
    Animator& animator = *bosses[0]->actionController->animator;
    const SceneObject& note = BattleToastCanvas::instance().object();
    animator.CrossFade(AnimatorHash("Pant"), 0.05f);
    ASSERT_TRUE(scene.RunUntil([&] { return note.activeSelf(); }, 1));
    animator.CrossFade(AnimatorHash("Rouse"), 0.05f);
    EXPECT_TRUE(scene.RunUntil([&] { return !note.activeSelf(); }, 0.3f));
}

TEST_F(BossGauge, HisNameLeavesTheGroundToHisFirstWarning) {
    BossMonsterGaugeCanvas& gauge = BossMonsterGaugeCanvas::instance();
    gauge.object().SetActive(false);
    BossMonsterGaugeCanvas::InitializeGauge(*bosses[0]);
    gauge.namePlate->object().SetActive(true);
    scene.Run(1);
    EXPECT_EQ(gauge.namePlate->alpha, 1);
    Instantiate(LoadNow("WarningCircle"));
    scene.Run(0.3f);
    EXPECT_EQ(gauge.namePlate->alpha, 0);
}

// Whoever ran up to him struck somebody behind a large plate.
TEST_F(BossGauge, HisNameLeavesHimOnceItIsRead) {
    AddCamera();
    BossMonsterGaugeCanvas& gauge = BossMonsterGaugeCanvas::instance();
    const auto isSeenLate = [&](const Vec3& place) {
        gauge.object().SetActive(false);
        for (MonsterActor* boss : bosses) boss->transform().SetPosition(place);
        BossMonsterGaugeCanvas::InitializeGauge(*bosses[0]);
        gauge.namePlate->object().SetActive(true);
        scene.Run(1.1f);
        EXPECT_EQ(gauge.namePlate->alpha, 1);
        scene.Run(0.85f);
        return gauge.namePlate->alpha > 0;
    };
    EXPECT_TRUE(isSeenLate({0, 0, 12}));
    const Ray ray = Camera::main()->ScreenPointToRay(Vec2(gauge.namePlate->transform().position()));
    EXPECT_FALSE(isSeenLate(ray.origin - ray.direction * (ray.origin.y / ray.direction.y)));
}

TEST_F(BossGauge, WhatWasSaidInTheRoomBeforeGoesWhenABossComes) {
    BattleToastCanvas& note = BattleToastCanvas::instance();
    note.ShowToast("You drank from the well.", 9);
    scene.Run(0.5f);
    BossMonsterGaugeCanvas::instance().object().SetActive(false);
    ++StageManager::instance().playStage;
    BossMonsterGaugeCanvas::InitializeGauge(*bosses[0]);
    scene.Run(3.5f);
    EXPECT_FALSE(BattleToastCanvas::IsShown());
}

TEST_F(BossGauge, NobodyReadsThatTheBossFellInOneBlow) {
    FloatingDamageTextRootCanvas& root = FloatingDamageTextRootCanvas::instance();
    MonsterActor& mine = scene.AddMonster("Puddle", {3, 0, 6});
    const auto isSaid = [&] {
        root.ShowText(eFloatingDamageType::Headshot, mine);
        const auto& words = root.object().children();
        return std::any_of(words.begin(), words.end(), [](const SceneObject* word) { return word->activeSelf(); });
    };
    EXPECT_FALSE(isSaid());
    for (MonsterActor* boss : bosses) boss->actorStatus->SetHpRatio(0), BossMonsterGaugeCanvas::OnDie(*boss);
    EXPECT_TRUE(isSaid());
}

// The last one brings the reward.
TEST_F(BossGauge, StaysUntilTheLastBossIsDead) {
    EXPECT_FALSE(BossMonsterGaugeCanvas::IsLastAliveMonster(*bosses[0]));
    SetHp(0, 1);
    BossMonsterGaugeCanvas::OnDie(*bosses[0]);
    EXPECT_TRUE(BossMonsterGaugeCanvas::IsShow());
    EXPECT_TRUE(BossMonsterGaugeCanvas::IsLastAliveMonster(*bosses[1]));
    SetHp(0, 0);
    BossMonsterGaugeCanvas::OnDie(*bosses[1]);
    EXPECT_FALSE(BossMonsterGaugeCanvas::IsShow());
}

TEST_F(BossGauge, TheLastOneHasHisOwnTune) {
    const BossMonsterGaugeCanvas& gauge = BossMonsterGaugeCanvas::instance();
    EXPECT_TRUE(gauge.tune->activeSelf());
    StageManager::instance().playStage = StageManager::instance().GetCurrentMaxStage();
    BossMonsterGaugeCanvas::InitializeGauge(*bosses[0]);
    EXPECT_FALSE(gauge.tune->activeSelf());
    EXPECT_TRUE(gauge.lastTune->activeSelf());
}
