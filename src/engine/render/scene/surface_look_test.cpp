#include "engine/render/scene/surface_look.h"

#include <gtest/gtest.h>

// In a crowd the red lines around foes were as thin and dark as if they had none.
TEST(SurfaceLook, WhoeverStepsBackKeepsHisLine) {
    SurfaceLook look;
    look.outline[0] = 255;
    const SurfaceLook before = look;
    look.StepBack(1);
    EXPECT_GT(look.outline[0], before.outline[0] * 4 / 5);
    EXPECT_GT(look.outline[3], before.outline[3] * 4 / 5);
    EXPECT_LT(look.tintFlash[0], before.tintFlash[0] * 4 / 5);
}
