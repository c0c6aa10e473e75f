#pragma once
#include <array>
#include <initializer_list>
#include <string>
#include <string_view>

/// A set of layers, one bit each.
using LayerMask = unsigned;

/// What may touch what: every scene object lies on one of 32 layers. Layer 0, "Default", touches all of them. Queries
/// choose layers by mask and ignore this table.
class Layers {
public:
    static constexpr LayerMask kAll = ~0u;
    static constexpr LayerMask kDefault = 1;

    struct Row {
        std::string name;
        std::initializer_list<std::string_view> touches;  // either of two layers may name the other
    };
    /// Names the layers from 1 on.
    static void Define(std::initializer_list<Row> rows);

    /// 0 for a name that is not defined.
    static int Number(std::string_view name);
    static LayerMask Mask(std::string_view name) { return 1u << Number(name); }
    static bool Touch(int a, int b) { return s_touches[a & 31] >> (b & 31) & 1; }

private:
    static std::array<LayerMask, 32> s_touches;
};
