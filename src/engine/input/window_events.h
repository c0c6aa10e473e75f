#pragma once

/// What the window reports: touches, mouse, keys, text, leaving.
class WindowEvents {
public:
    /// Passes everything since the last call on to `Input`. Belongs at the start of a frame.
    static void Read();

    /// Nobody can see the window. Without the keyboard it still can be seen, but the player is elsewhere.
    static bool hidden() { return s_hidden; }

    /// Typed text is wanted: phones show their keyboard.
    static void SetTextInput(bool wanted);
    static bool textInput() { return s_textInput; }

private:
    static void OnWindow(int event);

    inline static bool s_hidden = false;
    inline static bool s_textInput = false;
};
