#pragma once
#include "engine/core/instances.h"

class Text;
class TweenAnimation;

/// The title over the first lobby of the program. It goes with the player's first touch there.
class TitleCanvas final : public SceneInstance<TitleCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> maskObject;
    Ref<TweenAnimation> unmaskMoveTweenAnimation;
    /// Switches title and logo off at its end.
    Ref<TweenAnimation> titleFadeTweenAnimation;
    Ref<SceneObject> titleObject;
    Ref<SceneObject> logoObject;
    Ref<Text> lineText;  ///< how far the light has come

    void ShowTitle();
    void OnCompleteBlackScreenFade();
    void OnClickMaskButton();
    /// The player has begun to do something in the lobby.
    void FadeTitle();
    /// The same where there may be no title.
    static void FadeIfShown();

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    void OnFadeOut();

    bool _fade = false;
};
