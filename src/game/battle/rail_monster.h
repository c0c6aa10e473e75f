#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

class MonsterActor;

/// Slides the monster below it along a closed way, ever more slowly as it tires.
class RailMonster final : public Component {
public:
    static void Describe(Fields& fields);

    std::vector<Vec3> railNodePositionList;  // from the place of the rail
    float speed = 0;

    void InitializeRail();
    void ReinitializeRail();
    /// Before a new map: all rails go.
    static void OnPreInstantiateMap();

    void OnCreated() override;
    void OnEnabled() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroyed() override;

private:
    /// In the world.
    Vec3 NodePosition(int index) const;

    Ref<MonsterActor> _monsterActor;
    bool _started = false;
    Quat _startRotation = kNoRotation;
    int _currentNodeIndex = 0;
    static std::vector<Ref<RailMonster>> s_listInitializedRail;
};
