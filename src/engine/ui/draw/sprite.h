#pragma once
#include <string>

#include "data/json.h"
#include "engine/core/math.h"

class Fields;
struct Area;
struct AtlasImage;
struct UiQuad;

/// A picture for the interface, sharp in every size: an icon in `content/sprites/`.
struct Sprite {
    static constexpr const char* kFolder = "sprites";
    static void Describe(Fields& fields);

    /// See IconShape.
    Json shape;
    Color top, bottom = Color::Hex(0xDDE3FF);
    float outline = 0;
    Color outlineColor = Color::Hex(0x12142B);

    /// In the middle of the area, as large as fits. None while it cannot be drawn.
    void AddQuad(const Area& area, float outline, const Color& outlineColor, std::vector<UiQuad>& quads) const;

private:
    const AtlasImage* Draw() const;

    mutable std::uint64_t _key = 0;
};
