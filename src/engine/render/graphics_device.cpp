/*
 * Opens an SDL window with an OpenGL ES 3.0 context, or uses SDL's offscreen driver with a render
 * texture in place of the window. A frame runs through BeginFrame, which restores a lost context,
 * then BindScreen and the draws, then Present. The number of the live context is shared by the
 * whole program: GlName compares it with its own to notice that its object is gone.
 */
#include "engine/render/graphics_device.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>

#include "engine/render/render_texture.h"

/// The picture that stands for the window where there is none.
class OffscreenTarget final {
public:
    explicit OffscreenTarget(glm::ivec2 size) : texture(size.x, size.y) {}
    RenderTexture texture;
};

namespace {

GraphicsDevice* s_current = nullptr;
// Only ever grows, so a restarted context never gets an old number: the first is 1, the next 2,
// while s_liveContext drops to 0 in between.
int s_contextCount = 0;
int s_liveContext = 0;

bool IsSoftware(std::string_view renderer) {
    for (const char* name : {"llvmpipe", "softpipe", "SwiftShader", "swrast"}) {
        // Searched as a part of the text, since drivers add versions and other details to the
        // name.
        if (renderer.find(name) != std::string_view::npos) return true;
    }
    return false;
}

}  // namespace

std::unique_ptr<GraphicsDevice> GraphicsDevice::Open(const Settings& settings, std::string& error) {
    std::unique_ptr<GraphicsDevice> device(new GraphicsDevice);
    // Tries a real window first unless an offscreen one was asked for, then the offscreen driver.
    // After such a fallback the error still holds the first attempt's message, so success is told
    // by the returned pointer.
    const bool opened = (!settings.offscreen && device->OpenWindow(settings, nullptr, error)) ||
                        device->OpenWindow(settings, "offscreen", error);
    if (!opened) return nullptr;
    s_current = device.get();
    return device;
}

GraphicsDevice::~GraphicsDevice() {
    // The context goes before its window, and the window before the video subsystem that made it.
    DropContext();
    if (_window) SDL_DestroyWindow(_window);
    if (_videoStarted) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    if (s_current == this) s_current = nullptr;
}

GraphicsDevice* GraphicsDevice::Current() {
    return s_current;
}

int GraphicsDevice::context() {
    return s_liveContext;
}

bool GraphicsDevice::OpenWindow(const Settings& settings, const char* driver, std::string& error) {
    // Must come before the subsystem starts, because SDL picks its driver there. The override
    // priority also beats an environment variable.
    if (driver) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, driver, SDL_HINT_OVERRIDE);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        error = SDL_GetError();
        return false;
    }
    _videoStarted = true;
    // SDL reads these attributes when it creates the window and the context, so they have to be
    // set before both.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    _window = SDL_CreateWindow(settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, settings.width,
                               settings.height, flags);
    if (_window && CreateContext(error)) {
        const char* name = SDL_GetCurrentVideoDriver();
        // Asks SDL for the driver in use instead of looking at the argument, as the environment
        // can choose the offscreen one too. Needs the context, because the picture is a texture.
        if (name && std::string_view(name) == "offscreen") Resize(settings.width, settings.height);
        return true;
    }
    // A failed context has already left its message; only a failed window is reported here.
    if (!_window) error = SDL_GetError();
    if (_window) SDL_DestroyWindow(_window);
    _window = nullptr;
    // Shuts video down again, so that a second attempt can start it with another driver.
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    _videoStarted = false;
    return false;
}

bool GraphicsDevice::CreateContext(std::string& error) {
    _context = SDL_GL_CreateContext(_window);
    if (!_context) {
        error = SDL_GetError();
        return false;
    }
    SDL_GL_SetSwapInterval(0);  // the program keeps a rate of its own
    // From here on, names made in an earlier context read as none.
    s_liveContext = ++s_contextCount;
    _software = IsSoftware(reinterpret_cast<const char*>(glGetString(GL_RENDERER)));
    SDL_GL_GetDrawableSize(_window, &_size.x, &_size.y);
    return true;
}

void GraphicsDevice::DropContext() {
    // The picture goes first, while the context that holds its objects still exists.
    _offscreen.reset();
    if (_context) SDL_GL_DeleteContext(_context);
    _context = nullptr;
    s_liveContext = 0;
}

void GraphicsDevice::RestartContext() {
    const bool offscreen = _offscreen != nullptr;
    // Copied because CreateContext overwrites _size with the size of the window's drawable.
    const glm::ivec2 size = _size;
    DropContext();
    std::string error;
    if (!CreateContext(error)) return;
    if (offscreen) Resize(size.x, size.y);
}

void GraphicsDevice::BeginFrame() {
    // A phone that took the context away refuses it here.
    if (!_context || SDL_GL_MakeCurrent(_window, _context) != 0) RestartContext();
    // Drawable pixels, which can outnumber the window's units on a high-density display. The
    // offscreen picture keeps the size that Resize gave it.
    if (!_offscreen) SDL_GL_GetDrawableSize(_window, &_size.x, &_size.y);
}

void GraphicsDevice::BindScreen() {
    if (_offscreen) {
        _offscreen->texture.BindTarget();
    } else {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glViewport(0, 0, _size.x, _size.y);
    }
}

void GraphicsDevice::Present() {
    // Without a window there is nothing to swap, but the texture pool still has to count the
    // frame.
    if (!_offscreen) SDL_GL_SwapWindow(_window);
    RenderTexturePool::EndFrame();
}

void GraphicsDevice::Resize(int width, int height) {
    // Keeps both sides at least 1, so the texture is never empty: 0 by 50 becomes 1 by 50.
    _size = {std::max(width, 1), std::max(height, 1)};
    _offscreen = std::make_unique<OffscreenTarget>(_size);
}

int GraphicsDevice::refreshRate() const {
    SDL_DisplayMode mode;
    return SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(_window), &mode) == 0 ? mode.refresh_rate : 0;
}
