#pragma once
#include "engine/content/content.h"
#include "engine/content/load.h"
#include "engine/core/log.h"

/// Which references below an object no template has set, though their class does not call them optional.
inline void FindOpenReferences(const SceneObject& object, const std::string& above, std::vector<std::string>& found) {
    const std::string path = above + object.name;
    for (Component* component : object.components())
        for (const Field& field : component->type().fields->list())
            if (field.isOpen && field.isOpen(field.at(static_cast<Object*>(component), field.member)))
                found.push_back(path + ": " + component->type().name + "." + field.name + " is not set");
    for (const SceneObject* child : object.children()) FindOpenReferences(*child, path + '/', found);
}

/// Reads every template of the open content and answers what is wrong with it, one line each. The parts that others
/// include may leave references open.
inline std::vector<std::string> SweepContent() {
    std::vector<std::string> problems;
    for (const auto& [file, entry] : Content::catalog().entries()) {
        if (!entry.isTemplate) continue;
        const Ref<SceneObject> root = LoadNow(entry.address);
        for (std::string& line : Log::TakeErrors()) problems.push_back(std::move(line));
        if (root && !entry.address.starts_with("parts/")) FindOpenReferences(*root, "content/" + file + ": ", problems);
    }
    return problems;
}
