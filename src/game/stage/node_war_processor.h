#pragma once

class PlayerActor;

/// The Far Flats: waves without end on an open plain.
class NodeWarProcessor final {
public:
    /// How far from the player monsters appear.
    static constexpr float SpawnDistance = 16;

    /// What every character has there.
    static void ApplyNodeWarLevelPack(PlayerActor& playerActor);
};
