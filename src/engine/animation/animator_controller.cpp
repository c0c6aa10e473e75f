/*
 * Turns the JSON of a controller into states, transitions and clips linked by pointer and index.
 * Reading starts from a copy of the base, lays the file's own clips, states and transitions over
 * it, and then connects everything anew. The order is clips, states, transitions: states take
 * their length from clips already found, and transitions look for states that must all be there by
 * then. What cannot be found is reported to the reader.
 */
#include "engine/animation/animator_controller.h"

#include "data/number_text.h"
#include "engine/content/assets.h"

namespace {

/// A controller as it is written.
struct ControllerFile {
    static void Describe(Fields& fields) {
        fields.Add<&ControllerFile::base, &ControllerFile::clips, &ControllerFile::states,
                   &ControllerFile::transitions>();
    }

    Asset<AnimatorController> base;
    std::vector<Asset<ClipSet>> clips;
    // Kept as raw JSON because each state has to be read onto the one that the base already holds.
    Json states;
    std::vector<AnimatorTransition> transitions;
};

}  // namespace

bool AnimatorStateInfo::IsTag(std::string_view tag) const {
    return state && std::find(state->tags.begin(), state->tags.end(), tag) != state->tags.end();
}

void AnimatorState::Describe(Fields& fields) {
    fields
        .Add<&AnimatorState::clip, &AnimatorState::otherClip, &AnimatorState::length, &AnimatorState::loop,
             &AnimatorState::speed, &AnimatorState::speedParameter, &AnimatorState::tags, &AnimatorState::behaviours>();
}

void AnimatorTransition::Describe(Fields& fields) {
    fields.Add<&AnimatorTransition::from, &AnimatorTransition::to, &AnimatorTransition::when,
               &AnimatorTransition::after, &AnimatorTransition::fade, &AnimatorTransition::offset>();
}

bool AnimatorCondition::Holds(float is) const {
    switch (compare) {
        case eCompare::Equal:
            return is == value;
        case eCompare::NotEqual:
            return is != value;
        case eCompare::Less:
            return is < value;
        case eCompare::Greater:
            return is > value;
        case eCompare::LessOrEqual:
            return is <= value;
        case eCompare::GreaterOrEqual:
            return is >= value;
    }
    return false;
}

void FieldType<AnimatorCondition>::Read(AnimatorCondition& condition, const Json& value, FieldReader& reader) {
    using enum AnimatorCondition::eCompare;
    // Signs that contain others come first: with "=" before "!=", "a!=1" would name the parameter
    // "a!", and with "<" before "<=" the number would begin with "=".
    static constexpr std::pair<std::string_view, AnimatorCondition::eCompare> kSigns[] = {
        {"<=", LessOrEqual}, {">=", GreaterOrEqual}, {"!=", NotEqual}, {"=", Equal}, {"<", Less}, {">", Greater}};

    std::string text = value.ToText();
    std::erase(text, ' ');
    condition.parameter = text;
    // "!Charge" holds when Charge equals 0. A bare name keeps the default of the struct, not equal
    // to 0.
    if (text.starts_with('!')) {
        condition.parameter = text.substr(1);
        condition.compare = Equal;
    }
    for (const auto& [sign, compare] : kSigns) {
        const std::size_t at = text.find(sign);
        if (at == std::string::npos || at == 0) continue;
        condition.parameter = text.substr(0, at);
        condition.compare = compare;
        // An unreadable number empties the name, which leads to the error below.
        if (!ParseNumber(text.substr(at + sign.size()), condition.value)) condition.parameter.clear();
        break;
    }
    if (condition.parameter.empty()) detail::ExpectedError(reader, "a condition such as \"fHpRatio < 0.5\"", value);
}

const AnimatorState* AnimatorController::Find(int stateHash) const {
    for (const AnimatorState& state : states)
        if (state.hash == stateHash) return &state;
    return nullptr;
}

const Clip* AnimatorController::FindClip(const std::string& name) const {
    const auto found = clips.find(name);
    return found == clips.end() ? nullptr : &found->second;
}

int AnimatorController::FindPart(std::string_view name) const {
    const auto found = std::find(parts.begin(), parts.end(), name);
    return found == parts.end() ? -1 : int(found - parts.begin());
}

int AnimatorController::FindParameter(int hash) const {
    for (std::size_t i = 0; i < parameters.size(); ++i)
        if (parameters[i].hash == hash) return int(i);
    return -1;
}

// The reference holds only until the next state is added, since the vector may move its elements.
AnimatorState& AnimatorController::GetOrAddState(const std::string& name) {
    const int hash = AnimatorHash(name);
    for (AnimatorState& state : states)
        if (state.hash == hash) return state;
    AnimatorState& added = states.emplace_back();
    added.name = name;
    added.hash = hash;
    return added;
}

// The first caller decides the starting value; later ones get the same index and their value is
// ignored. Speeds are added with 1 before conditions with 0, so a new parameter used for both
// starts at 1.
int AnimatorController::AddParameter(const std::string& name, float value) {
    const int hash = AnimatorHash(name);
    if (const int known = FindParameter(hash); known >= 0) return known;
    parameters.push_back({hash, value});
    return int(parameters.size()) - 1;
}

void AnimatorController::ConnectClips(FieldReader& reader) {
    // Parts are only appended, so indices taken over from the base stay right. With two parts
    // known, a track of a third one gets index 2.
    for (auto& [name, clip] : clips)
        for (ClipTrack& track : clip.tracks) {
            track.part = FindPart(track.partName);
            if (track.part >= 0) continue;
            track.part = int(parts.size());
            parts.push_back(track.partName);
        }
    // A copied state still points at a clip in the base's own map, so every state is looked up
    // again. An empty name gives null without an error.
    for (AnimatorState& state : states) {
        const auto find = [&](const std::string& name) {
            const Clip* clip = FindClip(name);
            if (!clip && !name.empty()) reader.Error("the state \"" + state.name + "\" has no clip \"" + name + '"');
            return clip;
        };
        state.shownClip = find(state.clip);
        state.shownOtherClip = find(state.otherClip);
    }
}

void AnimatorController::ConnectStates(FieldReader& reader) {
    int behaviours = 0;
    for (AnimatorState& state : states) {
        // A clip that was found decides length and loop, whatever the state says. Without one the
        // state's own length counts, and zero, negative and NaN all become 1.
        if (state.shownClip) {
            state.length = state.shownClip->length;
            state.loop = state.shownClip->loop;
        } else if (!(state.length > 0)) {
            state.length = 1;
        }
        if (!state.speedParameter.empty()) state.speedParameterIndex = AddParameter(state.speedParameter, 1);
        // A running total: states with 2, 0 and 1 behaviours begin at 0, 2 and 2.
        state.firstBehaviour = behaviours;
        behaviours += int(state.behaviours.size());
    }
    if (states.empty()) reader.Error("a controller needs at least one state");
}

void AnimatorController::ConnectTransitions(FieldReader& reader) {
    const auto find = [&](const std::string& name) {
        const int hash = AnimatorHash(name);
        if (Find(hash)) return hash;
        reader.Error("there is no state \"" + name + '"');
        return 0;
    };
    for (AnimatorTransition& transition : transitions) {
        if (!transition.from.empty()) transition.fromHash = find(transition.from);
        transition.toHash = find(transition.to);
        for (AnimatorCondition& condition : transition.when)
            condition.parameterIndex = AddParameter(condition.parameter, 0);
    }
    // A "from" that was not found has hash 0, which otherwise stands for any state; if it were
    // kept, the transition would be open everywhere.
    std::erase_if(transitions, [](const AnimatorTransition& transition) {
        return !transition.toHash || (!transition.from.empty() && !transition.fromHash);
    });
}

void FieldType<AnimatorController>::Read(AnimatorController& controller, const Json& value, FieldReader& reader) {
    ControllerFile file;
    FieldType<ControllerFile>::Read(file, value, reader);
    if (file.base) controller = *file.base;
    for (const Asset<ClipSet>& set : file.clips)
        if (set)
            for (const auto& [name, clip] : set->clips) controller.clips.insert_or_assign(name, clip);
    for (const auto& [name, json] : file.states.members()) {
        AnimatorState& state = controller.GetOrAddState(name);
        // Set aside so that after reading the list holds only what this file gives, and the two
        // can be merged by id.
        std::vector<StateBehaviourRecipe> behaviours = std::exchange(state.behaviours, {});
        reader.ReadAt("states." + name, state, json);
        std::erase_if(state.behaviours, [](const StateBehaviourRecipe& recipe) { return !recipe.original; });
        // With "roar" and one without an id below, an own one without an id and an own "roar"
        // give: new roar, old one, new one. Without the test for empty ids, the first one below
        // that has none would be overwritten.
        for (StateBehaviourRecipe& own : state.behaviours) {
            const auto below = std::ranges::find(behaviours, own.id, &StateBehaviourRecipe::id);
            if (own.id.empty() || below == behaviours.end())
                behaviours.push_back(std::move(own));
            else
                *below = std::move(own);
        }
        state.behaviours = std::move(behaviours);
    }
    controller.transitions.insert(controller.transitions.end(), file.transitions.begin(), file.transitions.end());
    controller.ConnectClips(reader);
    controller.ConnectStates(reader);
    controller.ConnectTransitions(reader);
}
