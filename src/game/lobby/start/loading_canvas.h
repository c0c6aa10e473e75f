#pragma once
#include "engine/core/instances.h"

class Image;
class Text;
class TweenAnimation;

/// Covers the screen while a scene is being built. When it has gone, it decides what the player meets first.
class LoadingCanvas final : public SceneService<LoadingCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> progressObject;
    Ref<Image> progressImage;
    Ref<SceneObject> rescueObject;  ///< says why a fight breaks off
    Ref<Text> progressText;
    Ref<TweenAnimation> objectFadeTweenAnimation;
    Ref<TweenAnimation> backgroundFadeTweenAnimation;

    bool skipProgressAnimation = false;  ///< somebody else moves the bar
    bool onlyObjectFade = false;         ///< the title follows

    /// The bar runs there at `fillSpeed` a second, or is there at once.
    void SetProgressBarPoint(float value, float fillSpeed, bool immediateFill = false);
    void FadeOutObject();
    void OnCompleteObjectFade();
    void OnCompleteBackgroundFade();
    /// The player arrives in the lobby: offers to go on with a run, asks for consent, shows what is new.
    void OnEnterLobby();
    static void OnReturnToLobby();

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    double _enableTime = 0;
    float _targetValue = 0;
    float _fillSpeed = 0;
};
