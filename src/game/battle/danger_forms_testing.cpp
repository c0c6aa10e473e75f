#include "game/battle/danger_forms_testing.h"

#include <algorithm>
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

/// The outline of red ground: neither its colour nor how large it is, but how much of a circle. A lane shows what comes
/// along it; where something falls, it is a box as long as two steps lead out of each side.
std::string OutlineOf(const SoftShape& ground) {
    constexpr float kParts = 6, kLong = 2.5f;
    if (ground.shape == eEffectShape::Cone) return "cone " + std::to_string(std::lround(ground.progress * kParts));
    if (!IsLane(ground.shape)) return ground.inner > 0 ? "ring" : "circle";
    const std::string comes = std::to_string(int(ground.shape));
    if (ground.object().GetInParents<AttackIndicator>()) return "way " + comes;
    const auto [narrow, wide] = std::minmax(ground.size.x, ground.size.y);
    return wide > narrow * kLong ? "lane " + comes : "box";
}

/// What somebody has to get out of. Which toy falls into a red box makes no other one of it.
std::string ShapesOf(const SceneObject& danger) {
    std::vector<Renderer*> renderers;
    danger.GetAllInChildren(renderers);
    std::map<std::string, int> grounds;
    std::string shot;
    for (const Renderer* renderer : renderers) {
        if (const auto* solid = dynamic_cast<const MeshRenderer*>(renderer); solid && solid->mesh())
            shot += std::to_string(solid->mesh()->data().vertices.size()) + "v ";
        else if (dynamic_cast<const LineRenderer*>(renderer))
            shot += "beam ";
        else if (const auto* soft = dynamic_cast<const SoftShape*>(renderer); soft && FillsUp(soft->shape))
            ++grounds[OutlineOf(*soft)];
        else if (soft)
            shot += std::to_string(int(soft->shape)) + " ";
    }
    std::string all;
    for (const auto& [outline, times] : grounds) all += std::to_string(times) + " " + outline + " ";
    return all.empty() ? shot : all;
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
