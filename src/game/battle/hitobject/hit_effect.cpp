/*
 * Shows a hit in two independent ways: an effect at the contact point, and a line, beam or bolt
 * from the start point to it. Both take their objects from the battle's cache and give them to the
 * striking team. Only the contact effect is thinned out, through a short memory of recent places
 * that all callers share.
 */
#include "game/battle/hitobject/hit_effect.h"

#include <algorithm>
#include <array>

#include "engine/core/game_time.h"
#include "engine/render/effects/beam_renderer.h"
#include "engine/render/effects/bolt_renderer.h"
#include "engine/render/effects/line_renderer.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/hitobject/me_hit_object.h"

namespace {

constexpr Vec3 kBeamArch{0, 1.5f, 0};

/// Whether that side has just struck there: whatever strikes together shares one effect, or nobody would see whom.
bool IsShared(int teamId, const Vec3& place) {
    constexpr double kTogether = 0.1;
    constexpr float kNear = 0.8f;
    struct Shown {
        int teamId = 0;
        Vec3 place{0};
        double time = 0;
    };
    // A ring of eight: the ninth entry overwrites the oldest.
    static std::array<Shown, 8> s_last;
    static std::size_t s_next = 0;
    const auto isSame = [&](const Shown& shown) {
        // A negative age means the clock has gone back since, and such an entry must not match.
        const double since = Time::now() - shown.time;
        return shown.teamId == teamId && since >= 0 && since < kTogether && Length(shown.place - place) < kNear;
    };
    if (std::ranges::any_of(s_last, isSame)) return true;
    // Only what is shown is noted, so shared strikes do not prolong the wait. Of strikes at 0,
    // 0.06 and 0.12 seconds in one place, the first and the third are shown.
    s_last[s_next++ % s_last.size()] = {teamId, place, Time::now()};
    return false;
}

}  // namespace

void HitEffect::ShowHitEffect(const MeHitObject& meHit, int teamId, const Vec3& contactPoint,
                              const Vec3& contactNormal) {
    // IsShared must be asked last, because it notes the place. Asked earlier, a hit without an
    // effect would silence a neighbour that has one.
    if (!meHit.showHitEffect || !meHit.hitEffectObject || IsShared(teamId, contactPoint)) return;
    const Quat rotation = meHit.hitEffectLookAtNormal ? LookRotation(contactNormal) : kNoRotation;
    Team::SetOwner(*BattleInstanceManager::instance().GetCachedObject(meHit.hitEffectObject, contactPoint, rotation),
                   teamId);
}

void HitEffect::ShowHitEffectLineRenderer(const MeHitObject& meHit, int teamId, const Vec3& startPoint,
                                          const Vec3& contactPoint) {
    if (meHit.hitEffectLineRendererType == eLineRendererType::None || !meHit.hitEffectLineRendererObject) return;
    auto& battle = BattleInstanceManager::instance();
    const Ref<SceneObject>& prefab = meHit.hitEffectLineRendererObject;
    switch (meHit.hitEffectLineRendererType) {
        case eLineRendererType::LineRenderer: {
            const auto line = battle.GetCachedLineRenderer(prefab, startPoint, kNoRotation);
            if (!line) break;
            Team::SetOwner(line->object(), teamId);
            line->SetPoint(0, startPoint);
            line->SetPoint(1, contactPoint);
            break;
        }
        case eLineRendererType::RayDesigner: {
            const auto beam = battle.GetCachedRayDesigner(prefab, startPoint, kNoRotation);
            if (!beam) break;
            Team::SetOwner(beam->object(), teamId);
            beam->start = startPoint;
            // Both control points lie 1.5 above their ends, which bends the beam into an arch.
            beam->startControl = startPoint + kBeamArch;
            beam->end = contactPoint;
            beam->endControl = contactPoint + kBeamArch;
            break;
        }
        case eLineRendererType::ProceduralLightning: {
            const auto bolt = battle.GetCachedLightningBoltPrefabScript(prefab, startPoint, kNoRotation);
            if (!bolt) break;
            Team::SetOwner(bolt->object(), teamId);
            bolt->manual = true;
            if (bolt->source) bolt->source->transform.SetPosition(startPoint);
            if (bolt->destination) bolt->destination->transform.SetPosition(contactPoint);
            // Triggered last, when both ends are in place; a bolt from the cache may still have
            // them where it was used before.
            bolt->Trigger();
            break;
        }
        case eLineRendererType::None:
            break;
    }
}
