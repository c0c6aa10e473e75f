/*
 * Copies the model behind a hero's portrait and covers its meshes with one tinted material.
 */
#include "game/battle/hitobject/figure_of_light.h"

#include "engine/content/load.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/shader_property.h"
#include "engine/ui/draw/sprite.h"
#include "game/basics/table_data_manager.h"

Ref<SceneObject> MakeFigureOfLight(const std::string& actorId, const Color& color, SceneObject* parent) {
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    const Asset<Sprite> portrait = row ? LoadNow<Sprite>(row->portraitAddress) : nullptr;
    // A missing table row, portrait or model all end here, so callers must expect null.
    if (!portrait || !portrait->model) return nullptr;
    const Ref<SceneObject> figure = Instantiate(portrait->model, parent);
    const MaterialRef light = Material::Make("Shield");
    light->SetColor(ShaderPropertyId("_TintColor"), color);
    light->SetFloat(ShaderPropertyId("_Cover"), 0.9f);
    std::vector<Renderer*> renderers;
    figure->GetAllInChildren(renderers);
    for (Renderer* renderer : renderers) {
        auto* mesh = dynamic_cast<MeshRenderer*>(renderer);
        // Renderers that are not meshes are hidden, as they would keep their own look.
        renderer->visible = mesh != nullptr;
        if (!mesh) continue;
        mesh->outline = mesh->castShadow = false;
        // One material is shared by all meshes and replaces whatever list each of them had.
        mesh->SetSharedMaterials({light});
    }
    return figure;
}
