#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

struct TableSet;

/// The most that rolling a drop can give. Devices roll their rewards themselves: what lies within these limits can be
/// honest, what lies above cannot.
struct DropLimits {
    std::int64_t gold = 0;
    std::int64_t diamonds = 0;
    int items = 0;
    int characters = 0;
    int powerPoints = 0;  ///< for characters and the balance together

    /// For one roll of any one of these drops.
    static DropLimits OfAny(const TableSet& tables, const std::vector<std::string_view>& dropIds);
};

/// The most gold that a run through so many stages of a chapter can bring.
std::int64_t MostGoldOfRun(const TableSet& tables, int chapter, int stages);
