#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/animator_hash.h"
#include "engine/animation/clip.h"
#include "engine/animation/state_behaviour.h"

/// One thing that a figure can be doing.
struct AnimatorState {
    static void Describe(Fields& fields);

    std::string name;
    std::string clip;       // "idle" and "walk" lie under all others
    std::string otherClip;  // takes turns with it: a backhand after each forehand
    float length = 0;       // seconds; 0: that of the clip, else 1
    bool loop = false;
    float speed = 1;
    std::string speedParameter;  // a number that multiplies the speed
    std::vector<std::string> tags;
    std::vector<StateBehaviourRecipe> behaviours;

    // Found when the controller has been read.
    int hash = 0;
    const Clip* shownClip = nullptr;
    const Clip* shownOtherClip = nullptr;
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
///
///     { "base": "@Hero", "clips": ["@clips/pell"],
///       "states": { "Attack": { "clip": "attack", "behaviours": [ { "type": "MeSound", … } ] } } }
///
/// A state of the base keeps what is not given anew; behaviours are added to its own, or take the place of the one
/// there with the same "id".
struct AnimatorController {
    static constexpr const char* kFolder = "animations";

    std::vector<AnimatorState> states;  // the first is the one to begin with
    std::vector<AnimatorTransition> transitions;
    std::map<std::string, Clip> clips;
    std::vector<std::string> parts;  // all that the clips move

    struct Parameter {
        int hash = 0;
        float value = 0;  // at the beginning
    };
    std::vector<Parameter> parameters;  // all that states and transitions name

    const AnimatorState* Find(int stateHash) const;
    const Clip* FindClip(const std::string& name) const;
    /// -1 when there is none.
    int FindPart(std::string_view name) const;
    int FindParameter(int hash) const;

private:
    friend struct FieldType<AnimatorController>;
    AnimatorState& GetOrAddState(const std::string& name);
    int AddParameter(const std::string& name, float value);
    void ConnectClips(FieldReader& reader);
    void ConnectStates(FieldReader& reader);
    void ConnectTransitions(FieldReader& reader);
};
template <>
struct FieldType<AnimatorController> {
    static void Read(AnimatorController& controller, const Json& value, FieldReader& reader);
};
