/*
 * Hash index that finds the first row with a given key; rows that share a bucket are chained
 * through _next, and -1 ends a chain.
 */
#include "data/table.h"

#include <bit>

std::uint64_t RowKey::Hash() const {
    std::uint64_t hash = 0;
    for (const Part& part : _parts) {
        if (!part._text.empty()) hash = hash * 31 + std::hash<std::string_view>()(part._text);
        hash = hash * 31 + std::uint64_t(part._number);
    }
    return hash;
}

bool RowKey::operator==(const RowKey& other) const {
    for (int i = 0; i < 3; ++i)
        if (_parts[i]._number != other._parts[i]._number || _parts[i]._text != other._parts[i]._text) return false;
    return true;
}

std::size_t KeyIndex::BucketOf(const RowKey& key) const {
    return (key.Hash() * 0x9E3779B97F4A7C15u) >> _shift;
}

void KeyIndex::Build(std::vector<RowKey> keys) {
    _keys = std::move(keys);
    // Three keys need 2 bits, so 4 buckets and a shift of 62. At least one bit is kept because
    // shifting a 64-bit value by 64 is undefined.
    const int bits = std::max(1, static_cast<int>(std::bit_width(_keys.size())));
    _shift = 64 - bits;
    _buckets.assign(std::size_t{1} << bits, -1);
    _next.assign(_keys.size(), -1);
    // Going backwards leaves the lowest row at the head of its chain, so Find meets the first
    // duplicate first.
    for (int i = static_cast<int>(_keys.size()) - 1; i >= 0; --i) {
        int& bucket = _buckets[BucketOf(_keys[std::size_t(i)])];
        _next[std::size_t(i)] = bucket;
        bucket = i;
    }
}

int KeyIndex::Find(const RowKey& key) const {
    if (_buckets.empty()) return -1;
    int row = _buckets[BucketOf(key)];
    while (row >= 0 && _keys[std::size_t(row)] != key) row = _next[std::size_t(row)];
    return row;
}
