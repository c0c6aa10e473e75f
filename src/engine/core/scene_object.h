#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/component_type.h"
#include "engine/core/transform.h"

/// A thing in the scene: a name, a place, components that make it do something, and children.
///
/// Objects are made by `Instantiate`, by `SceneObject::Create`, or by the template loader as prototypes: inert trees
/// that never run and only serve to be copied.
class SceneObject final : public Object {
public:
    std::string name;
    int layer = 0;
    Transform transform;

    /// An active, empty object.
    static Ref<SceneObject> Create(const std::string& name, SceneObject* parent = nullptr);

    struct PrototypeDeleter {
        void operator()(SceneObject* prototype) const;
    };
    using Prototype = std::unique_ptr<SceneObject, PrototypeDeleter>;
    static Prototype CreatePrototype(const std::string& name);
    static Prototype CopyPrototype(SceneObject& source);

    /// Its own switch. Pools ask this one.
    bool activeSelf() const { return _activeSelf; }
    /// Its own and that of everything above.
    bool activeInHierarchy() const { return _active; }
    /// OnCreated and OnEnabled, or OnDisabled, have run for the whole tree when this returns.
    void SetActive(bool active);

    SceneObject* parent() const { return _parent; }
    const std::vector<SceneObject*>& children() const { return _children; }
    void SetParent(SceneObject* parent, bool keepWorldPlace = true);
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(-1); }
    void SetLayerOfTree(int layer);
    /// Grows when something in this tree is added, changes its place among its siblings, or is reported with
    /// `TouchTree`. For whoever draws in the order of the tree.
    unsigned treeVersion() const { return _treeVersion; }
    void TouchTree();

    /// "Panel/Title", counted from here; none when there is no such child.
    SceneObject* Find(std::string_view path) const;
    /// The first of that name, itself included, depth first.
    SceneObject* FindInTree(std::string_view name);

    template <class T>
    T* Add() {
        return static_cast<T*>(Add(TypeOf<T>()));
    }
    Component* Add(const ComponentType& type);
    const std::vector<Component*>& components() const { return _components; }

    /// The first component of that class, or null. Base classes and interfaces find the classes derived from them.
    template <class T>
    T* Get() const {
        for (Component* component : _components)
            if (T* found = As<T>(*component)) return found;
        return nullptr;
    }
    /// The same where a template has to bring one: without it the caller ends with an error line that names the class.
    template <class T>
    T& Need() const {
        T* found = Get<T>();
        if (!found) ThrowMissing(ClassName<T>());
        return *found;
    }
    template <class T>
    T* GetOrAdd() {
        T* found = Get<T>();
        return found ? found : Add<T>();
    }
    /// Starts with this object and goes up.
    template <class T>
    T* GetInParents() const {
        for (const SceneObject* at = this; at; at = at->_parent)
            if (T* found = at->Get<T>()) return found;
        return nullptr;
    }
    /// Starts with this object, depth first; switched-off objects count.
    template <class T>
    T* GetInChildren() const {
        return static_cast<T*>(FindInChildren([](Component& component) -> void* { return As<T>(component); }));
    }
    Component* GetInChildren(const ComponentType& type) const;
    template <class T>
    void GetAllInChildren(std::vector<T*>& found) const {
        for (Component* component : _components)
            if (T* one = As<T>(*component)) found.push_back(one);
        for (const SceneObject* child : _children) child->GetAllInChildren(found);
    }

    /// Lives on when the scene is loaded anew.
    void KeepForever();

    /// What templates may bind to events.
    static void Describe(Fields& fields);

private:
    friend class Component;
    friend class Scene;

    template <class T>
    static T* As(Component& component) {
        // Nothing is derived from a final class: comparing the type is enough, and much faster.
        if constexpr (std::is_final_v<T> && std::derived_from<T, Component>)
            return &component.type() == &TypeOf<T>() ? static_cast<T*>(&component) : nullptr;
        else
            return dynamic_cast<T*>(&component);
    }
    void* FindInChildren(void* (*as)(Component&)) const;

    explicit SceneObject(const std::string& name);
    ~SceneObject() override;

    static SceneObject* Clone(SceneObject& source, SceneObject* parent);
    SceneObject* CopyTree(CloneMap& map);
    void CopyComponents(CloneMap& map);
    std::vector<SceneObject*>& siblings() const;
    void Attach(SceneObject* parent);
    void Detach();
    void FollowState();
    void ForgetTree();
    void DestroyedTree();

    SceneObject* _parent = nullptr;
    std::vector<SceneObject*> _children;
    std::vector<Component*> _components;
    bool _activeSelf = true;
    bool _active = false;
    bool _isRoot = false;  // of the scene; the top of a prototype is none
    bool _keptForever = false;
    unsigned _treeVersion = 0;
};

template <class T>
T* Component::Get() const {
    return _object->Get<T>();
}

template <class T>
T& Component::Need() const {
    return _object->Need<T>();
}
