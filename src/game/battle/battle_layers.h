#pragma once

/// Names the physics layers of the game and says which of them touch. Once, before content is loaded.
void DefineBattleLayers();
