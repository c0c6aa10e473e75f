/*
 * Empties SDL's event queue once per call of Read and turns what it finds into calls on Input,
 * Foreground and MainLoop. Fingers and the left mouse button both arrive at Input as touches, in
 * pixels of the picture with y counted upwards. Leaving and coming back change the hidden flag and
 * Foreground, which do not go together in each case: losing the keyboard alone hides nothing.
 */
#include "engine/input/window_events.h"

#include <SDL.h>

#include "engine/core/main_loop.h"
#include "engine/device/foreground.h"
#include "engine/input/input.h"
#include "engine/render/graphics_device.h"
#include "engine/render/scene/screen.h"

namespace {

// Ids are stored plus 1, so that a finger with the id 0 differs from a free place. The list never
// shrinks, since removing a place would renumber the fingers behind it.
std::vector<SDL_FingerID> s_fingers;  // their place is the number that the game knows; 0 for a free one

eKey ToKey(SDL_Keycode code) {
    switch (code) {
        case SDLK_AC_BACK:
        case SDLK_ESCAPE:
            return eKey::Escape;
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            return eKey::Enter;
        case SDLK_BACKSPACE:
            return eKey::Backspace;
        case SDLK_DELETE:
            return eKey::Delete;
        case SDLK_LEFT:
            return eKey::Left;
        case SDLK_RIGHT:
            return eKey::Right;
        case SDLK_UP:
            return eKey::Up;
        case SDLK_DOWN:
            return eKey::Down;
        case SDLK_HOME:
            return eKey::Home;
        case SDLK_END:
            return eKey::End;
        default:
            return eKey::None;
    }
}

// Letters steer by their place on the keyboard, whatever is printed on them.
eKey ToKey(const SDL_Keysym& key) {
    // On a French keyboard the key that prints Z sits at the place of W and gives W here. Keys
    // outside these five places go by their keycode.
    switch (key.scancode) {
        case SDL_SCANCODE_W:
            return eKey::W;
        case SDL_SCANCODE_A:
            return eKey::A;
        case SDL_SCANCODE_S:
            return eKey::S;
        case SDL_SCANCODE_D:
            return eKey::D;
        case SDL_SCANCODE_C:
            return eKey::C;
        default:
            return ToKey(key.sym);
    }
}

// Takes the place the finger already has, else a free one, else a new one at the end. With fingers
// at 0 and 1, lifting the first frees 0: the next finger gets 0 while the other stays 1.
int NumberOf(SDL_FingerID finger, bool lifted) {
    auto place = std::find(s_fingers.begin(), s_fingers.end(), finger + 1);
    if (place == s_fingers.end()) place = std::find(s_fingers.begin(), s_fingers.end(), 0);
    // The insertion may move the list in memory, so the place has to be taken from its result.
    if (place == s_fingers.end()) place = s_fingers.insert(place, 0);
    *place = lifted ? 0 : finger + 1;
    // A lifted finger still gets its old number, though its place is free by now.
    return int(place - s_fingers.begin());
}

void OnFinger(const SDL_TouchFingerEvent& finger) {
    const Touch::ePhase phase = finger.type == SDL_FINGERDOWN ? Touch::ePhase::Down
                                : finger.type == SDL_FINGERUP ? Touch::ePhase::Up
                                                              : Touch::ePhase::Move;
    const Vec2 screen(Screen::size());
    // SDL gives fingers as shares of the window, with y downwards: on a screen 1000 high, 0.25
    // becomes 750.
    Input::Feed({NumberOf(finger.fingerId, phase == Touch::ePhase::Up),
                 phase,
                 {finger.x * screen.x, (1 - finger.y) * screen.y}});
}

Vec2 PixelOfMouse(int x, int y) {
    // The window may count in larger points than its picture has pixels.
    const Vec2 screen(Screen::size());
    // Both stay 0 when there is no device or window, and the scale below is then 1.
    int width = 0, height = 0;
    if (const GraphicsDevice* device = GraphicsDevice::Current(); device && device->window())
        SDL_GetWindowSize(device->window(), &width, &height);
    // A window 800 points wide with a picture of 1600 pixels gives 2.
    const Vec2 scale = width > 0 && height > 0 ? screen / Vec2(width, height) : Vec2(1);
    // The half aims at the middle of the point and keeps the top row inside the picture: at scale
    // 2 and a height of 1200, y = 0 gives 1199 and not 1200.
    return {(float(x) + 0.5f) * scale.x, screen.y - (float(y) + 0.5f) * scale.y};
}

void OnMouse(Touch::ePhase phase, int x, int y) {
    Input::Feed({0, phase, PixelOfMouse(x, y)});
}

void OnWheel(const SDL_MouseWheelEvent& wheel) {
    int x = 0, y = 0;
    SDL_GetMouseState(&x, &y);
    Input::FeedWheel({PixelOfMouse(x, y), wheel.preciseY});
}

}  // namespace

void WindowEvents::OnWindow(int event) {
    if (event == SDL_WINDOWEVENT_MINIMIZED) s_hidden = true;
    if (event == SDL_WINDOWEVENT_RESTORED) s_hidden = false;
    // What is held now may be let go while another window has the keyboard.
    if (event == SDL_WINDOWEVENT_FOCUS_LOST) Input::ReleaseAll();
    if (event == SDL_WINDOWEVENT_MINIMIZED || event == SDL_WINDOWEVENT_FOCUS_LOST) Foreground::Set(false);
    if (event == SDL_WINDOWEVENT_RESTORED || event == SDL_WINDOWEVENT_FOCUS_GAINED) Foreground::Set(true);
}

void WindowEvents::Read() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_QUIT:
                MainLoop::Quit();
                break;
            case SDL_FINGERDOWN:
            case SDL_FINGERMOTION:
            case SDL_FINGERUP:
                OnFinger(event.tfinger);
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                // SDL also makes mouse events out of touches. They are skipped by their id, or a
                // finger would be fed twice.
                if (event.button.button == SDL_BUTTON_LEFT && event.button.which != SDL_TOUCH_MOUSEID)
                    OnMouse(event.type == SDL_MOUSEBUTTONDOWN ? Touch::ePhase::Down : Touch::ePhase::Up, event.button.x,
                            event.button.y);
                break;
            case SDL_MOUSEMOTION:
                // A touch exists only while it is down, so moves without the left button are
                // dropped.
                if (event.motion.state & SDL_BUTTON_LMASK && event.motion.which != SDL_TOUCH_MOUSEID)
                    OnMouse(Touch::ePhase::Move, event.motion.x, event.motion.y);
                break;
            case SDL_MOUSEWHEEL:
                OnWheel(event.wheel);
                break;
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                // SDL repeats SDL_KEYDOWN while a key is held, so Input gets the same press
                // several times.
                if (const eKey key = ToKey(event.key.keysym); key != eKey::None)
                    Input::FeedKey(key, event.type == SDL_KEYDOWN);
                break;
            case SDL_TEXTINPUT:
                Input::FeedText(event.text.text);
                break;
            case SDL_APP_DIDENTERBACKGROUND:
                s_hidden = true;
                Foreground::Set(false);
                break;
            case SDL_APP_WILLENTERFOREGROUND:
                s_hidden = false;
                Foreground::Set(true);
                break;
            case SDL_WINDOWEVENT:
                OnWindow(event.window.event);
                break;
            default:
                break;
        }
    }
}

void WindowEvents::SetTextInput(bool wanted) {
    s_textInput = wanted;
    // The flag is set even without SDL's video, so textInput() answers the same and VirtualAxes
    // leaves the keys alone.
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    wanted ? SDL_StartTextInput() : SDL_StopTextInput();
}
