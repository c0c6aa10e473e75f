#pragma once

class ComponentRegistry;

void AddShopComponents(ComponentRegistry& registry);
void AddBoxComponents(ComponentRegistry& registry);

/// Keeps the room in step with the account and the scene.
void HearNewsInShop();
