/*
 * Checks icons from two sides: the distance field that IconShape draws from a JSON list of forms,
 * and the atlas place that a Sprite with such forms writes into its quad.
 */
#include "engine/ui/draw/sprite.h"

#include <gtest/gtest.h>

#include "engine/ui/draw/icon_shape.h"
#include "engine/ui/draw/ui_quad.h"

namespace {

Json Forms(const char* text) {
    Json forms;
    EXPECT_TRUE(Json::Parse(text, forms));
    return forms;
}

/// Where in the atlas it lies.
std::vector<int> PlaceOf(const char* forms) {
    // A new sprite for each call, so equal places show that a drawing is found by its forms and
    // not by the object.
    Sprite sprite;
    sprite.shape = Forms(forms);
    std::vector<UiQuad> quads;
    sprite.AddQuad({{0, 0}, {50, 50}}, {}, quads);
    if (quads.size() != 1) return {};
    return {std::begin(quads[0].texels), std::end(quads[0].texels)};
}

}  // namespace

TEST(Icon, HasNoStepsInItsDistances) {
    for (const char* forms : {R"([{ "star": [8, 0.92, 0.5], "cut": [{ "star": [4, 0.42, 0.16] }] }])",
                              R"([{ "line": [-0.9, -0.83, 0.9, 0.71, 0.01] }])", R"([{ "ring": [0, 0, 0.7, 0.02] }])",
                              R"([{ "polygon": [0, 0.45, 0.8, -0.35, -0.8, -0.35], "turn": 20, "round": 0.1 }])"}) {
        std::string error;
        const DistanceField field = IconShape::Draw(Forms(forms), error);
        ASSERT_EQ(error, "");
        // With a spread of 8 this would be 255 / 16 = 15, and 2 more for what rounding loses.
        constexpr int kTexel = 255 / (2 * DistanceField::kSpread) + 2;  // how much one texel farther can change
        int highest = 0, worst = 0;
        // Starts in the second row, as each texel is compared with the one a row before it.
        for (int i = field.width; i < int(field.texels.size()); ++i) {
            highest = std::max<int>(highest, field.texels[std::size_t(i)]);
            worst =
                std::max(worst, std::abs(field.texels[std::size_t(i)] - field.texels[std::size_t(i - field.width)]));
        }
        // An empty field has no steps either, so the form itself must be there.
        EXPECT_GE(highest, 128) << forms;
        EXPECT_LE(worst, kTexel) << forms;
    }
}

TEST(Icon, IsDrawnOnceHoweverOftenItIsRead) {
    const std::vector<int> first = PlaceOf(R"([{ "circle": [0, 0, 0.5] }])");
    // Two failed draws would both give an empty list and count as equal.
    ASSERT_EQ(first.size(), 4u);
    EXPECT_NE(PlaceOf(R"([{ "circle": [0, 0, 0.6] }])"), first);
    EXPECT_EQ(PlaceOf(R"([{ "circle": [0, 0, 0.5] }])"), first);
}
