/*
 * Keeps the layer names, whose index is the layer number, and a symmetric table of which layers
 * touch.
 */
#include "engine/physics/layers.h"

#include <algorithm>
#include <vector>

namespace {

std::vector<std::string> s_names{"Default"};

}  // namespace

// Until Define is called, all layers touch each other.
std::array<LayerMask, 32> Layers::s_touches = [] {
    std::array<LayerMask, 32> all;
    all.fill(kAll);
    return all;
}();

void Layers::Define(std::initializer_list<Row> rows) {
    s_names.assign(1, "Default");
    s_touches.fill(kDefault);
    s_touches[0] = kAll;
    // All names come first, so that a row can name a layer defined further down.
    for (const Row& row : rows) s_names.push_back(row.name);
    int layer = 0;
    for (const Row& row : rows) {
        ++layer;
        for (const std::string_view name : row.touches) {
            const int other = Number(name);
            // Both directions are set, so Touch gives the same answer in either order.
            s_touches[layer] |= 1u << other;
            s_touches[other] |= 1u << layer;
        }
    }
}

int Layers::Number(std::string_view name) {
    const auto found = std::find(s_names.begin(), s_names.end(), name);
    return found == s_names.end() ? 0 : int(found - s_names.begin());
}
