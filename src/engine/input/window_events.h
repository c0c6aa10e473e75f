#pragma once

/// What the window reports: touches, mouse, keys, text, leaving.
class WindowEvents {
public:
    /// Passes everything since the last call on to `Input`. Belongs at the start of a frame.
    static void Read();

    /// Typed text is wanted: phones show their keyboard.
    static void SetTextInput(bool wanted);
    static bool textInput() { return s_textInput; }

private:
    inline static bool s_textInput = false;
};
