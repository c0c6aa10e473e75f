#include "game/battle/hitobject/range_indicator.h"

#include "engine/core/registration.h"
#include "engine/render/effects/line_renderer.h"
#include "game/battle/hitobject/hit_testing.h"

namespace {

/// Shows it in every frame, as brains do.
struct Asker final : Component {
    bool outRange = false;
    void OnUpdate() override { RangeIndicator::instance().ShowIndicator(6, outRange, object(), false); }
};

}  // namespace

TEST(RangeIndicator, StaysWhileItIsAskedForAndFadesAfterThat) {
    HitScene scene;
    auto* asker = scene.hero.object().Add<Asker>();
    const auto shownFor = [&](float seconds, bool outRange) {
        asker->outRange = outRange;
        scene.Run(seconds);
        return RangeIndicator::instance().lineRenderer->startColor;
    };
    const Color near = shownFor(1, false);
    EXPECT_EQ(near.g, 1);
    EXPECT_NEAR(near.a, 0.35f, 0.01f) << "at the bottom of its pulse";
    EXPECT_NEAR(Length(RangeIndicator::instance().lineRenderer->points()[7]), 6, 0.001f);
    const Color far = shownFor(1, true);
    EXPECT_EQ(far.g, 0);
    EXPECT_NEAR(far.a, 0.55f, 0.01f);

    asker->SetEnabled(false);
    scene.Run(0.8f);
    EXPECT_NEAR(RangeIndicator::instance().lineRenderer->startColor.a, 0.55f / 2, 0.05f);
    scene.Run(0.8f);
    EXPECT_FALSE(RangeIndicator::IsShown());
    RangeIndicator::instance().ShowIndicator(6, true, scene.hero.object(), true);
    EXPECT_TRUE(RangeIndicator::IsShown());
    scene.Run(1.6f);
    EXPECT_FALSE(RangeIndicator::IsShown()) << "it only flashed";
}
