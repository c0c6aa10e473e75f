#include "engine/render/effects/effect_shapes.h"

const std::vector<std::pair<std::string_view, eEffectShape>>& NamesOf(eEffectShape) {
    static const std::vector<std::pair<std::string_view, eEffectShape>> s_names{
        {"Glow", eEffectShape::Glow},     {"Disc", eEffectShape::Disc},       {"Star", eEffectShape::Star},
        {"Streak", eEffectShape::Streak}, {"Dot", eEffectShape::Dot},         {"Flake", eEffectShape::Flake},
        {"Ball", eEffectShape::Ball},     {"Warning", eEffectShape::Warning}, {"Crescent", eEffectShape::Crescent},
        {"Marker", eEffectShape::Marker}, {"Smoke", eEffectShape::Smoke},     {"Lane", eEffectShape::Lane},
        {"Cone", eEffectShape::Cone}};
    return s_names;
}

PackedColor Pack(const Color& color) {
    const auto pack = [](float value) { return std::uint8_t(Clamp01(value) * 255 + 0.5f); };
    return {pack(color.r), pack(color.g), pack(color.b), pack(color.a)};
}
