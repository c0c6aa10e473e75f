#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/looks/render/scene_blur.h"

class Camera;
class MobileBloom;
class PostProcessBase;

/// What becomes of the main camera's picture. The scene is drawn into a texture that may be smaller than the screen;
/// then come its glow, the effects, the soft copies for frosted panels, and at last the screen.
///
/// It sits on the camera, beside MobileBloom and the effects.
class CustomRenderer final : public SceneInstance<CustomRenderer> {
public:
    static void Describe(Fields& fields);

    /// Pixels of the scene along each side, as a part of the screen's. Graphics levels lower it further.
    float RenderTextureResolutionFactor = 0.5f;
    /// Dense screens get fewer pixels, which nobody can tell apart there.
    bool autoAdjustFactorByDpi = true;
    int blurIterations = 2;
    float blurUpdateRate = 0.02f;  // seconds of real time

    // How many need what costs extra: a picture of the scene behind them, a soft one, a very soft one.
    int needGrab_refCount = 0;
    int needBlur_refCount = 0;
    int needStrongBlur_refCount = 0;

    MobileBloom& bloom() const { return *m_bloomComponent; }
    /// 0 where the device does not tell its density.
    static float GetFactorByDpi(float dpi);

    void OnCreated() override;
    void OnStart() override;

private:
    void OnBeforeDrawing();
    void OnAfterDrawing();
    void Grab();
    void PostProcess();
    void Release(const RenderTextureRef& texture);

    Ref<Camera> m_mainCamera;
    Ref<MobileBloom> m_bloomComponent;
    std::vector<Ref<PostProcessBase>> m_postProcessList;
    RenderTextureRef m_firstRT;  // the scene of this frame
    RenderTextureRef _grabTexture;
    SceneBlur _blur{"_MobileBlur", 2};
    SceneBlur _strongBlur{"_MobileStrongBlur", 16};
};
