/*
 * Keeps the behaviour classes by name and turns JSON into recipes. Reading a recipe finds its type
 * and fills one original; Copy then makes a new behaviour with the same fields.
 */
#include "engine/animation/state_behaviour.h"

#include <unordered_map>

namespace {

std::unordered_map<std::string, StateBehaviourType>& Types() {
    static std::unordered_map<std::string, StateBehaviourType> s_types;
    return s_types;
}

}  // namespace

void StateBehaviourType::Add(StateBehaviourType type) {
    // Find hands out pointers into the map. They outlast later additions, and adding a name again
    // overwrites the entry in place.
    Types().insert_or_assign(type.name, type);
}

const StateBehaviourType* StateBehaviourType::Find(const std::string& name) {
    const auto found = Types().find(name);
    return found == Types().end() ? nullptr : &found->second;
}

std::unique_ptr<StateBehaviour> StateBehaviourRecipe::Copy() const {
    std::unique_ptr<StateBehaviour> copy = type->create();
    type->fields->Copy(static_cast<Object*>(copy.get()), static_cast<const Object*>(original.get()), CloneMap());
    return copy;
}

void FieldType<StateBehaviourRecipe>::Read(StateBehaviourRecipe& recipe, const Json& value, FieldReader& reader) {
    const std::string& name = value["type"].ToText();
    recipe.type = StateBehaviourType::Find(name);
    // The recipe is left without a type, which Copy needs.
    if (!recipe.type) return reader.Error("there is no state behaviour \"" + name + '"');
    if (const Json& id = value["id"]; !id.IsNull()) recipe.id = id.ToText();
    Json fields = value;
    // These two keys belong to the recipe and not to the behaviour, whose fields are read from
    // what remains.
    fields.Remove("type");
    fields.Remove("id");
    const std::shared_ptr<StateBehaviour> read = recipe.type->create();
    reader.ReadFields(*recipe.type->fields, static_cast<Object*>(read.get()), fields);
    recipe.original = read;
}
