/*
 * Opens a font file with two libraries, HarfBuzz for shaping and FreeType for outlines, and keeps
 * both handles in `Opened`. `Open` fixes size and slant on the FreeType face, and `DrawGlyph`
 * relies on them when it renders a glyph at twice the atlas size and has it turned into a distance
 * field. Each drawing goes through the one glyph slot of its face, so drawings from the same face
 * must not overlap.
 */
#include "engine/text/font_face.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb-ot.h>

#include <cmath>

namespace {

// Never closed, so that faces destroyed at the end of the program still have their library.
FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

// Plain division would round towards zero: -32 by 128 has to give -1, not 0.
int FloorDiv(int value, int by) {
    return static_cast<int>(std::floor(float(value) / by));
}

}  // namespace

struct FontFace::Opened {
    FT_Face face = nullptr;
    hb_font_t* shaper = nullptr;

    ~Opened() {
        hb_font_destroy(shaper);
        FT_Done_Face(face);
    }
};

// Numbers start at 1 and are not given out again, which keeps the atlas keys of different faces
// apart.
FontFace::FontFace(std::unique_ptr<Opened> opened) : _opened(std::move(opened)) {
    static std::uint32_t s_count = 0;
    _number = ++s_count;
}

// Stands here because `Opened` is incomplete in the header.
FontFace::~FontFace() = default;

std::unique_ptr<FontFace> FontFace::Open(const std::string& file, int index, bool slanted) {
    FT_Face face = nullptr;
    if (FT_New_Face(Library(), file.c_str(), index, &face) != 0) return nullptr;
    FT_Set_Pixel_Sizes(face, 0, 2 * kEmTexels);
    if (slanted) {
        // In 16.16 fixed point, 0x3800 is 0.21875: a point moves right by that share of its
        // height.
        FT_Matrix slant{0x10000, 0x3800, 0, 0x10000};
        FT_Set_Transform(face, &slant, nullptr);
    }

    hb_blob_t* blob = hb_blob_create_from_file(file.c_str());
    // FreeType keeps the number of a named instance in the upper 16 bits; only the face number is
    // passed on.
    hb_face_t* tables = hb_face_create(blob, index & 0xFFFF);
    auto opened = std::make_unique<Opened>();
    opened->face = face;
    opened->shaper = hb_font_create(tables);
    // The font holds on to its face and the face to its blob, so our own references can go.
    hb_face_destroy(tables);
    hb_blob_destroy(blob);
    return std::unique_ptr<FontFace>(new FontFace(std::move(opened)));
}

bool FontFace::Has(char32_t letter) const {
    return FT_Get_Char_Index(_opened->face, letter) != 0;
}

hb_font_t* FontFace::shaper() const {
    return _opened->shaper;
}

float FontFace::unitsPerEm() const {
    return float(hb_face_get_upem(hb_font_get_face(_opened->shaper)));
}

DistanceField FontFace::DrawGlyph(std::uint32_t glyph) const {
    const FT_Face face = _opened->face;
    if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};
    FT_GlyphSlot slot = face->glyph;
    // A space has no points and yields an empty field.
    if (slot->format != FT_GLYPH_FORMAT_OUTLINE || slot->outline.n_points == 0) return {};

    // Half a texel of the doubled picture: the centres of every second one then lie on those of the atlas.
    FT_Outline_Translate(&slot->outline, -32, 32);
    FT_BBox box;
    FT_Outline_Get_CBox(&slot->outline, &box);
    // 64 units are a texel of the doubled picture, so 128 are one of the field. With xMin -32 and
    // xMax 1000, left is -1 and width 2 * (7 + 1 + 1) = 18.
    const int left = FloorDiv(box.xMin, 128), bottom = FloorDiv(box.yMin, 128);
    const int width = 2 * (FloorDiv(box.xMax, 128) + 1 - left), height = 2 * (FloorDiv(box.yMax, 128) + 1 - bottom);
    std::vector<std::uint8_t> coverage(width * height);
    FT_Bitmap bitmap{};
    bitmap.width = width;
    bitmap.rows = height;
    bitmap.pitch = width;
    bitmap.buffer = coverage.data();
    bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
    bitmap.num_grays = 256;
    FT_Outline_Translate(&slot->outline, -left * 128, -bottom * 128);
    if (FT_Outline_Get_Bitmap(Library(), &slot->outline, &bitmap) != 0) return {};

    DistanceField field = DistanceField::FromCoverage(coverage.data(), width, height, width);
    field.left = left - DistanceField::kSpread;
    // Rows run downwards from the upper edge: bottom -2 and height 20 give -2 + 10 + 8 = 16.
    field.top = bottom + height / 2 + DistanceField::kSpread;
    return field;
}
