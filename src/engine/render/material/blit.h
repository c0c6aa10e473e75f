#pragma once
#include <memory>

class Material;
class RenderTexture;
class Texture;

/// Draws a picture over the whole of another, or of the screen when there is none. Through a material its shader sees
/// the source as _MainTex; without a pass all passes run, each on the same source.
void Blit(const std::shared_ptr<Texture>& source, RenderTexture* target, Material* material = nullptr, int pass = -1);
