#pragma once
#include "engine/core/math.h"
#include "game/basics/addressable_asset_load_manager.h"

/// The traps that appear now and then while a boss lives.
class ChapterTraps {
public:
    /// By the row of the stage that is played; none, no traps.
    void InitializeTrap();
    void UpdateTrap();
    /// Those that are there go too: with the boss all danger is over.
    void Stop();

private:
    /// Where no other trap is near. False when no such place was found.
    bool GetTrapSpawnPosition(Vec3& position);

    bool _enableTrap = false;
    AsyncOperationGameObjectResult _trapPrefab;
    float _trapFirstWaitingRemainTime = 0;
    float _trapSpawnRemainTime = 0;
    float _trapSpawnDelayMin = 3;
    float _trapSpawnDelayMax = 7;
    float _trapNoSpawnRange = 12;
};
