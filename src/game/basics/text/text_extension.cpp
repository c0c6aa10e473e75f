/*
 * Puts text and fonts into text widgets, with the fonts that UIString holds for the current
 * region.
 */
#include "game/basics/text/text_extension.h"

#include "engine/core/tween.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/ui_string.h"

namespace {

void SetFont(Text& text, const UIString::RegionFont& font) {
    const UIString& strings = UIString::instance();
    // A font that is neither the system font nor one of the region's two was picked for this
    // widget and stays.
    if (text.font != UIString::kSystemFont && text.font != strings.localizedFont().name &&
        text.font != strings.unlocalizedFont().name)
        return;
    text.font = font.name;
    if (font.missing) text.bold = true;
}

}  // namespace

void SetLocalizedText(const Ref<Text>& text, const std::string& value) {
    SetFont(*text, UIString::instance().localizedFont());
    text->text = value;
}

void SetUnlocalizedFont(const Ref<Text>& text) {
    SetFont(*text, UIString::instance().unlocalizedFont());
}

void CountUp(const Ref<Text>& text, int from, int to, float seconds) {
    Tween::To<float>(text, float(from), float(to), seconds, [text](float value) {
        // The cast drops the fraction, so 409.9 is shown as "+409".
        text->text = FormatText("+{0:N0}", {int(value)});
    }).Unscaled();
}
