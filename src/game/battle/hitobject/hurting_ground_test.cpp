#include "game/battle/hitobject/hurting_ground.h"

#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/render/effects/soft_shape.h"
#include "game/battle/hitobject/hit_testing.h"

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
