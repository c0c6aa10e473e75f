/*
 * Turns tagged text into plain letters, each with the number of its mark. `Parse` goes from one
 * "<" to the next and lets `MarkupTag::Read` decide whether a tag begins there. Text before a tag
 * is written under the current mark; then `Apply` changes the mark, or an end tag brings back the
 * one saved on a stack.
 */
#include "engine/text/markup.h"

#include <algorithm>
#include <charconv>

#include "data/utf8.h"

namespace {

using eKind = MarkupTag::eKind;

// The whole text has to be the number. "16px" is refused although `number` then already holds 16,
// so use it only after a true answer.
template <class Number, class... How>
bool ReadNumber(std::string_view text, Number& number, How... how) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, how...);
    return error == std::errc{} && end == text.data() + text.size();
}

// A value that cannot be read changes nothing, but its tag is not shown either.
void Apply(const MarkupTag& tag, TextMark& mark) {
    switch (tag.kind) {
        case eKind::Bold:
            mark.bold = true;
            break;
        case eKind::Italic:
            mark.italic = true;
            break;
        case eKind::Size: {
            float size = 0;
            // 0 in a mark means the size of the text, so only sizes above it count; 900 becomes
            // 500.
            if (ReadNumber(tag.value, size) && size > 0) mark.size = std::min(size, 500.f);
            break;
        }
        case eKind::Color: {
            std::uint32_t color = 0;
            // Six or eight hex digits are taken, and the last two of eight are dropped:
            // "#FFD15E80" gives 0xFFD15E.
            const bool sized = tag.value.size() == 7 || tag.value.size() == 9;
            if (!sized || tag.value[0] != '#' || !ReadNumber(tag.value.substr(1), color, 16)) break;
            mark.color = tag.value.size() == 9 ? color >> 8 : color;
            mark.colored = true;
            break;
        }
        case eKind::None:
            break;
    }
}

}  // namespace

// `value` points into `text`, which has to outlive the tag.
MarkupTag MarkupTag::Read(std::string_view text) {
    const size_t end = text.find('>');
    if (text.empty() || text[0] != '<' || end == std::string_view::npos) return {};
    MarkupTag tag;
    std::string_view inner = text.substr(1, end - 1);
    tag.length = end + 1;
    tag.closing = !inner.empty() && inner[0] == '/';
    if (tag.closing) inner.remove_prefix(1);
    const size_t equals = inner.find('=');
    const std::string_view name = inner.substr(0, equals);
    if (equals != std::string_view::npos) tag.value = inner.substr(equals + 1);
    const bool withValue = !tag.closing && equals != std::string_view::npos;

    // Color and size need a value to open, bold and italic must have none: "<color>" and "<b=1>"
    // are both text.
    if (name == "color" && (tag.closing || withValue))
        tag.kind = eKind::Color;
    else if (name == "size" && (tag.closing || withValue))
        tag.kind = eKind::Size;
    else if (name == "b" && !withValue)
        tag.kind = eKind::Bold;
    else if (name == "i" && !withValue)
        tag.kind = eKind::Italic;
    else
        return {};
    return tag;
}

MarkedText MarkedText::Parse(std::string_view text, bool markup) {
    MarkedText marked;
    // Place 0 is the plain mark, even if no letter uses it.
    marked.marks.emplace_back();
    std::vector<std::pair<eKind, TextMark>> open;  // each with the mark that holds again after its end
    TextMark mark;
    const auto write = [&](std::string_view piece) {
        if (piece.empty()) return;
        // Equal marks share one entry, so text after an end tag finds its earlier mark again.
        auto known = std::find(marked.marks.begin(), marked.marks.end(), mark);
        if (known == marked.marks.end()) known = marked.marks.insert(known, mark);
        marked.letters += FromUtf8(piece);
        marked.markOf.resize(marked.letters.size(), std::uint16_t(known - marked.marks.begin()));
    };

    size_t written = 0;
    for (size_t at = markup ? text.find('<') : std::string_view::npos; at != std::string_view::npos;) {
        const MarkupTag tag = MarkupTag::Read(text.substr(at));
        // `written` stays behind, so the bracket goes out with the next piece of text.
        if (tag.kind == eKind::None) {
            at = text.find('<', at + 1);
            continue;
        }
        // This has to happen before the mark changes, since the piece belongs to the old one.
        write(text.substr(written, at - written));
        // An end tag counts only for the innermost open tag: in "<b><i>x</b>y" it is swallowed,
        // and y stays bold and italic.
        if (!tag.closing) {
            open.emplace_back(tag.kind, mark);
            Apply(tag, mark);
        } else if (!open.empty() && open.back().first == tag.kind) {
            mark = open.back().second;
            open.pop_back();
        }
        written = at + tag.length;
        at = text.find('<', written);
    }
    // Without markup the loop never runs, and this writes the whole text.
    write(text.substr(written));
    return marked;
}
