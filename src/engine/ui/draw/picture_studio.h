#pragma once
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "engine/render/mesh/mesh.h"

class RenderTexture;
class SceneObject;
class ScenePainter;
class ShaderProgram;

/// How a model sits for its picture.
struct Sitting {
    Ref<SceneObject> model;
    /// Sits in its place.
    MeshRef mesh;
    /// Degrees, about its own point.
    Quat turn = kNoRotation;
    /// What stands in the middle of the picture, and how many metres this shows; 0: the whole model, wherever it is.
    Vec3 middle{0, 0.5f, 0};
    float height = 1;
    /// Width through height. Its place in the texture is square all the same.
    float aspect = 1;
};

/// Draws models as pictures for the interface: each once, without a ground, some a frame. They share one texture.
class PictureStudio {
public:
    static constexpr int kSide = 256;
    static constexpr int kInRow = 12;

    static PictureStudio& instance();

    /// Its place in the texture, counted in pictures; -1 while it is not drawn yet.
    int Find(std::uint64_t key, const Sitting& sitting);
    /// Grows when there are new pictures.
    int version() const { return _version; }

    /// Goes on with what was asked for. Only where there is a graphics device; the target is another one afterwards.
    void Work();
    /// None before the first picture.
    RenderTexture* texture() const { return _texture.get(); }
    /// Before the device goes.
    void Close();

private:
    struct Guest {
        std::uint64_t key;
        Sitting sitting;
        Ref<SceneObject> object;
    };

    PictureStudio();
    ~PictureStudio();
    void Seat(Guest& guest, int place);
    void Draw(const Guest& guest, int place);

    std::unordered_map<std::uint64_t, int> _places;  // -1: asked for
    std::vector<Guest> _waiting, _seated;
    int _drawn = 0;
    int _version = 0;
    int _context = 0;
    std::unique_ptr<RenderTexture> _texture, _onBlack, _onWhite;
    std::unique_ptr<ScenePainter> _painter;
    std::unique_ptr<ShaderProgram> _cutOut;
};
