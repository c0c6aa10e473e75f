#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/looks/tree_tint.h"

class CanvasGroup;
class LineRenderer;
class ObjectIndicatorCanvas;
class Text;

/// The circle in which a walk on the Far Flats begins. Where the player steps out of it decides about the level: to the
/// left the same again, to the right the next one.
class NodeWarSafeArea final : public SceneInstance<NodeWarSafeArea> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> worldCanvas;
    Ref<LineRenderer> safeAreaLineRenderer;
    Ref<SceneObject> splitLineRendererObject;  // between the two halves
    Ref<Text> safeAreaInfoText;
    Ref<CanvasGroup> levelTextCanvasGroup;
    Ref<Text> centerLevelText;
    Ref<Text> centerChallengeText;
    Ref<Text> leftLevelText;
    Ref<Text> leftChallengeText;
    Ref<Text> rightLevelText;
    Ref<Text> rightChallengeText;
    Ref<SceneObject> alreadyClearedTextObject;
    Ref<SceneObject> boostSignObject;

    void OnStart() override;
    void OnUpdate() override;

private:
    void DrawCircle();
    void ShowLevels();
    void ShowBoostOffer();
    void UpdateSafeLineArea();
    void UpdateLevelText();
    void UpdateInfoAlpha();
    void Hide();

    int _leftLevel = 1, _rightLevel = 1;
    bool _outOfSafeArea = false;
    float _levelTextDelayTime = 0;
    float _infoAlpha = 1;
    TreeTint _lineTint;
    Ref<ObjectIndicatorCanvas> _objectIndicatorCanvas;
};
