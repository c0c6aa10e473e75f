#include "game/battle/dummy_finder.h"

#include "engine/core/scene_object.h"

namespace {

/// The last child first: what was hung on a model later goes before its own parts.
SceneObject* FindChildByName(SceneObject& object, const std::string& name) {
    if (object.name == name) return &object;
    for (auto child = object.children().rbegin(); child != object.children().rend(); ++child)
        if (SceneObject* found = FindChildByName(**child, name)) return found;
    return nullptr;
}

}  // namespace

Transform& DummyFinder::FindTransform(const std::string& name) {
    Ref<SceneObject>& found = m_dicDummyTransform[name];
    if (!found) {
        SceneObject* part = FindChildByName(object(), name);
        found = part ? part : &object();
    }
    return found->transform;
}
