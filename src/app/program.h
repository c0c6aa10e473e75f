#pragma once
#include <memory>
#include <string>

#include "app/options.h"

class FramePainter;
class GraphicsDevice;
class UiPainter;

/// The running program: window, content, settings, and one frame after the other.
class Program {
public:
    explicit Program(const Options& options);
    ~Program();

    /// The exit code.
    int Run();

private:
    bool OpenWindow();
    int SayThatItIsOpen() const;
    bool OpenContent() const;
    bool StartPlaying() const;
    void SaveScreenshot();
    void KeepFrameRate();
    double FramesPerSecond() const;

    Options _options;
    std::unique_ptr<GraphicsDevice> _device;
    std::unique_ptr<FramePainter> _painter;
    std::unique_ptr<UiPainter> _interface;
    int _exitCode = 0;
    bool _drawn = true;
    double _nextFrame = 0;
};
