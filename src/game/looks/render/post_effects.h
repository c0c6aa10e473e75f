#pragma once
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "game/looks/render/post_process_base.h"

/// Leaves a trail behind everything that moves: the pictures before shine through.
class CameraBlurEffect final : public PostProcessBase {
public:
    static void Describe(Fields& fields);

    float blendFactor = 0.5f;  // how much of them

    bool UseSecondRT() const override { return false; }
    Material* PrepareMaterial() override;
    void OnPostProcess(const RenderTextureRef& source, RenderTexture* destination) override;

    void OnEnabled() override { _firstBlit = true; }

private:
    RenderTextureRef _accumBlurTarget;
    bool _firstBlit = true;
};

/// Turns all colours around the colour wheel; 1 is once around.
class HueEffect final : public PostProcessBase {
public:
    static void Describe(Fields& fields);

    float hue = 0;

    Material* PrepareMaterial() override;
    void OnPostProcess(const RenderTextureRef& source, RenderTexture* destination) override;
};

/// Puts other colours in the place of those that there are, by a table. Does nothing without one.
class LUT3DEffect final : public PostProcessBase {
public:
    /// See ImageTexture::Volume.
    std::shared_ptr<Texture> lutTexture;

    Material* PrepareMaterial() override;
    void OnPostProcess(const RenderTextureRef& source, RenderTexture* destination) override;
};

/// Lets red, green and blue part towards the edges.
class RGBSplitEffect final : public PostProcessBase {
public:
    static void Describe(Fields& fields);

    float splitPower = 3;
    Vec4 splitValue{1, 1, 1, 0};

    Material* PrepareMaterial() override;
    void OnPostProcess(const RenderTextureRef& source, RenderTexture* destination) override;
};

/// Blurs away from the middle, as in a rush forwards.
class RadialBlurEffect final : public PostProcessBase {
public:
    static void Describe(Fields& fields);

    float blurStrength = 0.5f;
    float blurWidth = 0.5f;

    Material* PrepareMaterial() override;
    void OnPostProcess(const RenderTextureRef& source, RenderTexture* destination) override;
};
