#pragma once
#include <stdexcept>
#include <string>
#include <vector>

#include "data/json.h"
#include "engine/core/math.h"

/// What is wrong with a recipe. Caught where the recipe is built; nobody else sees it.
struct RecipeError : std::runtime_error {
    using runtime_error::runtime_error;
};

/// Reads the arguments of a shape. What has the wrong form is a RecipeError that names it.
class RecipeValues final {
public:
    explicit RecipeValues(const Json& shape) : _shape(shape) {}

    float Number(std::string_view name, float fallback) const;
    int Whole(std::string_view name, int fallback) const;
    /// Missing ones are 0; none at all when there is no such member.
    std::vector<float> Numbers(std::string_view name) const;
    std::vector<std::vector<float>> Rows(std::string_view name, std::size_t width) const;

    /// "RRGGBB", or a list of them; none when there is no such member.
    std::vector<Vec3> Colors(std::string_view name) const;

    static Vec3 ToColor(const Json& value, std::string_view name);
    /// Numbers that no shape could mean are errors too: sizes above 10000, whole numbers such as counts above 1000.
    static float ToNumber(const Json& value, std::string_view name);
    static int ToWhole(float value, std::string_view name);
    static std::vector<float> ToNumbers(const Json& value, std::string_view name, std::size_t least);
    static Vec3 ToVec3(const Json& value, std::string_view name);

private:
    const Json& _shape;
};
