/*
 * Computes SHA-256 over input that may come in pieces of any length. Add passes full blocks of 64
 * bytes to Mix, which folds them into _state, and keeps the remainder in _rest for the next call.
 * Finish pads through Add as well, so it changes the state, and another sum needs a new object.
 */
#include "data/sha256.h"

#include <algorithm>
#include <bit>
#include <cstring>

namespace {

constexpr std::uint32_t kRounds[64] = {
    0x428a2f98, 0x71374491, 0xb5c0fbcf, 0xe9b5dba5, 0x3956c25b, 0x59f111f1, 0x923f82a4, 0xab1c5ed5,
    0xd807aa98, 0x12835b01, 0x243185be, 0x550c7dc3, 0x72be5d74, 0x80deb1fe, 0x9bdc06a7, 0xc19bf174,
    0xe49b69c1, 0xefbe4786, 0x0fc19dc6, 0x240ca1cc, 0x2de92c6f, 0x4a7484aa, 0x5cb0a9dc, 0x76f988da,
    0x983e5152, 0xa831c66d, 0xb00327c8, 0xbf597fc7, 0xc6e00bf3, 0xd5a79147, 0x06ca6351, 0x14292967,
    0x27b70a85, 0x2e1b2138, 0x4d2c6dfc, 0x53380d13, 0x650a7354, 0x766a0abb, 0x81c2c92e, 0x92722c85,
    0xa2bfe8a1, 0xa81a664b, 0xc24b8b70, 0xc76c51a3, 0xd192e819, 0xd6990624, 0xf40e3585, 0x106aa070,
    0x19a4c116, 0x1e376c08, 0x2748774c, 0x34b0bcb5, 0x391c0cb3, 0x4ed8aa4a, 0x5b9cca4f, 0x682e6ff3,
    0x748f82ee, 0x78a5636f, 0x84c87814, 0x8cc70208, 0x90befffa, 0xa4506ceb, 0xbef9a3f7, 0xc67178f2};

}  // namespace

// Reads 64 bytes, highest byte of each word first, whatever the byte order of the device.
void Sha256::Mix(const unsigned char* block) {
    std::uint32_t words[64];
    for (int i = 0; i < 16; ++i)
        words[i] = std::uint32_t(block[i * 4]) << 24 | std::uint32_t(block[i * 4 + 1]) << 16 |
                   std::uint32_t(block[i * 4 + 2]) << 8 | block[i * 4 + 3];
    for (int i = 16; i < 64; ++i) {
        const std::uint32_t a = words[i - 15], b = words[i - 2];
        words[i] = words[i - 16] + (std::rotr(a, 7) ^ std::rotr(a, 18) ^ a >> 3) + words[i - 7] +
                   (std::rotr(b, 17) ^ std::rotr(b, 19) ^ b >> 10);
    }
    // Works on copies, because the old state is added to the result at the end.
    auto [a, b, c, d, e, f, g, h] = _state;
    for (int i = 0; i < 64; ++i) {
        const std::uint32_t one =
            h + (std::rotr(e, 6) ^ std::rotr(e, 11) ^ std::rotr(e, 25)) + ((e & f) ^ (~e & g)) + kRounds[i] + words[i];
        const std::uint32_t two =
            (std::rotr(a, 2) ^ std::rotr(a, 13) ^ std::rotr(a, 22)) + ((a & b) ^ (a & c) ^ (b & c));
        // Goes from h to a so that each value is read before it is overwritten.
        h = g, g = f, f = e, e = d + one, d = c, c = b, b = a, a = one + two;
    }
    const std::uint32_t mixed[] = {a, b, c, d, e, f, g, h};
    for (int i = 0; i < 8; ++i) _state[i] += mixed[i];
}

void Sha256::Add(std::string_view bytes) {
    const auto* at = reinterpret_cast<const unsigned char*>(bytes.data());
    std::size_t left = bytes.size();
    // With 60 bytes kept and 10 arriving, 4 complete the block and 6 start the next one.
    const std::size_t kept = _length % 64;
    _length += left;
    if (kept) {
        const std::size_t taken = std::min(left, 64 - kept);
        std::memcpy(&_rest[kept], at, taken);
        at += taken, left -= taken;
        if (kept + taken < 64) return;
        Mix(_rest.data());
    }
    for (; left >= 64; at += 64, left -= 64) Mix(at);
    if (left) std::memcpy(_rest.data(), at, left);
}

std::string Sha256::Finish() {
    // Taken before the padding, since Add counts that in _length too.
    const std::uint64_t bits = _length * 8;
    // After the three bytes of "abc" the mark makes 4, 52 zeros make 56, and the eight bytes of
    // the bit count, 24, fill the block.
    Add(std::string_view("\x80", 1));
    while (_length % 64 != 56) Add(std::string_view("\0", 1));
    char end[8];
    for (int i = 0; i < 8; ++i) end[i] = char(bits >> (56 - i * 8));
    Add({end, 8});
    std::string text;
    for (const std::uint32_t word : _state)
        for (int shift = 28; shift >= 0; shift -= 4) text += "0123456789abcdef"[word >> shift & 15];
    return text;
}

std::string Sha256::Of(std::string_view bytes) {
    Sha256 sum;
    sum.Add(bytes);
    return sum.Finish();
}
