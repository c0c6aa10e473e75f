#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/render/material/material.h"

class MeAttackIndicator;

/// The warning on the ground before a blow: a shape where it will land, or a line that ends at the first wall. Its
/// renderers need a material with "_TintColor" to fade in and out.
class AttackIndicator final : public Component {
public:
    enum class eIndicatorType { Prefab, Line };

    static void Describe(Fields& fields);

    /// Stretched along the line; its own length is 1.
    Ref<SceneObject> lineRootTransform;
    /// Seconds until it goes by itself; 0: somebody ends it.
    float remainLifeTime = 0;

    void InitializeAttackIndicator(const MeAttackIndicator& meAttackIndicator);
    void SetLifeTime(float lifeTime) { remainLifeTime = lifeTime; }
    /// Fades out, then goes back to its pool.
    void FinalizeAttackIndicator();

    void OnUpdate() override;

private:
    struct Tint {
        MaterialRef material;
        Color color;
    };
    struct Line {
        float maxDistance = 0;
        float castRadius = 0;
        bool wallThrough = false;
        bool quadThrough = false;
    };

    void CollectTints();
    void ShowAlpha(float alpha);
    void UpdateAlpha();
    void UpdateLine();

    std::vector<Tint> _tints;
    bool _collected = false;
    bool _isLine = false;
    Line _line;
    float _alpha = 0;
    float _fadeFrom = 0;
    float _fadeTime = 0;  // since the running fade began
    bool _hiding = false;
};

const std::vector<std::pair<std::string_view, AttackIndicator::eIndicatorType>>& NamesOf(
    AttackIndicator::eIndicatorType);
