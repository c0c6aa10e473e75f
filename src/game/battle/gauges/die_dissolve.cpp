#include "game/battle/gauges/die_dissolve.h"

#include "engine/core/game_time.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/shader_property.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/felled_row.h"
#include "game/battle/team.h"
#include "game/looks/animation_curve_asset.h"
#include "game/looks/ash_particle.h"
#include "game/looks/material_copies.h"

namespace {

const int s_edgeCutoff = ShaderPropertyId("_EdgeCutoff");
/// Figures are made of many parts; ash from the largest ones looks as if it came from all.
constexpr std::size_t kMostAshParticles = 3;

const Curve& DissolveCurve(bool bossMonster) {
    const BattleManager& battle = BattleManager::instance();
    return (bossMonster ? battle.bossMonsterDieDissolveCurve : battle.monsterDieDissolveCurve)->curve;
}

float SizeOf(const MeshRenderer& renderer) {
    float size = 0;
    if (renderer.mesh())
        for (const Mesh::Part& part : renderer.mesh()->parts()) size = std::max(size, part.radius);
    return size * renderer.transform().scale().x;
}

}  // namespace

void DieDissolve::ShowDieDissolve(SceneObject& root, bool bossMonster) {
    DieDissolve& self = *root.GetOrAdd<DieDissolve>();
    if (!std::exchange(self._caching, true))
        self._listCachedMaterial = OwnMaterialsWith(root, ShaderPropertyId("_UseDissolve"));
    for (const MaterialRef& material : self._listCachedMaterial) material->EnableKeyword("_DISSOLVE");
    self._bossMonster = bossMonster;
    self._dissolveStartTime = Time::now();
    self.SetEnabled(true);
}

// Also without anything to dissolve: the object has to go back to its pool.
void DieDissolve::OnUpdate() {
    const Curve& curve = DissolveCurve(_bossMonster);
    const auto elapsed = float(Time::now() - _dissolveStartTime);
    if (elapsed > curve.duration()) return object().SetActive(false);
    for (const MaterialRef& material : _listCachedMaterial) material->SetFloat(s_edgeCutoff, curve.Evaluate(elapsed));
}

/// Also when it is cut short: whoever lives next in this object is whole.
void DieDissolve::OnDisabled() {
    for (const MaterialRef& material : _listCachedMaterial) {
        material->DisableKeyword("_DISSOLVE");
        material->SetFloat(s_edgeCutoff, 0);
    }
    SetEnabled(false);
}

// It stays in the air when the object is gone, and goes back to its pool by itself.
void DieAshParticle::Emit(const Ref<SceneObject>& prefab, SceneObject& root, float duration, float multiplier) {
    std::vector<MeshRenderer*> renderers;
    root.GetAllInChildren(renderers);
    const std::size_t count = std::min(renderers.size(), kMostAshParticles);
    std::partial_sort(renderers.begin(), renderers.begin() + std::ptrdiff_t(count), renderers.end(),
                      [](const MeshRenderer* a, const MeshRenderer* b) { return SizeOf(*a) > SizeOf(*b); });
    for (std::size_t i = 0; i < count; ++i) {
        const Ref<SceneObject> ash = BattleInstanceManager::instance().GetCachedObject(prefab, nullptr);
        Team::SetOwner(*ash, Team::DefaultAlly);  // who felled it
        AshParticle& particle = *ash->Get<AshParticle>();
        particle.SetParticleInfo(*renderers[i], multiplier / float(count), duration);
        particle.Play();
    }
}

void DieAshParticle::ShowParticle(SceneObject& root, bool bossMonster, float flakeMultiplier) {
    Emit(BattleManager::instance().monsterDieAshParticlePrefab, root, DissolveCurve(bossMonster).duration(),
         flakeMultiplier);
}

void DieAshParticle::ShowPieces(SceneObject& root, const Ref<SceneObject>& pieces) {
    constexpr float kBurst = 0.07f;
    Emit(pieces, root, kBurst, FelledRow::instance().shareOfEach());
}
