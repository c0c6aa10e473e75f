#pragma once
#include "engine/content/assets.h"
#include "game/battle/affector/affector_type.h"
#include "game/battle/hitobject/me_attack_indicator.h"
#include "game/battle/hitobject/mecanim_event_base.h"

class SoundClip;

/// Shows an effect.
class MeEffect final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> effectData;
    Vec3 offset{0};
    bool fixedWorldPositionY = false;  // its height is that of the offset, in the world
    Vec3 direction{0, 0, 1};
    bool useWorldSpaceDirection = false;
    std::string parentName;  // goes with this part of the model instead
    bool followPosition = false;
    bool aliveOnlyOne = false;                  // another one ends the one before …
    bool immediateDisableAliveOnlyOne = false;  // … at once
    bool disableOnMapChanged = false;

    void OnSignal(Animator& animator, const AnimatorStateInfo& info) override;

private:
    Ref<SceneObject> Spawn(Animator& animator) const;

    Ref<SceneObject> _aliveOnlyOneEffectTransform;
};

/// Plays a sound.
class MeSound final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    Asset<SoundClip> audio;
    float volume = 1;
    float pitch = 1;
    std::vector<float> scale;  // the pitch of each attack up to the next special one, or of each foe felled in a row
    bool playAtPoint = false;  // heard from where the model stands

    void OnSignal(Animator& animator, const AnimatorStateInfo& info) override;

private:
    float Note(const Animator& animator) const;
};

/// Turns the screen white for a moment.
class MeFlash final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    float flashOnDuration = 0.2f;
    float flashOnEndValue = 1;
    float flashOffDuration = 0.5f;

    void OnSignal(Animator& animator, const AnimatorStateInfo& info) override;
};

/// Dims the light of the map, or gives it back.
class MeGlobalLight final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    bool set = false;
    float globalLightIntensityRatio = 1;
    float resetTimer = 0;  // seconds after which it comes back by itself; 0: never

    void OnSignal(Animator& animator, const AnimatorStateInfo& info) override;
};

/// Shows a message of the fight, or with no time takes it back. Nobody has to read it again and again: after two or
/// three fights he knows it. What an attack of a boss asks for is said to whom it has struck, with its next warning;
/// everybody hears what one `teaches`: the first of them, and each when he is roused. None of it comes right after
/// something else.
///
/// An attack that asks for two moves, one right after the other, comes slowly the first times: its state has the
/// `speedParameter` "PaceWhileNew".
class MeBattleToast final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    std::string toastStringId;  // {0} is who says it: "MonsterRoused_{0}" is a line of his own for each boss
    float showTime = 2;
    bool teaches = false;

    void OnSignal(Animator& animator, const AnimatorStateInfo& info) override;
};

/// Ends the animator, its object's use, or the object itself.
class MeDestroy final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    bool disableObject = false;
    bool disableAnimator = false;

    void OnSignal(Animator& animator, const AnimatorStateInfo& info) override;
};

/// Puts an effect on the actor itself.
class MeApplyAffector final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    std::string affectorValueId;
    int affectorValueLevel = 0;

    void OnSignal(Animator& animator, const AnimatorStateInfo& info) override;
};

/// Says a word to an effect on the actor.
class MeSendInfoToAffector final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    eAffectorType affectorType = eAffectorType::ChangeAction;
    std::string sendInfo;

    void OnSignal(Animator& animator, const AnimatorStateInfo& info) override;
};

/// Whoever is dazed takes back what he has thrown or announced: nothing strikes out of ground that was red before.
class MeTakeBackBlows final : public MecanimEventBase {
public:
    void OnSignal(Animator& animator, const AnimatorStateInfo& info) override;
};

/// Warns of an attack during a span. "MeAttackIndicator" in controllers.
class MeAttackIndicatorSignal final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    Asset<MeAttackIndicator> meAttackIndicator;
    /// When it is full, if the span goes on: what streams along it keeps it red. 0: at the end.
    float fullAt = 0;

    bool RangeSignal() const override { return true; }
    void OnRangeSignalStart(Animator& animator, const AnimatorStateInfo& info) override;
    void OnRangeSignal(Animator& animator, const AnimatorStateInfo& info) override;
    void OnRangeSignalEnd(Animator& animator, const AnimatorStateInfo& info) override;

protected:
    bool EndsWithState() const override { return true; }

private:
    float ComesFor(const AnimatorStateInfo& info) const;

    Ref<AttackIndicator> _attackIndicator;
};
