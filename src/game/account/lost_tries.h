#pragma once

/// How often the newest road has been tried in vain. This device keeps count.
namespace LostTries {

/// `attack` is that of whoever led.
void Add(float attack = 0);
void Forget();
/// Since the newest road was opened.
int Count();
/// Of whoever led then. 0: there was none.
int LevelOfLast();
/// How hard whoever led on the first of them struck. 0: there was none.
float AttackOfFirst();
/// How many tries in a row were lost at that level.
int CountAtLevel();
/// Counted from the last of them on.
void AddWalkThroughFog(bool won);
int WalksThroughFog();
/// Falls on the newest road and in its fog since the last victory there.
int InARow();
/// How much stronger a walk begins for him now, 0.15 for 15 %.
float Help();
/// And if it led into the fog, or not.
float HelpOn(bool isFog);

}  // namespace LostTries
