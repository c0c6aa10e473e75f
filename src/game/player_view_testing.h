#pragma once
#include <string>
#include <vector>

class PlayerActor;
class SceneObject;

// What somebody has before him, wherever he is in the game.

/// Those that a finger can reach.
std::vector<SceneObject*> AllButtons();
/// Null while there is none.
PlayerActor* Hero();
/// A finger on the screen leads him, and nothing holds him.
bool IsFree();
/// In a run through a chapter.
bool IsOnRoad();
std::string PathOf(const SceneObject* object);
/// All of this, for reading.
std::string WhatIsThere();
