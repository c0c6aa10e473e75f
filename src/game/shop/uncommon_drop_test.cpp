/*
 * Tests bottles and cores that lie on the ground during a battle: when they are picked up, where
 * they come to rest, and when their name is shown. Some tests build a drop by hand from a body and
 * an UncommonDropObject, others let crates throw them out. The special-attack gauge of the player
 * decides whether a core is of use to him, so most of the setup consists of setting that ratio and
 * placing the player.
 */
#include "engine/content/load.h"
#include "engine/core/scene.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/layers.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_state_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/drops/uncommon_drop_object.h"
#include "game/test_scene_testing.h"

// The core lies right under the player from the start, so distance plays no part: what keeps it on
// the ground is the full gauge alone.
TEST(UncommonDrop, ADroneCoreWaitsUntilItIsOfUse) {
    TestScene scene;
    PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    const Ref<SceneObject> core = SceneObject::Create("Core");
    // Kept inactive until body, drop and name are in place, so that the drop doesn't start before
    // it has its name object.
    core->SetActive(false);
    core->transform.SetPosition(player.transform().position());
    core->Add<Body>();
    core->Add<UncommonDropObject>()->nameCanvasRectTransform = SceneObject::Create("Name", core.Get());
    player.actorStatus->SetSpRatio(1);
    core->SetActive(true);
    scene.Run(0.5f);
    EXPECT_TRUE(core->activeSelf());
    EXPECT_FALSE(core->Find("Name")->activeSelf()) << "nobody is called to what he can't use";

    player.actorStatus->SetSpRatio(0.5f);
    // Once the gauge is down to a half, the waiting core is taken within a tenth of a second,
    // without the player moving, and fills it up to 1.
    scene.Run(0.1f);
    EXPECT_FALSE(core->activeSelf());
    EXPECT_EQ(player.actorStatus->GetSPRatio(), 1);
}

TEST(UncommonDrop, LiesAboveTheThumbsButtons) {
    TestScene scene;
    PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    player.actorStatus->SetSpRatio(0);
    const Ref<SceneObject> core = SceneObject::Create("Core");
    core->SetActive(false);
    core->transform.SetPosition(player.transform().position() + Vec3(2.5f, 0, -4));
    // A kinematic body is not moved by gravity or pushes, so a change of height on the screen
    // comes from the drop itself.
    core->Add<Body>()->SetKind(eBodyKind::Kinematic);
    // The height as a share of the screen, from 0 at the bottom to 1 at the top, which makes it
    // independent of the resolution.
    const auto height = [&] {
        return Camera::main()->WorldToScreenPoint(core->transform.position()).y / float(Screen::size().y);
    };
    constexpr float kButtons = 0.145f;
    // Makes sure that the core really starts down among the buttons; otherwise the last check
    // would prove nothing.
    ASSERT_LT(height(), kButtons);
    core->Add<UncommonDropObject>()->nameCanvasRectTransform = SceneObject::Create("Name", core.Get());
    core->SetActive(true);
    scene.Run(3);
    EXPECT_GT(height(), kButtons);
}

namespace {

/// Breaks crates until one throws out such a bottle, and lets the player walk there when it lies still.
void TakeBottle(TestScene& scene, UncommonDropObject::eUncommonDropType type) {
    PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    const Vec3 place = player.transform().position() + Vec3(3, 0, 0);
    // Looks through the whole scene, as a bottle doesn't have to hang below the crate it came
    // from.
    const auto find = [&]() -> UncommonDropObject* {
        for (const SceneObject* root : Scene::roots())
            if (auto* bottle = root->GetInChildren<UncommonDropObject>())
                if (bottle->uncommonDropType == type) return bottle;
        return nullptr;
    };
    // Asks before each crate whether a bottle of that type is there already, so it stops at the
    // first and breaks twelve at most. What falls out varies, hence the repetition.
    for (int i = 0; i < 12 && !find(); ++i) Instantiate(*LoadNow("props/WashedCrate"), place, kNoRotation);
    UncommonDropObject* bottle = find();
    ASSERT_NE(bottle, nullptr);

    // The name appears when the bottle has come to rest. Walking there earlier would lead to a
    // place that it may still leave.
    ASSERT_TRUE(scene.RunUntil([&] { return bottle->nameCanvasRectTransform->activeSelf(); }, 5)) << "never lies still";
    EXPECT_LT(Length(bottle->transform().position() - place), 4) << "too far to be noticed";
    // Takes the place on the ground without the bottle's height, so that the player stays on his
    // feet.
    player.transform().SetPosition(Flat(bottle->transform().position()));
    scene.Run(0.1f);
    EXPECT_FALSE(bottle->object().activeSelf());
}

}  // namespace

// They lay on the hero's feet, or on a foe in the middle of a fight.
TEST(UncommonDrop, ItsWordsStandInAFreePlaceThreeTimes) {
    TestScene scene;
    PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    player.actorStatus->SetSpRatio(0);
    const Vec3 place = player.transform().position() + Vec3(0, 0.4f, 4);
    // Lays down one bottle and tells whether its words were shown. The answer is noted before the
    // player steps close, because there the words have to vanish while the bottle stays.
    const auto isTold = [&] {
        const Ref<SceneObject> bottle = Instantiate(*LoadNow("StormBottle"), place, kNoRotation);
        const SceneObject& words = *bottle->Find("Name/Sign");
        EXPECT_TRUE(scene.RunUntil([&] { return bottle->Find("Name")->activeSelf(); }, 5));
        scene.Frames(2);
        const bool told = words.activeSelf();
        player.transform().SetPosition(Flat(bottle->transform.position()) + Vec3(0, 0, -1.5f));
        scene.Frames(2);
        EXPECT_TRUE(bottle->activeSelf() && !words.activeSelf()) << "on his feet";
        // Back to the start: the place lies 4 ahead of where he stood, so 4 less is his old
        // position. Each round then begins at the same distance.
        player.transform().SetPosition(Flat(place) - Vec3(0, 0, 4));
        Destroy(bottle);
        return told;
    };
    // The words are shown for the first three bottles and not for the fourth, although each is a
    // new object. The count must therefore outlive the bottle.
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(isTold()) << i;
    EXPECT_FALSE(isTold()) << "he knows it";
}

/// A bottle in the water called whoever saw it, and nobody could fetch it.
TEST(UncommonDrop, WhatFliesFromACrateStaysOnLand) {
    TestScene scene;
    const Vec3 place = BattleInstanceManager::instance().playerActor->transform().position() + Vec3(1, 0, 0);
    constexpr float kShore = 0.9f, kWide = 2;
    const Ref<SceneObject> water = SceneObject::Create("Brink");
    water->layer = Layers::Number("Brink");
    // The box is placed by its middle: 0.9 + 2 / 2 = 1.9, so with a width of 2 it reaches from 0.9
    // to 2.9 and its near edge is the shore.
    water->transform.SetPosition(place + Vec3(kShore + kWide / 2, 1.2f, 0));
    water->Add<BoxCollider>()->SetSize({kWide, 2.4f, 12});
    for (int i = 0; i < 12; ++i) Instantiate(*LoadNow("props/WashedCrate"), place, kNoRotation);
    scene.Run(4);
    int count = 0;
    for (const SceneObject* root : Scene::roots())
        if (const auto* bottle = root->GetInChildren<UncommonDropObject>()) {
            ++count;
            EXPECT_LT(bottle->transform().position().x, place.x + kShore);
        }
    // Twelve crates must leave twelve drops. Without the count, one that got lost would pass
    // unnoticed.
    EXPECT_EQ(count, 12);
}

TEST(UncommonDrop, ABrokenCrateThrowsAStormThatFillsTheUltimate) {
    TestScene scene;
    const PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    // Empties the gauge first. With a full one the core would stay on the ground, and TakeBottle
    // expects it to be picked up.
    player.actorStatus->SetSpRatio(0);
    TakeBottle(scene, UncommonDropObject::DroneCore);
    EXPECT_EQ(player.actorStatus->GetSPRatio(), 1);
}

TEST(UncommonDrop, OrSparksForWhoHasASpecialAttackNowAndThen) {
    TestScene scene;
    const AffectorProcessor& hero = *BattleInstanceManager::instance().playerActor->affectorProcessor;
    int next = 0;
    // Without the bottle this call has to leave next at 0, so the change seen later comes from
    // what was picked up.
    ChangeAttackStateAffector::CheckChange(hero, next);
    ASSERT_EQ(next, 0) << "his first attack is an ordinary one";
    TakeBottle(scene, UncommonDropObject::PowerLightning);
    ChangeAttackStateAffector::CheckChange(hero, next);
    EXPECT_EQ(next, ChangeAttackStateAffector::SpecialAttack(hero));
}
