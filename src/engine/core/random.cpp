/*
 * Draws every number from two 64-bit words of state. Each draw goes through Next, which changes
 * the words, so the number and order of draws decide all that comes later. SetSeed fills them by
 * way of Mix; State and SetState save and restore them.
 */
#include "engine/core/random.h"

#include <charconv>
#include <cmath>
#include <utility>

namespace {

std::uint64_t Mix(std::uint64_t& seed) {
    std::uint64_t z = (seed += 0x9e3779b97f4a7c15u);
    z = (z ^ z >> 30) * 0xbf58476d1ce4e5b9u;
    z = (z ^ z >> 27) * 0x94d049bb133111ebu;
    return z ^ z >> 31;
}

std::uint64_t Turn(std::uint64_t x, int by) {
    return x << by | x >> (64 - by);
}

}  // namespace

Random& Random::global() {
    static Random s_global;
    return s_global;
}

Random& Random::looks() {
    static Random s_looks;
    return s_looks;
}

void Random::SetSeed(std::uint64_t seed) {
    // Mix moves the seed on between the two calls, so the words differ and are never both zero.
    _state = {Mix(seed), Mix(seed)};
}

std::string Random::State() const {
    return std::to_string(_state[0]) + ' ' + std::to_string(_state[1]);
}

bool Random::SetState(const std::string& state) {
    std::array<std::uint64_t, 2> read{};
    const char* end = state.data() + state.size();
    const auto first = std::from_chars(state.data(), end, read[0]);
    if (first.ec != std::errc() || first.ptr == end || *first.ptr != ' ') return false;
    const auto second = std::from_chars(first.ptr + 1, end, read[1]);
    // Two zeros are refused because Next would then answer 0 for ever.
    if (second.ec != std::errc() || second.ptr != end || (!read[0] && !read[1])) return false;
    _state = read;
    return true;
}

std::uint64_t Random::Next() {
    const std::uint64_t a = _state[0];
    std::uint64_t b = _state[1];
    const std::uint64_t result = Turn(a + b, 17) + a;
    b ^= a;
    _state = {Turn(a, 49) ^ b ^ b << 21, Turn(b, 28)};
    return result;
}

float Random::Value() {
    // 24 bits fit a float exactly; the highest value, 16777215, gives 1.
    return float(Next() >> 40) / float((1 << 24) - 1);
}

float Random::Range(float from, float to) {
    return from + (to - from) * Value();
}

int Random::Between(int from, int to) {
    if (to < from) std::swap(from, to);
    // In 64 bits even the whole int range fits. From 1 to 6 the count is 6; a draw of 2^31 gives
    // 2^31 * 6 >> 32 = 3, so the answer is 4.
    const std::uint64_t count = std::uint64_t(std::int64_t(to) - from) + 1;
    return int(from + std::int64_t((Next() >> 32) * count >> 32));
}

int Random::Below(int from, int to) {
    return to > from ? Between(from, to - 1) : from;
}

Vec2 Random::OnCircle() {
    const float angle = Value() * 2 * kPi;
    return {std::cos(angle), std::sin(angle)};
}

Vec2 Random::InsideCircle() {
    // Without the root the points would crowd in the middle: half the radius holds a quarter of
    // the area, and so a quarter of the draws.
    const float radius = std::sqrt(Value());
    return OnCircle() * radius;
}

Vec3 Random::OnSphere() {
    // Slices of equal height have equal area on a sphere, so an even y spreads the points evenly.
    const float y = Range(-1, 1);
    const Vec2 around = OnCircle() * std::sqrt(1 - y * y);
    return {around.x, y, around.y};
}
