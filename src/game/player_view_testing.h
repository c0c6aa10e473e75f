#pragma once
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "engine/ui/layout/area.h"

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
/// Where its letters stand, without the air around them, counted from its transform.
Area LettersIn(Text& text);
/// Too long for its place, even a little smaller.
bool IsCut(Text& text);
/// Where each text stands that does not fit into its place, and what it says.
std::vector<std::string> CutTexts();
/// Words of one screen that are written over each other.
std::vector<std::string> CoveredTexts();
/// Words of any two screens, in the scene or over it, that are written over each other with no plate between them.
std::vector<std::string> CollidingTexts();
/// Words that begin on the screen and end beyond its left or right edge: their place has grown with them.
std::vector<std::string> TextsOverTheEdge();
/// What is seen of the interface in a place: pictures and words that lie on nothing else.
struct Plate {
    std::string name;
    const Canvas* canvas;
    Vec2 min{1e9f}, max{-1e9f};  // pixels
    float alpha = 1;
};
std::vector<Plate> FindPlates();
/// How much of somebody is seen in that part of the picture, whose lower left corner is 0, 0 and the upper right 1, 1.
float ShareWithin(const Area& part, const SceneObject& figure);
/// The same for the rectangle around him: what he holds out counts as much as his middle.
float ShareOfBoundsWithin(const Area& part, const SceneObject& figure);
/// How much of somebody's shape lies on another's in the picture, whoever of them is before the other.
float ShareOn(const SceneObject& figure, const SceneObject& other);
/// All of this, for reading.
std::string WhatIsThere();
