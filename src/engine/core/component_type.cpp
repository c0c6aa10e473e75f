#include "engine/core/component_type.h"

ComponentRegistry& ComponentRegistry::global() {
    static ComponentRegistry s_registry;
    return s_registry;
}

const ComponentType* ComponentRegistry::Find(const std::string& name) const {
    const auto found = _types.find(name);
    return found == _types.end() ? nullptr : found->second;
}
