#pragma once

/// Names the components of this folder for templates.
void RegisterAudioComponents();
