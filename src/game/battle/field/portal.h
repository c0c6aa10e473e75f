#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "engine/core/tween.h"
#include "engine/physics/contact_listener.h"

class Collider;
class PortalGauge;
class Renderer;

/// Takes the player to another place of the map. It opens for whoever stands beside it for a while. Only one is open at
/// a time.
class Portal final : public Component, public TriggerListener {
public:
    static void Describe(Fields& fields);

    Ref<Collider> portalTrigger;
    float fillGaugeRadius = 2;
    float fillGaugeTime = 3;
    float portalOpenTime = 0.2f;
    Ref<Renderer> portalPlaneRenderer;
    Color offColor, onColor;
    /// Not through walls.
    bool checkWall = false;
    Vec3 targetPosition{0};

    void ClosePortal();

    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;
    void OnTriggerStay(Collider& other) override;

private:
    static bool IsNearestPortal(const Portal& portal);
    bool CheckWall() const;
    bool IsUsable() const;
    void UpdateGauge();
    void OpenPortal();
    void OnPeakColor();
    void ReturnGauge();
    void ShowColor(const Color& color);
    void ChangeColor(const Color& color, float seconds, eEase ease);

    float _colliderRadius = 0;
    Ref<PortalGauge> _portalGauge;
    float _currentGaugeRatio = 0;
    Color _currentColor;
    Tween _tween;

    inline static std::vector<Portal*> s_listInitializedPortal;
    inline static int s_ignoreEnterFrameCount = 0;
};
