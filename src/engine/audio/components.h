#pragma once

class ComponentRegistry;

/// Makes the components of this folder known to templates.
void AddAudioComponents(ComponentRegistry& registry);
