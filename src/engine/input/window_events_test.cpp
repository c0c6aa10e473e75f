/*
 * Checks how window events change the player's presence and the hidden flag, and that releasing
 * everything also covers input that no frame has seen yet.
 */
#include "engine/input/window_events.h"

#include <SDL.h>

#include "engine/core/engine_testing.h"
#include "engine/device/foreground.h"
#include "engine/input/input.h"

// The events go through SDL's own queue and Read. The cases build on each other: the window is
// hidden only from MINIMIZED until RESTORED.
TEST(WindowEvents, ThePlayerIsThereWhileTheWindowHasTheKeyboard) {
    TestEngine engine;
    SDL_InitSubSystem(SDL_INIT_EVENTS);
    const struct {
        int event;
        bool isThere, hidden;
    } cases[] = {{SDL_WINDOWEVENT_FOCUS_LOST, false, false},
                 {SDL_WINDOWEVENT_FOCUS_GAINED, true, false},
                 {SDL_WINDOWEVENT_MINIMIZED, false, true},
                 {SDL_WINDOWEVENT_RESTORED, true, false}};
    for (const auto& [kind, isThere, hidden] : cases) {
        SDL_Event event{};
        event.type = SDL_WINDOWEVENT;
        // SDL keeps the kind of a window event in a single byte.
        event.window.event = Uint8(kind);
        SDL_PushEvent(&event);
        WindowEvents::Read();
        EXPECT_EQ(Foreground::Get(), isThere) << kind;
        EXPECT_EQ(WindowEvents::hidden(), hidden) << kind;
    }
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

// A finger may come down in the frame in which the window loses the keyboard.
TEST(Input, NothingStaysPressedThatCameInTheLastMoment) {
    TestEngine engine;
    Input::Feed({0, Touch::ePhase::Down, {10, 10}});
    Input::FeedKey(eKey::Left, true);
    Input::ReleaseAll();
    // Press and release both come before this frame, so neither may show up in it.
    engine.Frames(1);
    EXPECT_EQ(Input::fingerCount(), 0);
    EXPECT_FALSE(Input::KeyHeld(eKey::Left));
}
