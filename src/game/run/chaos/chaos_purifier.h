#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/physics/contact_listener.h"
#include "game/battle/field/callout_canvas.h"
#include "game/battle/field/indicator_owner.h"

/// The lever beside the lobby's post: it burns the fog off the frontier, once a day for nothing, else for gold.
class ChaosPurifier final : public SceneInstance<ChaosPurifier>, public TriggerListener {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> worldCanvas;
    Ref<SceneObject> alarmRootTransform;

    /// What it costs now.
    static int Price();

    /// It calls while it costs nothing, and whoever has just fallen as soon as he can pay.
    void RefreshAlarmObject();
    void OnClickSign();

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;
    void OnTriggerEnter(Collider& other) override;

private:
    bool IsCalledFor() const;

    bool _isCalling = false;
    IndicatorOwner _indicator;
};

/// Its callout, with the button.
class ChaosPurifierIndicatorCanvas final : public CalloutCanvas {
public:
    static void Describe(Fields& fields);

    void OnClickPurifyButton();
};
