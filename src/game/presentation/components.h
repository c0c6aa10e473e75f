/*
 * Declares the single entry point that registers the presentation components.
 */
#pragma once

class ComponentRegistry;

void AddPresentationComponents(ComponentRegistry& registry);
