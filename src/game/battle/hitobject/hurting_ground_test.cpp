#include "game/battle/hitobject/hurting_ground.h"

#include <algorithm>

#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/render/effects/soft_shape.h"
#include "game/battle/hitobject/hit_testing.h"
#include "game/battle/hitobject/spent_ground.h"

// For one picture there was nothing to be seen between the ring and the fire that it announces.
TEST(HurtingGround, IsSeenAtEveryMomentUntilItIsOver) {
    constexpr float kStep = 1 / 32.f;  // so that a picture is drawn at the very moment in which it begins to hurt
    HitScene scene;
    const Ref<SceneObject> fire = Instantiate(LoadNow("FireRing"), Vec3(0), kNoRotation);
    const auto& ground = fire->Need<HurtingGround>();
    for (float time = 0; time < 3; time += kStep) {
        scene.Frames(1, kStep);
        EXPECT_TRUE(ground.ring->enabled() || ground.alive->activeSelf()) << time;
    }
}

// Burnt ground looked the same whether it still hurt or not.
TEST(HurtingGround, IsGreyForLessThanASecondOnceItIsOver) {
    constexpr float kStep = 1 / 30.f, kEnds = 4;
    HitScene scene;
    const Ref<SceneObject> fire = Instantiate(LoadNow("FireRing"), Vec3(0), kNoRotation);
    const auto& ring = *fire->Need<HurtingGround>().ring;
    const Vec3 burnt(0, 0, ring.size.y * ring.transform().scale().z * 0.7f);
    int greyFrames = 0;
    for (float time = 0; time < kEnds + 2; time += kStep) {
        scene.Frames(1, kStep);
        const bool isGrey = std::ranges::any_of(Renderer::All(), [&](const Renderer* renderer) {
            const auto* shape = dynamic_cast<const SoftShape*>(renderer);
            return shape && shape->object().Get<SpentGround>() && shape->Covers(burnt);
        });
        greyFrames += isGrey;
        EXPECT_FALSE(isGrey && HurtingGround::IsAt(burnt)) << time;
        EXPECT_TRUE(isGrey || time < kEnds - 0.1f || time > kEnds + 0.5f) << time;
    }
    EXPECT_LT(float(greyFrames) * kStep, 1);
}
