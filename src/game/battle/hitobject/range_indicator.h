#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class LineRenderer;

/// The ring on the ground that shows how far the player's character reaches: white while its target is within, red when
/// it is not. It stays as long as it is shown anew in every frame, then fades.
class RangeIndicator final : public SceneService<RangeIndicator> {
public:
    static void Describe(Fields& fields);

    Ref<LineRenderer> lineRenderer;
    int segments = 80;

    /// With `useFadeOut` it only flashes up once.
    void ShowIndicator(float range, bool outRange, SceneObject& parentTransform, bool useFadeOut);
    void SetRadius(float radius);

    void OnCreated() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    void SetAlpha(float alpha);

    float _defaultHeight = 0;
    float _lastRadius = 0;
    float _fadeRemainTime = 0;
    int _lastFrameCount = -1;
    float _pulse = 0;
};
