#pragma once

// What the Landing says at once: one golden thing that leads on, beside what he walks up to, and two quiet ones at
// most. What stands beside the menu is one of them; the other is whatever the hero stands at, else a hero who could
// walk.

/// What it calls for beside the road: one thing at a time. While something new is shown, nothing calls. Then comes a full
/// chest: with its gold one touch buys more. Then the level that the road asks for, then what else makes a hero
/// stronger, then what only has to be taken. Everything else stays in its place, quietly. What he has never used waits
/// for its turn (`Introductions`). The way on is golden, unless something else is.
enum class eLandingCall { News, Chest, Growth, Gift, Errand, Menu, Loft, None };

/// Outside of the Landing there is none.
eLandingCall FindLandingCall();
/// Tells all signs and marks whose turn it is.
void ShowLandingCall(eLandingCall call);
/// Some place there has words or a quiet button for whoever stands at it.
bool DoesPlaceSpeak();
