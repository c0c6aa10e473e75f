#pragma once
#include "engine/core/component_type.h"

// Who comes when within a frame. Classes that need no place of their own have 0.

// Late updates. What stays with somebody who walks comes at the engine's `kPictureOrder`, as the camera does.
constexpr int kAnimationStates = 10;  ///< what an actor is doing, as its animation declares it
constexpr int kBrains = 20;           ///< ask for those states
constexpr int kAfterCamera = 40;      ///< gauges, words and callouts, which hang on the camera's picture
constexpr int kGestures = 900;        ///< ends the joystick's gestures, which everybody before may still see

// Physics steps. What moves an actor against its will writes the body's speed after the actor's own controller.
constexpr int kAffectors = 10;
constexpr int kShots = 20;

static_assert(kBrains < kPictureOrder && kPictureOrder < kAfterCamera);
