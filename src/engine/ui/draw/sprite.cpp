#include "engine/ui/draw/sprite.h"

#include "engine/core/fields.h"
#include "engine/core/log.h"
#include "engine/text/glyph_atlas.h"
#include "engine/ui/draw/icon_shape.h"
#include "engine/ui/draw/ui_quad.h"

void Sprite::Describe(Fields& fields) {
    fields("shape", &Sprite::shape)("top", &Sprite::top)("bottom", &Sprite::bottom);
    fields("outline", &Sprite::outline)("outlineColor", &Sprite::outlineColor);
}

const AtlasImage* Sprite::Draw() const {
    static std::uint32_t s_count = 0;
    if (!_key) _key = GlyphAtlas::ShapeKey(++s_count);
    return GlyphAtlas::instance().Get(_key, [this] {
        std::string error;
        DistanceField field = IconShape::Draw(shape, error);
        if (!error.empty()) Log::Error("icon: {}: {}", error, shape.Dump());
        return field;
    });
}

void Sprite::AddQuad(const Area& area, float outlineWidth, const Color& edge, std::vector<UiQuad>& quads) const {
    const AtlasImage* image = Draw();
    if (!image || image->rect.Empty()) return;
    constexpr float kSpread = DistanceField::kSpread;
    const float side = std::min(area.size().x, area.size().y);
    const float texel = side / (IconShape::kSide - 2 * kSpread), spread = 2 * kSpread * texel;
    UiQuad quad;
    quad.kind = UiQuad::eKind::Glyph;
    quad.area = {area.center() - (side / 2 + kSpread * texel), area.center() + (side / 2 + kSpread * texel)};
    const AtlasRect& rect = image->rect;
    const int texels[] = {rect.x, rect.y, rect.x + rect.width, rect.y + rect.height};
    std::copy(std::begin(texels), std::end(texels), quad.texels);
    quad.shape = {spread, std::min(outlineWidth / spread, 0.42f), 0, 0};
    quad.top = top;
    quad.bottom = bottom;
    quad.edge = edge;
    quads.push_back(quad);
}
