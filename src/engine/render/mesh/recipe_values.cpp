/*
 * Turns the members of a JSON shape into numbers, vectors and colours, and throws a RecipeError
 * with the member's name when a value does not fit. The member functions look a name up in the
 * shape and pass what they find to the static converters. Lists, rows and vectors all go through
 * ToNumber, so its range holds for them too. The shape is kept by reference and has to outlive the
 * reader.
 */
#include "engine/render/mesh/recipe_values.h"

#include <charconv>

Vec3 RecipeValues::ToColor(const Json& value, std::string_view name) {
    const std::string& text = value.ToText();
    unsigned rgb = 0;
    const auto [end, problem] = std::from_chars(text.data(), text.data() + text.size(), rgb, 16);
    // from_chars stops without an error at the first character that is no hex digit: "12G456" ends
    // after two. Only the check of the end catches that.
    if (text.size() != 6 || problem != std::errc() || end != text.data() + text.size())
        throw RecipeError(std::string(name) + " needs colours like \"F2B544\"");
    const Color color = Color::Hex(rgb);
    return {color.r, color.g, color.b};
}

float RecipeValues::ToNumber(const Json& value, std::string_view name) {
    if (!value.IsNumber()) throw RecipeError(std::string(name) + " is no number");
    const float number = value.ToFloat();
    // Written as a negation so that NaN, for which every comparison is false, is refused as well.
    if (!(std::abs(number) <= 10000)) throw RecipeError(std::string(name) + " is above 10000");
    return number;
}

int RecipeValues::ToWhole(float value, std::string_view name) {
    if (std::abs(value) > 1000) throw RecipeError(std::string(name) + " is above 1000");
    // Cuts towards zero: 2.9 becomes 2 and -2.9 becomes -2.
    return int(value);
}

std::vector<float> RecipeValues::ToNumbers(const Json& value, std::string_view name, std::size_t least) {
    std::vector<float> numbers;
    for (const Json& element : value.elements()) numbers.push_back(ToNumber(element, name));
    if (numbers.size() < least) throw RecipeError(std::string(name) + " needs " + std::to_string(least) + " numbers");
    return numbers;
}

Vec3 RecipeValues::ToVec3(const Json& value, std::string_view name) {
    const std::vector<float> numbers = ToNumbers(value, name, 3);
    return {numbers[0], numbers[1], numbers[2]};
}

float RecipeValues::Number(std::string_view name, float fallback) const {
    const Json* value = _shape.Find(name);
    return value ? ToNumber(*value, name) : fallback;
}

int RecipeValues::Whole(std::string_view name, int fallback) const {
    // The fallback takes the same way, so one above 1000 throws too.
    return ToWhole(Number(name, float(fallback)), name);
}

std::vector<float> RecipeValues::Numbers(std::string_view name) const {
    const Json* value = _shape.Find(name);
    return value ? ToNumbers(*value, name, 1) : std::vector<float>();
}

std::vector<std::vector<float>> RecipeValues::Rows(std::string_view name, std::size_t width) const {
    std::vector<std::vector<float>> rows;
    for (const Json& row : _shape[name].elements()) rows.push_back(ToNumbers(row, name, width));
    // The width is only a minimum for each row; longer rows keep their extra numbers.
    if (rows.size() < 2) throw RecipeError(std::string(name) + " needs at least two points");
    return rows;
}

std::vector<Vec3> RecipeValues::Colors(std::string_view name) const {
    std::vector<Vec3> colors;
    const Json& value = _shape[name];
    for (const Json& element : value.elements()) colors.push_back(ToColor(element, name));
    if (value.IsText()) colors.push_back(ToColor(value, name));
    return colors;
}
