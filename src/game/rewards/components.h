/*
 * Declares the entry point that registers the rewards' component types.
 */
#pragma once

class ComponentRegistry;

void AddRewardsComponents(ComponentRegistry& registry);
