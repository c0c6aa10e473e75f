#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/core/component.h"

struct AnimatorController;
struct AnimatorState;

/// What a state of the interface does over time: changes values, calls handlers.
struct TimelineState {
    struct Call {
        static void Describe(Fields& fields);
        float at = 0;  // seconds
        Event<> call;
    };
    static void Describe(Fields& fields);

    std::string name;
    float length = 0;  // 0: up to its last key or call
    bool loop = false;
    std::vector<Call> calls;
    Json trackKeys;
    std::vector<ClipTrack> tracks;  // made of them
};
template <>
struct FieldType<TimelineState> {
    static void Read(TimelineState& state, const Json& value, FieldReader& reader);
    static void Copy(TimelineState& to, const TimelineState& from, const CloneMap& map);
};

/// Animations of the interface, played by the animator on the same object, which needs no controller then: opening and
/// closing, counting up, one thing after the other.
///
///     { "type": "Animator", "unscaledTime": true },
///     { "type": "Timeline", "states": [
///         { "name": "In", "tracks": { "Panel.alpha": [[0, 0], [0.18, 1]], "Panel.size": [[0, 0.94], [0.18, 1, "out"]]
///         },
///           "calls": [{ "at": 0.4, "call": ["ResultCanvas.ShowGold"] }] } ] }
///
/// A track names a part and `pos`, `turn`, `size` or any number that a component of the part has; without a part it is
/// the object's own. After its last key it leaves the value alone. The first state begins when the object is switched
/// on.
class Timeline final : public Component {
public:
    static void Describe(Fields& fields);

    std::vector<TimelineState> states;

    // For its animator.
    std::shared_ptr<const AnimatorController> MakeController() const;
    void Show(const AnimatorState& state, float normalizedTime, bool entered);

    void OnCreated() override;

private:
    struct Part {
        Ref<SceneObject> object;
        Vec3 turn{0};
        Vec3 scale{1};
        Vec3 home{0};  // without what a track adds
        Vec3 moved{0};
        Vec3 written{0};
    };
    /// What a track changes: the place of a part, or a field of a component.
    struct Target {
        int part = -1;
        Ref<Component> component;
        const Field* field = nullptr;
    };
    struct Running {
        std::vector<Target> targets;  // one for each track
        float time = -1;
    };

    Target FindTarget(const ClipTrack& track);
    void Apply(const ClipTrack& track, const Target& target, float time);
    void CallBetween(const TimelineState& state, float after, float upTo);

    std::vector<Part> _parts;
    std::vector<Running> _running;  // for each state
};
