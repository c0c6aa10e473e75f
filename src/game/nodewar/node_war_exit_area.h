#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"
#include "engine/physics/contact_listener.h"

class CanvasGroup;
class Collider;
class MonsterActor;
class Text;

/// The exit of the Far Flats. Once the player has come, it heals him within a circle, and every monster that falls
/// meanwhile counts, until there are enough. Outside of the circle he is hurt now and then.
class NodeWarExitArea final : public SceneInstance<NodeWarExitArea>, public TriggerListener {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> areaOverTransform;
    Ref<SceneObject> areaHealEffectPrefab;
    Ref<SceneObject> sacrificeEffectPrefab;
    Ref<SceneObject> outAreaAttackEffectPrefab;
    Ref<SceneObject> areaActiveEffectPrefab;
    Ref<CanvasGroup> canvasGroup;
    Ref<Text> sacrificeCountText;
    /// Its width, which may change with time, is that of the circle.
    Ref<SceneObject> healAreaEffectTransform;
    Ref<SceneObject> arrowIndicatorPrefab;

    static constexpr int SacrificeMax = 100;

    /// A monster has fallen while the player was in the circle.
    void OnSacrifice(MonsterActor& monsterActor);
    bool IsInHealAreaRange() const;
    /// Only the last ones are missing.
    bool AvailableLastCount() const { return _sacrificeCount >= _currentLastCountBase; }
    float lastHealAreaRange() const { return _lastHealAreaWorldRange; }

    void OnStart() override;
    void OnUpdate() override;
    void OnDisabled() override;
    void OnLateUpdate() override { UpdateArrowIndicator(); }
    void OnTriggerEnter(Collider& other) override;

private:
    void UpdateArrowIndicator();
    void UpdateSacrificeArea();
    void UpdateOutArea();
    void UpdateHeal(bool inArea);
    void RefreshSacrificeCount();
    static Routine ShowHint(Ref<NodeWarExitArea> self);
    static Routine ActiveProcess(Ref<NodeWarExitArea> self);
    void ShowActivation(bool show);
    void Succeed();

    Ref<SceneObject> _arrowIndicatorTransform;
    int _currentLastCountBase = 0;
    bool _triggerEntered = false;
    int _sacrificeCount = 0;
    float _lastHealAreaWorldRange = 0;
    bool _outAreaForText = false;  // the warning was shown
    float _outAreaRemainTime = 0;
    float _healAreaTickRemainTime = 0;
    bool _inAreaForEffect = false;  // the first heal was shown
    bool _processing = false;
    bool _activationShown = false;
    bool _killProcessed = false;  // it is won
};
