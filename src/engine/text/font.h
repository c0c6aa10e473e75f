#pragma once
#include <cstdint>
#include <string>
#include <unordered_map>

class FontFace;

/// A family of typefaces. Letters that it lacks come from the installed font that suits best, so that a name in any
/// script can be read under any language of the game.
class Font {
public:
    /// Lives as long as the program. A family that is not installed is replaced by the nearest one.
    static const Font& Find(const std::string& family);

    /// None only where no font is installed at all.
    const FontFace* FaceFor(char32_t letter, bool bold, bool italic) const;

private:
    explicit Font(std::string family) : _family(std::move(family)) {}

    struct Style {
        const FontFace* own = nullptr;
        /// For what the own face lacks: one face for a script, and for each letter that belongs to no script.
        std::unordered_map<std::uint32_t, const FontFace*> others;
    };

    std::string _family;
    mutable Style _styles[4];
};
