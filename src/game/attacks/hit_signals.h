#pragma once
#include "engine/content/assets.h"
#include "game/battle/hitobject/hit_parameter.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/hitobject/mecanim_event_base.h"

class HitObject;
class HitObjectAnimator;

/// Who fires a hit signal, and from where.
struct HitFiring {
    Ref<SceneObject> spawnTransform;  // the actor, one of its bones, or the animated hit object
    Ref<Actor> parentActor;
    Ref<SceneObject> parentTransform;
    HitOrigin origin;
};

/// Fires an attack at a moment of an animation, and its repeats after that. "MeHitObject" in controllers.
class MeHitObjectSignal : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    Asset<MeHitObject> meHit;
    std::string mark;  // only while the actor bears this one

    std::optional<bool> Reaches(float distance) const override;
    void OnSignal(Animator& animator, const AnimatorStateInfo& info) override;

protected:
    virtual void InitializeHitObject(const HitFiring& firing);
    /// How often the attack comes again, and after how many seconds each.
    int CountRepeats(const HitFiring& firing, float& interval) const;

private:
    bool FindOwner(const Animator& animator);

    Ref<Actor> _actor;
    Ref<HitObjectAnimator> _hitObjectAnimator;  // when the signal sits on an animated hit object
};

/// Keeps an area or a sphere cast alive during a span of an animation and tests it in every frame.
/// "MeRangeHitObject" in controllers.
class MeRangeHitObjectSignal final : public MeHitObjectSignal {
public:
    bool RangeSignal() const override { return true; }
    void OnRangeSignalStart(Animator& animator, const AnimatorStateInfo& info) override;
    void OnRangeSignal(Animator& animator, const AnimatorStateInfo& info) override;
    void OnRangeSignalEnd(Animator& animator, const AnimatorStateInfo& info) override;
    void OnStateUpdate(Animator& animator, const AnimatorStateInfo& info) override;
    void OnStateExit(Animator& animator, const AnimatorStateInfo& info) override;

protected:
    void InitializeHitObject(const HitFiring& firing) override;

private:
    struct Repeat {
        Ref<HitObject> hitObject;
        bool fired = false;
    };
    bool IsStunned() const;
    void UpdateRepeats();
    void FinishAll();

    HitFiring _firing;
    Ref<HitObject> _mainHitObject;
    HitFiring _repeatFiring;  // from where the actor stood
    std::vector<Repeat> _listRepeatHitObject;
    float _repeatInterval = 0;
    double _startTime = 0;
    double _endTime = 0;
};
