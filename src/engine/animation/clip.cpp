/*
 * Reads clips and finds the values they give at a time. Reading a track checks its keys, closes
 * the loop and works out slopes once, so that sampling only has to find two keys and blend them.
 * Length and loop must be settled before the tracks are read, because they decide where the loop
 * closes. TimeOf turns normalised time into the clip's own seconds.
 */
#include "engine/animation/clip.h"

namespace {

constexpr std::pair<std::string_view, eArrival> kArrivals[] = {{"flow", eArrival::Flow}, {"in", eArrival::In},
                                                               {"out", eArrival::Out},   {"line", eArrival::Line},
                                                               {"hold", eArrival::Hold}, {"over", eArrival::Over}};
constexpr std::pair<std::string_view, Vec3 PartOffset::*> kChannels[] = {
    {"pos", &PartOffset::pos}, {"turn", &PartOffset::turn}, {"size", &PartOffset::size}};

template <class T, std::size_t N>
const T* FindName(const std::pair<std::string_view, T> (&list)[N], std::string_view name) {
    for (const auto& [known, value] : list)
        if (known == name) return &value;
    return nullptr;
}

// The forms are [time], [time, all axes] and [time, x, y, z], each with an optional arrival word
// at the end. [0.2, 0,45,0, "in"] gives up the word and leaves four numbers. With the time alone,
// the value set by the caller stays.
bool ReadKey(ClipTrack::Key& key, const Json& json) {
    std::size_t numbers = json.size();
    if (numbers && json[numbers - 1].IsText()) {
        const eArrival* arrival = FindName(kArrivals, json[--numbers].ToText());
        if (!arrival) return false;
        key.arrival = *arrival;
    }
    for (std::size_t i = 0; i < numbers; ++i)
        if (!json[i].IsNumber()) return false;
    key.time = json[0].ToFloat();
    if (numbers == 2) key.value = Vec3(json[1].ToFloat());
    if (numbers == 4) key.value = {json[1].ToFloat(), json[2].ToFloat(), json[3].ToFloat()};
    return numbers == 1 || numbers == 2 || numbers == 4;
}

// Makes footL from footR, half a loop later and mirrored, as 17 evenly spaced keys. For a length
// of 1, the key at 0.25 takes the value at 0.75; those at 0 and 1 both take the one at 0.5, so the
// loop closes.
ClipTrack OtherSide(const ClipTrack& track, float length) {
    constexpr int kSteps = 16;
    ClipTrack other = track;
    other.partName.back() = 'L';
    other.keys.clear();
    const Vec3 mirror = track.channel == &PartOffset::pos ? Vec3(-1, 1, 1) : Vec3(1, -1, -1);
    for (int step = 0; step <= kSteps; ++step) {
        const float time = length * float(step) / kSteps;
        const Vec3 value = track.Sample(std::fmod(time + length / 2, length));
        other.keys.push_back({time, value * mirror, Vec3(0), eArrival::Line});
    }
    return other;
}

}  // namespace

bool ClipTrack::Read(const std::string& name, const Json& list, float loopLength, FieldReader& reader) {
    const std::size_t dot = name.rfind('.');
    if (dot != std::string::npos) partName = name.substr(0, dot);
    // Without a dot, npos + 1 wraps to 0: the whole name becomes the channel and the part stays
    // empty, which the caller refuses.
    channelName = name.substr(dot + 1);
    if (const auto* known = FindName(kChannels, channelName)) channel = *known;
    isFoot = partName.starts_with("foot");
    for (const Json& json : list.elements()) {
        Key key{.value = rest()};
        // Times must rise strictly, or Sample would divide by a span of 0.
        if (!ReadKey(key, json) || (!keys.empty() && key.time <= keys.back().time)) {
            reader.Error(name + ": expected a later key such as [0.2, 0,45,0, \"in\"], found " + json.Dump());
            return false;
        }
        keys.push_back(key);
    }
    if (keys.empty()) {
        reader.Error(name + ": there are no keys");
        return false;
    }
    // Repeats the first key, with its arrival, at the end of the loop: keys at 0 and 0.5 in a loop
    // of 1 become 0, 0.5 and 1.
    if (keys.back().time < loopLength) {
        keys.push_back(keys.front());
        keys.back().time = loopLength;
    }
    FindSlopes(loopLength > 0);
    return true;
}

// Takes the harmonic mean of the slopes on both sides, which leans to the flatter one: 1 and 3
// give 1.5. Where the signs differ it is 0, so the curve does not overshoot at a peak. The ends of
// a loop look across the seam, past the key that repeats the other end.
void ClipTrack::FindSlopes(bool loop) {
    const std::size_t count = keys.size();
    for (std::size_t k = 0; k < count; ++k) {
        const bool first = k == 0;
        const bool last = k == count - 1;
        if (count < 3 || (!loop && (first || last))) continue;
        const Key& here = keys[k];
        const Key& before = first ? keys[count - 2] : keys[k - 1];
        const Key& after = last ? keys[1] : keys[k + 1];
        const float spanBefore = first ? keys.back().time - before.time : here.time - before.time;
        const float spanAfter = last ? after.time - keys[0].time : after.time - here.time;
        for (int axis = 0; axis < 3; ++axis) {
            const float in = (here.value[axis] - before.value[axis]) / std::max(spanBefore, 1e-4f);
            const float out = (after.value[axis] - here.value[axis]) / std::max(spanAfter, 1e-4f);
            keys[k].slope[axis] = in * out <= 0 ? 0 : 2 * in * out / (in + out);
        }
    }
}

// The blend obeys the arrival of the key ahead, the first one later than the time. Outside the
// keys the nearest value stands still. The list must not be empty, which Read sees to.
Vec3 ClipTrack::Sample(float time) const {
    std::size_t next = 0;
    while (next < keys.size() && keys[next].time <= time) ++next;
    if (next == 0) return keys.front().value;
    if (next == keys.size()) return keys.back().value;
    const Key& a = keys[next - 1];
    const Key& b = keys[next];
    const float span = b.time - a.time;
    float u = (time - a.time) / span;
    const float r = 1 - u;
    switch (b.arrival) {
        case eArrival::Flow:
            // A cubic Hermite curve; the slopes are per second and so are multiplied by the span.
            return a.value * ((1 + 2 * u) * r * r) + b.value * (u * u * (3 - 2 * u)) +
                   (a.slope * (u * r * r) - b.slope * (u * u * r)) * span;
        case eArrival::In:
            u = u * u;
            break;
        case eArrival::Out:
            u = 1 - r * r * r;
            break;
        case eArrival::Over:
            // Passes the goal and comes back: u = 0.5 gives 1.0875, u = 1 gives 1.
            u = 1 - r * r * (2.7f * r - 1.7f);
            break;
        case eArrival::Hold:
            u = 0;
            break;
        case eArrival::Line:
            break;
    }
    return a.value + (b.value - a.value) * u;
}

void Clip::Describe(Fields& fields) {
    fields.Add<&Clip::length, &Clip::stride, &Clip::wind, &Clip::strike, &Clip::loop, &Clip::hands, &Clip::look,
               &Clip::mirror>();
    fields("tracks", &Clip::trackKeys);
}

// Below full speed the swing from wind to strike keeps its real pace, and only what comes before
// is stretched. With wind 0.3, strike 0.5 and speed 0.5 the swing starts at 0.4: 0.2 gives 0.15,
// 0.4 gives 0.3, 0.45 gives 0.4, and the strike stays at 0.5.
float Clip::TimeOf(float normalizedTime, float speed) const {
    const float time = (loop ? normalizedTime - std::floor(normalizedTime) : normalizedTime) * length;
    if (speed >= 1 || strike <= 0 || speed <= 0) return time;
    const float start = strike - (strike - wind) * speed;  // where the swing has to begin to end in time
    if (time < start) return time * wind / start;
    if (time < strike) return strike - (strike - time) / speed;
    return time;
}

void FieldType<Clip>::Read(Clip& clip, const Json& value, FieldReader& reader) {
    if (!value.IsObject()) return detail::ExpectedError(reader, "a clip", value);
    reader.ReadFields(FieldsOf<Clip>(), &clip, value);
    if (!(clip.length > 0)) {
        reader.Error("a clip needs a length");
        clip.length = 1;
    }
    clip.loop = clip.loop || clip.stride > 0;
    const Json keys = std::exchange(clip.trackKeys, {});
    for (const auto& [name, list] : keys.members()) {
        ClipTrack track;
        if (!track.Read(name, list, clip.loop ? clip.length : 0, reader)) continue;
        if (!track.channel || track.partName.empty()) {
            reader.Error("expected a track such as \"torso.turn\", found \"" + name + '"');
            continue;
        }
        // Kept out of the tracks, so the controller gives it no part index.
        if (name == "model.pos") {
            clip.modelTrack = std::move(track);
            continue;
        }
        clip.tracks.push_back(std::move(track));
        if (clip.mirror && clip.tracks.back().partName == "footR")
            clip.tracks.push_back(OtherSide(clip.tracks.back(), clip.length));
    }
}
