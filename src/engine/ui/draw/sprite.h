#pragma once
#include <memory>
#include <string>

#include "data/json.h"
#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "engine/render/mesh/mesh.h"

class Fields;
class SceneObject;
struct Area;
struct AtlasImage;
struct UiQuad;

/// A picture for the interface, in `content/sprites/`: an icon, sharp in every size, or a model that is drawn once:
/// that of a template, or a mesh made for the picture alone.
struct Sprite : std::enable_shared_from_this<Sprite> {
    static constexpr const char* kFolder = "sprites";
    static void Describe(Fields& fields);

    /// See IconShape.
    Json shape;
    Color top, bottom = Color::Hex(0xDDE3FF);
    float outline = 0;
    Color outlineColor = Color::Hex(0x12142B);

    Ref<SceneObject> model;
    MeshRef mesh;
    /// Degrees.
    Quat turn = kNoRotation;
    /// What is seen in the middle, and how many metres the picture shows; 0: the whole model, wherever it is.
    Vec3 middle{0, 0.5f, 0};
    float height = 1;
    /// Width through height of a model's picture. Narrower areas show less of its sides.
    float aspect = 1;

    /// How an image shows it.
    struct Look {
        float outline = 0;
        Color outlineColor;
        float radius = 0;  // of the corners of a model's picture
    };
    /// In the middle of the area, as large as fits. None while it cannot be drawn.
    void AddQuad(const Area& area, const Look& look, std::vector<UiQuad>& quads) const;
    /// Of a model, which others have drawn for them.
    bool IsPicture() const { return model || mesh; }
    /// The picture of a model takes some frames.
    bool IsThere() const;

private:
    std::uint64_t Key() const;
    int PlaceInStudio() const;
    const AtlasImage* Draw() const;
    void AddPicture(const Area& area, float radius, std::vector<UiQuad>& quads) const;

    mutable std::uint64_t _key = 0;
};
