#pragma once
#include <memory>
#include <string>

#include "data/names.h"
#include "engine/core/fields.h"
#include "engine/core/object.h"

class Animator;
struct AnimatorState;

/// One play of an animator's state, as it stands now.
struct AnimatorStateInfo {
    int fullPathHash = 0;      // 0: there is none
    float normalizedTime = 0;  // 1 at the end of the clip; grows on in later loops and after the end
    float length = 1;          // seconds from 0 to 1
    bool loop = false;
    const AnimatorState* state = nullptr;

    bool IsName(int nameHash) const { return fullPathHash == nameHash && nameHash != 0; }
    bool IsTag(std::string_view tag) const;
};

/// Behaviour of one state of an animator: a hit at a moment, a sound, a step to another state. Each animator has its
/// own copy, which it keeps when it is switched off and on.
///
/// It may request states, and switch off or destroy its own object. Requests made here are carried out in the same
/// frame.
class StateBehaviour : public Object {
public:
    static void Describe(Fields&) {}
    ~StateBehaviour() override = default;

    /// A play of the state has begun.
    virtual void OnStateEnter(Animator& /*animator*/, const AnimatorStateInfo& /*info*/) {}
    /// Every frame of the play after its first, up to the moment in which it ends; also while it is fading out, and
    /// while the animator stands still.
    virtual void OnStateUpdate(Animator& /*animator*/, const AnimatorStateInfo& /*info*/) {}
    virtual void OnStateExit(Animator& /*animator*/, const AnimatorStateInfo& /*info*/) {}
    /// The animator has been switched on or off, whatever its state.
    virtual void OnEnabled(Animator& /*animator*/) {}
    virtual void OnDisabled(Animator& /*animator*/) {}

protected:
    StateBehaviour() = default;
};

/// A class of behaviours by the name that controllers use.
struct StateBehaviourType {
    std::string name;
    std::unique_ptr<StateBehaviour> (*create)() = nullptr;
    const Fields* fields = nullptr;

    template <class T>
    static void Add(std::string_view name = ClassName<T>()) {
        Add({std::string(name), []() -> std::unique_ptr<StateBehaviour> { return std::make_unique<T>(); },
             &FieldsOf<T>()});
    }
    static const StateBehaviourType* Find(const std::string& name);

private:
    static void Add(StateBehaviourType type);
};

/// A behaviour as a controller describes it: copied for each animator.
struct StateBehaviourRecipe {
    std::string id;  // takes the place of the one with this id in the controller below
    const StateBehaviourType* type = nullptr;
    std::shared_ptr<const StateBehaviour> original;

    std::unique_ptr<StateBehaviour> Copy() const;
};

/// { "type": "MeSound", … its fields, perhaps an "id" }
template <>
struct FieldType<StateBehaviourRecipe> {
    static void Read(StateBehaviourRecipe& recipe, const Json& value, FieldReader& reader);
};
