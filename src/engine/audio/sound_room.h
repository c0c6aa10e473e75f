#pragma once
#include "engine/audio/sound_buffer.h"

/// Adds repeats: `echo` is seconds, share that comes back, gain. With `loop` the end is heard at the beginning.
void AddEcho(SoundBuffer& sound, float seconds, float feedback, float gain, bool loop);

/// Adds the walls of a room that rings for some seconds.
void AddRoom(SoundBuffer& sound, float seconds, float gain, bool loop);
