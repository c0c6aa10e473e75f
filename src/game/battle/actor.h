#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

class ActionController;
class ActorStatus;
class AffectorProcessor;
class BaseCharacterController;
class Body;
class Collider;
class CooltimeProcessor;
class TargetingProcessor;
class Team;

/// The root of every battle entity. The rest of the game talks to any actor through its virtual operations, without
/// asking what it is.
class Actor : public Component {
public:
    enum eGrade { Normal, Heroic, Legendary };

    static void Describe(Fields& fields);

    // Set by the template.
    std::string actorId;
    std::vector<Ref<SceneObject>> commonPoolPreloadObjectList;
    std::vector<Ref<SceneObject>> selfPassivePreloadObjectList;
    float gaugeOffsetY = 0;

    // Filled by InitializeComponent.
    Ref<ActionController> actionController;
    Ref<BaseCharacterController> baseCharacterController;  // some have none
    Ref<CooltimeProcessor> cooltimeProcessor;
    Ref<ActorStatus> actorStatus;
    Ref<AffectorProcessor> affectorProcessor;
    Ref<Team> team;
    Ref<TargetingProcessor> targetingProcessor;

    virtual bool IsMonsterActor() const { return false; }
    virtual bool IsPlayerActor() const { return false; }
    /// Once, when the object is created.
    virtual void InitializeComponent();
    /// Once, before the first frame in which it is active.
    virtual void InitializeActor();
    virtual void OnChangedHP();
    virtual void OnChangedSP() {}
    virtual void OnDie();
    virtual void EnableAI(bool /*enable*/) {}

    Collider* GetCollider() const;
    Body* GetRigidbody() const;

    void OnCreated() override { InitializeComponent(); }

protected:
    Ref<Body> _rigidbody;
    Ref<Collider> _collider;
};
