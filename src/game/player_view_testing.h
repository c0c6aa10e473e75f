#pragma once
#include <string>
#include <vector>

#include "engine/core/math.h"

class Canvas;
class PlayerActor;
class SceneObject;
class Text;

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
/// Too long for its place, even a little smaller.
bool IsCut(Text& text);
/// Where each text stands that does not fit into its place, and what it says.
std::vector<std::string> CutTexts();
/// Words of one screen that are written over each other.
std::vector<std::string> CoveredTexts();
/// What is seen of the interface in a place: pictures and words that lie on nothing else.
struct Plate {
    std::string name;
    const Canvas* canvas;
    Vec2 min{1e9f}, max{-1e9f};  // pixels
};
std::vector<Plate> FindPlates();
/// All of this, for reading.
std::string WhatIsThere();
