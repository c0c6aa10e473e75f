#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

struct EquipTableData;

/// What a run has brought, as it lies around the hero on the ResultStage. It falls there in real time.
class Harvest final : public SceneInstance<Harvest> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> coinPrefab;
    Ref<SceneObject> toolPrefab;  // what a tool turns on, with a glow that takes the colour of its grade

    /// Two heaps that grow with the amount, each coin worth more than the one before.
    void DropGold(int gold);
    /// Beside the hero, as long as there is room.
    void DropTool(const EquipTableData& row);

private:
    void DropCoin(int index, int count);

    int _tools = 0;
};
