#pragma once
#include <GLES3/gl3.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>

#include "engine/render/frame/frame_painter.h"
#include "engine/render/frame/render_quality.h"
#include "engine/render/graphics_device.h"
#include "engine/render/screenshot.h"
#include "engine/ui/draw/ui_painter.h"

/// Draws the game without a window, and keeps pictures of it in a folder. Ends the program where nothing can be drawn.
class Album {
public:
    Album(const char* folder, glm::ivec2 size) : _folder(folder), _device(Open(size)) {
        RenderQuality::Start();
        _painter = std::make_unique<FramePainter>();
        _interface = std::make_unique<UiPainter>();
        std::filesystem::create_directories(_folder);
    }

    FramePainter& painter() { return *_painter; }
    /// Whom `TestScene` is to begin with: a played life is copied, so that the next album finds the same.
    std::string Borrow(const std::string& account) const {
        if (account.find('/') == std::string::npos) return account;
        const std::filesystem::path copy = _folder / "played";
        std::filesystem::remove_all(copy);
        std::filesystem::copy(account, copy, std::filesystem::copy_options::recursive);
        return copy;
    }
    /// The next picture that is drawn.
    void Keep(const std::string& name) {
        _painter->TakePicture([path = _folder / (name + ".png")](const Picture& picture) { picture.SavePng(path); });
    }

    /// Milliseconds of all processors, the middle of many pictures: others who are at work here matter little.
    double CostOfPicture() {
        double times[15];
        for (double& time : times) {
            const std::clock_t begin = std::clock();
            _painter->Paint();
            glFinish();
            time = double(std::clock() - begin) * 1000 / CLOCKS_PER_SEC;
        }
        std::sort(std::begin(times), std::end(times));
        return times[7];
    }

private:
    static std::unique_ptr<GraphicsDevice> Open(glm::ivec2 size) {
        std::string error;
        auto device = GraphicsDevice::Open({.width = size.x, .height = size.y, .offscreen = true}, error);
        if (device) return device;
        std::printf("nothing can be drawn here: %s\n", error.c_str());
        std::exit(1);
    }

    std::filesystem::path _folder;
    std::unique_ptr<GraphicsDevice> _device;
    std::unique_ptr<FramePainter> _painter;
    std::unique_ptr<UiPainter> _interface;
};
