/*
 * Checks the arrow and the marks in a running battle scene, with a hero and a camera set up for
 * each test. Foes are placed by hand and have their AI switched off, so that they stay where the
 * test puts them. Arrow runs two frames before it looks, so a change made just before has reached
 * the canvas.
 */
#include "game/battle/gauges/sought_canvas.h"

#include <algorithm>

#include "engine/render/effects/soft_shape.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/layout/area.h"
#include "game/battle/actor_status.h"
#include "game/battle/gauges/battle_hud_testing.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"

namespace {

struct SoughtThings : testing::Test {
    void SetUp() override {
        scene.AddHero("Actor0201").playerAI->SetEnabled(false);
        AddCamera();
    }
    /// Null while the picture shows what is sought.
    const Transform* Arrow() {
        scene.Frames(2);
        const SceneObject& arrow = *SoughtCanvas::instance().arrow;
        return arrow.activeInHierarchy() ? &arrow.transform : nullptr;
    }

    BattleScene scene;
};

}  // namespace

/// "Beat the moth first", and there was no moth in the picture.
TEST_F(SoughtThings, LieWhereTheArrowPointsWhileTheyAreOutsideThePicture) {
    MonsterActor& foe = scene.AddMonster("MarkedScalepan", {0, 0, 2});
    foe.EnableAI(false);
    EXPECT_FALSE(Arrow());
    // To the right, to the left, far ahead and behind the hero: each leaves the picture by another
    // way.
    for (const Vec3& place : {Vec3(20, 0, 2), Vec3(-20, 0, 2), Vec3(0, 0, 40), Vec3(3, 0, -9)}) {
        foe.transform().SetPosition(place);
        const Transform* arrow = Arrow();
        ASSERT_TRUE(arrow) << place.x << ' ' << place.z;
        const Vec2 from(arrow->position()), to(Camera::main()->WorldToScreenPoint(foe.transform().position()));
        EXPECT_TRUE((Area{Vec2(0), Vec2(Screen::size())}).Contains(from));
        const Vec2 tip = Vec2(arrow->TransformPoint(kRight)) - from;
        // A cosine above 0.99 allows about 8 degrees between where the arrow points and where the
        // foe lies.
        EXPECT_GT(glm::dot(glm::normalize(tip), glm::normalize(to - from)), 0.99f);
    }
    // The first foe is still outside at (3, 0, -9), so only the second one can have put the arrow
    // out.
    scene.AddMonster("MarkedScalepan", {0, 0, 2}).EnableAI(false);
    EXPECT_FALSE(Arrow()) << "one of them is seen";
}

/// The ring went with the words, before anybody had come near.
TEST_F(SoughtThings, KeepTheirMarkUntilTheyFall) {
    MonsterActor& stand = scene.AddMonster("Hatstand", {0, 0, 2});
    stand.EnableAI(false);
    scene.Frames(2);
    BattleToastCanvas::TellOfSmallFoe(stand, "MonsterHint_Hatstand", 1);
    scene.Run(3);
    // Makes sure the words are really gone, or the next check would prove nothing about the mark
    // outliving them.
    ASSERT_FALSE(BattleToastCanvas::IsShown());
    stand.transform().SetPosition({20, 0, 2});
    EXPECT_TRUE(Arrow());
    stand.actorStatus->AddHP(-stand.actorStatus->GetHP());
    scene.Run(0.2f);
    EXPECT_FALSE(Arrow());
}

/// Ten golden rings hid the red ground between them.
TEST_F(SoughtThings, OfACrowdOnlyTwoAreMarkedWhereNobodyHasToFall) {
    const auto countMarks = [&] {
        return std::ranges::count_if(Renderer::All(), [](const Renderer* one) {
            const auto* shape = dynamic_cast<const SoftShape*>(one);
            return shape && shape->shape == eEffectShape::Marker && shape->activeAndEnabled();
        });
    };
    std::vector<MonsterActor*> foes;
    for (int i = 0; i < 6; ++i) {
        // They stand at x -5, -3, -1, 1, 3 and 5, all of one kind; the one told of below is at 1.
        foes.push_back(&scene.AddMonster("Puddle", {float(2 * i - 5), 0, 6}));
        foes.back()->EnableAI(false);
    }
    scene.Frames(2);
    // The difference is tested, so marks that were in the scene already do not matter.
    const auto before = countMarks();
    BattleToastCanvas::TellOfSmallFoe(*foes[3], "MonsterHint_Honey", 1);
    scene.Frames(2);
    EXPECT_EQ(countMarks(), before + 2);
}
