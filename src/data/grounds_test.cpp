/*
 * Looks for floors that share a height by laying each ground file out on a grid of cells. LayAll
 * walks the JSON tree and hands each flat shape to Lay, which keeps the highest surface at the
 * middle of each cell and marks it when another shape lies equally high. The test then adds up the
 * marked cells of each file.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>

#include "data/json.h"

namespace {

constexpr double kCell = 0.2371;  // metres: no joint runs through the middles of a row

struct Top {
    double height = -1e9;
    // Serves only to tell shapes apart by address, so the JSON must outlive the map.
    const Json* shape = nullptr;
    bool striped = false;
};
using Tops = std::map<std::pair<int, int>, Top>;

void Lay(const Json& area, double height, const Json& shape, Tops& tops) {
    double low = 1e9, high = -1e9;
    for (std::size_t i = 0; i < area.size(); ++i) {
        low = std::min(low, area[i][1].ToDouble());
        high = std::max(high, area[i][1].ToDouble());
    }
    // The first row whose middle is not below the area: from 1.0 m, 1.0 / 0.2371 - 0.5 is 3.72, so
    // row 4 with its middle at 1.067 m.
    for (int row = int(std::ceil(low / kCell - 0.5)); (row + 0.5) * kCell <= high; ++row) {
        const double z = (row + 0.5) * kCell;
        std::vector<double> ends;
        for (std::size_t i = 0; i < area.size(); ++i) {
            const Json &from = area[i], &to = area[(i + 1) % area.size()];
            const double a = from[1].ToDouble(), b = to[1].ToDouble(), x = from[0].ToDouble();
            // Counts a corner that lies on z for one side only, so the ends come in pairs. Level
            // edges drop out, which keeps b - a from being 0.
            if ((a > z) != (b > z)) ends.push_back(x + (z - a) * (to[0].ToDouble() - x) / (b - a));
        }
        std::sort(ends.begin(), ends.end());
        // Between the first and second end is inside, between the second and third outside, so
        // hollows in the outline stay free.
        for (std::size_t i = 0; i + 1 < ends.size(); i += 2) {
            for (int column = int(std::ceil(ends[i] / kCell - 0.5)); (column + 0.5) * kCell <= ends[i + 1]; ++column) {
                Top& top = tops[{column, row}];
                const bool same = std::abs(height - top.height) < 0.0005;
                if (!same && height < top.height) continue;
                // Pieces of one shape may overlap at one height. A higher surface hides the
                // stripes below and so clears the mark.
                top = {height, &shape, same && (top.striped || top.shape != &shape)};
            }
        }
    }
}

void LayAll(const Json& node, Tops& tops) {
    if (node.IsArray())
        for (std::size_t i = 0; i < node.size(); ++i) LayAll(node[i], tops);
    const double height = node["move"][1].ToDouble();
    if (node.Has("tiles")) {
        for (std::size_t i = 0; i < node["tiles"].size(); ++i) Lay(node["tiles"][i], height, node, tops);
    } else if (node.Has("outline") && node["turnX"].ToInt() == 90 && !node.Has("turnY")) {
        // The outline is taken as the middle of the slab: at height 0 and 0.2 thick, its top lies
        // at 0.1.
        Lay(node["outline"], height + node["thickness"].ToDouble() / 2, node, tops);
    }
    for (const char* inner : {"children", "components", "mesh"})
        if (node.Has(inner)) LayAll(node[inner], tops);
}

}  // namespace

/// Two floors at one height are seen in stripes, which flicker as soon as the camera moves.
TEST(Grounds, NoTwoFloorsLieAtOneHeight) {
    int grounds = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator("content/maps/places")) {
        if (!file.path().filename().string().starts_with("Ground")) continue;
        std::ifstream in(file.path());
        const Json ground = Json::ParseOrNull(std::string(std::istreambuf_iterator<char>(in), {}));
        Tops tops;
        LayAll(ground, tops);
        grounds += !tops.empty();
        const auto striped =
            std::count_if(tops.begin(), tops.end(), [](const auto& top) { return top.second.striped; });
        // A cell covers about 0.056 square metres, so 17 striped cells pass and 18 fail.
        EXPECT_LT(double(striped) * kCell * kCell, 1) << "square metres, " << file.path();
    }
    // Without this the test would also pass when hardly any floors were found.
    EXPECT_GT(grounds, 100);
}
