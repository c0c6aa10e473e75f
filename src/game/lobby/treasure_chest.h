#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/physics/contact_listener.h"
#include "game/battle/field/indicator_owner.h"
#include "game/looks/tree_tint.h"

/// The chest of the lobby. Whoever walks up to it is offered the daily box, an errand or the shop.
class TreasureChest final : public SceneInstance<TreasureChest>, public TriggerListener {
public:
    static void Describe(Fields& fields);

    /// Until the player walks up again.
    void HideIndicator() { _indicator.Hide(); }
    /// Something needs its place for a while.
    void SetIndicatorVisible(bool visible) { _indicator.SetVisible(visible); }

    /// Beside it: what the next tap will do. Full of seals it speaks for itself.
    Ref<SceneObject> board;
    Ref<SceneObject> shopPicture;
    Ref<SceneObject> errandPicture;
    Ref<SceneObject> fullGlow;
    Ref<SceneObject> shield;  // seen as long as something lies under it
    bool isCalling = false;   ///< its callout is seen from everywhere

    void OnStart() override;
    void OnUpdate() override;
    void OnDisabled() override { _indicator.Forget(); }
    void OnTriggerEnter(Collider& other) override;

private:
    void ShowIndicator();
    void ShowGauge();
    void ShowBoard();

    float _autoShowIndicatorRemainTime = 0;
    TreeTint _shieldTint;
    float _shieldShown = 0;
    IndicatorOwner _indicator;
};
