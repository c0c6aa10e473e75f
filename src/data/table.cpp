#include "data/table.h"

#include <bit>

void KeyIndex::Build(const std::vector<std::uint64_t>& hashes) {
    const int bits = std::max(1, static_cast<int>(std::bit_width(hashes.size())));
    _shift = 64 - bits;
    _buckets.assign(std::size_t{1} << bits, -1);
    _next.assign(hashes.size(), -1);
    for (int i = static_cast<int>(hashes.size()) - 1; i >= 0; --i) {
        int& bucket = _buckets[(hashes[static_cast<std::size_t>(i)] * kSpread) >> _shift];
        _next[static_cast<std::size_t>(i)] = bucket;
        bucket = i;
    }
}
