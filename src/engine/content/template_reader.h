#pragma once
#include "engine/content/assets.h"
#include "engine/content/template.h"

/// Builds the tree of one template file.
///
/// A node may have: `name`, `include`, `active`, `layer`, `position`, `rotation`, `scale`, `components`, `children`,
/// `on`. With `include` it starts as a copy of another template, and everything else is laid over that: components are
/// found again by their type (and `id`), children by their name; what is not found is added.
///
/// First the whole tree is made, then the fields are read, so that these may point to anything in it. "Panel/Title"
/// counts from the root of the file; a name that is there only once needs no way to it.
class TemplateReader final : public AssetReader {
public:
    TemplateReader(const ContentEntry& entry, Template& result) : AssetReader(entry), _template(result) {}

    void ReadTree(const Json& node, const std::string& name);
    void ReadAllFields();

    Object* Resolve(const std::string& path, bool (*isWanted)(Component&)) override;
    void Bind(const Json& value, EventBindings& bindings) override;

protected:
    std::string Place() const override;

private:
    struct PendingFields {
        SceneObject* object;
        Component* component;  // null for the events of the node
        Json values;
    };

    SceneObject::Prototype Begin(const Json& node, const std::string& name);
    void Fill(SceneObject& object, const Json& node);
    void FillComponents(SceneObject& object, const Json& components);
    void FillChildren(SceneObject& object, const Json& children);
    void ReadEvents(const Json& events);
    bool HasId(const Component* component, const std::string& id) const;
    SceneObject* FindObject(const std::string& path);
    bool FindTarget(const std::string& text, EventBinding& binding);

    Template& _template;
    std::vector<PendingFields> _pending;
    // Where an error would stand.
    SceneObject* _object = nullptr;
    std::string _part;
};
