#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "engine/render/material/material.h"

/// A short flash of everything that is drawn below an object.
class HitBlink final : public Component {
public:
    static void Describe(Fields& fields);

    /// Of the rim too. Less for great bodies, which would light up the whole picture, and for heroes, who would be lost
    /// among the foes that flash around them.
    float strength = 1;
    /// Of great bodies only the edge that was struck lights up, and only once in so many seconds: one wants to see what
    /// they do. 0: an ordinary body.
    float edgeEvery = 0;

    static void ShowHitBlink(SceneObject& root, float power = 1);
    /// Of the last flash: less under a hail of blows, in which one still has to see his face.
    float power() const { return _power; }
    /// Nothing is shown of a blow that falls now.
    bool isResting() const;

    void OnUpdate() override;
    void OnDisabled() override;

private:
    std::vector<MaterialRef> _cachedMaterials;
    bool _caching = false;
    float _currentTime = 0, _power = 1;
    double _lastHit = -1;
};

/// A bright rim on the side that was struck.
class HitRimBlink final : public Component {
public:
    /// `firstCaching` only prepares the materials, so that the first hit does not stall.
    static void ShowHitRimBlink(SceneObject& root, const Vec3& hitNormal, bool firstCaching = false);

    void OnUpdate() override;
    void OnDisabled() override;

private:
    void CacheMaterials();

    std::vector<MaterialRef> _cachedMaterials;
    bool _caching = false;
    float _currentTime = 0;
    float _strength = 1;
};
