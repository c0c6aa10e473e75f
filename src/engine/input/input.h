#pragma once
#include <string>
#include <vector>

#include "engine/core/math.h"

/// Keys that the game or its text fields know. The back key of a phone is Escape.
enum class eKey { None, Escape, Enter, Backspace, Delete, Left, Right, Up, Down, Home, End, W, A, S, D, C };

/// One change of a finger on the screen. The mouse with its button down is finger 0.
struct Touch {
    enum class ePhase { Down, Move, Up };

    int id = 0;
    ePhase phase = ePhase::Down;
    /// Pixels from the lower left corner.
    Vec2 position{0};
};

/// The mouse wheel was turned over a place of the screen: steps away from the hand.
struct WheelTurn {
    Vec2 position{0};
    float steps = 0;
};

/// What came from outside: fingers, keys, typed text. It arrives at the start of a frame and holds until its end,
/// whether it comes from the window, from a file or from a test.
class Input {
public:
    /// For the coming frame.
    static void Feed(const Touch& touch);
    static void FeedKey(eKey key, bool down);
    static void FeedText(const std::string& text);
    static void FeedWheel(const WheelTurn& turn);

    /// Of this frame, in the order in which they happened.
    static const std::vector<Touch>& touches() { return s_touches; }
    static int fingerCount() { return int(s_fingers.size()); }
    /// As it was last seen; null while it does not touch the screen.
    static const Touch* Finger(int id = 0);
    /// It went down in this frame.
    static bool KeyDown(eKey key);
    static bool KeyHeld(eKey key);
    /// Keys that went down in this frame, repetitions of held ones included.
    static const std::vector<eKey>& typedKeys() { return s_typedKeys; }
    static const std::string& typedText() { return s_typedText; }
    static const std::vector<WheelTurn>& wheelTurns() { return s_wheelTurns; }

    /// Everything that is down goes up: the window has lost the focus.
    static void ReleaseAll();

private:
    static void Join();
    static void Arrive();

    struct Coming {
        std::vector<Touch> touches;
        std::vector<std::pair<eKey, bool>> keys;
        std::string text;
        std::vector<WheelTurn> wheelTurns;
    };
    inline static Coming s_coming;
    inline static std::vector<Touch> s_touches;
    inline static std::vector<Touch> s_fingers;  // as they were last seen
    inline static std::vector<eKey> s_heldKeys, s_newKeys, s_typedKeys;
    inline static std::string s_typedText;
    inline static std::vector<WheelTurn> s_wheelTurns;
};
