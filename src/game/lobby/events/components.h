#pragma once

class ComponentRegistry;

/// Gifts, the Almanac, the Scales and letters to those who run the game.
void AddLobbyEventComponents(ComponentRegistry& registry);
