#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/physics/contact_listener.h"
#include "game/battle/field/indicator_owner.h"

class ParticleSystem;
class Renderer;

/// The chest of the lobby. Whoever walks up to it is offered the daily box, an errand or the shop; its shield opens for
/// the boxes that are revealed there.
class TreasureChest final : public SceneInstance<TreasureChest>, public TriggerListener {
public:
    static void Describe(Fields& fields);

    // The shield, whose material knows "_ActivationTime".
    Ref<Renderer> topRenderer;
    Ref<Renderer> bottomRenderer;
    std::vector<Ref<ParticleSystem>> particleSystemList;

    bool IsShowIndicatorCanvas() const { return _indicator.IsShown(); }
    /// With `noTemp` it comes back only when the player walks up again.
    void HideIndicatorCanvas(bool hide, bool noTemp);
    /// The callout comes by itself after that time.
    void SetAutoShowIndicatorRemainTime(float time) { _autoShowIndicatorRemainTime = time; }
    /// Closes or opens the shield.
    void ActivateEffect(bool active);

    void OnStart() override;
    void OnUpdate() override;
    void OnDisabled() override { _indicator.Forget(); }
    void OnTriggerEnter(Collider& other) override;

private:
    void ShowIndicator();
    void UpdateActivate();
    void UpdateAutoShowIndicator();
    void WriteActivationTime();
    void ShowGauge();

    float _autoShowIndicatorRemainTime = 0;
    IndicatorOwner _indicator;
    float _shieldActivationDir = 0;  // 1 closing, -1 opening
    float _shieldActivationTime = 1;
};
