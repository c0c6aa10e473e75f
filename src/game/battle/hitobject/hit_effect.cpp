#include "game/battle/hitobject/hit_effect.h"

#include "engine/render/effects/beam_renderer.h"
#include "engine/render/effects/bolt_renderer.h"
#include "engine/render/effects/line_renderer.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/hitobject/me_hit_object.h"

namespace {

constexpr Vec3 kBeamArch{0, 1.5f, 0};

}  // namespace

void HitEffect::ShowHitEffect(const MeHitObject& meHit, const Vec3& contactPoint, const Vec3& contactNormal, int) {
    if (!meHit.showHitEffect || !meHit.hitEffectObject) return;
    const Quat rotation = meHit.hitEffectLookAtNormal ? LookRotation(contactNormal) : kNoRotation;
    BattleInstanceManager::instance().GetCachedObject(meHit.hitEffectObject, contactPoint, rotation);
}

void HitEffect::ShowHitEffectLineRenderer(const MeHitObject& meHit, const Vec3& startPoint, const Vec3& contactPoint) {
    if (meHit.hitEffectLineRendererType == eLineRendererType::None || !meHit.hitEffectLineRendererObject) return;
    auto& battle = BattleInstanceManager::instance();
    const Ref<SceneObject>& prefab = meHit.hitEffectLineRendererObject;
    switch (meHit.hitEffectLineRendererType) {
        case eLineRendererType::LineRenderer: {
            const auto line = battle.GetCachedLineRenderer(prefab, startPoint, kNoRotation);
            if (!line) break;
            line->SetPoint(0, startPoint);
            line->SetPoint(1, contactPoint);
            break;
        }
        case eLineRendererType::RayDesigner: {
            const auto beam = battle.GetCachedRayDesigner(prefab, startPoint, kNoRotation);
            if (!beam) break;
            beam->start = startPoint;
            beam->startControl = startPoint + kBeamArch;
            beam->end = contactPoint;
            beam->endControl = contactPoint + kBeamArch;
            break;
        }
        case eLineRendererType::ProceduralLightning: {
            const auto bolt = battle.GetCachedLightningBoltPrefabScript(prefab, startPoint, kNoRotation);
            if (!bolt) break;
            bolt->manual = true;
            if (bolt->source) bolt->source->transform.SetPosition(startPoint);
            if (bolt->destination) bolt->destination->transform.SetPosition(contactPoint);
            bolt->Trigger();
            break;
        }
        case eLineRendererType::None:
            break;
    }
}
