#pragma once
#include <string>
#include <vector>

#include "engine/ui/layout/area.h"

class SceneObject;

// What an eye stumbles over in a picture: each function says where the words stand, what they say, and what is there.

/// Words of which a button, a bar, a badge or the stick hides a part. What is hidden as a whole lies below a page.
std::vector<std::string> HalfHiddenTexts();
/// Buttons that are seen and that no finger reaches: something lies over them that nobody sees.
std::vector<std::string> ButtonsBehindNothing();
/// Words on a button whose colour hardly stands out from it.
std::vector<std::string> PaleTexts();
/// Words and plates that float in the scene and cover somebody's face.
std::vector<std::string> TextsOverFaces();
/// Notices, and words in the scene, that lie on the hero.
std::vector<std::string> TextsOverHero();
/// On a road, what lies on a bar, a notice, a card or a button of another screen, whether or not words are hidden by it.
std::vector<std::string> PlatesOverPlates();
/// All of these but pale words, and what collides, is cut or leaves the picture.
std::vector<std::string> WordsInTheWay();
/// Where the faces of all who belong to an object are seen, in pixels.
std::vector<Area> FacesOf(const SceneObject& figure);
