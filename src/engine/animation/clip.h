#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/fields.h"

/// How a part of a model stands away from its rest. Turns are degrees about its own x, y and z, applied in the order
/// y, x, z.
struct PartOffset {
    Vec3 pos{0};
    Vec3 turn{0};
    Vec3 size{1};
};

/// How a part arrives at a key. Flow is smooth, level at turning points and never past a key; Over goes 8 % too far.
enum class eArrival { Flow, In, Out, Line, Hold, Over };

/// One part's way through a clip: its position, its turn or its size.
struct ClipTrack {
    struct Key {
        float time = 0;
        Vec3 value{0};
        Vec3 slope{0};
        eArrival arrival = eArrival::Flow;
    };

    std::string partName;
    std::string channelName;
    Vec3 PartOffset::*channel = nullptr;  // none when the name is not one of a place
    std::vector<Key> keys;
    int part = -1;  // in the list of the controller
    bool isFoot = false;

    bool empty() const { return keys.empty(); }
    float duration() const { return keys.empty() ? 0 : keys.back().time; }
    Vec3 rest() const { return channel == &PartOffset::size ? Vec3(1) : Vec3(0); }
    Vec3 Sample(float time) const;
    /// "torso.turn" and its keys; with a length the track closes itself to a loop. False after an error.
    bool Read(const std::string& name, const Json& list, float loopLength, FieldReader& reader);

private:
    void FindSlopes(bool loop);
};

/// Moves parts of a model by keys. All values are offsets from the rest, so that a clip fits every model whose parts
/// have these names, and can be laid over another one.
///
///     "tracks": { "torso.turn": [[0], [0.12, -14,42,0, "out"], [0.2, 14,-22,0, "in"], [0.6]] }
///
/// A key is a time, x, y, z and how the part arrives there. A time alone means the rest, one number serves all axes.
struct Clip {
    static void Describe(Fields& fields);

    float length = 1;  // seconds; of a walk one full loop
    float stride = 0;  // metres of one loop; then the way drives the clip, not time
    float wind = 0;    // end of the wind-up
    float strike = 0;  // the moment of the hit
    bool loop = false;
    int hands = 1;   // 2: the left hand takes the tool too
    float look = 1;  // how much the head follows a target meanwhile
    std::vector<ClipTrack> tracks;
    /// Of the model as a whole, written as "model.pos": jumps out of the ground and such. Without keys it stays where
    /// the game puts it.
    ClipTrack modelTrack;

    /// From the share of a play that has passed to the time within the clip. A slow play keeps the swing as fast as it
    /// was written and waits before it.
    float TimeOf(float normalizedTime, float speed) const;

private:
    friend struct FieldType<Clip>;
    Json trackKeys;
    bool mirror = false;  // footL does what footR does, half a loop later
};
template <>
struct FieldType<Clip> {
    static void Read(Clip& clip, const Json& value, FieldReader& reader);
};

/// The clips of one file by name.
struct ClipSet {
    static constexpr const char* kFolder = "animations";

    std::map<std::string, Clip> clips;
};
template <>
struct FieldType<ClipSet> {
    static void Read(ClipSet& set, const Json& value, FieldReader& reader) {
        FieldType<std::map<std::string, Clip>>::Read(set.clips, value, reader);
    }
};
