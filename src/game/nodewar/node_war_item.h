#pragma once
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "engine/core/tween.h"
#include "game/looks/tree_tint.h"

class TweenAnimation;

/// Something that lies on the Far Flats until the player comes near: what monsters leave behind, and orbs. Pooled.
class NodeWarItem final : public Component {
public:
    enum eItemType { Soul, HealOrb, BoostOrb, SpecialPack, SpHealOrb, InvincibleOrb };

    static void Describe(Fields& fields);

    eItemType itemType = Soul;
    /// From the edge of the player.
    float getRange = 0.2f;
    Ref<SceneObject> mainObject;
    Ref<SceneObject> areaEffectTransform;     // shrinks at the end
    Ref<SceneObject> particleSystemRenderer;  // fades at the end
    Ref<SceneObject> trailTransform;          // while it flies to the player

    // It may jump in, and then flies to the player.
    bool useJumpAnimation = false;
    Ref<SceneObject> jumpTransform;
    float jumpPower = 1;
    float jumpStartY = 0.5f;
    float jumpEndY = 0;
    float jumpDuration = 1;
    float secondJumpPower = 0.5f;
    float secondJumpDuration = 0.5f;
    float pullStartSpeed = 3;
    float pullAcceleration = 2;

    /// Seconds until it warns and then goes; 0: it stays.
    float lifeTime = 0;
    Ref<TweenAnimation> lifeTimeTweenAnimation;

    static void DisableAllItem();
    static int GetActiveItemCount(const Vec3& center, float radius);

    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    void Jump(float power, float duration);
    void UpdateJump();
    void UpdatePull(const Vec3& wayToPlayer);
    void UpdateDistance(float distance, float playerRadius);
    void UpdateLifeTime();
    void UpdateEndAnimation();
    void OnGetItem();
    void StartEndAnimation();

    static constexpr float AlphaTime = 0.25f;

    inline static std::vector<NodeWarItem*> s_listInitializedNodeWarItem;
    TreeTint _particleTint;
    float _jumpRemainTime = 0;
    bool _lastJump = false;
    bool _pullStarted = false;
    float _pullSpeed = 0;
    bool _waitEndAnimation = false;  // it has been taken, or its time is over
    float _alphaRemainTime = 0;
    float _remainLifeTime = 0;
    float _remainTweenTime = 0;
    Tween _jumpTween, _vanishTween;
};
