/*
 * Registers the equipment components and their handler for account news.
 */
#pragma once

class ComponentRegistry;

void AddEquipComponents(ComponentRegistry& registry);
