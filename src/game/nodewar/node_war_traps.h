#pragma once
#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "game/nodewar/node_war_phase.h"

class SceneObject;
struct NodeWarTrapTableData;

/// Lets traps appear near the player, as the row of the level says.
class NodeWarTraps {
public:
    void SelectLevel(int level);
    /// Until the next trap it is as long again as the phase wants.
    void RestartTimer(eNodeWarPhase phase);
    void UpdateTrap(eNodeWarPhase phase);

private:
    struct Delay {
        float min, max;
    };
    const Delay& DelayOf(eNodeWarPhase phase) const;
    bool Take(const NodeWarTrapTableData& row);
    bool GetTrapSpawnPosition(eNodeWarPhase phase, Vec3& position) const;
    bool IsFree(eNodeWarPhase phase, const Vec3& position) const;

    Ref<SceneObject> _trapPrefab;  // none: a level without traps
    float _trapFirstWaitingRemainTime = 0;
    float _trapSpawnRemainTime = 0;
    Delay _trapSpawnDelay{3, 7};
    Delay _trapSpawnDelayStep2{3, 7};  // once the way to the exit is open
    float _trapNoSpawnRange = 12;
};
