/*
 * Turns a JSON list of forms into a distance field. ReadForms and ReadForm call each other to
 * build a tree of forms; Distance and Nearest then walk that tree for a point, with Own measuring
 * the bare form. Distances are negative inside and positive outside, which lets a minimum join
 * forms and a maximum cut them. Draw reads the tree once and samples it for the texels. Own
 * indexes the numbers unchecked and relies on ReadForm having counted them, so a tree read with an
 * error must not be measured.
 */
#include "engine/ui/draw/icon_shape.h"

#include <cmath>

namespace {

// Distance where there is nothing, in units of which the icon spans two. It starts each search for
// a minimum, so an empty list of forms stays this far away.
constexpr float kFar = 9;

/// A form with everything that it consists of, read once and asked for each texel near an outline.
struct Form {
    enum class eKind { Circle, Ring, Box, Line, Polygon, Star, Gear, Wave, Side, All };

    eKind kind = eKind::All;
    std::vector<float> numbers;
    std::vector<Form> all, cut, within;
    float round = 0;
    Vec2 at{0};
    float sine = 0, cosine = 1;
    bool mirror = false;
};

constexpr std::pair<std::string_view, Form::eKind> kKinds[] = {
    {"circle", Form::eKind::Circle},   {"ring", Form::eKind::Ring}, {"box", Form::eKind::Box},
    {"line", Form::eKind::Line},       {"star", Form::eKind::Star}, {"gear", Form::eKind::Gear},
    {"polygon", Form::eKind::Polygon}, {"wave", Form::eKind::Wave}, {"side", Form::eKind::Side},
    {"all", Form::eKind::All}};
// Indexed by eKind, so it must keep the order of the enum; kKinds is searched by name and may have
// any order.
constexpr std::size_t kLeastNumbers[] = {3, 4, 5, 5, 6, 3, 3, 3, 3, 0};

std::vector<Form> ReadForms(const Json& list, std::string& error);

// Corners go clockwise from the top, outer and inner by turns. Five points give ten corners, 36
// degrees apart.
std::vector<float> StarCorners(const std::vector<float>& star) {
    std::vector<float> corners;
    for (int i = 0; i < int(star[0]) * 2; ++i) {
        const float angle = float(i) * kPi / star[0], radius = i % 2 ? star[2] : star[1];
        corners.insert(corners.end(), {std::sin(angle) * radius, std::cos(angle) * radius});
    }
    return corners;
}

Form ReadForm(const Json& json, std::string& error) {
    Form form;
    bool hasKind = false;
    for (const auto& [name, value] : json.members()) {
        const auto kind =
            std::find_if(std::begin(kKinds), std::end(kKinds), [&](const auto& known) { return known.first == name; });
        if (kind != std::end(kKinds)) {
            hasKind = true;
            form.kind = kind->second;
            if (form.kind == Form::eKind::All)
                form.all = ReadForms(value, error);
            else
                for (const Json& number : value.elements()) form.numbers.push_back(number.ToFloat());
        } else if (name == "cut") {
            form.cut = ReadForms(value, error);
        } else if (name == "within") {
            form.within = ReadForms(value, error);
        } else if (name == "round") {
            form.round = value.ToFloat();
        } else if (name == "at") {
            form.at = {value[0].ToFloat(), value[1].ToFloat()};
        } else if (name == "turn") {
            form.sine = std::sin(value.ToFloat() * kDegrees);
            form.cosine = std::cos(value.ToFloat() * kDegrees);
        } else if (name == "mirror") {
            form.mirror = value.ToBool();
        } else {
            error = "\"" + name + "\" is no form";
        }
    }
    // The count comes first, because the next test reads numbers[0]. That one is negated so that a
    // NaN is refused too.
    if (!hasKind || form.numbers.size() < kLeastNumbers[int(form.kind)])
        error = "a form lacks its numbers";
    else if (form.kind == Form::eKind::Star && !(form.numbers[0] >= 2 && form.numbers[0] <= 100))
        error = "a star has 2 to 100 points";
    else if (form.kind == Form::eKind::Star)
        form.numbers = StarCorners(form.numbers);
    // By now a star holds corners instead of its three numbers, so Own can measure it as a
    // polygon.
    return form;
}

std::vector<Form> ReadForms(const Json& list, std::string& error) {
    std::vector<Form> forms;
    for (const Json& form : list.elements()) forms.push_back(ReadForm(form, error));
    return forms;
}

float ToLine(const Vec2& point, const Vec2& a, const Vec2& b) {
    const Vec2 way = b - a, from = point - a;
    const float length = glm::dot(way, way);
    // Clamping keeps the nearest point between the ends. When a and b are the same, the factor is
    // 0 and the distance to a remains.
    return glm::length(from - way * (length > 0 ? Clamp01(glm::dot(from, way) / length) : 0));
}

float ToPolygon(const Vec2& point, const std::vector<float>& corners) {
    float distance = kFar;
    bool inside = false;
    // Index of the last whole pair: 6 numbers give 4, and so do 7, whose odd one is ignored. Fewer
    // than two would wrap around.
    const std::size_t last = corners.size() / 2 * 2 - 2;
    Vec2 a(corners[last], corners[last + 1]);
    for (std::size_t i = 0; i <= last; i += 2) {
        const Vec2 b(corners[i], corners[i + 1]);
        distance = std::min(distance, ToLine(point, a, b));
        // Counts the edges to the right of the point; an odd count means inside. Level edges fail
        // the first test, so the division never meets a zero height.
        if ((a.y > point.y) != (b.y > point.y) && point.x < (b.x - a.x) * (point.y - a.y) / (b.y - a.y) + a.x)
            inside = !inside;
        a = b;
    }
    return inside ? -distance : distance;
}

float Nearest(const std::vector<Form>& forms, const Vec2& point);

float Own(const Form& form, const Vec2& point) {
    const std::vector<float>& n = form.numbers;
    switch (form.kind) {
        case Form::eKind::Circle:
            return glm::distance(point, Vec2(n[0], n[1])) - n[2];
        case Form::eKind::Ring:
            return std::abs(glm::distance(point, Vec2(n[0], n[1])) - n[2]) - n[3];
        case Form::eKind::Box: {
            const Vec2 d = glm::abs(point - Vec2(n[0], n[1])) - Vec2(n[2], n[3]) + n[4];
            // Outside, the first term counts, inside the second. For half sizes 0.4 and 0.1,
            // radius 0.05 and a point 0.5 to the right, d is (0.15, -0.05) and the result 0.15 -
            // 0.05 = 0.1.
            return glm::length(glm::max(d, Vec2(0))) + std::min(std::max(d.x, d.y), 0.f) - n[4];
        }
        case Form::eKind::Line:
            return ToLine(point, {n[0], n[1]}, {n[2], n[3]}) - n[4];
        case Form::eKind::Polygon:
        case Form::eKind::Star:
            return ToPolygon(point, n);
        case Form::eKind::Gear: {
            // Clamping the steep cosine flattens tips and gaps. Radius 0.6 and tooth height 0.2
            // run from 0.5 in a gap to 0.8 at a tip.
            const float tooth = std::clamp(std::cos(std::atan2(point.y, point.x) * n[0]) * 2.4f, -0.5f, 1.f);
            return (glm::length(point) - n[1] - n[2] * tooth) * 0.8f;
        }
        case Form::eKind::Wave:
            return (glm::length(point) - n[1] - n[2] * std::cos(std::atan2(point.y, point.x) * n[0])) * 0.85f;
        case Form::eKind::Side:
            // A true distance only if the direction is one unit long; it is not normalised here.
            return n[0] * point.x + n[1] * point.y - n[2];
        case Form::eKind::All:
            return Nearest(form.all, point);
    }
    return kFar;
}

// Moves the point into the form's own space instead of moving the form: first `at`, then `turn`,
// then `mirror`. Turning the point anticlockwise turns the form clockwise. `within` and `cut` get
// the moved point and so travel with the form, while `round` has no effect on them.
float Distance(const Form& form, Vec2 point) {
    point -= form.at;
    point = {point.x * form.cosine - point.y * form.sine, point.x * form.sine + point.y * form.cosine};
    if (form.mirror) point.x = std::abs(point.x);
    float distance = Own(form, point) - form.round;
    // Without this test an empty list would be kFar away and wipe out the form.
    if (!form.within.empty()) distance = std::max(distance, Nearest(form.within, point));
    if (!form.cut.empty()) distance = std::max(distance, -Nearest(form.cut, point));
    return distance;
}

float Nearest(const std::vector<Form>& forms, const Vec2& point) {
    float distance = kFar;
    for (const Form& form : forms) distance = std::min(distance, Distance(form, point));
    return distance;
}

}  // namespace

DistanceField IconShape::Draw(const Json& description, std::string& error) {
    constexpr int kSpread = DistanceField::kSpread;
    constexpr float kUnit = kSide / 2.f - kSpread;  // texels
    const std::vector<Form> forms = ReadForms(description, error);
    // Text that the caller left in `error` also ends here, so it has to come in empty.
    if (forms.empty() || !error.empty()) return {};
    DistanceField field;
    field.width = field.height = kSide;
    field.texels.resize(kSide * kSide);
    const auto partAt = [&](float x, float y) {
        const Vec2 point((x - kSide / 2.f) / kUnit, (kSide / 2.f - y) / kUnit);
        // 0.5 on the outline, 1 at kSpread texels inside, 0 at kSpread texels outside. Rows count
        // downwards, hence the flipped y above.
        return 0.5f - Nearest(forms, point) * kUnit / (2 * kSpread);
    };
    // Most of it is far from any outline. There the middle of a block speaks for all of it.
    constexpr int kBlock = 4;
    // Belongs to a distance of kSpread + 4 texels. The outermost texel centres lie 2.1 from the
    // block's middle, so they too are beyond the spread and clamp to the same 0 or 255.
    constexpr float kFarOff = 0.5f + float(kBlock) / (2 * kSpread);
    // Otherwise the last blocks would write past the end of a row and of the field.
    static_assert(kSide % kBlock == 0);
    for (int top = 0; top < kSide; top += kBlock)
        for (int left = 0; left < kSide; left += kBlock) {
            const float middle = partAt(float(left) + kBlock / 2.f, float(top) + kBlock / 2.f);
            const bool isNear = std::abs(middle - 0.5f) < kFarOff;
            for (int y = top; y < top + kBlock; ++y)
                for (int x = left; x < left + kBlock; ++x) {
                    const float part = isNear ? partAt(float(x) + 0.5f, float(y) + 0.5f) : middle;
                    field.texels[std::size_t(y * kSide + x)] = std::uint8_t(Clamp01(part) * 255 + 0.5f);
                }
        }
    return field;
}
