#pragma once

/// What the Landing calls for beside the road: one thing at a time. While something new is shown, nothing calls.
/// Then comes the chest, then what makes a hero stronger, then what only has to be taken. Everything else stays in its
/// place, quietly. The way on is golden all the time.
enum class eLandingCall { News, Chest, Growth, Gift, Errand, Menu, Loft, None };

/// Outside of the Landing there is none.
eLandingCall FindLandingCall();
/// Tells all signs and marks whose turn it is.
void ShowLandingCall(eLandingCall call);
