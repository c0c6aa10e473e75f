#include "engine/text/right_to_left.h"

#include <fribidi.h>

#include <algorithm>
#include <cctype>
#include <numeric>
#include <vector>

#include "data/utf8.h"
#include "engine/text/markup.h"

namespace {

constexpr char32_t kEndOfOrderMark = 0x202C;
constexpr char32_t kPlace = U'0';  // numbers are what mostly goes into a place, so it is ordered like one

/// A line cut into letters and places, each with the tags that are open around it.
struct Pieces {
    std::u32string letters;
    std::vector<std::string_view> places;  // the whole "{0:0.#}" for a place, empty for a letter
    std::vector<int> tags;                 // number of a list in `tagLists`
    std::vector<std::vector<std::string_view>> tagLists{{}};
};

size_t PlaceLength(std::string_view text) {
    if (text.size() < 3 || text[0] != '{' || !std::isdigit(static_cast<unsigned char>(text[1]))) return 0;
    const size_t end = text.find('}');
    return end == std::string_view::npos ? 0 : end + 1;
}

// `open` lives on from line to line.
Pieces Split(std::string_view line, std::vector<std::string_view>& open) {
    Pieces pieces;
    pieces.tagLists.push_back(open);
    const auto add = [&](std::u32string_view letters, std::string_view place) {
        pieces.letters += letters;
        pieces.places.resize(pieces.letters.size(), place);
        pieces.tags.resize(pieces.letters.size(), static_cast<int>(pieces.tagLists.size()) - 1);
    };
    while (!line.empty()) {
        size_t length = 1;
        if (const MarkupTag tag = MarkupTag::Read(line); tag.kind != MarkupTag::eKind::None) {
            length = tag.length;
            if (!tag.closing)
                open.push_back(line.substr(0, length));
            else if (!open.empty() && MarkupTag::Read(open.back()).kind == tag.kind)
                open.pop_back();
            pieces.tagLists.push_back(open);
        } else if (const size_t place = PlaceLength(line)) {
            length = place;
            add({&kPlace, 1}, line.substr(0, length));
        } else {
            length = std::min(line.find_first_of("<{", 1), line.size());
            add(FromUtf8(line.substr(0, length)), {});
        }
        line.remove_prefix(length);
    }
    return pieces;
}

std::string EndOf(std::string_view tag) {
    return "</" + std::string(tag.substr(1, tag.find_first_of("=>") - 1)) + ">";
}

// Closes what is no longer open and opens what is new.
void ChangeTags(const std::vector<std::string_view>& from, const std::vector<std::string_view>& to, std::string& out) {
    const size_t same = std::mismatch(from.begin(), from.end(), to.begin(), to.end()).first - from.begin();
    for (size_t k = from.size(); k > same; --k) out += EndOf(from[k - 1]);
    for (size_t k = same; k < to.size(); ++k) out += to[k];
}

bool IsReadFromRight(std::u32string_view letters) {
    return std::any_of(letters.begin(), letters.end(), [](char32_t letter) {
        const FriBidiCharType type = fribidi_get_bidi_type(letter);
        return FRIBIDI_IS_STRONG(type) && FRIBIDI_IS_RTL(type);
    });
}

// Joins the letters and answers the order in which they are drawn.
std::vector<FriBidiStrIndex> Shape(std::u32string& text) {
    constexpr FriBidiFlags kFlags = FRIBIDI_FLAGS_DEFAULT | FRIBIDI_FLAGS_ARABIC;
    const int length = static_cast<int>(text.size());
    auto* letters = reinterpret_cast<FriBidiChar*>(text.data());
    std::vector<FriBidiCharType> types(length);
    std::vector<FriBidiBracketType> brackets(length);
    std::vector<FriBidiLevel> levels(length);
    FriBidiParType direction = FRIBIDI_PAR_RTL;
    fribidi_get_bidi_types(letters, length, types.data());
    fribidi_get_bracket_types(letters, length, types.data(), brackets.data());

    // Both functions answer 0 when memory is short; the text then stays as it was written.
    std::vector<FriBidiStrIndex> order(length);
    std::iota(order.begin(), order.end(), 0);
    if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction, levels.data()))
        return order;

    std::vector<FriBidiJoiningType> joining(length);
    fribidi_get_joining_types(letters, length, joining.data());
    fribidi_join_arabic(types.data(), length, levels.data(), joining.data());
    fribidi_shape(kFlags, levels.data(), length, joining.data(), letters);

    if (!fribidi_reorder_line(kFlags, types.data(), length, 0, direction, levels.data(), nullptr, order.data()))
        std::iota(order.begin(), order.end(), 0);
    return order;
}

void ConvertLine(std::string_view line, std::vector<std::string_view>& open, std::string& out) {
    Pieces pieces = Split(line, open);
    const bool fromRight = IsReadFromRight(pieces.letters);
    std::vector<FriBidiStrIndex> order(pieces.letters.size());
    std::iota(order.begin(), order.end(), 0);
    if (fromRight) {
        order = Shape(pieces.letters);
        AppendUtf8(out, kVisualOrderMark);
    }
    int tags = 0;
    for (const int at : order) {
        if (pieces.letters[at] == FRIBIDI_CHAR_FILL) continue;  // the second half of a joined pair
        if (pieces.tags[at] != tags) ChangeTags(pieces.tagLists[tags], pieces.tagLists[pieces.tags[at]], out);
        tags = pieces.tags[at];
        if (pieces.places[at].empty())
            AppendUtf8(out, pieces.letters[at]);
        else
            out += pieces.places[at];
    }
    ChangeTags(pieces.tagLists[tags], {}, out);
    if (fromRight) AppendUtf8(out, kEndOfOrderMark);
}

}  // namespace

std::string ConvertRTL(std::string_view text) {
    if (!IsReadFromRight(FromUtf8(text))) return std::string(text);
    std::string out;
    std::vector<std::string_view> open;
    for (size_t begin = 0; begin <= text.size();) {
        const size_t end = std::min(text.find('\n', begin), text.size());
        if (begin > 0) out += '\n';
        ConvertLine(text.substr(begin, end - begin), open, out);
        begin = end + 1;
    }
    return out;
}

namespace {

// What stands from `begin` on and keeps its order when everything else is turned round: a letter with the signs over
// it, a number, or a foreign phrase with the spaces and numbers in it.
size_t EndOfStretch(std::u32string_view drawn, size_t begin, bool& isForeign) {
    const auto isSign = [](FriBidiCharType type) { return type == FRIBIDI_TYPE_NSM; };
    const auto isFromLeft = [](FriBidiCharType type) { return type == FRIBIDI_TYPE_LTR || FRIBIDI_IS_NUMBER(type); };
    FriBidiCharType last = fribidi_get_bidi_type(drawn[begin]);
    isForeign = isFromLeft(last);
    size_t end = begin + 1;
    bool space = false;
    for (size_t k = end; k < drawn.size(); ++k) {
        const FriBidiCharType type = fribidi_get_bidi_type(drawn[k]);
        if (isSign(type) && k == end) {
            ++end;
        } else if (!isForeign || (FRIBIDI_IS_STRONG(type) && FRIBIDI_IS_RTL(type))) {
            break;
        } else if (isFromLeft(type)) {
            if (space && last != FRIBIDI_TYPE_LTR && type != FRIBIDI_TYPE_LTR) break;  // two numbers
            last = type;
            space = false;
            end = k + 1;
        }
        space |= drawn[k] == ' ';
    }
    return end;
}

}  // namespace

std::vector<std::uint32_t> FindReadingOrder(std::u32string_view drawn, std::vector<std::int8_t>& levels) {
    std::vector<std::uint32_t> order(drawn.size());
    levels.resize(drawn.size());
    for (size_t begin = 0, end = 0; begin < drawn.size(); begin = end) {
        bool isForeign = false;
        end = EndOfStretch(drawn, begin, isForeign);
        for (size_t k = begin; k < end; ++k) {
            const size_t place = drawn.size() - end + (k - begin);
            order[place] = static_cast<std::uint32_t>(k);
            levels[place] = isForeign ? 2 : 1;
        }
    }
    return order;
}
