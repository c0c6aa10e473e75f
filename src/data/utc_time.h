#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// Moments are milliseconds since 1970 in UTC. Every calendar rule of the game goes by UTC.

constexpr std::int64_t kSecond = 1000;
constexpr std::int64_t kDay = 24 * 60 * 60 * kSecond;

std::int64_t UtcNow();

struct UtcDate {
    int year = 1970;
    int month = 1;
    int day = 1;

    bool operator==(const UtcDate&) const = default;
};

UtcDate UtcDateOf(std::int64_t moment);
/// The day's first moment. Days past the end of the month run on into the next one.
std::int64_t UtcMidnight(const UtcDate& date);

/// "2024-05-01T12:00:00Z"; milliseconds are cut off.
std::string UtcText(std::int64_t moment);
/// Reads dates with and without time, fraction and zone; without a zone it is UTC. Leaves the moment alone and answers
/// false when the text is no date.
bool ParseUtc(std::string_view text, std::int64_t& moment);
