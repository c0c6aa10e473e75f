#pragma once
#include "engine/content/assets.h"
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/ui/draw/surface.h"
#include "game/battle/gauges/head_place.h"

class CanvasGroup;
class EnergyBar;
class PlayerActor;

/// The player's health, above the character: a bar and no number, nobody reads one there. Fades while nothing is
/// missing, except before a boss.
class PlayerGaugeCanvas final : public SceneService<PlayerGaugeCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<CanvasGroup> canvasGroup;
    Ref<SceneObject> offsetRootObject;  // what is seen of it
    Ref<EnergyBar> energyBar;
    // Instead of the heart and the green as soon as it gets dangerous.
    Ref<SceneObject> lowHeart;
    Asset<Surface> lowFill;

    void InitializeGauge(PlayerActor& playerActor);
    void OnChangedHP(PlayerActor& playerActor);
    /// Puts another gauge above this one instead of behind it, and above his head also while this one is hidden.
    static void KeepClear(Transform& gauge);
    /// How far a word of this width has to move to stand beside the hero and his health, not upon them. In pixels.
    static Vec3 WayAside(const Transform& word, float width);
    /// How far a box over the hero would have to rise to leave him and his health free, also while that is hidden. In
    /// pixels; 0 beside him.
    static float WayUp(const Vec2& middle, const Vec2& half);
    /// Whether it lies on the hero himself, as those of foes do who stand before him.
    static bool HidesHero(const Transform& gauge);
    /// Whether it is so near to him that several of them would bury him and his health.
    static bool CrowdsHero(const Transform& gauge);

    void OnEnabled() override;
    void OnLateUpdate() override;

private:
    static constexpr float kAlpha = 0.78125f;

    /// From the player's gauge to another one, in units of the canvas.
    static Vec2 WayTo(const Transform& gauge);
    /// Whole, also when he stands at its edge.
    void StayOnScreen();
    void ShowValue(const PlayerActor& playerActor);
    void ShowGauge();
    void UpdateAlpha();

    Asset<Surface> _usualFill;
    bool _initialized = false;
    HeadPlace _place;
    float _scale = 1;  // pixels of a unit: gauges of a crowd ask for it each frame
    float _lastRatio = 1;
    float _lastMaxValue = 0;
    float _lateFillDelayRemainTime = 0;
    float _alphaRemainTime = 0;
    float _alphaFadeRemainTime = 0;
};
