/*
 * Keeps the side an object fights for as a number and puts objects on the physics layer of their
 * side. SetTeamId stores the number and may go on to SetTeamLayer, which gets the layer's index
 * from LayerNumber; SetOwner takes the same way for effects without a collider. CheckTeamFilter
 * needs only the two numbers, and finds that of a collider through BattleInstanceManager.
 */
#include "game/battle/team.h"

#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/physics/layers.h"
#include "game/battle/battle_instance_manager.h"

void Team::SetTeamId(int teamId, bool applyChangeLayer, SceneObject& targetObject, eTeamLayer teamLayerType,
                     bool recursive) {
    _teamId = teamId;
    if (applyChangeLayer) SetTeamLayer(targetObject, teamLayerType, recursive, false);
}

int Team::LayerNumber(eTeamLayer teamLayerType) {
    // Looked up at the first call and kept, so the layers have to be defined before it. The order
    // must match eTeamLayer, whose value is the index.
    static const int s_numbers[] = {Layers::Number("Team0HitObject"), Layers::Number("Team1HitObject"),
                                    Layers::Number("Team0Actor"), Layers::Number("Team1Actor")};
    return teamLayerType >= 0 && teamLayerType < TeamLayer_Amount ? s_numbers[teamLayerType] : 0;
}

void Team::SetTeamLayer(SceneObject& targetObject, eTeamLayer teamLayerType, bool recursive, bool overrideLayer) {
    // Only the object's own layer is tested, even when its whole tree is to be moved.
    if (!overrideLayer && targetObject.layer != 0) return;
    const int layer = LayerNumber(teamLayerType);
    if (recursive)
        targetObject.SetLayerOfTree(layer);
    else
        targetObject.layer = layer;
}

void Team::SetOwner(SceneObject& effect, int teamId) {
    if (effect.GetInChildren<Collider>()) return;  // its layer says in whose way it stands
    SetTeamLayer(effect, teamId == DefaultAlly ? TEAM0_HITOBJECT_LAYER : TEAM1_HITOBJECT_LAYER, true, true);
}

bool Team::CheckTeamFilter(int teamId, Collider& targetCollider, eTeamCheckFilter filter, bool nullIsEnemy) {
    if (filter == eTeamCheckFilter::Any) return true;
    const Team* team = BattleInstanceManager::instance().GetTeamFromCollider(&targetCollider);
    // Without a team a collider passes as a foe if the caller allows it, and never as an ally.
    if (!team) return nullIsEnemy && filter == eTeamCheckFilter::Enemy;
    return CheckTeamFilter(teamId, team->teamId(), filter);
}

bool Team::CheckTeamFilter(int teamId, int targetTeamId, eTeamCheckFilter filter) {
    // For sides 0 and 1, Enemy compares true with true and passes, Ally compares true with false
    // and fails.
    return filter == eTeamCheckFilter::Any || (teamId != targetTeamId) == (filter == eTeamCheckFilter::Enemy);
}
