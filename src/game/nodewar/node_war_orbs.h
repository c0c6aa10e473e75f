#pragma once
#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "game/nodewar/node_war_phase.h"

class SceneObject;

/// Lays orbs in the way of a player who walks, and gives what is in those that he takes.
class NodeWarOrbs {
public:
    void Start();
    void UpdateSpawnHealOrb(eNodeWarPhase phase);
    void UpdateSpawnSpHealOrb(eNodeWarPhase phase);
    void UpdateSpawnBoostOrb(eNodeWarPhase phase);
    void UpdateSpawnInvincibleOrb(eNodeWarPhase phase);

    void OnGetHealOrb(const Vec3& getPosition) const;
    void OnGetSpHealOrb(const Vec3& getPosition) const;
    void OnGetBoostOrb(const Vec3& getPosition) const;
    void OnGetInvincibleOrb(const Vec3& getPosition);

private:
    static float DrawInvincibleOrbDelay();

    float _healOrbSpawnRemainTime = 0;
    float _spHealOrbSpawnRemainTime = 0;
    float _boostOrbSpawnRemainTime = 0;
    float _invincibleOrbSpawnRemainTime = 0;
    Ref<SceneObject> _cachedNodeWarInvincibleOrb;  // the last one, as long as it lies there
    int _invincibleOrbGetCount = 0;
};
