#pragma once

class ComponentRegistry;

void AddHeroComponents(ComponentRegistry& registry);

/// Keeps the room in step with the account and the scene.
void HearNewsInHero();
