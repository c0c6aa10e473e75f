/*
 * Checks ToText on single values against a table of forms, then FormatText on whole texts with the
 * same two values, "a" and 2000. Braces and placeholders that match nothing are expected to stay
 * in the text.
 */
#include "data/text_format.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

TEST(FormatText, WritesNumbersInTheirForms) {
    // The nearest float to 0.285 lies a little below it, so "0.29" expects rounding by the short
    // decimal digits and not by the exact binary value.
    const struct {
        FormatValue value;
        const char* form;
        const char* text;
    } cases[] = {{1234567, "N0", "1,234,567"},
                 {-1000, "N0", "-1,000"},
                 {999.5f, "N0", "1,000"},
                 {100, "N0", "100"},
                 {7, "00", "07"},
                 {123, "00", "123"},
                 {0.285f, "0.##", "0.29"},
                 {2.5f, "0", "3"},
                 {-2.5f, "0", "-3"},
                 {-0.4f, "0", "0"},
                 {-0.001f, "0.##", "0"},
                 {12.0f, "0.##", "12"},
                 {12.0f, "0.0", "12.0"},
                 {9.996f, "0.##", "10"},
                 {0.05f, "0.#", "0.1"},
                 {0.004f, "0.##", "0"},
                 {1e-9f, "0.##", "0"},
                 {1234.5f, "N1", "1,234.5"},
                 {0.1f, "", "0.1"},
                 {1.0f / 3, "", "0.3333333"},
                 {-0.0f, "", "0"},
                 {0.1 + 0.2, "", "0.3"},
                 {5, "what", "5"},
                 {"text", "N0", "text"},
                 {3e9f, "N0", "3,000,000,000"}};
    for (const auto& [value, form, text] : cases) EXPECT_EQ(value.ToText(form), text) << form;
    // The magnitude of this number does not fit into 64 signed bits, so turning the sign before
    // writing would overflow.
    EXPECT_EQ(FormatValue(std::numeric_limits<std::int64_t>::min()).ToText("N0"), "-9,223,372,036,854,775,808");
    EXPECT_EQ(FormatValue(std::numeric_limits<float>::quiet_NaN()).ToText("N0"), "nan");
}

TEST(FormatText, LeavesWhatATranslatorGotWrong) {
    // In "{{0}} }" the doubled braces become single ones and enclose no placeholder, so the 0
    // stays a 0.
    const struct {
        const char* format;
        const char* text;
    } cases[] = {{"{1:N0} of {0}", "2,000 of a"},
                 {"{0} {7} {x} {", "a {7} {x} {"},
                 {"{{0}} }", "{0} }"},
                 {"{0", "{0"},
                 {"{-1} {}", "{-1} {}"},
                 {"안개 {0}", "안개 a"},
                 {"", ""}};
    for (const auto& [format, text] : cases) EXPECT_EQ(FormatText(format, {"a", 2000}), text);
}
