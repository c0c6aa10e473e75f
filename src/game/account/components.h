/*
 * Declares the registration call; the registry is only forward declared here.
 */
#pragma once

class ComponentRegistry;

void AddAccountComponents(ComponentRegistry& registry);
