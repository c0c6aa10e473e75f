/*
 * Turns a sprite into quads by one of two ways. A picture of a model or mesh is a square in the
 * studio's texture and may not be there yet; an icon is a distance field in the glyph atlas, drawn
 * from its form when needed. Both are found by the number that Key gives out once and then keeps.
 */
#include "engine/ui/draw/sprite.h"

#include "engine/core/fields.h"
#include "engine/core/log.h"
#include "engine/core/scene_object.h"
#include "engine/text/glyph_atlas.h"
#include "engine/ui/draw/icon_shape.h"
#include "engine/ui/draw/picture_studio.h"
#include "engine/ui/draw/ui_quad.h"

void Sprite::Describe(Fields& fields) {
    fields.AddOptional<&Sprite::model, &Sprite::mesh>();
    fields.Add<&Sprite::turn, &Sprite::middle, &Sprite::height, &Sprite::aspect, &Sprite::shape, &Sprite::top,
               &Sprite::bottom, &Sprite::outline, &Sprite::outlineColor>();
}

// Sprites are read anew after each return to the lobby, but none has to be drawn twice: icons are known again by their
// forms, and models that have sat for their picture stay loaded.
std::uint64_t Sprite::Key() const {
    static std::uint32_t s_count = 0;
    static std::unordered_map<std::string, std::uint32_t> s_icons;
    // Never freed, so the sprites in it, and the models they hold, last until the program ends.
    static auto& s_sitters = *new std::vector<std::shared_ptr<const Sprite>>;
    if (_key) return _key;
    // Only a proposal: a known icon gets its old number back, and the count then stays as it is.
    std::uint32_t number = s_count + 1;
    if (IsPicture())
        s_sitters.push_back(weak_from_this().lock());
    else
        number = s_icons.try_emplace(shape.Dump(), number).first->second;
    s_count = std::max(s_count, number);
    return _key = GlyphAtlas::ShapeKey(number);
}

// Asking is also ordering: the first call queues the picture. The values follow the order of the
// fields in Sitting.
int Sprite::PlaceInStudio() const {
    return PictureStudio::instance().Find(Key(), {model, mesh, turn, middle, height, aspect});
}

bool Sprite::IsThere() const {
    return !IsPicture() || PlaceInStudio() >= 0;
}

void Sprite::AddPicture(const Area& area, float radius, std::vector<UiQuad>& quads) const {
    const int place = PlaceInStudio();
    if (place < 0) return;
    constexpr int kSide = PictureStudio::kSide, kInRow = PictureStudio::kInRow;
    const float high = std::min(area.size().x, area.size().y) / 2;
    // A picture too wide for the area is cropped, not squeezed. Aspect 2 in 100 by 100 would be
    // 100 wide to each side, of which 50 fit, so 64 of 256 texels are left out on both sides.
    const Vec2 half(std::min(area.size().x / 2, high * aspect), high);
    UiQuad quad;
    quad.kind = UiQuad::eKind::Picture;
    quad.area = {area.center() - half, area.center() + half};
    quad.shape.x = std::min({radius, half.x, half.y});
    const int left = place % kInRow * kSide, low = place / kInRow * kSide;
    const int unseen = int(std::lround(kSide * (1 - half.x / (high * aspect)) / 2));
    // The upper edge comes first, and it has the higher row, since the studio's rows count from
    // the bottom.
    const int texels[] = {left + unseen, low + kSide, left + kSide - unseen, low};
    std::copy(std::begin(texels), std::end(texels), quad.texels);
    quads.push_back(quad);
}

const AtlasImage* Sprite::Draw() const {
    return GlyphAtlas::instance().Get(Key(), [this] {
        std::string error;
        DistanceField field = IconShape::Draw(shape, error);
        if (!error.empty()) Log::Error("icon: {}: {}", error, shape.Dump());
        return field;
    });
}

void Sprite::AddQuad(const Area& area, const Look& look, std::vector<UiQuad>& quads) const {
    if (IsPicture()) return AddPicture(area, look.radius, quads);
    const AtlasImage* image = Draw();
    // A faulty description gives an empty field and so ends here, without a quad.
    if (!image || image->rect.Empty()) return;
    constexpr float kSpread = DistanceField::kSpread;
    const float side = std::min(area.size().x, area.size().y);
    // The form without its spread fills the shorter side: at 48 units a texel is 48 / 96 = 0.5.
    // The quad then reaches past the area by the spread.
    const float texel = side / (IconShape::kSide - 2 * kSpread), spread = 2 * kSpread * texel;
    UiQuad quad;
    quad.kind = UiQuad::eKind::Glyph;
    quad.area = {area.center() - (side / 2 + kSpread * texel), area.center() + (side / 2 + kSpread * texel)};
    const AtlasRect& rect = image->rect;
    const int texels[] = {rect.x, rect.y, rect.x + rect.width, rect.y + rect.height};
    std::copy(std::begin(texels), std::end(texels), quad.texels);
    // The field falls from 0.5 at the outline to 0 at its rim, so the cap keeps a wide edge from
    // being cut off there.
    quad.shape = {spread, std::min(look.outline / spread, 0.42f), 0, 0};
    quad.top = top;
    quad.bottom = bottom;
    quad.edge = look.outlineColor;
    quads.push_back(quad);
}
