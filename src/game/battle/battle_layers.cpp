#include "game/battle/battle_layers.h"

#include "engine/physics/layers.h"

void DefineBattleLayers() {
    // Sides: 0 the player's, 1 the monsters'. Monsters push each other; the player's side walks through its own.
    Layers::Define({
        {"Team0Actor", {"Team1Actor", "Team1HitObject"}},
        {"Team1Actor", {"Team0Actor", "Team1Actor", "Team0HitObject"}},
        {"Team0HitObject", {"Team1Actor", "Team0Barrier"}},
        {"Team1HitObject", {"Team0Actor", "Team0Barrier", "Team0WallCollider"}},
        {"Team0Barrier", {"Team0HitObject", "Team1HitObject"}},
        {"Team0WallCollider", {"Team1HitObject"}},
        {"OnlyDefault", {}},
        {"Brink", {"Team0Actor", "Team1Actor"}},  // of water: shots fly over it
        {"OnlyWalls", {"Brink"}},                 // rolls or walks where one can walk, and nobody touches it
    });
}
