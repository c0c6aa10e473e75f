#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"

class Button;
class Rect;

/// The arena in which a character can be tried out. Fights there are about the character of the list, not the main one.
/// The stage of the list becomes a small battlefield, seen as in a run.
class ExperienceCanvas final : public SceneInstance<ExperienceCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> inputLockObject;
    Ref<Button> backButton;
    Ref<Rect> backButtonHideRectTransform;  ///< where the button waits while the camera moves
    float positionTweenTime = 1.8f;
    float rotationTweenTime = 0.5f;
    float fovTweenTime = 1.7f;
    Ref<SceneObject> experienceGroundPrefab;

    /// Where he stands, or where he is still walking to.
    static Vec3 PlaceOfHero();

    void OnClickBackButton();

    void OnCreated() override;
    void OnEnabled() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    void ChangeExperienceMode();
    void ResetExperienceMode();
    void WalkToStart() const;
    void BeginFight();

    Vec2 _defaultBackButtonPosition{0};
    float _tweenRemainTime = 0;
};
