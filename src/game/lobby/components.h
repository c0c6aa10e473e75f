#pragma once

class ComponentRegistry;

/// The lobby: what lies over it, what stands in it, and its screens.
void AddLobbyComponents(ComponentRegistry& registry);
/// Keeps what stands in the lobby in step with the account.
void ListenToAccount();
