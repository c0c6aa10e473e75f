#pragma once
#include <memory>
#include <vector>

#include "engine/core/component.h"
#include "engine/physics/contact_listener.h"
#include "game/battle/hitobject/hit_gates.h"
#include "game/battle/hitobject/hit_parameter.h"

class Actor;
class AffectorProcessor;
class Animator;
class Body;
class Collider;
class HitObjectAnimator;
class HitObjectLineRenderer;
class HitObjectMovement;
class HitObjectSphereCastRayPath;
class Renderer;
class TargetingProcessor;
struct MeHitObject;

/// An attack that is out in the world: a shot that flies until it touches something, or an area or a thick ray that
/// tests again and again who stands in it. Pooled: one that is switched off is free.
///
/// `InitializeHit` fires a description. What strikes at once does so without an object.
class HitObject final : public Component, public ContactListener, public TriggerListener {
public:
    /// From this life time on a hit never ends by time.
    static constexpr float kEndless = 10000;

    // ---- Firing
    /// Fires a description with all its copies and patterns. Answers the main object, or null when there is none.
    ///
    /// `spawnTransform` is where it appears (the actor, a part of its model, or the hit object whose animation fires
    /// it), `parentTransform` where the attacker stands.
    static HitObject* InitializeHit(const Transform& spawnTransform, const MeHitObject& meHit, Actor& parentActor,
                                    const Transform& parentTransform, HitOrigin origin = {});
    /// A free object of the description's template at that place; null for what leaves no object behind.
    static HitObject* GetCachedHitObject(const MeHitObject& meHit, const Vec3& position, const Quat& rotation);
    void InitializeHitObject(const MeHitObject& meHit, Actor& parentActor, const HitOrigin& origin);
    static StatusStructForHitObject CopyEtcStatusForHitObject(const Actor& actor, const MeHitObject& meHit,
                                                              const HitOrigin& origin);
    /// Whether the actor is in a normal attack: to those alone level packs add shots.
    static bool IsAttackState(const Actor& actor);
    /// It is no weaker for strikes that others fire beside it.
    void CountAlone() {
        _statusStructForHitObject.parallelAddCountByLevelPack = _statusStructForHitObject.repeatAddCountByLevelPack = 0;
    }

    // ---- Where a hit appears and where it goes
    static Vec3 GetSpawnPosition(const Transform& spawnTransform, const MeHitObject& meHit,
                                 const Transform& parentActorTransform, const Actor& parentActor,
                                 int hitSignalIndexInAction);
    static Vec3 GetParallelSpawnPosition(const Transform& spawnTransform, const MeHitObject& meHit,
                                         const Transform& parentActorTransform, int parallelCount, int parallelIndex,
                                         float parallelDistance, const Actor& parentActor, int hitSignalIndexInAction);
    static Vec3 GetTargetPosition(const MeHitObject& meHit, const Actor& parentActor, int hitSignalIndexInAction);
    static Vec3 GetSpawnDirection(const Vec3& spawnPosition, const Transform& spawnTransform, const MeHitObject& meHit,
                                  const Transform& parentActorTransform, const Vec3& targetPosition,
                                  const TargetingProcessor* targetingProcessor);
    /// What is aimed at without a target: 4 m ahead.
    static Vec3 GetFallbackTargetPosition(const Transform& transform);

    // ---- What it is doing
    const MeHitObject* signal() const { return _signal.get(); }
    const StatusStructForHitObject& statusStructForHitObject() const { return _statusStructForHitObject; }
    double createTime() const { return _createTime; }
    const Vec3& createPosition() const { return _createPosition; }
    const Ref<HitObjectMovement>& hitObjectMovement() const { return _hitObjectMovement; }
    const Ref<Body>& GetRigidbody() const { return _rigidbody; }
    const Ref<Collider>& GetCollider() const { return _collider; }
    /// Affectors that wipe hostile shots leave it alone.
    bool IsIgnoreRemoveColliderAffector() const;
    /// When the attack began, for the gate pillar: it counts no attack that is older than itself.
    double GetGatePillarCompareTime() const;

    // ---- Striking
    /// Tests an area or a ray once; range signals call it in each frame of their span.
    void UpdateAreaOrSphereCast();
    /// Strikes that collider as if this had touched it.
    void OnCollisionByCollider(Collider& collider);
    /// Whomever it has struck it may strike once more.
    void StrikeAnew();
    /// Begins with a jump from there to the next target.
    void RicochetFrom(Collider& collider);
    /// The first wall on a way over the ground, at that height.
    static bool CheckRaycastWall(const Vec3& areaPosition, const Vec3& areaForward, float maxDistance,
                                 float raycastWallHeight, Vec3& contactPoint, Vec3& contactNormal);

    // ---- Ending
    void OnFinalizeByLifeTime();
    void OnFinalizeByDistance();
    void OnFinalizeByCollision(bool plane, bool actor);
    void OnFinalizeByRangeSignal();
    /// Wiped by the other side; the effect of its hit is shown at that rate.
    void OnFinalizeByRemove(float hitEffectShowRate);
    /// Ends it at once, or after the end that its animator is playing.
    void FinalizeHitObject(bool ignoreAnimator);
    /// Also for actors that can no longer be touched, such as dead ones.
    static void EnableRigidbodyAndCollider(bool enable, Body* rigidbody, Collider* collider,
                                           Collider* additionalCollider = nullptr, bool resetVelocityOnDisable = true);

    void OnCreated() override;
    void OnUpdate() override;
    void OnContactBegin(std::span<const Contact> contacts) override;
    void OnTriggerStay(Collider& other) override;
    void OnDisabled() override;

private:
    struct IgnoredCollider {
        Ref<Collider> collider;
        bool isStatic;
        bool addedNow;
        Vec3 position;  // its own when it began to ignore it
    };

    // Set-up
    void SetLayer();
    void FindParts();
    void InitializeDisableObject();
    void InitializeColliders();
    void InitializeCompanions(Actor& parentActor, int hitSignalIndexInAction);

    // Contacts
    void TouchActor(Collider& collider, const Vec3& point, const Vec3& normal, bool byTime);
    void TouchWall(const Contact& contact, bool isQuad);
    void GoOnFrom(Collider& collider, const AffectorProcessor& processor);
    void OnPostCollided();
    bool Ricochet();
    void OnCollisionEnterAffectorProcessor(AffectorProcessor& processor, const Vec3& point, const Vec3& normal);
    bool IsThroughShown(bool isQuad);
    void ShowContact(const Vec3& point, const Vec3& normal);
    Vec3 GetHitEffectLineRendererStartPosition(const Vec3& nextPosition);
    void AddIgnoreList(Collider& collider, bool movableObject);
    void ClearIgnoreList();
    void UpdateIgnoreList();

    // Life
    void Grow();
    void Resize(float size);
    bool IsOverTime() const;
    bool IsTooFar() const;
    void Hide();

    unsigned _firing = 0;  // tells whether it is still the same shot after somebody was struck
    std::shared_ptr<const MeHitObject> _signal;
    double _createTime = 0;
    float _additionalLifeTime = 0;
    Vec3 _createPosition{0};
    Vec3 _createForward{0};
    double _parentHitObjectCreateTime = 0;
    float _dynamicMaxDistanceByTargetDistance = 0;
    std::shared_ptr<const StatusBase> _statusBase;
    StatusStructForHitObject _statusStructForHitObject;

    float _size = 1;  // times that of its template
    float _firstSize = 1;
    float _growth = 0;
    float _harder = 1;  // than when it was fired, since it has grown
    float _flown = 0;   // metres, also on the way back
    Vec3 _grownAt{0};

    Ref<Body> _rigidbody;
    Ref<Collider> _collider;
    Ref<Collider> _triggerForHitStay;
    bool _partsFound = false;
    std::vector<Ref<SceneObject>> _listDisableObjectAfterCollision;
    std::vector<Ref<Renderer>> _listDisableRendererAfterCollision;
    bool _disableSelfObjectAfterCollision = false;

    int _remainMonsterThroughCount = 0;  // -1: endless
    int _remainBounceWallQuadCount = 0;
    int _remainRicochetCount = 0;
    bool _wallThrough = false;
    bool _quadThrough = false;
    bool _ignoreWallCollidedEffect = false;

    Ref<HitObjectMovement> _hitObjectMovement;
    Ref<HitObjectLineRenderer> _hitObjectLineRenderer;
    Ref<HitObjectAnimator> _hitObjectAnimator;
    Ref<Animator> _animator;
    Ref<HitObjectSphereCastRayPath> _hitObjectSphereCastRayPath;

    static constexpr int HitObjectAnimatorUpdateWaitCount = 3;
    int _waitHitObjectAnimatorUpdateCount = 0;
    bool _hitObjectAnimatorStarted = false;

    bool _settedHitEffectLineRendererStartPosition = false;
    Vec3 _reservedHitEffectLineRendererStartPosition{0};
    HitGates _gates;
    std::vector<IgnoredCollider> _listIgnoreCollider;
};
