/*
 * Keeps the list of renderers that are switched on and looks after the materials of each, which
 * stay shared until somebody asks for copies. Replacing materials or the block raises a version,
 * by which drawing code can tell that a look it has kept is out of date.
 */
#include "engine/render/scene/renderer.h"

#include "engine/render/shader_property.h"

namespace {
std::vector<Renderer*> s_renderers;
}

void PropertyBlock::Set(int property, const Vec4& value) {
    // A known property is overwritten in place, so each stands in the list once.
    for (auto& [id, known] : _values) {
        if (id != property) continue;
        known = value;
        return;
    }
    _values.emplace_back(property, value);
}

const Vec4* PropertyBlock::Find(int property) const {
    for (const auto& [id, value] : _values)
        if (id == property) return &value;
    // A pointer found above holds only until the next new property, which may move the values.
    return nullptr;
}

void Renderer::Describe(Fields& fields) {
    fields.Add<&Renderer::_materials, &Renderer::visible>();
}

const std::vector<Renderer*>& Renderer::All() {
    return s_renderers;
}

void Renderer::OnEnabled() {
    _place = int(s_renderers.size());
    s_renderers.push_back(this);
}

void Renderer::OnDisabled() {
    // The last one takes the free place, so removal needs no search, but the order of the list
    // changes. It also works when this is the last one itself.
    s_renderers.back()->_place = _place;
    s_renderers[std::size_t(_place)] = s_renderers.back();
    s_renderers.pop_back();
}

void Renderer::SetSharedMaterials(std::vector<MaterialRef> materials) {
    _materials = std::move(materials);
    // The new ones count as shared, so the next call of materials() copies them.
    _ownMaterials = false;
    ++_version;
}

void Renderer::FillMaterials(const MaterialRef& usual) {
    std::erase(_materials, nullptr);
    if (_materials.empty()) SetSharedMaterials({usual});
}

const std::vector<MaterialRef>& Renderer::materials() {
    if (!_ownMaterials) {
        // No entry may be null here; FillMaterials removes those that a template leaves.
        for (MaterialRef& material : _materials) material = material->Clone();
        _ownMaterials = true;
        ++_version;
    }
    return _materials;
}

void Renderer::AddMaterial(MaterialRef material) {
    if (!material) return;
    // Once the renderer has its own copies, this one is used as it is and not copied.
    _materials.push_back(std::move(material));
    ++_version;
}

void Renderer::RemoveMaterials(const std::function<bool(const Material&)>& isUnwanted) {
    std::erase_if(_materials, [&](const MaterialRef& material) { return isUnwanted(*material); });
    ++_version;
}

void Renderer::SetPropertyBlock(PropertyBlock block) {
    _block = std::move(block);
    ++_version;
}

void EffectRenderer::OnCreated() {
    static const MaterialRef s_effect = Material::Make("Effect");
    FillMaterials(s_effect);
}

Color EffectRenderer::Tinted(const Color& color) const {
    static const int s_tint = ShaderPropertyId("_TintColor");
    const Material* material = sharedMaterials().empty() ? nullptr : sharedMaterials()[0].get();
    // The block goes before the material, and only the first material is asked. Without a tint in
    // either the colour stays; otherwise they are multiplied, so 0.5 under a tint of 0.5 gives
    // 0.25.
    const Vec4* over = propertyBlock().Find(s_tint);
    if (!over && (!material || !material->HasProperty(s_tint))) return color;
    const Vec4 tint = over ? *over : material->GetVector(s_tint);
    return {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a};
}
