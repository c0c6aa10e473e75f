#pragma once
#include <string>

/// A scene with nothing but one template, to look at it: in the light of the game, from its camera's side.
void BuildShowScene(const std::string& address);
