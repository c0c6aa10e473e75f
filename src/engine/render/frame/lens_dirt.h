#pragma once
#include <memory>

class Texture;

/// Specks and smears on a lens, brighter where light catches on them.
std::shared_ptr<Texture> MakeLensDirt();
