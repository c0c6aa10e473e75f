#pragma once

/// What the Landing calls for beside the road: one thing at a time. First what only has to be taken, then what makes a
/// hero stronger. Everything else stays in its place, quietly. The way on is golden all the time.
enum class eLandingCall { Chest, Gift, Errand, Menu, Growth, Loft, None };

/// Outside of the Landing there is none.
eLandingCall FindLandingCall();
/// Tells all signs and marks whose turn it is.
void ShowLandingCall(eLandingCall call);
