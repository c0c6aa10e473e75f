#pragma once

class ComponentRegistry;

void AddLobbyComponents(ComponentRegistry& registry);
void AddLobbyEventComponents(ComponentRegistry& registry);
void AddStartComponents(ComponentRegistry& registry);

/// Keeps the room in step with the account and the scene.
void HearNewsInLobby();
void HearWhatHasOpened();
