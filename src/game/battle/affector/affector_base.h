#pragma once
#include <memory>
#include <string>

#include "data/affector_rows.h"
#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "game/battle/affector/affector_type.h"
#include "game/battle/hitobject/hit_parameter.h"

class Actor;
class AffectorProcessor;
class SceneObject;

/// One effect on an actor. Each class says which slots of its level row it reads and what they mean.
class AffectorBase : public std::enable_shared_from_this<AffectorBase> {
public:
    using Row = AffectorValueLevelTableData;

    virtual ~AffectorBase();

    eAffectorType affectorType() const { return _affectorType; }
    /// Finished affectors do nothing more and go at the end of the frame.
    bool finalized() const { return _finalized; }
    void SetFinalized();

    /// Kept and ended by whoever applied it; another application never refreshes it.
    bool managed = false;
    std::string affectorValueId;

    void InitializeAffector(eAffectorType affectorType, Actor* actor, AffectorProcessor& affectorProcessor);
    /// What it shows belongs to the side that has brought it.
    void SetCause(const HitParameter& hitParameter);
    virtual void ExecuteAffector(const Row& /*row*/, const HitParameter& /*hitParameter*/) {}
    /// Applied again while it lives.
    virtual void OverrideAffector(const Row& /*row*/, const HitParameter& /*hitParameter*/) {}
    virtual void UpdateAffector() {}
    virtual void FixedUpdateAffector() {}
    /// Once, at the moment it becomes finished.
    virtual void FinalizeAffector() {}
    /// A character is swapped out with the effect on it.
    virtual void DisableAffector() {}
    /// A monster has gone back to its pool. What the effect has changed outside itself is put right, and nothing else
    /// happens.
    virtual void DropAffector() {}
    /// A word from a signal on the running animation.
    virtual void SendInfo(const std::string& /*arg*/) {}

protected:
    static constexpr double kNever = std::numeric_limits<double>::infinity();

    /// Game-clock time at which a duration ends; -1 never does.
    static double CalcEndTime(float durationValue);
    /// False, and finished, when the time has passed.
    bool CheckEndTime(double endTime);
    bool IsOwnerAlive() const;

    /// A template by its object's name: the actor's own first, then those of the whole battle.
    Ref<SceneObject> FindPreloadObject(const std::string& objectName) const;
    /// One of that template, from the pool. None without a name or a template.
    Ref<SceneObject> ShowEffect(const std::string& objectName, const Vec3& position, const Quat& rotation,
                                SceneObject* parent = nullptr) const;
    /// The same, at the owner's place and moving with it.
    Ref<SceneObject> ShowFollowingEffect(const std::string& objectName, const Vec3& offset = Vec3(0)) const;
    /// Goes over to a state of the owner's animator; no name changes nothing.
    void CrossFade(const std::string& stateName) const;

    Ref<Actor> _actor;
    Ref<AffectorProcessor> _affectorProcessor;

private:
    eAffectorType _affectorType = eAffectorType::ChangeAction;
    int _teamOfCause = 0;
    bool _finalized = false;
};

/// Makes affectors by their type.
struct AffectorCustomCreator {
    /// Null for types that have no effect of their own.
    static std::shared_ptr<AffectorBase> CreateAffector(eAffectorType affectorType);
    /// Continuous types keep one object for each application, the others share one that is run again.
    static bool IsContinuousAffector(eAffectorType affectorType);
    /// Where a service decides the fight, a device must not run it by itself.
    static bool IsOnlyServer(eAffectorType affectorType) { return affectorType == eAffectorType::BaseDamage; }
};
