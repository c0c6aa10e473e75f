#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "engine/physics/contact_listener.h"
#include "game/account/countdown.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/holds_player.h"
#include "game/battle/field/indicator_owner.h"

class CanvasGroup;
class PortalGauge;
class Text;
class ToldNearby;
class TweenAnimation;

/// The way from the lobby to the Far Flats, open once a day: whoever stands in it for a while is taken there.
class NodeWarPortal final : public SceneInstance<NodeWarPortal>, public TriggerListener {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> standbyEffectObject;  // as long as it can be used today
    Ref<SceneObject> openingEffectObject;
    // Within that: its name, and the prize of the next level.
    Ref<ToldNearby> sign;
    Ref<Text> signText;
    // How long it is until the next time.
    Ref<CanvasGroup> canvasGroup;
    Ref<TweenAnimation> fadeTweenAnimation;
    Ref<Text> remainTimeText;

    HoldsPlayer processing;      ///< the player is on his way
    bool enteredPortal = false;  ///< he stands in it

    /// What the account has used up today has changed.
    void RefreshRemainTime();
    void HideIndicator();

    void OnStart() override;
    void OnUpdate() override;
    void OnDisabled() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

private:
    static constexpr float PortalOpenTime = 4.5f;
    enum class eAnswer { Waiting, Accepted, Refused, Failed };

    void ShowSign();
    void ShowPanel();
    void OfferAgain();
    void StartOpen();
    void StopOpen();
    void UpdateGauge();

    static Routine MoveProcess(Ref<NodeWarPortal> self);
    void LoadTemplates();
    bool IsLoaded() const;
    bool IsLoadFailed() const;
    void PrepareNodeWar();
    void StayInLobby();
    static void LeaveLobby();
    void BuildGround();

    float _canvasRemainTime = 0;
    Countdown _countdown;
    bool _needRefresh = false;  // the day is over, but the account does not know yet
    float _openRemainTime = 0;
    float _restRemainTime = 0;  // he has struck from there: maybe he wants to get away
    Ref<PortalGauge> _gauge;    // how long he still has to stand in it
    eAnswer _answer = eAnswer::Waiting;
    ContentWork _groundAhead;
    AsyncOperationGameObjectResult _nodeWarGroundPrefab, _randomNodeWarPlanePrefab, _randomNodeWarEnvPrefab;
    IndicatorOwner _indicator;
};
