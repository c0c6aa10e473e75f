#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/physics/contact_listener.h"
#include "game/battle/field/callout_canvas.h"
#include "game/battle/field/indicator_owner.h"

class Text;

/// The lever beside the lobby's post: it burns the fog off the frontier, once a day for nothing, else for what its
/// chapter asks. By itself it does so as soon as the player is strong enough, so that only who has kept the fog since
/// needs its sign.
class ChaosPurifier final : public SceneInstance<ChaosPurifier>, public TriggerListener {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> worldCanvas;  // its sign
    Ref<Text> signText;
    Ref<SceneObject> challengeGatePillarSpawnEffectPrefab;

    /// What it costs now.
    static int Price();
    /// Whether only today does it cost nothing.
    static bool IsFreeToday();

    /// At once where it costs nothing, else there is a question.
    void OnClickSign();

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;
    void OnTriggerEnter(Collider& other) override;

private:
    void TellPrice();

    int _toldPrice = -1;
    bool _waitsForLevel = false;
    IndicatorOwner _indicator;
};

/// Its callout, with the button.
class ChaosPurifierIndicatorCanvas final : public CalloutCanvas {
public:
    static void Describe(Fields& fields);

    void OnClickPurifyButton();
};
