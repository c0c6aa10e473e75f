/*
 * Edits a text at a caret while the field has the focus, which one field at a time holds through
 * `s_focused`. Each frame `OnUpdate` first looks for touches elsewhere, then inserts typed
 * letters, then handles keys. Edits end in `Change`, which stores the text, shows it and reports
 * it if it differs. The caret counts bytes of UTF-8 and has to stand between letters, while
 * `limit` and the display count letters.
 */
#include "engine/ui/widgets/input_field.h"

#include <algorithm>
#include <cmath>

#include "engine/core/fields.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/input/input.h"
#include "engine/input/window_events.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"

namespace {

// In UTF-8, each byte of a letter after its first has the form 10xxxxxx.
bool IsInsideLetter(char byte) {
    return (byte & 0xC0) == 0x80;
}

std::size_t CountLetters(std::string_view text) {
    return std::size_t(std::count_if(text.begin(), text.end(), [](char byte) { return !IsInsideLetter(byte); }));
}

// Start of the letter that ends at `at`: in "aé", three bytes long, 3 gives 1. At the beginning it
// stays 0.
std::size_t Before(const std::string& text, std::size_t at) {
    if (at > 0) --at;
    while (at > 0 && IsInsideLetter(text[at])) --at;
    return at;
}

std::size_t After(const std::string& text, std::size_t at) {
    if (at < text.size()) ++at;
    while (at < text.size() && IsInsideLetter(text[at])) ++at;
    return at;
}

}  // namespace

void InputField::Describe(Fields& fields) {
    fields.Add<&InputField::interactable, &InputField::limit, &InputField::multiLine, &InputField::_text,
               &InputField::changed, &InputField::submit, &InputField::_display>();
    fields.AddOptional<&InputField::_placeholder>();
    fields("caret", &InputField::_caretRect).Optional();
    fields.Add<&InputField::Focus>();
}

void InputField::OnCreated() {
    // The text may already come from the described fields, so writing goes on at its end.
    _caret = _text.size();
    // What the player writes is shown literally, not read as markup.
    if (_display) _display->markup = false;
    Show();
}

int InputField::letters() const {
    return int(CountLetters(_text));
}

void InputField::SetText(const std::string& text) {
    // Set before `Change`, which places the caret and calls the handlers.
    _caret = text.size();
    Change(text);
}

void InputField::Focus() {
    if (!interactable || !activeAndEnabled() || !CanvasGroup::LetsInput(object())) return;
    // The other field goes first, since its `Leave` turns text input off and would otherwise undo
    // the line below.
    if (s_focused && !focused()) s_focused->Leave();
    s_focused = this;
    WindowEvents::SetTextInput(true);
    Show();
}

void InputField::Leave() {
    if (!focused()) return;
    s_focused = nullptr;
    WindowEvents::SetTextInput(false);
    Show();
}

void InputField::OnPointerClick(const PointerEvent&) {
    Focus();
}

void InputField::OnUpdate() {
    if (!focused()) return;
    for (const Touch& touch : Input::touches()) {
        if (touch.phase != Touch::ePhase::Down) continue;
        const SceneObject* hit = EventSystem::ObjectAt(touch.position);
        while (hit && hit != &object()) hit = hit->parent();
        // Neither the object touched nor a parent of it is this field. What was typed in this
        // frame is then dropped.
        if (!hit) return Leave();
    }
    Type(Input::typedText());
    for (const eKey key : Input::typedKeys()) {
        std::string text = _text;
        switch (key) {
            case eKey::Backspace: {
                const std::size_t from = Before(text, _caret);
                text.erase(from, _caret - from);
                _caret = from;
                break;
            }
            case eKey::Delete:
                // At the end of the text `After` gives its size, so nothing is erased.
                text.erase(_caret, After(text, _caret) - _caret);
                break;
            case eKey::Left:
                _caret = Before(text, _caret);
                break;
            case eKey::Right:
                _caret = After(text, _caret);
                break;
            case eKey::Home:
                _caret = 0;
                break;
            case eKey::End:
                _caret = text.size();
                break;
            case eKey::Enter:
                if (multiLine) {
                    Type("\n");
                    // `Type` has already changed `_text`; with the old copy, `Change` below would
                    // take the new line out again.
                    text = _text;
                    break;
                }
                // Left before the handlers run, so they may focus another field. Further keys of
                // this frame are skipped.
                Leave();
                return submit();
            default:
                break;
        }
        // After a mere move of the caret the text is the same, so `changed` is not called.
        Change(text);
    }
    // Needed without any input too, as it makes the caret blink.
    Show();
}

void InputField::Type(const std::string& letters) {
    std::string added = letters;
    if (limit > 0) {
        // The minimum keeps the unsigned difference from wrapping when `SetText` gave more than
        // the limit. With a limit of 10 and 8 letters, the first 2 of 5 new ones fit.
        const std::size_t room = std::size_t(limit) - std::min(std::size_t(limit), CountLetters(_text));
        while (CountLetters(added) > room) added.erase(Before(added, added.size()));
    }
    if (added.empty()) return;
    std::string text = _text;
    text.insert(_caret, added);
    _caret += added.size();
    Change(text);
}

void InputField::Change(const std::string& text) {
    const bool differs = text != _text;
    _text = text;
    Show();
    // Comes last, so a handler finds text and display up to date and may call `SetText` itself.
    if (differs) changed(_text);
}

void InputField::Show() {
    if (_display) _display->text = _text;
    if (_placeholder) _placeholder->object().SetActive(_text.empty());
    if (!_caretRect) return;
    // Visible for the first 0.6 s of each second.
    const bool blinks = std::fmod(Time::unscaledNow(), 1.0) < 0.6;
    _caretRect->object().SetActive(focused() && blinks);
    if (!focused() || !_display) return;
    // `CaretAt` takes letters, so the bytes before the caret are counted as such: 3 bytes of "aé"
    // are 2.
    const Vec2 place = _display->CaretAt(CountLetters(std::string_view(_text).substr(0, _caret)));
    _caretRect->transform().SetPosition(_display->transform().TransformPoint({place, 0}));
}
