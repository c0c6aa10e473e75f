/*
 * Finds the face that draws a letter. `FaceFor` tries the family's own face, then one remembered
 * for the letter's script, then one remembered for the letter alone; `Match` asks fontconfig for
 * what is not remembered yet, and `Open` shares one `FontFace` between matches with the same file,
 * index and slant. Static maps own the fonts and faces, and the styles fill up under const calls,
 * all without a lock, so calls must not overlap.
 */
#include "engine/text/font.h"

#include <fontconfig/fontconfig.h>
#include <hb.h>

#include <cstdlib>
#include <map>
#include <memory>
#include <tuple>

#include "engine/text/font_face.h"

namespace {

// Asked in this order for letters that a family lacks.
constexpr const char* kFallbacks[] = {"Noto Sans",         "Noto Sans Arabic",  "Noto Sans Hebrew",
                                      "Noto Sans Thai",    "Noto Sans CJK JP",  "Noto Sans CJK KR",
                                      "Noto Sans Symbols", "Noto Sans Symbols2"};

// A file that cannot be opened leaves null in the map, so the next call tries it again.
const FontFace* Open(const std::string& file, int index, bool slanted) {
    static std::map<std::tuple<std::string, int, bool>, std::unique_ptr<FontFace>> s_faces;
    auto& face = s_faces[{file, index, slanted}];
    if (!face) face = FontFace::Open(file, index, slanted);
    return face.get();
}

// The installed font that has the letter; the family only decides between those that do. Without a letter, the family.
const FontFace* Match(const std::string& family, char32_t letter, bool bold, bool italic) {
    [[maybe_unused]] static const int s_closes = std::atexit(FcFini);  // else it counts as leaking
    FcPattern* wanted = FcPatternCreate();
    const auto add = [&](const char* name) {
        FcPatternAddString(wanted, FC_FAMILY, reinterpret_cast<const FcChar8*>(name));
    };
    // Fontconfig ranks earlier names higher, so the family has to go in before the fallbacks.
    add(family.c_str());
    for (const char* fallback : kFallbacks) add(fallback);
    FcPatternAddInteger(wanted, FC_WEIGHT, bold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR);
    FcPatternAddInteger(wanted, FC_SLANT, italic ? FC_SLANT_ITALIC : FC_SLANT_ROMAN);
    FcPatternAddBool(wanted, FC_SCALABLE, FcTrue);
    FcCharSet* letters = FcCharSetCreate();
    FcCharSetAddChar(letters, letter);
    if (letter) FcPatternAddCharSet(wanted, FC_CHARSET, letters);
    FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);

    const FontFace* face = nullptr;
    FcResult result;
    if (FcPattern* found = FcFontMatch(nullptr, wanted, &result)) {
        FcChar8* file = nullptr;
        int index = 0, slant = FC_SLANT_ROMAN;
        // `file` points into `found`, so it has to be used before that pattern is destroyed.
        FcPatternGetString(found, FC_FILE, 0, &file);
        FcPatternGetInteger(found, FC_INDEX, 0, &index);
        FcPatternGetInteger(found, FC_SLANT, 0, &slant);
        // Where a family has no italic, the library may promise to slant the upright one by a matrix.
        FcMatrix* matrix = nullptr;
        // A true italic must not be slanted again, so `Open` is told to slant only what is upright
        // in the file.
        const bool isUpright =
            slant == FC_SLANT_ROMAN || FcPatternGetMatrix(found, FC_MATRIX, 0, &matrix) == FcResultMatch;
        if (file) face = Open(reinterpret_cast<const char*>(file), index, italic && isUpright);
        FcPatternDestroy(found);
    }
    FcCharSetDestroy(letters);
    FcPatternDestroy(wanted);
    return face;
}

}  // namespace

const Font& Font::Find(const std::string& family) {
    static std::map<std::string, std::unique_ptr<Font>> s_fonts;
    auto& font = s_fonts[family];
    if (!font) font.reset(new Font(family));
    return *font;
}

const FontFace* Font::FaceFor(char32_t letter, bool bold, bool italic) const {
    // Regular is 0, bold 1, italic 2 and bold italic 3.
    Style& style = _styles[bold + 2 * italic];
    if (!style.own) style.own = Match(_family, 0, bold, italic);
    if (!style.own || style.own->Has(letter)) return style.own;

    const hb_script_t script = hb_unicode_script(hb_unicode_funcs_get_default(), letter);
    if (script != HB_SCRIPT_COMMON && script != HB_SCRIPT_INHERITED) {
        // Script tags and letters share this map without meeting: the tag for Arabic is
        // 0x41726162, while letters end at 0x10FFFF.
        const FontFace*& face = style.others[script];
        // The first missing letter picks the face for its whole script; a later one that this face
        // lacks goes on to the search by letter.
        if (!face) face = Match(_family, letter, bold, italic);
        if (face && face->Has(letter)) return face;
    }
    const auto [known, isNew] = style.others.try_emplace(letter, nullptr);
    if (isNew) {
        // Where no font has the letter, the own face is remembered for it, so that fontconfig is
        // not asked again.
        const FontFace* face = Match(_family, letter, bold, italic);
        known->second = face && face->Has(letter) ? face : style.own;
    }
    return known->second;
}
