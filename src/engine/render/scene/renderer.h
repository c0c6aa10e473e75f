#pragma once
#include "engine/core/component.h"
#include "engine/render/material/material.h"

class DrawList;
struct CameraView;
class Fields;

/// Values for one renderer over those of its materials, which stay shared.
class PropertyBlock {
public:
    void Set(int property, const Vec4& value);
    void Set(int property, float value) { Set(property, Vec4(value, 0, 0, 0)); }
    const Vec4* Find(int property) const;

private:
    std::vector<std::pair<int, Vec4>> _values;
};

/// What everything that can be seen has in common: its materials.
class Renderer : public Component {
public:
    static void Describe(Fields& fields);

    /// Off: it goes on (particles fly, trails follow) but is not drawn.
    bool visible = true;

    /// Shared with all that were made from the same template.
    const std::vector<MaterialRef>& sharedMaterials() const { return _materials; }
    void SetSharedMaterials(std::vector<MaterialRef> materials);
    /// Copies for this renderer alone: made at the first call, the same ones from then on.
    const std::vector<MaterialRef>& materials();
    /// An additional material draws the whole thing once more.
    void AddMaterial(MaterialRef material);
    void RemoveMaterials(const std::function<bool(const Material&)>& isUnwanted);
    void SetPropertyBlock(PropertyBlock block);

    /// Adds what is to be drawn in this frame.
    virtual void Draw(DrawList& list, const CameraView& view) = 0;

    static const std::vector<Renderer*>& All();

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    /// Without what a template has named wrongly. Where nothing is left, the usual one.
    void FillMaterials(const MaterialRef& usual);
    const PropertyBlock& propertyBlock() const { return _block; }
    /// Grows when materials or the block were replaced.
    unsigned materialsVersion() const { return _version; }

private:
    std::vector<MaterialRef> _materials;
    bool _ownMaterials = false;
    PropertyBlock _block;
    unsigned _version = 0;
    int _place = -1;  // among all that are switched on
};

/// Lines, particles and soft shapes: what is drawn with the shader "Effect", unless the template chose another
/// material.
class EffectRenderer : public Renderer {
public:
    void OnCreated() override;

protected:
    /// A colour under the "_TintColor" of the material or of the block.
    Color Tinted(const Color& color) const;
};
