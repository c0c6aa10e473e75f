#pragma once
#include <memory>

#include "engine/core/component.h"
#include "engine/render/render_texture.h"

class Material;

/// An effect over the whole picture of the scene. It sits beside the render path on the main camera, which runs those
/// that are on, in their order.
class PostProcessBase : public Component {
public:
    /// False for one that changes the source in place and gets no destination.
    virtual bool UseSecondRT() const { return true; }
    /// Its material; null when it cannot be drawn here.
    virtual Material* PrepareMaterial() = 0;
    virtual void OnPostProcess(const RenderTextureRef& source, RenderTexture* destination) = 0;

protected:
    /// Made by the first use.
    Material* MaterialOf(const char* shaderName);

private:
    std::shared_ptr<Material> _material;
    bool _asked = false;
};
