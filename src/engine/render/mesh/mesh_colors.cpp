/*
 * Paints colour or glow onto a finished mesh by height. The recipe's value becomes a row of stops,
 * and each vertex blends the two stops around its height, where 0 is the lowest point of the mesh
 * and 1 the highest. Both kinds share the same templates and differ only in the reader and the
 * member written.
 */
#include "engine/render/mesh/mesh_colors.h"

#include "engine/render/mesh/recipe_values.h"

namespace {

template <class T>
using Stops = std::vector<std::pair<float, T>>;

Vec3 ReadColor(const Json& value) {
    return RecipeValues::ToColor(value, "color");
}

float ReadGlow(const Json& value) {
    return RecipeValues::ToNumber(value, "glow");
}

template <class T>
Stops<T> ReadStops(const Json& value, T (*read)(const Json&)) {
    if (!value.IsArray()) return {{0.f, read(value)}};
    Stops<T> stops;
    // At least 1, so that a single stop doesn't divide by zero. Three plain values land at 0, 0.5
    // and 1.
    const float last = float(std::max<std::size_t>(value.size(), 2) - 1);
    for (const Json& stop : value.elements()) {
        if (stop.IsArray())
            stops.emplace_back(stop[1].ToFloat(), read(stop[0]));
        else
            stops.emplace_back(float(stops.size()) / last, read(stop));
    }
    if (stops.empty()) throw RecipeError("a list of colours is empty");
    return stops;
}

template <class T>
T At(const Stops<T>& stops, float place) {
    // Needs stops in rising order and at least one. Above the last stop its value goes on, and a
    // single stop fills the whole mesh.
    for (std::size_t i = 1; i < stops.size(); ++i) {
        if (place > stops[i].first) continue;
        return glm::mix(stops[i - 1].second, stops[i].second, InverseLerp(stops[i - 1].first, stops[i].first, place));
    }
    return stops.back().second;
}

template <class T>
void Paint(MeshData& mesh, const Stops<T>& stops, T MeshVertex::*member) {
    const float low = mesh.Min().y, high = mesh.Max().y;
    for (MeshVertex& vertex : mesh.vertices) vertex.*member = At(stops, InverseLerp(low, high, vertex.position.y));
}

}  // namespace

void PaintColor(MeshData& mesh, const Json& stops) {
    Paint(mesh, ReadStops(stops, ReadColor), &MeshVertex::color);
}

void PaintGlow(MeshData& mesh, const Json& stops) {
    Paint(mesh, ReadStops(stops, ReadGlow), &MeshVertex::glow);
}
