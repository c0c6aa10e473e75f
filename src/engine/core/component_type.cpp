/*
 * Keeps one table of component types by name; it stores pointers, so the types must outlive it.
 */
#include "engine/core/component_type.h"

ComponentRegistry& ComponentRegistry::global() {
    static ComponentRegistry s_registry;
    return s_registry;
}

ComponentType& ComponentRegistry::Add(ComponentType& type) {
    // A later type of the same name replaces the earlier.
    _types[type.name] = &type;
    return type;
}

const ComponentType* ComponentRegistry::Find(std::string_view name) const {
    const auto found = _types.find(name);
    return found == _types.end() ? nullptr : found->second;
}
