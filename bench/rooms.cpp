// What the rooms of the roads cost: to read each while the one before it is walked, and to draw it. A room is read in
// the frames between two lamp posts, so the longest of them matters more than their sum.
#include <GLES3/gl3.h>

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <ctime>

#include "engine/components.h"
#include "engine/content/assets.h"
#include "engine/content/content.h"
#include "engine/content/load.h"
#include "engine/core/log.h"
#include "engine/core/main_loop.h"
#include "engine/core/settings.h"
#include "engine/render/frame/frame_painter.h"
#include "engine/render/frame/render_quality.h"
#include "engine/render/graphics_device.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/scene_painter.h"
#include "game/basics/table_data_manager.h"
#include "game/components.h"

namespace {

constexpr int kChapters = 18;

// Processor time of the whole process, not time on the wall: sleeping adds nothing, and the work
// of several threads adds up.
double Milliseconds() {
    return double(std::clock()) * 1000 / CLOCKS_PER_SEC;
}

// What the rooms of one chapter add up to. Only longestFrame is a maximum; the other values are
// sums that main divides by the number of rooms.
struct Cost {
    int rooms = 0;
    double reading = 0, longestFrame = 0, kilobytes = 0;
    double drawing = 0, triangles = 0, draws = 0;
};

/// Off screen, from where the camera of a fight sees most of the floor.
class Eye {
public:
    // Without a device the painter stays null and Draw returns at once. Reading is still measured
    // then, and the columns for drawing show zero.
    Eye() {
        std::string error;
        _device = GraphicsDevice::Open({.width = 540, .height = 960, .offscreen = true}, error);
        if (_device) _painter = std::make_unique<FramePainter>();
    }
    void Draw(Cost& cost) {
        if (!_device) return;
        constexpr int kPictures = 5;
        double times[kPictures];
        _painter->Paint();  // sends the meshes
        for (double& time : times) {
            const double start = Milliseconds();
            _painter->Paint();
            glFinish();
            time = Milliseconds() - start;
        }
        // The middle one of five sorted times counts, so a single slow picture does not shift the
        // result: 4, 4, 5, 5 and 30 ms give 5.
        std::sort(times, times + kPictures);
        cost.drawing += times[kPictures / 2];
        cost.triangles += _painter->scene().counts().triangles;
        cost.draws += _painter->scene().counts().draws;
    }

private:
    std::unique_ptr<GraphicsDevice> _device;
    std::unique_ptr<FramePainter> _painter;
};

void Visit(const MapTableData& map, Eye& eye, Cost& cost) {
    // The counter runs on from room to room, so the size of this room is the difference between
    // its value before and after.
    const std::int64_t bytes = Assets::bytesRead();
    std::vector<Load<>> loads;
    for (const std::string& piece : {map.plane, map.ground, map.wall, map.spawnFlag}) loads.emplace_back(piece);
    const auto isRead = [](const Load<>& load) { return load.IsDone(); };
    // The loads are driven by frames of the main loop, and each frame is timed by itself. A step
    // of 0 keeps game time still while the room is read. When all four loads are done at once, no
    // frame is counted.
    while (!std::ranges::all_of(loads, isRead)) {
        const double start = Milliseconds();
        MainLoop::Frame(0);
        const double spent = Milliseconds() - start;
        cost.reading += spent;
        cost.longestFrame = std::max(cost.longestFrame, spent);
    }
    cost.kilobytes += double(Assets::bytesRead() - bytes) / 1000;
    ++cost.rooms;
    std::vector<Ref<SceneObject>> shown;
    // Relies on the order of the list above: plane, ground and wall are shown, while the spawn
    // flag in fourth place is read but not drawn.
    for (std::size_t piece = 0; piece < 3; ++piece) shown.push_back(Instantiate(loads[piece].result()));
    MainLoop::Frame(1 / 60.f);
    eye.Draw(cost);
    for (const Ref<SceneObject>& piece : shown) Destroy(piece);
    // Lets the destruction take effect before the next room is visited, so that each is drawn
    // without the one before it.
    MainLoop::Frame(1 / 60.f);
}

bool IsOf(const MapTableData& map, int chapter) {
    const std::string plane = "Plane" + std::to_string(chapter);
    // The digit test keeps chapter 1 from claiming the rooms of chapter 12: "Plane12" starts with
    // "Plane1", but a 2 follows. If the name ends right there, c_str() yields the closing zero,
    // which is no digit.
    return map.plane.starts_with(plane) && !std::isdigit(map.plane.c_str()[plane.size()]);
}

}  // namespace

int main() {
    Settings::OpenInMemory();
    Log::SetLevel(eLogLevel::Error);
    Eye eye;
    RenderQuality::SetLevel(RenderQuality::kHighest);
    AddEngineComponents(ComponentRegistry::global());
    AddGameComponents(ComponentRegistry::global());
    Content::Open({Content::FindInstalled(), {}, {}});
    Content::loadsTakeTurns = true;
    Instantiate(LoadNow("Daylight"));
    const Ref<SceneObject> camera = SceneObject::Create("Camera");
    camera->transform.SetPosition({0, 21, -20});
    camera->transform.SetRotation(AngleAxis(44, kRight));
    camera->Add<Camera>();

    const Ref<TableDataManager> tables = SceneObject::Create("Tables")->Add<TableDataManager>();

    std::printf("by room        files  reading  longest frame  triangles  draws  drawing\n");
    for (int chapter = 1; chapter <= kChapters; ++chapter) {
        Cost cost;
        for (const MapTableData& map : tables->mapTable.dataArray)
            if (IsOf(map, chapter)) Visit(map, eye, cost);
        // A chapter without rooms gets no line, which also keeps the averages below from dividing
        // by zero.
        if (!cost.rooms) continue;
        const double rooms = cost.rooms;
        std::printf("chapter %2d  %6.0f kB %5.1f ms %11.1f ms %10.0f %6.0f %5.1f ms\n", chapter, cost.kilobytes / rooms,
                    cost.reading / rooms, cost.longestFrame, cost.triangles / rooms, cost.draws / rooms,
                    cost.drawing / rooms);
    }
}
