#pragma once
#include <glm/vec2.hpp>
#include <memory>
#include <string>

struct SDL_Window;
class OffscreenTarget;

/// The window with its OpenGL ES 3.0 context. Without a display it draws into a picture of the same size instead, so
/// that screenshots work everywhere.
///
/// Everything that lives in graphics memory (see GlName) notices a lost context by itself and is made again at its next
/// use. Runs without a device (tests, servers) never call into OpenGL: `Current()` is none then.
class GraphicsDevice final {
public:
    struct Settings {
        std::string title = "kestrand";
        int width = 540;
        int height = 960;
        bool offscreen = false;
    };

    /// None and a message when there is no usable OpenGL ES 3.0.
    static std::unique_ptr<GraphicsDevice> Open(const Settings& settings, std::string& error);
    ~GraphicsDevice();
    GraphicsDevice(const GraphicsDevice&) = delete;

    static GraphicsDevice* Current();
    /// Grows with every new context; 0 while there is none.
    static int context();

    /// Size of the picture in pixels; follows the window.
    glm::ivec2 size() const { return _size; }
    bool offscreen() const { return _offscreen != nullptr; }
    /// The processor does the drawing: effects cost real time.
    bool software() const { return _software; }
    SDL_Window* window() const { return _window; }

    /// Follows a changed window and brings a lost context back. Call it once a frame, before anything is drawn.
    void BeginFrame();
    /// The following draws go to the window, or to the picture that stands for it.
    void BindScreen();
    void Present();
    /// Off-screen pictures only; a window has its own size.
    void Resize(int width, int height);
    /// Pictures that the screen shows in a second; 0 when it does not say.
    int refreshRate() const;
    /// Gives the context up and takes a new one, as phones do when the game comes back to the front.
    void RestartContext();

private:
    GraphicsDevice() = default;
    bool OpenWindow(const Settings& settings, const char* driver, std::string& error);
    bool CreateContext(std::string& error);
    void DropContext();

    SDL_Window* _window = nullptr;
    void* _context = nullptr;
    std::unique_ptr<OffscreenTarget> _offscreen;
    glm::ivec2 _size{0, 0};
    bool _software = false;
    bool _videoStarted = false;
};
