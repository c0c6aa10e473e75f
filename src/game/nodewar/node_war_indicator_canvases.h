#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/battle/field/callout_canvas.h"

/// Offers a second walk on the same day, at the portal.
class NodeWarEnterAgainIndicatorCanvas final : public CalloutCanvas {
public:
    static void Describe(Fields& fields);

    void OnClickButton();

    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    void ShowPrice();
    void Pay(int price);

    bool _isShowConfirmSpendCanvas = false;
};

/// Offers boosts, before a walk begins.
class NodeWarBoostIndicatorCanvas final : public SceneInstance<NodeWarBoostIndicatorCanvas, CalloutCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> alarmRootTransform;

    void RefreshAlarmObject();
    void OnClickBoostButton();

    void OnEnabled() override;
};
