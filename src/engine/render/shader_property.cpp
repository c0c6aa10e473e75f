/*
 * Numbers property names in the order they are first asked for and finds the name of a number
 * again.
 */
#include "engine/render/shader_property.h"

#include <deque>

namespace {

// The keys of `ids` are views into `names`. A deque leaves its strings in place as it grows; a
// vector would move them and leave the keys dangling.
struct Names {
    std::unordered_map<std::string_view, int> ids;
    std::deque<std::string> names;
};

Names& All() {
    static Names names;
    return names;
}

}  // namespace

int ShaderPropertyId(std::string_view name) {
    Names& all = All();
    if (const auto found = all.ids.find(name); found != all.ids.end()) return found->second;
    const int id = static_cast<int>(all.names.size());
    all.ids.emplace(all.names.emplace_back(name), id);
    return id;
}

const std::string& ShaderPropertyName(int id) {
    return All().names[static_cast<std::size_t>(id)];
}
