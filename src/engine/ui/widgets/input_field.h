#pragma once
#include "engine/core/component.h"
#include "engine/core/event.h"
#include "engine/core/ref.h"
#include "engine/ui/events/pointer_event.h"

class Fields;
class Rect;
class Text;

/// Text that the player writes. A touch begins, a touch elsewhere or leaving the screen ends.
class InputField final : public Component, public PointerHandler {
public:
    static void Describe(Fields& fields);

    bool interactable = true;
    /// In letters; 0: no end.
    int limit = 0;
    /// Enter begins a new line instead of ending.
    bool multiLine = false;
    Event<std::string> changed;
    Event<> submit;

    const std::string& text() const { return _text; }
    /// What `limit` counts.
    int letters() const;
    void SetText(const std::string& text);
    bool focused() const { return s_focused == this; }
    void Focus();
    void Leave();

    void OnCreated() override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnUpdate() override;
    void OnDisabled() override { Leave(); }

private:
    void Type(const std::string& letters);
    void Change(const std::string& text);
    void Show();

    std::string _text;
    std::size_t _caret = 0;  // bytes before it
    Ref<Text> _display, _placeholder;
    Ref<Rect> _caretRect;
    inline static Ref<InputField> s_focused;
};
