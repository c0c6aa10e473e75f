#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/physics/contact_listener.h"

class MonsterActor;
class Slider;
class Text;

/// A place that lights up when the player enters it, and shows hidden monsters for a while.
class OnOffColliderArea final : public SceneInstance<OnOffColliderArea>, public TriggerListener {
public:
    static void Describe(Fields& fields);

    float activeDuration = 10;
    float cooltimeDuration = 3;
    float activeRemainTime = 0;  // 0 while it is dark

    // Seen while it is lit.
    Ref<SceneObject> activeGroundEffectObject;
    Ref<SceneObject> activeOrbEffectObject;
    Ref<SceneObject> gaugeRootObject;
    Ref<Slider> gaugeSlider;
    // While it is lit, and until it can be lit again.
    Ref<SceneObject> worldCanvas;
    Ref<SceneObject> cooltimeRootObject;
    Ref<Text> cooltimeText;
    Ref<SceneObject> soughtObject;  // while somebody hides whom it could show

    void OnUpdate() override;
    void OnDisabled() override;
    void OnTriggerEnter(Collider& other) override { Activate(other); }
    void OnTriggerStay(Collider& other) override { Activate(other); }

private:
    void Activate(const Collider& collider);
    void ShowLit(bool lit);
    void UpdateCooltime();
    static MonsterActor* FindWhoHides();
    void TellOfBlowsInVain();

    double _lastInVain = 0;
    float _cooltimeRemainTime = 0;
    bool _wasLit = false;
};
