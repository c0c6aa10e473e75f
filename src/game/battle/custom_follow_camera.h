#pragma once
#include <optional>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

class Collider;
class MonsterActor;

/// Keeps the camera behind the main character: always at the same distance along its own view, smoothly, and sideways
/// within the floor of the map. It never turns the camera. In a fight it shows foes rather than what lies beyond the
/// floor, leans towards whom the hero strikes, and whoever stands where a great blow will land sees the nearest place
/// where it won't. After the fight it leans towards the post that leads on.
class CustomFollowCamera final : public SceneInstance<CustomFollowCamera> {
public:
    static void Describe(Fields& fields);

    /// The floor's edges are that far from the middle of the picture.
    static constexpr float LEFT_LIMIT = -3.93f;
    static constexpr float RIGHT_LIMIT = 3.93f;
    /// Frames a second while it catches up.
    static constexpr int AdjustTargetFrameRate = 50;

    Ref<SceneObject> targetTransform;
    /// From the target to the middle of the picture: foes and gates wait ahead, and the thumb covers what lies behind.
    Vec3 aimOffset{0};
    /// So far does it look back to foes behind the target, who would be struck from under the thumb otherwise.
    float mostLookBack = 0;
    /// Cards lie over the lower half of the picture: the target stands in its middle, above them.
    bool isCoveredBelow = false;
    float smoothTime = 0.3f;
    bool checkPlaneLeftRightQuad = true;
    /// The next late step jumps to the target.
    bool immediatelyUpdate = false;

    /// Great moments lead it from its target towards another place (share 0 to 1), and closer by a part of its
    /// distance. The target stays in the picture.
    Vec3 asidePlace{0};
    float asideShare = 0;
    float closer = 0;

    float distanceToTarget() const { return _distanceToTarget; }
    void SetDistanceToTarget(float distance) { _distanceToTarget = distance < 0 ? 0 : distance; }
    float followSpeed() const { return _followSpeed; }
    void SetFollowSpeed(float speed) { _followSpeed = speed < 0 ? 0 : speed; }
    /// Where the camera wants to be.
    Vec3 cameraRelativePosition() const;

    /// The floor of a new map: greatest and smallest z, smallest and greatest x.
    void OnLoadPlaneObject(float quadUp, float quadDown, float quadLeft, float quadRight);
    float cachedQuadUp() const { return _quadUp; }
    float cachedQuadDown() const { return _quadDown; }
    float cachedQuadLeft() const { return _quadLeft; }
    float cachedQuadRight() const { return _quadRight; }

    /// What lies there for the player must not lie under his thumb.
    void ShowToTake(const Ref<SceneObject>& thing, bool isThere);
    bool HasToTakeNear(const Vec3& place, float distance) const;

    void OnCreated() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    struct Sight {
        Vec3 way{0};      // from where it would look if nobody fought to where it sees them all
        float wider = 1;  // than usual, where they are too far apart for that
        bool boss = false;
    };
    struct SeenBoss {
        Ref<MonsterActor> actor;
        // Metres from his middle to where arms, wings and what he holds end at the side, and from his feet to his hat,
        // so far.
        float reach = 0, height = 0;
    };
    struct Body {
        Vec3 place;
        float reach;
    };
    Sight LookForFoes(const Vec3& target) const;
    void LookWhoIsStruck(float seconds);
    Vec3 LeanToStruck(Vec3 middle) const;
    void RememberBosses(float seconds);
    void LookForRefuge(float seconds);
    Sight WithRefuge(Sight sight, const Vec3& target, const std::vector<Body>& bosses) const;
    Sight OverFloor(Sight sight, const Vec3& target, const std::vector<Body>& bosses) const;
    void StayWide(Sight& sight, float seconds);
    Vec3 MiddleWithoutFoes(const Vec3& target) const;
    Vec3 PlaceFor(Vec3 aim) const;
    Vec3 WithTargetInPicture(Vec3 place) const;
    void Widen();
    void AdjustFrameRate(float lag);

    float _distanceToTarget = 30;
    float _followSpeed = 3;
    Ref<SceneObject> _prevTargetTransform;
    Vec3 _velocity{0}, _lastPlace{0};  // of the target
    std::vector<Ref<SceneObject>> _thingsToTake;
    Sight _foes;
    Vec3 _foesVelocity{0};
    float _widerVelocity = 0;
    std::vector<SeenBoss> _bosses;  // until their bodies are gone
    float _untilMeasured = 0;
    Ref<Collider> _struck;
    float _aimsElsewhere = 0;  // seconds
    std::optional<Vec3> _refuge;
    float _untilNextLook = 0;
    float _staysWide = 0, _wide = 1;
    float _quadUp = 0, _quadDown = 0, _quadLeft = 0, _quadRight = 0;
    bool _quadLoaded = false;
    bool _appliedAdjust = false;
};
