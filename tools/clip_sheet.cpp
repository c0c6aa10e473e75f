// Draws twelve moments of a motion side by side, seen by the game's camera: the way to judge a new clip.
//
//     build/release/clip_sheet sheet.png Pell/Attack Pell/4 Puddle/Die/200
//
// One row each: a model and one of its states, or metres a second to see it walk; then, if wanted, where it looks, in
// degrees (0: away from the camera).
#include <cstdio>
#include <cstring>

#include "engine/animation/animator.h"
#include "engine/components.h"
#include "engine/content/content.h"
#include "engine/content/load.h"
#include "engine/core/main_loop.h"
#include "engine/core/settings.h"
#include "engine/render/frame/frame_painter.h"
#include "engine/render/frame/render_quality.h"
#include "engine/render/graphics_device.h"
#include "engine/render/material/shader.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/light.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/screenshot.h"

namespace {

constexpr int kTile = 200;
constexpr int kColumns = 12;
constexpr float kStep = 1 / 120.f;
constexpr float kPitch = 44;
constexpr float kDistance = 31.5f;

struct Row {
    std::string model, state;
    float speed = 0;  // metres a second, instead of a state
    float yaw = -20;

    explicit Row(const std::string& text) {
        const std::size_t first = text.find('/');
        const std::size_t second = std::min(text.find('/', first + 1), text.size());
        model = text.substr(0, first);
        if (first != std::string::npos) state = text.substr(first + 1, second - first - 1);
        if (second < text.size()) yaw = std::stof(text.substr(second + 1));
        if (!state.empty() && std::isdigit(static_cast<unsigned char>(state[0]))) speed = std::stof(state);
    }
};

float HeightOf(const SceneObject& object) {
    float height = object.transform.position().y;
    for (const SceneObject* child : object.children()) height = std::max(height, HeightOf(*child));
    return height;
}

void LayFloor() {
    std::string error;
    static const MeshRef s_slabs = Mesh::FromRecipe(Json::ParseOrNull(R"({ "slabs": [30, 30], "tile": 1 })"), error);
    auto* floor = SceneObject::Create("Floor")->Add<MeshRenderer>();
    floor->SetMesh(s_slabs);
    floor->SetSharedMaterials({Material::Make("Scenery")});
}

void DrawRow(const Row& row, int top, FramePainter& painter, Picture& sheet) {
    const Ref<SceneObject> sun = SceneObject::Create("Sun");
    sun->Add<Light>()->kind = eLight::Directional;
    sun->Add<Atmosphere>();
    sun->transform.SetForward(-Vec3(-0.56f, 0.72f, -0.34f));
    LayFloor();
    const Ref<SceneObject> figure = Instantiate(LoadNow("models/" + row.model));
    if (!figure) return;
    figure->transform.SetRotation(Euler(0, row.yaw, 0));
    Animator& animator = *figure->Get<Animator>();
    const int state = Animator::Hash(row.speed > 0 ? "Move" : row.state);
    if (!animator.HasState(state)) std::printf("%s has no state \"%s\"\n", row.model.c_str(), row.state.c_str());

    const float height = HeightOf(*figure) + 0.3f;
    const Ref<SceneObject> eye = SceneObject::Create("Camera");
    eye->Add<Camera>()->fieldOfView = 2 * std::atan((height * 0.7f + 0.6f) / kDistance) / kDegrees;
    float gap = 0.5f / kColumns;
    for (float time = -1; time < 0; time += kStep) {  // comes to rest first
        figure->transform.MoveLocal({0, 0, row.speed * kStep});
        MainLoop::Frame(kStep);
    }
    animator.CrossFade(state, 0.02f);
    if (row.speed <= 0 && animator.IsInTransition()) gap = animator.GetNextStateInfo().length / (kColumns - 1);
    float shown = 0;
    for (int column = 0; column < kColumns; ++column) {
        for (; shown < gap * float(column); shown += kStep) {
            figure->transform.MoveLocal({0, 0, row.speed * kStep});
            MainLoop::Frame(kStep);
        }
        const Quat view = Euler(kPitch, 0, 0);
        eye->transform.SetPose(
            Flat(figure->transform.position()) + Vec3(0, height / 2, 0) - view * kForward * kDistance, view);
        painter.TakePicture([&](const Picture& tile) {
            for (int y = 0; y < kTile; ++y)
                std::memcpy(&sheet.pixels[std::size_t((top + y) * sheet.size.x + column * kTile) * 4],
                            &tile.pixels[std::size_t(y * kTile) * 4], std::size_t(kTile) * 4);
        });
        painter.Paint();
    }
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) {
        std::puts("clip_sheet FILE.png MODEL/STATE[/YAW]...   for example: clip_sheet sheet.png Pell/Attack Pell/4");
        return 1;
    }
    Settings::OpenInMemory();
    AddEngineComponents(ComponentRegistry::global());
    Content::Open({Content::FindInstalled(), "", ""});
    std::string error;
    const auto device = GraphicsDevice::Open({.width = kTile, .height = kTile, .offscreen = true}, error);
    RenderQuality::SetLevel(RenderQuality::kHighest);
    if (!device || !Shader::PrepareAll()) {
        std::printf("nothing can be drawn here: %s\n", error.c_str());
        return 1;
    }
    Picture sheet{{kTile * kColumns, kTile * (count - 2)}, {}};
    sheet.pixels.resize(std::size_t(sheet.size.x) * std::size_t(sheet.size.y) * 4);
    FramePainter painter;
    for (int i = 2; i < count; ++i) {
        DrawRow(Row(arguments[i]), (i - 2) * kTile, painter, sheet);
        Scene::EndAll();
    }
    return sheet.SavePng(arguments[1]) ? 0 : 1;
}
