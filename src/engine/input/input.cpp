/*
 * Gathers what is fed between frames and makes it the input of one frame. The Feed calls only add
 * to `s_coming`; Arrive, run by the main loop, replaces the lists of the last frame and carries on
 * which fingers and keys are down. Queries therefore give the same answer throughout a frame.
 */
#include "engine/input/input.h"

#include <algorithm>

#include "engine/core/main_loop.h"

namespace {

template <class T>
bool Has(const std::vector<T>& list, const T& value) {
    return std::find(list.begin(), list.end(), value) != list.end();
}

void Follow(std::vector<Touch>& fingers, const Touch& touch) {
    // Removing before adding keeps each finger in the list once; an Up only removes.
    std::erase_if(fingers, [&](const Touch& finger) { return finger.id == touch.id; });
    if (touch.phase != Touch::ePhase::Up) fingers.push_back(touch);
}

}  // namespace

void Input::Join() {
    // A static is initialized once, so Arrive is registered once however often something is fed.
    [[maybe_unused]] static const bool s_joined = (MainLoop::Add(eFrameWork::Deliver, &Input::Arrive), true);
}

void Input::Feed(const Touch& touch) {
    Join();
    s_coming.touches.push_back(touch);
}

void Input::FeedKey(eKey key, bool down) {
    Join();
    s_coming.keys.emplace_back(key, down);
}

void Input::FeedText(const std::string& text) {
    Join();
    s_coming.text += text;
}

void Input::FeedWheel(const WheelTurn& turn) {
    Join();
    s_coming.wheelTurns.push_back(turn);
}

void Input::Arrive() {
    s_touches.clear();
    for (const Touch& touch : s_coming.touches) {
        Follow(s_fingers, touch);
        // Of several movements of a finger in one frame only the last matters.
        const auto last = std::find_if(s_touches.rbegin(), s_touches.rend(),
                                       [&](const Touch& other) { return other.id == touch.id; });
        // Compared with this finger's latest entry only: Down, Move, Move, Up becomes Down, Move,
        // Up, and no Down or Up is lost.
        if (last != s_touches.rend() && last->phase == touch.phase && touch.phase == Touch::ePhase::Move)
            *last = touch;
        else
            s_touches.push_back(touch);
    }
    s_coming.touches.clear();
    s_newKeys.clear();
    s_typedKeys.clear();
    for (const auto& [key, down] : s_coming.keys) {
        if (!down) {
            // A key pressed and released within one frame is still new and typed in it, but not
            // held.
            std::erase(s_heldKeys, key);
            continue;
        }
        s_typedKeys.push_back(key);
        // Down again while held is a repetition: typed, but not new.
        if (Has(s_heldKeys, key)) continue;
        s_heldKeys.push_back(key);
        s_newKeys.push_back(key);
    }
    s_coming.keys.clear();
    // The swap brings in the new text; the clear then drops the last frame's, so it cannot arrive
    // again.
    s_typedText.swap(s_coming.text);
    s_coming.text.clear();
    s_wheelTurns.swap(s_coming.wheelTurns);
    s_coming.wheelTurns.clear();
}

const Touch* Input::Finger(int id) {
    const auto found =
        std::find_if(s_fingers.begin(), s_fingers.end(), [id](const Touch& finger) { return finger.id == id; });
    // Points into the list, so it must not be kept beyond the frame.
    return found == s_fingers.end() ? nullptr : &*found;
}

bool Input::KeyDown(eKey key) {
    return Has(s_newKeys, key);
}

bool Input::KeyHeld(eKey key) {
    return Has(s_heldKeys, key);
}

void Input::ReleaseAll() {
    // Also what was pressed since the last frame.
    std::vector<Touch> fingers = s_fingers;
    // Works on a copy, to learn which fingers will be down once the waiting touches have arrived.
    for (const Touch& touch : s_coming.touches) Follow(fingers, touch);
    std::vector<eKey> keys = s_heldKeys;
    // Waiting releases are taken along too; letting go of a key that is not held changes nothing.
    for (const auto& [key, down] : s_coming.keys) keys.push_back(key);
    // Fed like any other input, so the releases line up behind the waiting presses and take effect
    // in the coming frame. Each finger rises where it was last.
    for (const Touch& finger : fingers) Feed({finger.id, Touch::ePhase::Up, finger.position});
    for (const eKey key : keys) FeedKey(key, false);
}
