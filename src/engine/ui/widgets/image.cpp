/*
 * Builds the quads of a surface and of a sprite on top of it. `Refresh` gathers all it depends on
 * in a `Drawn` and stops if that equals the last one. The share of a picture that is still loading
 * or fading is part of it, so a fade causes new quads until it is over.
 */
#include "engine/ui/widgets/image.h"

#include "engine/core/fields.h"
#include "engine/core/game_time.h"
#include "engine/text/glyph_atlas.h"
#include "engine/ui/draw/picture_studio.h"

namespace {

// A box that fills up stays round at its end, so it never gets narrower than its height.
Area Filled(Area area, eFill fill, float amount) {
    // Cuts the area at the side where the filling ends. An area of 100 x 20 filled to the right by
    // 0.1 gets 20 wide, not 10; an amount of 0 leaves nothing. None and Radial leave the area as
    // it is.
    const Vec2 size = area.size();
    const bool lies = fill == eFill::Right || fill == eFill::Left;
    const float length = amount <= 0 ? 0 : lies ? std::max(size.x * amount, std::min(size.x, size.y)) : size.y * amount;
    if (fill == eFill::Right) area.max.x = area.min.x + length;
    if (fill == eFill::Left) area.min.x = area.max.x - length;
    if (fill == eFill::Up) area.max.y = area.min.y + length;
    if (fill == eFill::Down) area.min.y = area.max.y - length;
    return area;
}

}  // namespace

void Image::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields.AddOptional<&Image::surface, &Image::sprite>();
    fields.Add<&Image::padding, &Image::radius, &Image::outline, &Image::outlineColor, &Image::fill,
               &Image::_fillAmount>();
}

float Image::ShareOfPicture() {
    constexpr double kNoticed = 0.1, kFade = 0.25;  // seconds
    if (!sprite || !sprite->IsPicture()) return 1;
    const double now = Time::unscaledNow();
    if (!sprite->IsThere()) {
        // Only the first miss counts, so the wait is measured from its beginning.
        if (_missedSince < 0) _missedSince = now;
        return 0;
    }
    // A picture missed for 0.1 s or less is shown in full at once. After a longer wait it fades in
    // from now: 0.125 s later its share is 0.5.
    if (_missedSince >= 0) _cameAt = now - _missedSince > kNoticed ? now : -1;
    _missedSince = -1;
    return _cameAt < 0 ? 1 : Clamp01(float((now - _cameAt) / kFade));
}

bool Image::Refresh() {
    const Drawn now{surface.get(),
                    sprite.get(),
                    area(),
                    padding,
                    radius,
                    outline,
                    outlineColor,
                    fill,
                    _fillAmount,
                    ShareOfPicture(),
                    GlyphAtlas::instance().generation(),
                    sprite && sprite->IsPicture() ? PictureStudio::instance().version() : 0};
    if (now == _drawn) return false;
    _drawn = now;
    _quads.clear();
    // Only the surface is cut; the sprite below uses the whole area.
    const Area filled = Filled(now.area, fill, _fillAmount);
    if (surface) surface->AddQuads(filled, fill == eFill::Radial ? _fillAmount : 1, _quads);
    if (sprite) {
        // Padding taken off the radius keeps both curves parallel: a surface with 12 and a padding
        // of 4 gives the picture 8.
        Sprite::Look look{sprite->outline, sprite->outlineColor, surface ? surface->radius - padding : radius};
        if (outline >= 0) look.outline = outline, look.outlineColor = outlineColor;
        // The fade must touch only the quads of the sprite, not those of the surface before them.
        const std::size_t first = _quads.size();
        sprite->AddQuad({now.area.min + padding, now.area.max - padding}, look, _quads);
        for (std::size_t i = first; i < _quads.size() && now.shareOfPicture < 1; ++i)
            _quads[i].top.a = _quads[i].bottom.a = now.shareOfPicture;
    }
    return true;
}
