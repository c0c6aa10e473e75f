/*
 * Plays tracks and calls of interface states. Reading a state turns its JSON keys into tracks and
 * settles its length; OnCreated finds what each track changes; MakeController gives the animator a
 * controller with the same names, lengths and loops. Show then receives the animator's time, finds
 * the state by its hash, applies the tracks and makes the calls that fell due since the last Show.
 */
#include "engine/animation/timeline.h"

#include "engine/animation/animator_controller.h"
#include "engine/core/component_type.h"
#include "engine/core/log.h"
#include "engine/core/scene_object.h"

namespace {

/// Writes single numbers into described fields.
class NumberWriter final : public FieldReader {
public:
    void Write(Component& component, const Field& field, float value) {
        field.read(field.at(static_cast<Object*>(&component), field.member), Json(double(value)), *this);
    }
    // Only single numbers pass through this reader, so there are no references or events to deal
    // with.
    Object* Resolve(const std::string&, bool (*)(Component&)) override { return nullptr; }
    void Bind(const Json&, EventBindings&) override {}
    void Error(const std::string& message) override { Log::Error("Timeline: {}", message); }
};

}  // namespace

void TimelineState::Call::Describe(Fields& fields) {
    fields.Add<&Call::at, &Call::call>();
}

void TimelineState::Describe(Fields& fields) {
    fields.Add<&TimelineState::name, &TimelineState::length, &TimelineState::loop>();
    fields("tracks", &TimelineState::trackKeys);
    fields.Add<&TimelineState::calls>();
}

void Timeline::Describe(Fields& fields) {
    fields.Add<&Timeline::states>();
}

void FieldType<TimelineState>::Read(TimelineState& state, const Json& value, FieldReader& reader) {
    if (!value.IsObject()) return detail::ExpectedError(reader, "a state", value);
    reader.ReadFields(FieldsOf<TimelineState>(), &state, value);
    // Above 0, so that a state without keys and calls still gets a length.
    float end = 0.01f;
    for (const auto& [name, keys] : state.trackKeys.members()) {
        ClipTrack track;
        if (!track.Read(name, keys, state.loop ? state.length : 0, reader)) continue;
        end = std::max(end, track.duration());
        state.tracks.push_back(std::move(track));
    }
    for (const TimelineState::Call& call : state.calls) end = std::max(end, call.at);
    // With the last key at 0.2 and a call at 0.5 the state lasts 0.5 seconds. A length that was
    // given stays, even if it is shorter.
    if (state.length <= 0) state.length = end;
}

void FieldType<TimelineState>::Copy(TimelineState& to, const TimelineState& from, const CloneMap& map) {
    to = from;
    // The assignment above knows nothing of `map`, so the calls are copied once more with it.
    FieldType<std::vector<TimelineState::Call>>::Copy(to.calls, from.calls, map);
}

std::shared_ptr<const AnimatorController> Timeline::MakeController() const {
    auto controller = std::make_shared<AnimatorController>();
    for (const TimelineState& state : states) {
        AnimatorState& made = controller->states.emplace_back();
        made.name = state.name;
        // Show compares this hash, so two states with the same name would be shown together.
        made.hash = AnimatorHash(state.name);
        made.length = state.length;
        made.loop = state.loop;
    }
    return controller;
}

void Timeline::OnCreated() {
    for (const TimelineState& state : states) {
        Running& running = _running.emplace_back();
        // Targets stand in the order of the tracks, and _running in the order of `states`. Show
        // relies on both, so neither list may change afterwards.
        for (const ClipTrack& track : state.tracks) running.targets.push_back(FindTarget(track));
    }
}

Timeline::Target Timeline::FindTarget(const ClipTrack& track) {
    SceneObject* object = track.partName.empty() ? &this->object() : this->object().Find(track.partName);
    if (!object) object = this->object().FindInTree(track.partName);
    if (object && track.channel) {
        // Tracks of the same object share one Part, so that its resting turn, scale and position
        // are recorded once, before any track has changed them.
        for (std::size_t i = 0; i < _parts.size(); ++i)
            if (_parts[i].object == object) return {int(i)};
        const Transform& place = object->transform;
        _parts.push_back({object, ToEuler(place.localRotation()), place.localScale(), place.localPosition()});
        return {int(_parts.size()) - 1};
    }
    // The first component that has a field of this name gets the track.
    if (object)
        for (Component* component : object->components())
            if (const Field* field = component->type().fields().Find(track.channelName)) return {-1, component, field};
    Log::Error("Timeline on \"{}\": there is no \"{}.{}\"", this->object().name, track.partName, track.channelName);
    // Apply does nothing with an empty target, so the other tracks still play.
    return {};
}

void Timeline::Apply(const ClipTrack& track, const Target& target, float time) {
    const Vec3 value = track.Sample(time);
    // A field is a single number and takes only x of the sample.
    if (Component* component = target.component.Get()) return NumberWriter().Write(*component, *target.field, value.x);
    if (target.part < 0) return;
    Part& part = _parts[std::size_t(target.part)];
    if (!part.object) return;
    Transform& place = part.object->transform;
    if (track.channel == &PartOffset::pos) {  // others may move it too
        // A position other than the last one written means that somebody moved the part. With home
        // 10 and an offset of 300 it was put at 310; found at 315, its home becomes 15.
        if (place.localPosition() != part.written) part.home = place.localPosition() - part.moved;
        part.moved = value;
        part.written = part.home + value;
        place.SetLocalPosition(part.written);
    }
    // Turn and scale start from the values recorded at creation, so changes by others are
    // overwritten.
    if (track.channel == &PartOffset::turn) place.SetLocalRotation(Euler(part.turn + value));
    if (track.channel == &PartOffset::size) place.SetLocalScale(part.scale * value);
}

void Timeline::CallBetween(const TimelineState& state, float after, float upTo) {
    // A call exactly at `upTo` is made now and not again next time, when that moment is `after`.
    // The object is asked before each call, because a handler may switch it off. Calls due
    // together run in the order of the list, not by time.
    for (const TimelineState::Call& call : state.calls)
        if (after < call.at && call.at <= upTo && activeAndEnabled()) call.call();
}

void Timeline::Show(const AnimatorState& shown, float normalizedTime, bool entered) {
    for (std::size_t i = 0; i < _running.size(); ++i) {
        const TimelineState& state = states[i];
        if (AnimatorHash(state.name) != shown.hash) continue;
        const float time = (state.loop ? normalizedTime - std::floor(normalizedTime) : normalizedTime) * state.length;
        // -1 lies before a call at 0, which would otherwise be missed on entering.
        float before = entered ? -1 : _running[i].time;
        // In a loop of 1 second, going from 0.9 to 0.2 makes the calls after 0.9 up to the end,
        // then those from 0 to 0.2.
        if (time < before) {  // the next round of a loop
            CallBetween(state, before, state.length);
            before = -1;
        }
        // Compares the previous time, so a track is applied once more after its last key: with a
        // duration of 0.2, a step from 0.15 to 0.25 still sets the final value, and the next step
        // leaves it alone. Tracks go before calls, so handlers find the new values.
        for (std::size_t t = 0; t < state.tracks.size(); ++t)
            if (before < state.tracks[t].duration()) Apply(state.tracks[t], _running[i].targets[t], time);
        _running[i].time = time;
        CallBetween(state, before, time);
    }
}
