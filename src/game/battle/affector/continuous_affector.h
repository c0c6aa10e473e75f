#pragma once
#include "game/battle/affector/affector_base.h"

/// How effects of one class live.
struct AffectorRules {
    /// Ends `fValue1` seconds after it began, -1 never; otherwise it says itself when.
    bool timed = true;
    /// Applied again it lasts as long as the new row says. Its row stays.
    bool renewable = false;
    /// The error line for being applied again, where that must not happen.
    const char* refusal = nullptr;
    /// Most effects outlast a death, since characters rise again.
    bool endsWithOwner = false;
    /// A stun moves its end.
    bool waitsWhileStunned = false;
    /// Gives back what it has changed when its character is swapped out.
    bool undoneBySwap = false;
};

/// An effect that lasts. It begins on living actors only, keeps the row that it was made with, and however it ends,
/// undoes no more than it has done.
class ContinuousAffector : public AffectorBase {
public:
    const Row& row() const { return _row; }
    /// A row that says no more than how long, -1 for ever.
    static Row Lasting(float seconds);

    void ExecuteAffector(const Row& row, const HitParameter& hitParameter) final;
    void OverrideAffector(const Row& row, const HitParameter& hitParameter) final;
    void UpdateAffector() final;
    void FinalizeAffector() final;
    void DisableAffector() final;
    void DropAffector() final;

protected:
    virtual AffectorRules rules() const { return {}; }
    virtual void Start(const HitParameter& /*hitParameter*/) {}
    /// Applied again, with a row that may be of another level.
    virtual void Renew(const Row& /*row*/, const HitParameter& /*hitParameter*/) {}
    /// Each frame while its time runs.
    virtual void Update() {}
    /// Puts right what it has changed outside itself. May come more than once.
    virtual void Undo() {}
    /// Its character is back, and whatever it gave back when he was swapped out holds again.
    virtual void Resume() {}
    /// What follows from its end, if the owner lives.
    virtual void Finish() {}
    /// Its time or its owner's life has run out, and it counts no more.
    virtual void Ended() {}

    /// A row that was built in code has none.
    std::string sValue4() const { return _row.sValue4.value_or(""); }
    bool IsStunned() const;
    bool IsRooted() const;
    /// Not while it attacks or is pushed.
    bool IsOwnerMoving() const;
    void EndIn(float seconds) { _endTime = CalcEndTime(seconds); }
    bool isEndless() const { return _endTime == kNever; }
    /// The owner's brain rests, and its animator stays in a state until told otherwise.
    void HoldPose(const std::string& stateName) const;
    void ReleasePose() const;
    /// The same, and it stands.
    void WakeUp() const;
    /// An effect that follows the owner and fades when this ends.
    void StartLoopEffect(const std::string& objectName);
    void StopLoopEffect();

    Row _row;
    double _endTime = kNever;

private:
    void UndoAll();

    bool _started = false;
    bool _isSwappedOut = false;
    Ref<SceneObject> _loopEffect;
};

/// The same with its type.
template <eAffectorType Type>
class Continuous : public ContinuousAffector {
public:
    static constexpr eAffectorType kType = Type;
};

/// Nothing but numbers, which hold until whoever applied them ends them.
template <eAffectorType Type>
class Upgrade : public Continuous<Type> {
protected:
    AffectorRules rules() const override { return {.timed = false}; }
};
