// Plays as a newcomer does, with a finger, and takes pictures on the way: to see what a player sees.
//
//     build/release/travel_album FOLDER [ACCOUNT [SECONDS [EVERY [FROM]]]]
#include <cstdio>
#include <filesystem>

#include "engine/render/frame/frame_painter.h"
#include "engine/render/frame/render_quality.h"
#include "engine/render/graphics_device.h"
#include "engine/render/screenshot.h"
#include "engine/ui/draw/ui_painter.h"
#include "game/stage/road_player_testing.h"

namespace {

constexpr int kFramesOfAPicture = 6;  // portraits need some

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) return std::puts("travel_album FOLDER [ACCOUNT [SECONDS [EVERY [FROM]]]]"), 1;
    const auto number = [&](int i, float otherwise) { return count > i ? std::stof(arguments[i]) : otherwise; };
    const float seconds = number(3, 60), every = number(4, 2), from = number(5, 0);
    std::string error;
    const auto device = GraphicsDevice::Open({.width = 720, .height = 1280, .offscreen = true}, error);
    if (!device) return std::printf("nothing can be drawn here: %s\n", error.c_str()), 1;
    RenderQuality::Start();
    FramePainter painter;
    UiPainter interface;
    std::filesystem::create_directories(arguments[1]);

    TestScene scene(count > 2 ? arguments[2] : "new");
    RoadPlayer player(scene);
    const int gap = int(every / Time::kStep);
    int frame = 0;
    player.PlayUntil(
        [&] {
            const int passed = frame++ - int(from / Time::kStep), left = gap - passed % gap;
            if (passed < 0 || left > kFramesOfAPicture) return false;
            if (left == 1)
                painter.TakePicture([&](const Picture& picture) {
                    char name[32];
                    std::snprintf(name, sizeof name, "%06.1f.png", float(frame) * Time::kStep);
                    picture.SavePng(std::filesystem::path(arguments[1]) / name);
                });
            painter.Paint();
            return false;
        },
        from + seconds);
}
