#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "engine/core/tween.h"
#include "engine/ui/layout/area.h"

class Image;
class Rect;

/// A callout: a box beside something in the world, with a line to it. It follows whatever its `targetTransform` is, and
/// changes sides where the map ends.
///
/// Pooled: `Place` takes one, switching it off gives it back.
class ObjectIndicatorCanvas : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> targetTransform;
    Ref<Rect> contentGroupRectTransform;     // the box
    Ref<Rect> bottomLineImageRectTransform;  // below it
    Ref<SceneObject> bottomLeftEndRectTransform;
    Ref<SceneObject> bottomRightEndRectTransform;
    Ref<Rect> lineImageRectTransform;  // from the target to the nearer of these ends
    Ref<Image> lineImage;
    Vec2 lineOffset{0};  // of its start, from the target's side and top
    Vec3 contentOffset{0.75f, 1, 0};
    bool rightPosition = true;
    bool useTweenOutBack = false;
    bool useLeftRightSwapByAxisX = false;
    float leftRightSwapThreshold = 1.5f;
    float swapSuppressingRange = 2.5f;

    /// Pixels at the lower edge where something is offered: boxes keep above them.
    static inline float takenBelow = 0;
    /// Pixels of a button in the corner on the right: boxes keep above it, or beside it.
    static inline Area takenInCorner;
    /// Words stand beside that button, up to the other edge.
    static inline bool hasWordsInCorner = false;

    static Ref<ObjectIndicatorCanvas> Place(const Ref<SceneObject>& prefab, const Ref<SceneObject>& target);
    void InitializeTarget(SceneObject* target);

    void OnEnabled() override { InitializeTarget(targetTransform.Get()); }
    void OnLateUpdate() override { UpdateObjectIndicator(); }

protected:
    void UpdateObjectIndicator();
    /// Else it would slide over whoever stands between its places.
    void StandThereAtOnce() { _immediatelyUpdate = true; }

private:
    void GetTargetHeightAndRadius(const SceneObject& target);
    void UpdateTargetPosition();
    void UpdateLeftRightSwapByAxisX();
    void UpdateTextImagePosition();
    Vec3 FindContentPosition(float height) const;
    void TurnLineToBox();
    void FadeLineWhileCrossing();
    void SetTargetPosition(const Vec3& desiredPosition);

    Ref<SceneObject> _prevTargetTransform;
    Vec3 _targetPrevPosition{0};
    bool _immediatelyUpdate = false;
    float _takenAbove = 0;  // together with its own height
    float _immediatelyAlphaDistance = 0;
    float _targetHeight = 0;
    float _targetRadius = 0;
    bool _lastRightPosition = true;
    Vec3 _lastTweenDesiredPosition{0, -1, 0};
    Tween _tween;
};
