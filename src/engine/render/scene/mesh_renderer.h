#pragma once
#include <tuple>

#include "engine/render/mesh/mesh.h"
#include "engine/render/scene/renderer.h"
#include "engine/render/scene/surface_look.h"

/// Draws a mesh at its object's place. Without materials it has the shader "Surface".
class MeshRenderer final : public Renderer {
public:
    static void Describe(Fields& fields);

    /// Characters have one, scenery never does.
    bool outline = false;
    bool castShadow = true;
    /// Seen as a plain shape where something else stands before it.
    bool showsThrough = false;
    /// Seen through scenery, though through nobody else.
    bool overScenery = false;
    /// No glow, spark, smoke or fog covers it.
    bool overEffects = false;
    /// One sees through it who stands behind: Environment::openingPlace.
    bool opens = false;
    /// How far all of it is seen through, so that nobody is hidden behind it: 1 is gone.
    float faint = 0;
    /// How far it steps back together with the scenery: Environment::quiet.
    float yields = 0;

    const MeshRef& mesh() const { return _mesh; }
    void SetMesh(MeshRef mesh) { _mesh = std::move(mesh); }

    void OnCreated() override;
    void Draw(DrawList& list, const CameraView& view) override;

private:
    MeshRef _mesh;
    SurfaceInstance _instance;
    eSurfacePass _pass = eSurfacePass::Plain;
    /// Of what `_instance.look` was made: the material, its version, and that of the list.
    std::tuple<const Material*, unsigned, unsigned> _lookSource{};
    unsigned _placeVersion = ~0u;
    float _size = 1;
};
