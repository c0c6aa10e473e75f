#pragma once
#include <string>

/// A scene with nothing but one template, to look at it: in the light of the game, from its camera's side.
/// False when there is no such template.
bool BuildShowScene(const std::string& address);
