#pragma once
#include "engine/core/fields.h"
#include "engine/core/game_time.h"
#include "engine/core/instances.h"
#include "engine/physics/contact_listener.h"
#include "game/battle/field/callout_canvas.h"

/// The mark beside a well to which a lifeline can be tied. Once the player has done so, or one has saved him, later
/// ones are tied by themselves, also on other walks.
class ReturnScrollPoint final : public SceneInstance<ReturnScrollPoint>, public TriggerListener {
public:
    enum eReturnScrollState { NotPurchase, Standby, Saved, Used };

    static void Describe(Fields& fields);

    Ref<SceneObject> onObject;
    Ref<SceneObject> offObject;

    static void TieFromNowOn();
    /// Words stand there, or will in a moment: nothing else comes until they can be read.
    static bool IsTelling() { return Exists() && Time::now() < instance()._tellsUntil; }
    /// To whoever has just come back by one.
    static std::string TellPulledBack();
    void SetTextIndicatorShowRemainTime(float remainTime) { _textIndicatorShowRemainTime = remainTime; }

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;
    void OnTriggerEnter(Collider& other) override;

private:
    void TellSoon();
    void ShowIndicator(bool textIndicator);

    inline static bool s_told = false;  ///< on this walk, that the line comes along
    eReturnScrollState _currentType = NotPurchase;
    bool _spawnedIndicator = false;
    float _indicatorShowRemainTime = 0;
    float _textIndicatorShowRemainTime = 0;
    double _tellsUntil = 0;
    Ref<ObjectIndicatorCanvas> _objectIndicatorCanvas;
};

/// The callout with the button that saves.
class ReturnScrollPointIndicatorCanvas final : public SceneInstance<ReturnScrollPointIndicatorCanvas, CalloutCanvas> {
public:
    static void Describe(Fields& fields);

    void OnClickSaveButton();
};
