/*
 * Keeps the tree of objects, works out which of them are active, and copies whole trees. An object
 * owns its components and children and deletes them with itself. Attach only links it in;
 * FollowState, called afterwards, compares the new state with the old one and passes changes on to
 * the components. Copying takes two passes, first the objects and then the fields, and the copy
 * stays inactive until it is attached and FollowState runs.
 */
#include "engine/core/scene_object.h"

#include "engine/core/scene.h"
#include "engine/core/scene_lists.h"
#include "engine/core/tick_lists.h"

SceneObject::SceneObject(const std::string& name) : name(name), transform(*this) {}

// Runs no OnDestroyed; for objects of the scene DestroyedTree has done that before. A child
// destroyed on its own has left the list through Detach, so it is not deleted twice.
SceneObject::~SceneObject() {
    for (Component* component : _components) delete component;
    for (SceneObject* child : _children) delete child;
}

Ref<SceneObject> SceneObject::Create(const std::string& name, SceneObject* parent) {
    if (Scene::ending()) return {};
    auto* object = new SceneObject(name);
    object->Attach(parent);
    // There are no components yet, so no callback runs. It settles whether the object is active,
    // which decides if Add creates a component at once.
    object->FollowState();
    return object;
}

SceneObject::Prototype SceneObject::CreatePrototype(const std::string& name) {
    // Not attached, so it is neither a root nor a child, and FollowState does not count it as in
    // the scene.
    return Prototype(new SceneObject(name));
}

void SceneObject::PrototypeDeleter::operator()(SceneObject* prototype) const {
    delete prototype;
}

void SceneObject::SetActive(bool active) {
    // Switching off stays possible while the scene ends, switching on does not.
    if (active == _activeSelf || (active && Scene::ending())) return;
    _activeSelf = active;
    FollowState();
}

// The whole tree knows its new state before the first callback runs, and each component is asked again when its turn
// comes: so a callback may switch whatever it likes, itself included.
void SceneObject::FollowState() {
    const bool inScene = _parent ? _parent->_active : _isRoot;
    // The object's own switch is not enough: it must be a root or have an active parent, and must
    // not be on its way out.
    const bool active = _activeSelf && inScene && !forgotten() && !SceneLists::IsGoing(*this);
    if (active == _active) return;

    auto& changed = SceneLists::changed;  // one stack for all nested calls
    // A nested call appends behind the entries of the outer one and cuts back to where it began.
    // If the outer call holds entries 0 to 2, the nested one starts at 3 and leaves 3 behind. The
    // list may move as it grows, so it is read by index, and it holds Refs because a callback may
    // destroy an object.
    const std::size_t first = changed.size();
    const auto mark = [&](const auto& self, SceneObject& object) -> void {
        object._active = active;
        changed.emplace_back(object);
        for (SceneObject* child : object._children)
            if (child->_activeSelf && child->_active != active) self(self, *child);
    };
    mark(mark, *this);
    const std::size_t last = changed.size();

    // All Create calls come in a pass of their own, so that by the time components are switched
    // on, the others in the tree have had theirs.
    if (active)
        for (std::size_t i = first; i < last; ++i)
            if (SceneObject* object = changed[i].Get())
                for (std::size_t c = 0; c < object->_components.size(); ++c) object->_components[c]->Create();
    for (std::size_t i = first; i < last; ++i)
        if (SceneObject* object = changed[i].Get())
            for (std::size_t c = 0; c < object->_components.size(); ++c) {
                Component& component = *object->_components[c];
                // A callback in the first pass may switch the tree off again, and this nested call
                // then meets components that were not created yet.
                if (component._created) component.FollowState();
            }
    changed.resize(first);
}

std::vector<SceneObject*>& SceneObject::siblings() const {
    return _parent ? _parent->_children : SceneLists::roots;
}

void SceneObject::Attach(SceneObject* parent) {
    // Set before siblings is asked, which picks the list by the parent.
    _parent = parent;
    _isRoot = !parent;
    siblings().push_back(this);
    TouchTree();
}

void SceneObject::TouchTree() {
    // Counts up here and in everything above, so a version remembered for any object above shows a
    // change further down.
    for (SceneObject* at = this; at; at = at->_parent) ++at->_treeVersion;
}

void SceneObject::Detach() {
    // Has to come first, while the parent still tells which list the object is in.
    std::erase(siblings(), this);
    _parent = nullptr;
    _isRoot = false;
}

void SceneObject::SetParent(SceneObject* parent, bool keepWorldPlace) {
    if (parent == _parent) return;
    // Walks up from the new parent. Meeting this object on the way would close a ring; the throw
    // comes before anything has changed.
    for (const SceneObject* above = parent; above; above = above->_parent)
        if (above == this) throw Missing("an object cannot become its own child");
    // Read before the move, because the new parent changes what these answer.
    const Vec3 position = transform.position();
    const Quat rotation = transform.rotation();
    const Vec3 scale = transform.scale();
    Detach();
    Attach(parent);
    transform.Touch();
    if (keepWorldPlace) {
        transform.SetPose(position, rotation);
        const Vec3 above = parent ? parent->transform.scale() : Vec3(1);
        // World scale 2 under a parent of scale 4 becomes local scale 0.5. Under a parent of scale
        // 0 the world scale is taken as it is, which avoids dividing by zero.
        const auto ratio = [](float own, float of) { return of == 0 ? own : own / of; };
        transform.SetLocalScale({ratio(scale.x, above.x), ratio(scale.y, above.y), ratio(scale.z, above.z)});
    }
    // Asked only after the move is complete, so going from one active parent to another switches
    // nothing off and on.
    FollowState();
}

// The index counts among the others, without this object. In A, B, C, moving A to 1 gives B, A, C;
// a negative or too large index gives B, C, A. The object must be attached, since siblings answers
// the roots for anything without a parent.
void SceneObject::SetSiblingIndex(int index) {
    auto& all = siblings();
    std::erase(all, this);
    const int count = int(all.size());
    all.insert(all.begin() + (index < 0 || index > count ? count : index), this);
    TouchTree();
}

void SceneObject::SetLayerOfTree(int newLayer) {
    layer = newLayer;
    for (SceneObject* child : _children) child->SetLayerOfTree(newLayer);
}

// Matches one name per level, starting with the children: "Arm/Hand" is a child Hand of a child
// Arm. When several children are called Arm, the next one is tried if the first has no Hand.
SceneObject* SceneObject::Find(std::string_view path) const {
    const std::size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    for (SceneObject* child : _children)
        if (child->name == first) {
            if (slash == std::string_view::npos) return child;
            if (SceneObject* found = child->Find(path.substr(slash + 1))) return found;
        }
    return nullptr;
}

// Takes one name, not a path, and looks at this object first, then through each child's whole tree
// before the next child.
SceneObject* SceneObject::FindInTree(std::string_view wanted) {
    if (name == wanted) return this;
    for (SceneObject* child : _children)
        if (SceneObject* found = child->FindInTree(wanted)) return found;
    return nullptr;
}

Component* SceneObject::GetInChildren(const ComponentType& type) const {
    // Compares the address of the type, so only exactly this class is found, not one derived from
    // it.
    for (Component* component : _components)
        if (&component->type() == &type) return component;
    for (const SceneObject* child : _children)
        if (Component* found = child->GetInChildren(type)) return found;
    return nullptr;
}

// Here the given function decides what fits, by answering null or a pointer. The caller has to
// cast the result back to the type that function produced.
void* SceneObject::FindInChildren(void* (*as)(Component&)) const {
    for (Component* component : _components)
        if (void* found = as(*component)) return found;
    for (const SceneObject* child : _children)
        if (void* found = child->FindInChildren(as)) return found;
    return nullptr;
}

Component* SceneObject::Add(const ComponentType& type) {
    Component* component = type.create();
    // Object and type are set before Create, so its callbacks can use them; the constructor
    // cannot. On an inactive object the component waits for FollowState.
    component->_object = this;
    component->_type = &type;
    _components.push_back(component);
    if (_active) {
        component->Create();
        component->FollowState();
    }
    return component;
}

SceneObject* SceneObject::CopyTree(CloneMap& map) {
    auto* copy = new SceneObject(name);
    copy->layer = layer;
    copy->_activeSelf = _activeSelf;
    copy->transform._localPosition = transform._localPosition;
    copy->transform._localRotation = transform._localRotation;
    copy->transform._localScale = transform._localScale;
    // Notes which copy belongs to which original, for the second pass.
    map.Set(*this, *copy);
    copy->_components.reserve(_components.size());
    for (Component* component : _components) {
        // A destroyed component stays in the list until the end of the frame and must not be
        // copied.
        if (component->forgotten()) continue;
        Component* twin = component->type().create();
        twin->_object = copy;
        twin->_type = component->_type;
        twin->_enabled = component->_enabled;
        copy->_components.push_back(twin);
        map.Set(*component, *twin);
    }
    copy->_children.reserve(_children.size());
    for (SceneObject* child : _children) {
        SceneObject* twin = child->CopyTree(map);
        // Linked directly, without Attach, since the copy is not part of the scene yet.
        twin->_parent = copy;
        copy->_children.push_back(twin);
    }
    return copy;
}

// Runs only when CopyTree has gone through the whole tree: a field may refer to an object further
// down, whose twin must already be in the map. Forgotten components are passed over in both
// passes, as they have no twin.
void SceneObject::CopyComponents(CloneMap& map) {
    for (Component* component : _components) {
        if (component->forgotten()) continue;
        const ComponentType& type = component->type();
        Component* twin = map.Map(Ref<Component>(component)).Get();
        type.fields().Copy(static_cast<Object*>(twin), static_cast<Object*>(component), map);
        if (type.copyMore) type.copyMore(*twin, *component, map);
    }
    for (SceneObject* child : _children) child->CopyComponents(map);
}

SceneObject::Prototype SceneObject::CopyPrototype(SceneObject& source) {
    CloneMap map;
    // Owned from here on, so an exception while copying the fields deletes the half-finished tree.
    Prototype copy(source.CopyTree(map));
    source.CopyComponents(map);
    return copy;
}

SceneObject* SceneObject::Clone(SceneObject& source, SceneObject* parent) {
    // From release on, the tree it is attached to owns the copy. FollowState is left to the
    // caller, who may place the copy first.
    SceneObject* copy = CopyPrototype(source).release();
    copy->Attach(parent);
    return copy;
}

void SceneObject::ForgetTree() {
    Forget();
    for (Component* component : _components) component->Forget();
    for (SceneObject* child : _children) child->ForgetTree();
}

// Only calls back and frees nothing, so the tree is still whole while OnDestroyed runs. Parents
// come before children; components that were not created are passed over.
void SceneObject::DestroyedTree() {
    for (std::size_t i = 0; i < _components.size(); ++i) {
        Component& component = *_components[i];
        if (component._created) CallGuarded(component, "OnDestroyed", [&] { component.OnDestroyed(); });
    }
    for (std::size_t i = 0; i < _children.size(); ++i) _children[i]->DestroyedTree();
}

void SceneObject::KeepForever() {
    // Made a root because Scene::End asks only roots whether they are kept; a child would go with
    // its root.
    SetParent(nullptr);
    _keptForever = true;
}

void SceneObject::Describe(Fields& fields) {
    fields.Add<&SceneObject::SetActive>();
}
