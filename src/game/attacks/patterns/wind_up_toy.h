#pragma once
#include <string>
#include <vector>

#include "game/battle/hitobject/continuous_hit_object_generator_base.h"

class Animator;
class MonsterActor;

/// Stands where its attacker has left it, and shoots at whoever is nearest to it until it has run down, whatever he
/// does meanwhile. Those of one template leave each other room. Some end with a blow of their own.
class WindUpToy final : public ContinuousHitObjectGeneratorBase {
public:
    WindUpToy() { disableOnChangeState = attachChild = false; }
    static void Describe(Fields& fields);

    float seconds = 5;     // until it has run down
    float startDelay = 0;  // before the first shot
    float interval = 1;
    float reach = 5;
    float room = 0;        // metres to the next one; 0: they may stand in each other
    int mostStanding = 0;  // one more ends the one that has run longest; 0: as many as come
    /// Parts that shoot in turn. Without any it turns to its target and shoots itself.
    std::vector<Ref<SceneObject>> shooters;
    bool together = false;               // all of them at once, at whoever is nearest to the middle
    bool followParentTransform = false;  // it goes with its attacker
    float lastRun = 0;                   // metres a second towards the nearest foe, for its last blow there
    /// Shrinks until it has run down.
    Ref<SceneObject> timeLeft;
    /// It shows one of these.
    std::vector<Ref<SceneObject>> looks;
    Ref<SceneObject> endEffect;

    // Marks on its attacker (`DefaultContainer`) that change it.
    std::string rewindMark;  // who comes back to it winds it up again
    Ref<SceneObject> rewindEffect;
    std::string burstMark;  // only then it ends with the attack that `burst` describes; empty: always
    Ref<SceneObject> burst;

    void OnUpdate() override;

private:
    void Start() override;
    void FindRoom();
    std::vector<WindUpToy*> Others() const;
    bool HasMark(const std::string& mark) const;
    bool IsLeft() const;
    void ShowHere(const Ref<SceneObject>& effect) const;
    void Rewind();
    void RunDown();
    bool Bursts() const { return burst && (burstMark.empty() || HasMark(burstMark)); }
    void RunToFoe();
    void End();
    void Turn(const Vec3& way);
    void Shoot();
    void ShootFrom(SceneObject& shooter, const Vec3& way);
    /// The nearest one that can be shot from there.
    const MonsterActor* FoeNear(const Vec3& place) const;
    /// From a place to him; none: zero. In metres.
    Vec3 WayToFoe(const Vec3& from) const;

    float _age = 0;
    float _untilShot = 0;
    float _lastRunTime = 0;  // left; 0: it still stands
    std::vector<Ref<Animator>> _animators;
    Ref<SceneObject> _shown;
    std::size_t _nextShooter = 0;
    bool _wasLeft = false;  // its attacker has gone away from it since it was wound up
};
