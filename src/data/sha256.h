#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

/// The SHA-256 sum of what it is fed, piece by piece.
class Sha256 {
public:
    void Add(std::string_view bytes);
    /// 64 lower-case hexadecimal digits. Ends the sum.
    std::string Finish();

    static std::string Of(std::string_view bytes);

private:
    void Mix(const unsigned char* block);

    std::array<std::uint32_t, 8> _state{0x6a09e667, 0xbb67ae85, 0x3c6ef372, 0xa54ff53a,
                                        0x510e527f, 0x9b05688c, 0x1f83d9ab, 0x5be0cd19};
    std::array<unsigned char, 64> _rest;
    std::uint64_t _length = 0;
};
