#pragma once
#include "engine/core/component.h"

class Collider;
class SceneObject;

/// On which side an actor or a trap stands: 0 the player's, 1 the monsters'.
class Team final : public Component {
public:
    enum eTeamID { DefaultAlly = 0, DefaultMonster = 1 };
    enum class eTeamCheckFilter { Enemy, Ally, Any };
    enum eTeamLayer {
        TEAM0_HITOBJECT_LAYER,
        TEAM1_HITOBJECT_LAYER,
        TEAM0_ACTOR_LAYER,
        TEAM1_ACTOR_LAYER,
        TeamLayer_Amount
    };

    int teamId() const { return _teamId; }
    void SetTeamId(int teamId, bool applyChangeLayer, SceneObject& targetObject, eTeamLayer teamLayerType,
                   bool recursive);

    /// Puts an object on the physics layer of its side. One that has left the default layer stays where it is unless
    /// `overrideLayer`.
    static void SetTeamLayer(SceneObject& targetObject, eTeamLayer teamLayerType, bool recursive, bool overrideLayer);
    static int LayerNumber(eTeamLayer teamLayerType);
    /// Whose strike an effect shows: lights of the player's side step back where they are many.
    static void SetOwner(SceneObject& effect, int teamId);

    static bool CheckTeamFilter(int teamId, Collider& targetCollider, eTeamCheckFilter filter, bool nullIsEnemy = true);
    static bool CheckTeamFilter(int teamId, int targetTeamId, eTeamCheckFilter filter);

private:
    int _teamId = 0;
};
