/*
 * Puts amounts on both sides of the rounding edges through the formatter, in English with steps of
 * a thousand and in Korean with steps of ten thousand.
 */
#include "game/basics/text/short_number.h"

#include "game/basics/text/ui_string.h"
#include "game/test_scene_testing.h"

TEST(ShortNumber, KeepsFourDigitsInTheStepsOfTheLanguage) {
    const TestScene scene;
    const struct {
        double value;
        const char *english, *korean;
    } cases[] = {
        {0, "0", "0"},
        {60.4, "60", "60"},
        {99999.4, "99,999", "99,999"},
        {99999.6, "100.0K", "10.00만"},
        {123456, "123.5K", "12.35만"},
        {999960, "1.000M", "100.0만"},
        {1234567, "1.235M", "123.5만"},
        {45670000, "45.67M", "4,567만"},
        {99996000, "100.0M", "1.000억"},
        {1.2e12, "1.200T", "1.200조"},
        {7.654e27, "7,654Sp", "7,654자"},  // further than anybody grows
    };
    for (const auto& one : cases) {
        UIString::instance().Initialize("ENG");
        EXPECT_EQ(ShortNumber(one.value), one.english);
        UIString::instance().Initialize("KOR");
        EXPECT_EQ(ShortNumber(one.value), one.korean);
    }
    // The strings belong to the process and not to this test, so the language is set back for
    // whatever runs next.
    UIString::instance().Initialize("ENG");
}
