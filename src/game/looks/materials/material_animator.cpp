/*
 * Lists the materials once, at the start, each with the value it had, and then writes one common
 * value to all of them every frame. Subclasses say which property it is, how it runs over time and
 * how it is read and written.
 */
#include "game/looks/materials/material_animator.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/renderer.h"

void MaterialAnimator::Describe(Fields& fields) {
    fields.Add<&MaterialAnimator::useSharedMaterials>();
}

void MaterialAnimator::OnStart() {
    std::vector<Renderer*> renderers;
    object().GetAllInChildren(renderers);
    for (Renderer* renderer : renderers) {
        if (!Drives(*renderer)) continue;
        // A shared material may be listed several times; every entry is read before the first
        // write, so all of them hold the original value.
        for (const MaterialRef& material : useSharedMaterials ? renderer->sharedMaterials() : renderer->materials())
            if (material->HasProperty(property())) _cachedMaterials.push_back({material, Read(*material)});
    }
    _startTime = Time::now();
}

void MaterialAnimator::OnUpdate() {
    const Vec4 value = ValueAt(float(Time::now() - _startTime));
    for (const Driven& driven : _cachedMaterials) Write(*driven.material, value);
}

void MaterialAnimator::OnDestroyed() {
    if (!useSharedMaterials) return;
    for (const Driven& driven : _cachedMaterials) Write(*driven.material, driven.before);
}
