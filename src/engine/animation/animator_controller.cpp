#include "engine/animation/animator_controller.h"

#include "data/number_text.h"

bool AnimatorStateInfo::IsTag(std::string_view tag) const {
    return state && std::find(state->tags.begin(), state->tags.end(), tag) != state->tags.end();
}

void AnimatorState::Describe(Fields& fields) {
    fields("name", &AnimatorState::name);
    fields("length", &AnimatorState::length);
    fields("loop", &AnimatorState::loop);
    fields("speed", &AnimatorState::speed);
    fields("speedParameter", &AnimatorState::speedParameter);
    fields("tags", &AnimatorState::tags);
    fields("behaviours", &AnimatorState::behaviours);
}

void AnimatorTransition::Describe(Fields& fields) {
    fields("from", &AnimatorTransition::from);
    fields("to", &AnimatorTransition::to);
    fields("when", &AnimatorTransition::when);
    fields("after", &AnimatorTransition::after);
    fields("fade", &AnimatorTransition::fade);
    fields("offset", &AnimatorTransition::offset);
}

void AnimatorController::Describe(Fields& fields) {
    fields("start", &AnimatorController::start);
    fields("states", &AnimatorController::states);
    fields("transitions", &AnimatorController::transitions);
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
    static constexpr std::pair<std::string_view, AnimatorCondition::eCompare> kSigns[] = {
        {"<=", LessOrEqual}, {">=", GreaterOrEqual}, {"!=", NotEqual}, {"=", Equal}, {"<", Less}, {">", Greater}};

    std::string text = value.ToText();
    std::erase(text, ' ');
    condition.parameter = text;
    if (text.starts_with('!')) {
        condition.parameter = text.substr(1);
        condition.compare = Equal;
    }
    for (const auto& [sign, compare] : kSigns) {
        const std::size_t at = text.find(sign);
        if (at == std::string::npos || at == 0) continue;
        condition.parameter = text.substr(0, at);
        condition.compare = compare;
        if (!ParseNumber(text.substr(at + sign.size()), condition.value)) condition.parameter.clear();
        break;
    }
    if (condition.parameter.empty()) detail::ExpectedError(reader, "a condition such as \"fHpRatio < 0.5\"", value);
}

const AnimatorState* AnimatorController::Find(int hash) const {
    for (const AnimatorState& state : states)
        if (state.hash == hash) return &state;
    return nullptr;
}

int AnimatorController::FindParameter(int hash) const {
    for (std::size_t i = 0; i < parameters.size(); ++i)
        if (parameters[i].hash == hash) return int(i);
    return -1;
}

int AnimatorController::AddParameter(const std::string& name, float value) {
    const int hash = AnimatorHash(name);
    if (const int known = FindParameter(hash); known >= 0) return known;
    parameters.push_back({hash, value});
    return int(parameters.size()) - 1;
}

void AnimatorController::Connect(FieldReader& reader) {
    int behaviours = 0;
    for (AnimatorState& state : states) {
        state.hash = AnimatorHash(state.name);
        if (state.name.empty() || Find(state.hash) != &state)
            reader.Error("two states are called \"" + state.name + '"');
        if (!(state.length > 0)) {
            reader.Error("the state \"" + state.name + "\" has no length");
            state.length = 1;
        }
        if (!state.speedParameter.empty()) state.speedParameterIndex = AddParameter(state.speedParameter, 1);
        std::erase_if(state.behaviours, [](const StateBehaviourRecipe& recipe) { return !recipe.original; });
        state.firstBehaviour = behaviours;
        behaviours += int(state.behaviours.size());
    }
    const auto find = [&](const std::string& name) {
        const AnimatorState* state = Find(AnimatorHash(name));
        if (!state) reader.Error("there is no state \"" + name + '"');
        return state;
    };
    if (!start.empty())
        if (const AnimatorState* state = find(start)) startIndex = int(state - states.data());
    for (AnimatorTransition& transition : transitions) {
        if (!transition.from.empty() && find(transition.from)) transition.fromHash = AnimatorHash(transition.from);
        if (find(transition.to)) transition.toHash = AnimatorHash(transition.to);
        for (AnimatorCondition& condition : transition.when)
            condition.parameterIndex = AddParameter(condition.parameter, 0);
    }
    std::erase_if(transitions, [](const AnimatorTransition& transition) {
        return !transition.toHash || (!transition.from.empty() && !transition.fromHash);
    });
    if (states.empty()) reader.Error("a controller needs at least one state");
}

void FieldType<AnimatorController>::Read(AnimatorController& controller, const Json& value, FieldReader& reader) {
    if (!value.IsObject()) return detail::ExpectedError(reader, "an object", value);
    reader.ReadFields(FieldsOf<AnimatorController>(), &controller, value);
    controller.Connect(reader);
}
