#pragma once

/// How often the newest road has been tried in vain. This device keeps count.
namespace LostTries {

void Add();
void Forget();
/// Since the newest road was opened.
int Count();
/// Of whoever led then. 0: there was none.
int LevelOfLast();
/// How much stronger the next try makes him, 0.15 for 15 %.
float Help();
/// How many of them in a row were as strong as the last.
int CountAtLevel();

}  // namespace LostTries
