#pragma once
#include <set>

#include "data/file.h"
#include "engine/content/content.h"
#include "engine/content/load.h"
#include "engine/core/log.h"

/// Which references below an object no template has set, though their class does not call them optional.
inline void FindOpenReferences(const SceneObject& object, const std::string& above, std::vector<std::string>& found) {
    const std::string path = above + object.name;
    for (Component* component : object.components())
        for (const Field& field : component->type().fields().list())
            if (field.isOpen && field.isOpen(field.at(static_cast<Object*>(component), field.member)))
                found.push_back(path + ": " + std::string(component->type().name) + "." + field.name + " is not set");
    for (const SceneObject* child : object.children()) FindOpenReferences(*child, path + '/', found);
}

/// The addresses that a template file includes.
inline void FindIncludes(const Json& json, std::set<std::string>& found) {
    for (const Json& element : json.elements()) FindIncludes(element, found);
    for (const auto& [name, value] : json.members()) {
        if (name == "include" && !value.ToText().empty()) found.insert(value.ToText().substr(1));
        FindIncludes(value, found);
    }
}

/// Reads every template of the open content and answers what is wrong with it, one line each. What others include may
/// leave references open to them.
inline std::vector<std::string> SweepContent() {
    std::vector<std::string> problems;
    std::vector<const ContentEntry*> templates;
    std::set<std::string> included;
    for (const auto& [file, entry] : Content::catalog().entries()) {
        if (!entry.isTemplate) continue;
        templates.push_back(&entry);
        std::string text;
        ReadFile(Content::PathOf(entry), text);
        FindIncludes(Json::ParseOrNull(text), included);
    }
    for (const ContentEntry* entry : templates) {
        const Ref<SceneObject> root = LoadNow(entry->address);
        for (std::string& line : Log::TakeErrors()) problems.push_back(std::move(line));
        if (root && !entry->address.starts_with("parts/") && !included.contains(entry->address))
            FindOpenReferences(*root, "content/" + entry->file + ": ", problems);
    }
    return problems;
}
