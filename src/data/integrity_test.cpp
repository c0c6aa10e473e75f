/*
 * Checks the sum against values worked out by hand, with a settings file written to the temporary
 * directory.
 */
#include "data/integrity.h"

#include <gtest/gtest.h>

#include <fstream>

TEST(IntegritySum, WeighsUtf16UnitsByTheirPlace) {
    const std::string file = testing::TempDir() + "integrity.json";
    // The start is 2^32 - 1, which acts as -1 in the sums below.
    std::ofstream(file) << R"({"start": 4294967295, "words": {"Research": "b"}})";
    std::vector<std::string> problems;
    IntegritySum sum;
    sum.Load(file, problems);
    ASSERT_TRUE(problems.empty());
    EXPECT_EQ(sum.Of(""), "ffffffff");
    EXPECT_EQ(sum.Of("ab"), "124") << "wraps around: 97 * 1 + 98 * 2 - 1";
    EXPECT_EQ(sum.OfRequest("a", "Research"), sum.Of("a_b"));
    // One unit, 0xC548, though three bytes in UTF-8.
    EXPECT_EQ(sum.Of("안"), "c547");
    EXPECT_EQ(sum.Of("🏮"), "29817") << "two units";
    sum.Load(file + "x", problems);
    EXPECT_EQ(problems.size(), 1u);
}
