/*
 * Builds the inert tree of a template from JSON in two passes. `ReadTree` creates objects and
 * components, copies included templates, lays the node's own entries over them and puts component
 * values and events into `_pending`. `ReadAllFields` reads these once the whole tree exists, so
 * that a path may point anywhere in it. `_object` is where short paths start, and together with
 * `_part` it tells error lines their place, so both have to follow the reading. Ids are collected
 * in the first pass because paths with "#" need them in the second.
 */
#include "engine/content/template_reader.h"

#include <fmt/core.h>

#include "engine/content/catalog.h"
#include "engine/content/load.h"
#include "engine/physics/layers.h"

namespace {

std::vector<Component*> ComponentsOf(const SceneObject& tree) {
    std::vector<Component*> found;
    tree.GetAllInChildren(found);
    return found;
}

// Counts on after the first match, so that the caller can tell a unique name from an ambiguous
// one; `found` stays the first.
void Match(SceneObject& object, std::string_view name, int& count, SceneObject*& found) {
    if (object.name == name && ++count == 1) found = &object;
    for (SceneObject* child : object.children()) Match(*child, name, count, found);
}

// Integers are asked for before numbers in general, so 3 stays an integer and 3.5 becomes a float.
EventValue ToArgument(const Json& value) {
    if (value.IsBool()) return value.ToBool();
    if (value.IsInteger()) return value.ToInt();
    if (value.IsNumber()) return value.ToFloat();
    return value.ToText();
}

}  // namespace

template <>
const AssetType& AssetTypeOf<SceneObject>() {
    static const AssetType s_type{nullptr,
                                  [](const Json& json, const ContentEntry& entry, std::shared_ptr<const void>& asset) {
                                      auto read = std::make_shared<Template>();
                                      TemplateReader reader(entry, *read);
                                      // The last part of the address is the name if the file gives
                                      // none: "parts/Door" gives "Door", and "Door" stays whole
                                      // because npos + 1 is 0.
                                      reader.ReadTree(json, entry.address.substr(entry.address.rfind('/') + 1));
                                      asset = read;  // from here on other templates may refer to it, and back
                                      reader.ReadAllFields();
                                  }};
    return s_type;
}

Ref<SceneObject> detail::RootOf(const std::shared_ptr<const void>& asset) {
    return asset ? static_cast<const Template*>(asset.get())->root.get() : nullptr;
}

void TemplateReader::ReadTree(const Json& node, const std::string& name) {
    _template.root = Begin(node, node["name"].IsText() ? node["name"].ToText() : name);
    Fill(*_template.root, node);
}

// An include that cannot be read leaves an error and an empty object, so that the rest of the
// template is still read.
SceneObject::Prototype TemplateReader::Begin(const Json& node, const std::string& name) {
    const Json* include = node.Find("include");
    if (include) {
        std::string error = "expected an address such as \"@parts/Button\"";
        std::shared_ptr<const void> asset;
        if (include->ToText().starts_with('@'))
            asset = Assets::Get(AssetTypeOf<SceneObject>(), include->ToText().substr(1), error);
        if (asset) {
            const Template& included = *static_cast<const Template*>(asset.get());
            SceneObject::Prototype copy = SceneObject::CopyPrototype(*included.root);
            // The copy has the shape of its original, so equal positions in both lists are the
            // same component. Ids are keyed by pointer and have to be carried over to the copies.
            const auto originals = ComponentsOf(*included.root), copies = ComponentsOf(*copy);
            for (std::size_t i = 0; i < originals.size(); ++i)
                if (const auto id = included.ids.find(originals[i]); id != included.ids.end())
                    _template.ids[copies[i]] = id->second;
            copy->name = name;
            return copy;
        }
        Error("include: " + error);
    }
    return SceneObject::CreatePrototype(name);
}

void TemplateReader::Fill(SceneObject& object, const Json& node) {
    _object = &object;
    if (!node.IsObject()) return detail::ExpectedError(*this, "an object", node);
    Vec3 place(0);
    Quat rotation = kNoRotation;
    bool active = true;
    for (const auto& [name, value] : node.members()) {
        if (name == "active") {
            ReadAt(name, active, value);
            object.SetActive(active);
        } else if (name == "layer") {
            // 0 stands for "Default" and also for a name that is not found, so it is an error only
            // when the text is something else. A value that is not text is read anew by `ReadAt`.
            object.layer = Layers::Number(value.ToText());
            if (!value.IsText())
                ReadAt(name, object.layer, value);
            else if (object.layer == 0 && value.ToText() != "Default")
                Error(fmt::format("layer: there is no layer \"{}\"", value.ToText()));
        } else if (name == "position") {
            ReadAt(name, place, value);
            object.transform.SetLocalPosition(place);
        } else if (name == "rotation") {
            ReadAt(name, rotation, value);
            object.transform.SetLocalRotation(rotation);
        } else if (name == "scale") {
            // A single number scales all axes: 2 gives (2, 2, 2).
            Vec3 scale(value.ToFloat(1));
            if (!value.IsNumber()) ReadAt(name, scale, value);
            object.transform.SetLocalScale(scale);
        } else if (name != "name" && name != "include" && name != "components" && name != "children" && name != "on") {
            Error(name + ": there is no such field");
        }
    }
    FillComponents(object, node["components"]);
    // The null component marks this entry as events for `ReadAllFields`. It comes after the
    // object's own components in the list, so handlers are bound when the fields of these have
    // been read.
    if (const Json* events = node.Find("on")) _pending.push_back({&object, nullptr, *events});
    FillChildren(object, node["children"]);
}

void TemplateReader::FillComponents(SceneObject& object, const Json& components) {
    // Included components that no description has taken yet. With one of a type included, a first
    // description without an id changes it, and a second one adds another.
    std::vector<Component*> included = object.components();
    for (const Json& description : components.elements()) {
        Json values = description;
        const std::string typeName = description["type"].ToText(), id = description["id"].ToText();
        const ComponentType* type = ComponentRegistry::global().Find(typeName);
        if (!type) {
            Error(fmt::format("there is no component type \"{}\"", typeName));
            continue;
        }
        const auto found = std::find_if(included.begin(), included.end(), [&](Component* component) {
            return &component->type() == type && (id.empty() || HasId(component, id));
        });
        Component* component = nullptr;
        if (found == included.end()) {
            component = object.Add(*type);
        } else {
            component = *found;
            included.erase(found);
        }
        if (!id.empty()) _template.ids[component] = id;
        if (const Json* enabled = description.Find("enabled")) component->SetEnabled(enabled->ToBool(true));
        // These three are dealt with here; left in, they would be read as fields of the component.
        for (const char* own : {"type", "id", "enabled"}) values.Remove(own);
        _pending.push_back({&object, component, std::move(values)});
    }
}

// A node with the name of an included child changes that child, which is then taken off the list;
// a second node of that name adds a new one.
void TemplateReader::FillChildren(SceneObject& object, const Json& children) {
    std::vector<SceneObject*> included = object.children();
    for (const Json& node : children.elements()) {
        std::string name = node["name"].ToText();
        const auto found = std::find_if(included.begin(), included.end(),
                                        [&](const SceneObject* child) { return child->name == name; });
        if (found != included.end()) {
            SceneObject* child = *found;
            included.erase(found);
            if (node.Has("include")) Error(fmt::format("include: \"{}\" is there already", name));
            Fill(*child, node);
        } else {
            if (name.empty()) name = node["include"].ToText().substr(node["include"].ToText().rfind('/') + 1);
            SceneObject* child = Begin(node, name).release();
            // Joined to the parent before it is filled, so that error lines give its full path.
            child->SetParent(&object, false);
            Fill(*child, node);
        }
        // `Fill` has moved `_object` to the child; what follows belongs to the parent again.
        _object = &object;
    }
}

void TemplateReader::ReadAllFields() {
    for (const PendingFields& pending : _pending) {
        _object = pending.object;
        _part = pending.component ? pending.component->type().name : "on";
        if (pending.component)
            ReadFields(pending.component->type().fields(), static_cast<Object*>(pending.component), pending.values);
        else
            ReadEvents(pending.values);
    }
}

// The first component here that has the event takes it. Its handlers are wrapped as an object with
// one field, so that they go the way of ordinary fields.
void TemplateReader::ReadEvents(const Json& events) {
    for (const auto& [name, handlers] : events.members()) {
        const auto hasEvent = [&name = name](Component* component) {
            const Field* field = component->type().fields().Find(name);
            return field && field->isEvent;
        };
        const auto& components = _object->components();
        const auto found = std::find_if(components.begin(), components.end(), hasEvent);
        if (found == components.end())
            Error(fmt::format("no component here has the event \"{}\"", name));
        else
            ReadFields((*found)->type().fields(), static_cast<Object*>(*found), Json::Object({{name, handlers}}));
    }
}

bool TemplateReader::HasId(const Component* component, const std::string& id) const {
    const auto found = _template.ids.find(component);
    return found != _template.ids.end() && found->second == id;
}

// Tries the object at hand, the root, the path from the root, and last the first part of the path
// anywhere in the tree. "Panel/Title" is then Title below the one Panel; with two Panels the
// answer is null, as either could be meant.
SceneObject* TemplateReader::FindObject(const std::string& path) {
    SceneObject& root = *_template.root;
    if (path.empty() || path == ".") return _object;
    if (path == root.name) return &root;
    if (SceneObject* found = root.Find(path)) return found;
    const std::size_t slash = path.find('/');
    int count = 0;
    SceneObject* first = nullptr;
    Match(root, path.substr(0, slash), count, first);
    if (count != 1) return nullptr;
    return slash == std::string::npos ? first : first->Find(path.substr(slash + 1));
}

Object* TemplateReader::Resolve(const std::string& path, bool (*isWanted)(Component&)) {
    if (path.starts_with('@')) return AssetReader::Resolve(path, isWanted);
    const std::size_t hash = path.find('#');
    SceneObject* object = FindObject(path.substr(0, hash));
    if (!object) {
        Error(fmt::format("no single object is called \"{}\"", path));
        return nullptr;
    }
    // Without a filter the object itself is wanted, not one of its components.
    if (!isWanted) return object;
    for (Component* component : object->components()) {
        const bool isNamed = hash == std::string::npos || HasId(component, path.substr(hash + 1));
        if (isNamed && isWanted(*component)) return component;
    }
    Error(fmt::format("\"{}\" has no component of the type that belongs here", path));
    return nullptr;
}

// "OkCanvas.OnClickOkButton" is a component of that type on this object or above it, "Popup.SetActive" an object,
// "Popup#fade.Restart" a component by its id, "Restart" something on this object.
bool TemplateReader::FindTarget(const std::string& text, EventBinding& binding) {
    const std::size_t dot = text.rfind('.');
    const std::string method = text.substr(dot + 1);
    const std::string where = dot == std::string::npos ? "" : text.substr(0, dot);
    // `binding` is touched only when the handler exists, so a failed try leaves it free for the
    // next.
    const auto bind = [&](Object* target, const Fields& fields) {
        const Handler* handler = target ? fields.FindHandler(method) : nullptr;
        if (handler) binding.target = target, binding.handler = handler;
        return handler != nullptr;
    };
    // The nearest component of that type decides: if neither it nor its object has the method, the
    // search ends there.
    for (SceneObject* at = _object; at && !where.empty(); at = at->parent())
        for (Component* component : at->components())
            if (component->type().name == where)
                return bind(component, component->type().fields()) || bind(at, FieldsOf<SceneObject>());

    // An empty `where` gives the object at hand. Components come before the object itself, which
    // is left out when an id was given.
    const std::size_t hash = where.find('#');
    SceneObject* object = FindObject(where.substr(0, hash));
    if (!object) return false;
    for (Component* component : object->components())
        if ((hash == std::string::npos || HasId(component, where.substr(hash + 1))) &&
            bind(component, component->type().fields()))
            return true;
    return hash == std::string::npos && bind(object, FieldsOf<SceneObject>());
}

// Inside the list a handler with arguments is a list of its own: [["Popup.SetActive", false],
// "Restart"] names two, the first with one argument. One that is not found is reported and left
// out, and the others are still bound.
void TemplateReader::Bind(const Json& value, EventBindings& bindings) {
    const auto add = [&](const Json& handler) {
        EventBinding binding;
        const std::string& text = handler.IsArray() ? handler[0].ToText() : handler.ToText();
        if (!FindTarget(text, binding)) return Error(fmt::format("there is no handler \"{}\"", text));
        for (std::size_t i = 1; i < handler.size(); ++i) binding.arguments.push_back(ToArgument(handler[i]));
        bindings.list.push_back(std::move(binding));
    };
    if (value.IsText()) return add(value);
    if (!value.IsArray()) return detail::ExpectedError(*this, "a list of handlers", value);
    for (const Json& handler : value.elements()) add(handler);
}

std::string TemplateReader::Place() const {
    std::string path;
    // Goes from the object up to the root and puts each name in front: "Ok", then "Window/Ok".
    for (const SceneObject* at = _object; at; at = at->parent()) path = at->name + (path.empty() ? "" : "/") + path;
    return _part.empty() ? path : path + ": " + _part;
}
