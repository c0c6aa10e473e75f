/*
 * Hashes two integers into a repeatable number by mixing their bits, and blends such numbers from
 * the eight corners of a unit cell into smooth noise.
 */
#include "engine/render/mesh/mesh_noise.h"

namespace {

float AtCorner(Vec3 corner) {
    // Goes through a signed integer because converting a negative float straight to an unsigned
    // one is undefined.
    auto whole = [](float value) { return static_cast<std::uint32_t>(static_cast<std::int32_t>(value)); };
    return FixedRandom(whole(corner.x) * 73856093u ^ whole(corner.y) * 19349663u, whole(corner.z) * 83492791u);
}

}  // namespace

float FixedRandom(std::uint32_t seed, std::uint32_t index) {
    std::uint32_t bits = seed * 9781u + index * 6271u + 17u;
    bits = (bits ^ bits >> 16) * 0x7feb352du;
    bits = (bits ^ bits >> 15) * 0x846ca68bu;
    bits ^= bits >> 16;
    // 24 bits fit a float exactly, so the result stays below 1.
    return static_cast<float>(bits & 0xffffff) / static_cast<float>(0x1000000);
}

float SmoothNoise(Vec3 position) {
    const Vec3 corner = glm::floor(position);
    Vec3 t = position - corner;
    // This curve has slope 0 at both ends, so neighbouring cells meet without a kink.
    t = t * t * (3.f - 2.f * t);
    float layers[2];
    for (int z = 0; z < 2; ++z) {
        const Vec3 base = corner + Vec3(0.f, 0.f, static_cast<float>(z));
        const float low = glm::mix(AtCorner(base), AtCorner(base + Vec3(1.f, 0.f, 0.f)), t.x);
        const float high = glm::mix(AtCorner(base + Vec3(0.f, 1.f, 0.f)), AtCorner(base + Vec3(1.f, 1.f, 0.f)), t.x);
        layers[z] = glm::mix(low, high, t.y);
    }
    return glm::mix(layers[0], layers[1], t.z);
}
