#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/animator_hash.h"
#include "engine/animation/state_behaviour.h"

/// One thing that a figure can be doing.
struct AnimatorState {
    static void Describe(Fields& fields);

    std::string name;
    float length = 1;  // seconds
    bool loop = false;
    float speed = 1;
    std::string speedParameter;  // a number that multiplies the speed
    std::vector<std::string> tags;
    std::vector<StateBehaviourRecipe> behaviours;

    // Found when the controller has been read.
    int hash = 0;
    int speedParameterIndex = -1;
    int firstBehaviour = 0;  // among those of all states
};

/// "Charge", "!Charge", "fHpRatio < 0.5": what a parameter of the animator must be.
struct AnimatorCondition {
    enum class eCompare { Equal, NotEqual, Less, Greater, LessOrEqual, GreaterOrEqual };

    std::string parameter;
    eCompare compare = eCompare::NotEqual;
    float value = 0;
    int parameterIndex = -1;

    bool Holds(float parameterValue) const;
};
template <>
struct FieldType<AnimatorCondition> {
    static void Read(AnimatorCondition& condition, const Json& value, FieldReader& reader);
};

/// A step to another state that the animator makes by itself.
struct AnimatorTransition {
    static void Describe(Fields& fields);

    std::string from;  // empty: from any other state
    std::string to;
    std::vector<AnimatorCondition> when;
    float after = -1;  // not before this normalised time; -1: at any time
    float fade = 0.1f;
    float offset = 0;

    int fromHash = 0;
    int toHash = 0;
};

/// What an animator can play: its states, the steps between them, and the behaviours that hang on them. Read once and
/// shared by all animators that use it.
struct AnimatorController {
    static constexpr const char* kFolder = "animations";
    static void Describe(Fields& fields);

    std::string start;  // the state to begin with; empty: the first
    std::vector<AnimatorState> states;
    std::vector<AnimatorTransition> transitions;

    struct Parameter {
        int hash = 0;
        float value = 0;  // at the beginning
    };
    std::vector<Parameter> parameters;  // all that states and transitions name
    int startIndex = 0;

    const AnimatorState* Find(int hash) const;
    int FindParameter(int hash) const;
    /// Looks up what the parts name. Errors go to the reader.
    void Connect(FieldReader& reader);

private:
    int AddParameter(const std::string& name, float value);
};
template <>
struct FieldType<AnimatorController> {
    static void Read(AnimatorController& controller, const Json& value, FieldReader& reader);
};
