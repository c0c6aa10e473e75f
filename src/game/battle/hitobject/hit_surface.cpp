/*
 * Sorts a collider by asking the battle what it belongs to; the first match wins, so the order of
 * the tests decides for a collider that fits more than one.
 */
#include "game/battle/hitobject/hit_surface.h"

#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/physics/layers.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/ground.h"

eHitSurface HitSurfaceOf(const Collider& collider) {
    auto& battle = BattleInstanceManager::instance();
    if (collider.isTrigger() || battle.GetHitObjectFromCollider(&collider)) return eHitSurface::None;
    if (battle.GetAffectorProcessorFromCollider(&collider)) return eHitSurface::Actor;
    if (battle.planeCollider == &collider) return eHitSurface::Plane;
    if (std::find(battle.planePieces.begin(), battle.planePieces.end(), &collider) != battle.planePieces.end())
        return eHitSurface::Plane;
    if (battle.currentGround && battle.currentGround->CheckQuadCollider(&collider)) return eHitSurface::GroundQuad;
    // A number of 0 counts as no such layer, so that colliders on layer 0 stay walls.
    const int barrierLayer = Layers::Number("Team0Barrier");
    return barrierLayer && collider.object().layer == barrierLayer ? eHitSurface::Barrier : eHitSurface::Wall;
}
