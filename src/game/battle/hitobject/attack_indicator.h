#pragma once
#include <algorithm>
#include <optional>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/looks/tree_tint.h"

class Actor;
class LightFan;
class SoftShape;
struct MeAttackIndicator;

/// The warning on the ground before a blow: a shape where it will land, or a line that ends at the first wall. Its
/// renderers need materials with "_TintColor" to fade in and out.
class AttackIndicator final : public Component {
public:
    static void Describe(Fields& fields);

    /// For lines: what is stretched along them. Its own length is 1.
    Ref<SceneObject> lineRootTransform;

    /// That of a boss goes with him when he falls.
    void InitializeAttackIndicator(const MeAttackIndicator& meAttackIndicator, const Actor* attacker);
    const Ref<const Actor>& attacker() const { return _attacker; }
    /// Seconds until it goes by itself; 0: somebody ends it.
    void SetLifeTime(float lifeTime);
    /// Seconds until the blow falls: warnings fill meanwhile.
    void SetFillTime(float seconds) { _fillTime = seconds; }
    /// The attacker comes along it himself for so many seconds: what still lies before him stays red.
    void StayWhileHeComes(float seconds);
    /// The blow comes so much later: something holds the attacker up.
    void Wait(float seconds) { _age -= seconds; }
    /// Nothing strikes there while the attacker cannot move at all, so it is not red.
    void SetHeld(bool held);
    /// How much of the time until the blow has passed: 1 when nobody has said how long it is.
    float progress() const { return _fillTime > 0 ? std::min(_age / _fillTime, 1.f) : 1; }
    float secondsLeft() const { return std::max(_fillTime - _age, 0.f); }
    /// Pale as long as something else strikes there before.
    void StandBack(bool back);
    /// Whether its ground begins within so many metres of a place.
    bool IsNear(const Vec3& place, float distance) const;
    /// Whether a place lies on the ground that it shows in red.
    bool Covers(const Vec3& place) const;
    /// Whether it marks a place as safe, whatever else is red there.
    bool Spares(const Vec3& place) const;
    /// Fades out, then goes back to its pool.
    void FinalizeAttackIndicator();

    void OnEnabled() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    void CollectRenderers();
    void UpdateFade(float seconds);
    void ShowProgress(float progress);
    float MeasureLine() const;

    std::shared_ptr<const MeAttackIndicator> _meAttackIndicator;
    Ref<const Actor> _attacker;
    TreeTint _tint;
    std::vector<std::pair<Ref<SoftShape>, Color>> _shapes;
    std::vector<Ref<SoftShape>> _safe;
    Ref<LightFan> _light;
    bool _held = false;
    bool _standsBack = false;
    bool _collected = false;
    float _age = 0;
    float _fillTime = 0;
    float _remainLifeTime = 0;
    std::optional<Vec3> _end;  // of a line along which he comes
    float _alpha = 0;
    float _fadeFrom = 0;
    float _fadeTime = 0;
    bool _hiding = false;
};
