#include "game/battle/danger_forms_testing.h"

#include <cmath>
#include <vector>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/effects/line_renderer.h"
#include "engine/render/effects/soft_shape.h"
#include "engine/render/mesh/mesh.h"
#include "engine/render/scene/mesh_renderer.h"
#include "game/battle/hitobject/attack_indicator.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hurting_ground.h"
#include "game/battle/team.h"

namespace {

const SceneObject* DangerOf(const Renderer& renderer) {
    if (const auto* warning = renderer.object().GetInParents<AttackIndicator>()) return &warning->object();
    const auto* hit = renderer.object().GetInParents<HitObject>();
    const bool isOfFoe = hit && hit->statusStructForHitObject().teamId == Team::DefaultMonster;
    return isOfFoe && (hit->hitObjectMovement() || hit->object().GetInChildren<HurtingGround>()) ? &hit->object()
                                                                                                 : nullptr;
}

/// Neither size nor colour, but how much of a circle there is.
std::string ShapesOf(const SceneObject& danger) {
    constexpr float kParts = 12;
    std::vector<Renderer*> renderers;
    danger.GetAllInChildren(renderers);
    std::string all;
    for (const Renderer* renderer : renderers) {
        if (const auto* solid = dynamic_cast<const MeshRenderer*>(renderer); solid && solid->mesh())
            all += std::to_string(solid->mesh()->data().vertices.size()) + "v ";
        else if (dynamic_cast<const LineRenderer*>(renderer))
            all += "beam ";
        const auto* shape = dynamic_cast<const SoftShape*>(renderer);
        if (!shape) continue;
        const float angle = shape->shape == eEffectShape::Cone ? shape->progress : 0;
        all += std::to_string(int(shape->shape)) + "/" + std::to_string(std::lround(angle * kParts)) +
               (shape->inner > 0 ? "ring " : " ");
    }
    return all;
}

}  // namespace

void DangerForms::Look() {
    constexpr double kAgain = 3.5;  // seconds
    std::set<const SceneObject*> there;
    for (const Renderer* renderer : Renderer::All())
        if (const SceneObject* danger = DangerOf(*renderer)) there.insert(danger);
    for (const SceneObject* danger : there) {
        if (_there.contains(danger)) continue;
        const auto [form, isNew] = _forms.try_emplace(ShapesOf(*danger), Form{danger->name});
        if (isNew || Time::now() > form->second.cameAt + kAgain) ++form->second.times;
        form->second.cameAt = Time::now();
    }
    _there = std::move(there);
}

int DangerForms::CountAll() const {
    int all = 0;
    for (const auto& [shapes, form] : _forms) all += form.times;
    return all;
}
