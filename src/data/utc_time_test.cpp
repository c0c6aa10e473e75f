/*
 * Reads and writes moments in both directions, with a date before 1970, a leap day, zones and
 * texts that are no dates.
 */
#include "data/utc_time.h"

#include <gtest/gtest.h>

TEST(UtcTime, WritesWhatItReads) {
    for (const char* text : {"1969-12-31T23:59:59Z", "2024-02-29T12:00:00Z", "2026-12-31T23:59:59Z"}) {
        std::int64_t moment = 0;
        ASSERT_TRUE(ParseUtc(text, moment)) << text;
        EXPECT_EQ(UtcText(moment), text);
        // For the text of 1969 this moment is -1, which only rounding down keeps in the same
        // second.
        EXPECT_EQ(UtcText(moment + 999), text);
    }
}

TEST(UtcTime, ReadsZonesAndShortForms) {
    const std::pair<const char*, const char*> cases[] = {
        {"2024-05-01", "2024-05-01T00:00:00Z"},
        {"2024-05-01 12:30", "2024-05-01T12:30:00Z"},
        {"2024-05-01T12:30:15.1234567Z", "2024-05-01T12:30:15Z"},
        {"2024-05-01T01:30:00+09:00", "2024-04-30T16:30:00Z"},
        {"2024-05-01T23:30:00-0130", "2024-05-02T01:00:00Z"},
    };
    for (const auto& [text, expected] : cases) {
        std::int64_t moment = 0;
        ASSERT_TRUE(ParseUtc(text, moment)) << text;
        EXPECT_EQ(UtcText(moment), expected);
    }
}

TEST(UtcTime, LeavesTheMomentAloneWhenTheTextIsNoDate) {
    for (const char* text : {"", "soon", "2023-02-29", "2024-13-01", "2024-05-01T24:00:00Z", "2024-05-01T12:00:00Zulu",
                             "2024-5-1", "2024-05-01T", "+024-05-01"}) {
        // Not 0, so that a failed read which still wrote a cleared moment would show.
        std::int64_t moment = 7;
        EXPECT_FALSE(ParseUtc(text, moment)) << text;
        EXPECT_EQ(moment, 7);
    }
}

TEST(UtcTime, DaysRunOnPastTheMonth) {
    EXPECT_EQ(UtcDateOf(UtcMidnight({2024, 2, 30})), (UtcDate{2024, 3, 1}));
    // One millisecond before the new year belongs to the old one.
    EXPECT_EQ(UtcDateOf(UtcMidnight({2024, 1, 1}) - 1), (UtcDate{2023, 12, 31}));
}
