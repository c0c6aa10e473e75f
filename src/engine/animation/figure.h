#pragma once
#include <optional>
#include <vector>

#include "engine/animation/clip_player.h"
#include "engine/animation/soft_layers.h"
#include "engine/core/component.h"

struct AnimatorController;

/// Moves the parts of a model, which are the children named like the parts of the clips: root, torso, head, handR and
/// so on. Its animator says which clip is shown; leaning, looking and being struck come from here.
///
/// Their places in the template are the rest pose. A tool rides in the right hand but turns with the torso; for
/// two-handed clips the left hand finds the tool's child "grip".
class Figure final : public Component {
public:
    static void Describe(Fields& fields);

    float weight = 1;           // heavy ones give way less: heroes 1.5, creatures 1, bosses 5
    bool fallsInPlace = false;  // what it leaves behind comes from there
    /// The head follows it.
    Ref<SceneObject> lookTarget;

    /// Struck from somewhere; the direction points away from the attacker, power 1 is a normal hit.
    void Flinch(const Vec3& direction, float power = 1);
    /// It has fallen, and flies off in metres a second. Only the model: the body stays where it is.
    void Fling(const Vec3& velocity) {
        if (!fallsInPlace) _soft.Fling(velocity);
    }
    /// Its own shot.
    void Recoil(float power = 1) { _soft.Recoil(power); }
    /// A landing.
    void Squash(float power = 1) { _soft.Squash(power); }
    /// Stands still for a moment, as does who strikes at close range; up to twice as long for a hard blow. Only the
    /// pose: states and signals go on.
    void HitStop(float power = 1);

    // For its animator.
    void Bind(const AnimatorController& controller);
    void Pose(ShownClip shown, float delta, float speed);

    void OnEnabled() override;
    void OnLateUpdate() override;
    void CopyFrom(const Figure& other, const CloneMap& map);

private:
    struct Part {
        Ref<SceneObject> object;
        Vec3 position{0};
        Quat rotation = kNoRotation;
        Vec3 scale{1};
    };

    PartOffset* OffsetOf(int part) { return part < 0 ? nullptr : &_pose[std::size_t(part)]; }
    void FollowBody();
    void HoldTool(bool bothHands, float delta);
    void Write();
    void MoveModel(const ShownClip& shown);

    std::vector<Part> _parts;
    std::vector<PartOffset> _pose;
    ClipPlayer _player;
    SoftLayers _soft;
    SoftLayers::Body _body;
    const Clip* _hit = nullptr;
    Ref<SceneObject> _grip;
    int _root = -1, _shade = -1, _torso = -1, _head = -1, _handR = -1, _handL = -1, _tool = -1;
    unsigned _play = 0;
    bool _otherTurn = true;
    float _modelTime = 0;  // how far the clip has moved the model as a whole
    bool _inAction = false;
    bool _placed = false;   // its last place is known
    bool _settled = false;  // nothing swings from before
    float _delta = 0;       // of the last pose
    float _bothHands = 0;
    float _still = 0;  // seconds of hit stop left
    float _sinceHitStop = 1;
};
