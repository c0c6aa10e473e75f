#pragma once
#include <cstdio>
#include <cstring>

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

/// One picture made of many small ones, each seen by the game's camera: rows of moments, to judge motions and effects.
class PictureSheet {
public:
    PictureSheet(int columns, int rows, int tile) : _tile(tile), _sheet{{tile * columns, tile * rows}, {}} {
        Settings::OpenInMemory();
        Content::Open({Content::FindInstalled(), "", ""});
        _sheet.pixels.resize(std::size_t(_sheet.size.x) * std::size_t(_sheet.size.y) * 4);
    }

    /// False, and why, where nothing can be drawn.
    bool Open() {
        std::string error;
        _device = GraphicsDevice::Open({.width = _tile, .height = _tile, .offscreen = true}, error);
        RenderQuality::SetLevel(RenderQuality::kHighest);
        if (_device && Shader::PrepareAll()) {
            _painter = std::make_unique<FramePainter>();
            return true;
        }
        std::printf("nothing can be drawn here: %s\n", error.c_str());
        return false;
    }

    /// Daylight, a floor and a camera that sees so many metres from top to bottom.
    void BeginRow(float height) {
        const Ref<SceneObject> sun = SceneObject::Create("Sun");
        sun->Add<Light>()->kind = eLight::Directional;
        sun->Add<Atmosphere>();
        sun->transform.SetForward(-Vec3(-0.56f, 0.72f, -0.34f));
        std::string error;
        static const MeshRef s_slabs =
            Mesh::FromRecipe(Json::ParseOrNull(R"({ "slabs": [30, 30], "tile": 1 })"), error);
        auto* floor = SceneObject::Create("Floor")->Add<MeshRenderer>();
        floor->SetMesh(s_slabs);
        floor->SetSharedMaterials({Material::Make("Scenery")});
        _camera = SceneObject::Create("Camera");
        _camera->Add<Camera>()->fieldOfView = 2 * std::atan(height / 2 / kDistance) / kDegrees;
    }

    /// What it looks like now around a point; from the height of the game's camera, unless told otherwise.
    void Add(const Vec3& middle, int column, int row, float pitch = 44) {
        const Quat view = Euler(pitch, 0, 0);
        _camera->transform.SetPose(middle - view * kForward * kDistance, view);
        _painter->TakePicture([&](const Picture& tile) {
            for (int y = 0; y < _tile; ++y)
                std::memcpy(&_sheet.pixels[std::size_t((row * _tile + y) * _sheet.size.x + column * _tile) * 4],
                            &tile.pixels[std::size_t(y * _tile) * 4], std::size_t(_tile) * 4);
        });
        _painter->Paint();
    }

    bool Save(const char* file) const { return _sheet.SavePng(file); }

private:
    static constexpr float kDistance = 31.5f;

    int _tile;
    Picture _sheet;
    std::unique_ptr<GraphicsDevice> _device;
    std::unique_ptr<FramePainter> _painter;
    Ref<SceneObject> _camera;
};
